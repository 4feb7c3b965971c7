#pragma once

#include "source/Features/Rewards/Screen/PromotionCardViewModels.h"
#include "source/Features/Store/StorePurchasedItems.h"

namespace Quib {

// A promotion, shown beside the product that brings it.
class StorePurchasedCharacterPromotionViewModel : public PromotionCardViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // a StorePurchasedCharacterPromotionData
  void OnShow() override;

 private:
  std::shared_ptr<StorePurchasedCharacterPromotionData> _purchase;
  DESCRIBED(StorePurchasedCharacterPromotionViewModel)
};

}  // namespace Quib
