#pragma once

#include "engine/assets/DataAsset.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

// How the button of a product looks: of one for money, and of one for goods.
struct StoreProductConfiguration : Engine::DataAsset {
  static constexpr const char *TransactionPath = "data/UI/StoreProductTransactionSettings",
                              *ConversionPath = "data/UI/StoreProductConversionSettings";
  Engine::Ref<Engine::Sprite> ButtonBody, ButtonHolder;
  DESCRIBED(StoreProductConfiguration)
};

}  // namespace Quib
