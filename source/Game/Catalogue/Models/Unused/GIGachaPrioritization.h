#pragma once

#include "protocol/gacha.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"

namespace Quib {

// The gacha wheels in the order in which they are offered to players who have no wheels of their own.
class GIGachaPrioritization : public CatalogueItem<Client::TGachaPrioritization, GameItemType::Unknown, GIConfig> {
 public:
  using Group = std::shared_ptr<PrioritizedModelReferenceGroup>;

  const Engine::OrderedMap<std::string, Group>& GachaPrioritizedModelGroups() const { return _groups; }  // by tag
  std::vector<Group> GetGroups() const;
  Group GetGroupByTag(const std::string& tag) const;  // none: unknown
  Group GetDefaultGachaConfigurationGroup() const;    // the heaviest, of equal ones the first; none: there are none

 protected:
  void Prepare() override;

 private:
  Engine::OrderedMap<std::string, Group> _groups;
};

}  // namespace Quib
