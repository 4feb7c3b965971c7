#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Features/Store/Cards/StoreCardViewModel.h"

namespace Quib {

struct ShopScrollableBindingData {
  std::vector<std::shared_ptr<StoreProductViewData>> StoreCardsList;
  bool CanResetScrollRect = true;  // the list is scrolled to its start
};

// Shows cards of the store in a row, placed by a layout. Takes a list of cards, or a ShopScrollableBindingData.
class ShopScrollableBinding
    : public PooledScrollableBinding<StoreCardViewModel, std::shared_ptr<StoreProductViewData>> {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(ShopScrollableBinding)
};

}  // namespace Quib
