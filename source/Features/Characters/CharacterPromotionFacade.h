#pragma once

#include <vector>

#include "engine/core/Error.h"
#include "source/Features/Store/CharacterPromotionDuplicatesUpgradesData.h"

namespace Quib {

class GIItemDropEntity;
struct PromotionStoreProduct;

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

  // ---- The store whose offers rotate
  int32_t GetRemainingTimeUntilRefresh() const {  // seconds
    Engine::NotBuilt("CharacterPromotionFacade::GetRemainingTimeUntilRefresh");
  }
  std::shared_ptr<GIItemDropEntity> GetCost(int32_t /*promotionLevel*/) const {
    Engine::NotBuilt("CharacterPromotionFacade::GetCost");
  }
  int32_t GetRemainingPurchases(int32_t /*purchasesCount*/) const {
    Engine::NotBuilt("CharacterPromotionFacade::GetRemainingPurchases");
  }
  bool PurchaseOffer(const PromotionStoreProduct& /*storeProduct*/) {  // whether the server is asked
    Engine::NotBuilt("CharacterPromotionFacade::PurchaseOffer");
  }

 protected:
  CharacterPromotionFacade() = default;
};

}  // namespace Quib
