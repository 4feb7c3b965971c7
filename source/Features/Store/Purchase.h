#pragma once

#include "source/Game/Catalogue/Models/GIBaseProduct.h"

namespace Quib {

class StoreProduct;

// From the tap to the goods. It ends once.
struct Purchase {
  std::shared_ptr<GIBaseProduct> Product;
  std::shared_ptr<Quib::StoreProduct> StoreProduct;  // null outside the stores
  std::string MessageId;                             // of the in-app message that offers it; "": none does
  int16_t Multiplier = 1;                            // so many at once
  bool FromInterstitial = false;                     // a popup has offered it
  Engine::Callback<void(bool isBought)> OnEnded;
  Engine::Callback<void(Engine::Callback<void()> goOn)> OnBeforeFinish;  // before the goods are shown; none: at once
};

}  // namespace Quib
