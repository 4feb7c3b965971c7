#pragma once

#include "source/Game/Catalogue/Models/GIBaseProduct.h"

namespace Quib {

class StoreProduct;

// One purchase, from the tap to the goods. `OnEnded` is called once.
struct Purchase {
  std::shared_ptr<GIBaseProduct> Product;
  std::shared_ptr<Quib::StoreProduct> StoreProduct;  // null: not bought in a store
  std::string MessageId;                             // the in-app message with the offer; "": none
  int16_t Multiplier = 1;                            // how many are bought at once
  bool FromInterstitial = false;                     // the offer was in a popup
  Engine::Callback<void(bool isBought)> OnEnded;
  // Called as soon as it is sold. `goOn` requests what a purchase may have changed elsewhere; the goods don't wait for
  // that. Callers that request it themselves don't call `goOn`. If this isn't set, the request is sent at once.
  Engine::Callback<void(Engine::Callback<void()> goOn)> OnBeforeFinish;
  // Updates how often the message's offer was bought, before `OnEnded`. If this isn't set, the purchases aren't
  // counted.
  Engine::Callback<void(Engine::Callback<void()> goOn)> RefreshOffer;
};

}  // namespace Quib
