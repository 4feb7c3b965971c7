#pragma once

#include <vector>

#include "engine/core/Error.h"
#include "source/Features/Store/CharacterPromotionDuplicatesUpgradesData.h"

namespace Quib {

// The game's side of the promotions: what players buy, own and get in the place of those that they had.
class CharacterPromotionFacade : public Engine::Object {
 public:
  using Rewards = std::vector<std::shared_ptr<PromotionRewardData>>;
  using Duplicates = std::vector<std::shared_ptr<CharacterPromotionDuplicatesUpgradesData>>;

  bool HasDuplicateOrUpgradePromotions(const Rewards&) const {
    Engine::NotBuilt("CharacterPromotionFacade::HasDuplicateOrUpgradePromotions");
  }
  void CreateDuplicatesUpgradesData(const Rewards&, Duplicates& /*result*/) const {
    Engine::NotBuilt("CharacterPromotionFacade::CreateDuplicatesUpgradesData");
  }
  void UpdateOldOwnedPromotionLevel(const Rewards&) {
    Engine::NotBuilt("CharacterPromotionFacade::UpdateOldOwnedPromotionLevel");
  }
  void RequestOwnedCharacterPromotions() {  // asks the server which ones he has
    Engine::NotBuilt("CharacterPromotionFacade::RequestOwnedCharacterPromotions");
  }

 protected:
  CharacterPromotionFacade() = default;
};

}  // namespace Quib
