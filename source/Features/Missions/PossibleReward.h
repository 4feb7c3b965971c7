#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

class GIBaseItem;
class GICharacter;
class GIMaterial;

// What a tier of the mission can bring, from all characters together while the event lasts.
struct PossibleReward {
  GameItemType Type = GameItemType::Unknown;
  std::string ItemId, ItemGroupId;
  int32_t Tier = 1;
  int32_t Min = 0, Max = 0;
  bool IsPreview = false;  // the player's own tier doesn't bring this item

  using List = std::vector<PossibleReward>;
  bool operator==(const PossibleReward&) const = default;
};

// A group of items, of which each character brings the fitting one.
struct RewardItemGroup {
  std::string ItemGroupId;
  EItemReferenceListBehaviorType Type = EItemReferenceListBehaviorType::Other;
  std::vector<std::shared_ptr<GIBaseItem>> ItemReferenceList;  // null: the catalogue doesn't know it

  std::shared_ptr<GIMaterial> GetRelatedMaterial(const std::string& relationTag) const;  // null if there is none
  // Returns the character's material, or else the first item.
  std::shared_ptr<GIBaseItem> GetItemFor(const GICharacter& character) const;
};

}  // namespace Quib
