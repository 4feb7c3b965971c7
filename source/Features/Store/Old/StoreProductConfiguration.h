#pragma once

#include "engine/assets/DataAsset.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

// The look of a product's button. There is one for prices in money, and one for prices in items.
struct StoreProductConfiguration : Engine::DataAsset {
  static constexpr const char *TransactionPath = "data/UI/StoreProductTransactionSettings",
                              *ConversionPath = "data/UI/StoreProductConversionSettings";
  Engine::Ref<Engine::Sprite> ButtonBody, ButtonHolder;
  DESCRIBED(StoreProductConfiguration)
};

}  // namespace Quib
