#pragma once

#include "source/Game/Catalogue/BundleImageBindings.h"

namespace Quib {

// Shows the picture of a tab of the shop: a PlayerItemStore.
class ShopItemIconBinding : public BundleRawImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(ShopItemIconBinding)
};

}  // namespace Quib
