#pragma once

#include "engine/core/Error.h"
#include "source/Features/Store/StorePurchasedItems.h"

namespace Quib {

class GIItemDropEntity;

// Shows players what they have received.
class RewardPopupFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<StorePurchasedCharacterData> GetStorePurchaseCharacterDataInfo(
      const std::string& /*characterId*/, int32_t /*amount*/) const {
    Engine::NotBuilt("RewardPopupFacade::GetStorePurchaseCharacterDataInfo");
  }
  virtual void ShowRewardsPopup(const std::string& /*title*/,
                                const std::vector<std::shared_ptr<GIItemDropEntity>>& /*rewards*/,
                                const std::string& /*rewardHashReference*/) {  // of the table that they come from
    Engine::NotBuilt("RewardPopupFacade::ShowRewardsPopup");
  }

 protected:
  RewardPopupFacade() = default;
};

}  // namespace Quib
