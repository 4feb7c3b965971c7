#pragma once

#include <string>
#include <vector>

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

namespace Client {
struct TCharacterUpgradeInfo;
}

// Tells which characters a material is for. Reads the material's record, which must outlive this object.
class CharacterUpgradeInfo {
 public:
  explicit CharacterUpgradeInfo(const Client::TCharacterUpgradeInfo& record) : _record(record) {}

  const std::vector<std::string>& RelatedArchetypeList() const;
  const std::vector<std::string>& RelatedFamilyList() const;
  const std::vector<std::string>& RelatedRaceList() const;
  const std::vector<std::string>& RelatedCharacterRegionList() const;
  const std::vector<std::string>& RelatedThemeList() const;
  std::vector<std::string> RelatedCharacterRarityList() const;  // names of EResourceQualifier

  // Whether it is for characters with that tag. Always false for a behaviour that isn't about characters.
  bool FindRelationTag(EItemReferenceListBehaviorType behaviorType, const std::string& tag) const;

 private:
  const Client::TCharacterUpgradeInfo& _record;
};

}  // namespace Quib
