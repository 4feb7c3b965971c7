#pragma once

#include "engine/core/Error.h"
#include "source/Features/Store/StorePurchasedItems.h"

namespace Quib {

// Shows players what they have received.
class RewardPopupFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<StorePurchasedCharacterData> GetStorePurchaseCharacterDataInfo(
      const std::string& /*characterId*/, int32_t /*amount*/) const {
    Engine::NotBuilt("RewardPopupFacade::GetStorePurchaseCharacterDataInfo");
  }

 protected:
  RewardPopupFacade() = default;
};

}  // namespace Quib
