#pragma once

#include "source/Game/Catalogue/Models/GIBaseProduct.h"

namespace Quib {

class StoreProduct;

// One purchase, from the tap to the goods. `OnEnded` is called once.
struct Purchase {
  std::shared_ptr<GIBaseProduct> Product;
  std::shared_ptr<Quib::StoreProduct> StoreProduct;  // null: bought outside the stores
  std::string MessageId;                             // the in-app message that offers the product; "": none does
  int16_t Multiplier = 1;                            // how many are bought at once
  bool FromInterstitial = false;                     // a popup has offered it
  Engine::Callback<void(bool isBought)> OnEnded;
  // Called once it is sold. `goOn` asks the server for what a purchase may have changed elsewhere; the goods don't wait
  // for it, and who asks by himself leaves it out. None: it is asked at once.
  Engine::Callback<void(Engine::Callback<void()> goOn)> OnBeforeFinish;
  // Has the message learn how often its offer was bought, before `OnEnded`; none: nobody counts.
  Engine::Callback<void(Engine::Callback<void()> goOn)> RefreshOffer;
};

}  // namespace Quib
