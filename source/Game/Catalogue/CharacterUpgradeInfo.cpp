#include "source/Game/Catalogue/CharacterUpgradeInfo.h"

#include <algorithm>

#include "protocol/consumables.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

using Tags = std::vector<std::string>;

const Tags& CharacterUpgradeInfo::RelatedArchetypeList() const { return _record.ArchetypeList; }
const Tags& CharacterUpgradeInfo::RelatedFamilyList() const { return _record.FamilyList; }
const Tags& CharacterUpgradeInfo::RelatedRaceList() const { return _record.RaceList; }
const Tags& CharacterUpgradeInfo::RelatedCharacterRegionList() const { return _record.RegionList; }
const Tags& CharacterUpgradeInfo::RelatedThemeList() const { return _record.ThemeList; }

Tags CharacterUpgradeInfo::RelatedCharacterRarityList() const {
  Tags names;
  for (auto rarity : _record.RarityList) {
    names.push_back(Engine::EnumName(ThriftEnumConversion::ToEResourceQualifier(rarity)));
  }
  return names;
}

bool CharacterUpgradeInfo::FindRelationTag(EItemReferenceListBehaviorType behaviorType, const std::string& tag) const {
  auto isIn = [&](const Tags& tags) { return std::ranges::find(tags, tag) != tags.end(); };
  switch (behaviorType) {
    case EItemReferenceListBehaviorType::CharacterArchetype:
      return isIn(RelatedArchetypeList());
    case EItemReferenceListBehaviorType::CharacterFamily:
      return isIn(RelatedFamilyList());
    case EItemReferenceListBehaviorType::CharacterRace:
      return isIn(RelatedRaceList());
    case EItemReferenceListBehaviorType::CharacterRarity:
      return isIn(RelatedCharacterRarityList());
    case EItemReferenceListBehaviorType::CharacterRegion:
      return isIn(RelatedCharacterRegionList());
    case EItemReferenceListBehaviorType::CharacterTheme:
      return isIn(RelatedThemeList());
    default:
      return false;
  }
}

}  // namespace Quib
