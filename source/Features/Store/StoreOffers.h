#pragma once

#include "source/Features/Store/StoreProduct.h"

namespace Quib {

class GIStoreOfferEvent;
class PlayerItemLiveOpsEvent;

// Connects products with the events that offer them, or that replace them with another offer.
struct StoreOffers {
  static std::shared_ptr<GIStoreOfferEvent> GetEvent(const StoreProduct& product);  // null: none
  // The player's item of that event; null: he has none.
  static std::shared_ptr<PlayerItemLiveOpsEvent> GetPlayerEvent(const StoreProduct& product);
  // Whether the catalogue has the product, what it is paid with and something that it gives. `storeProduct`: null
  // if no store has it.
  static bool IsKnown(const std::shared_ptr<GIBaseProduct>& product, const StoreProduct* storeProduct);
  static bool IsShown(const StoreProduct& product);    // whether that event lets the product be shown
  static bool IsSoldOut(const StoreProduct& product);  // whether the player has bought all that the event lets him buy
  // Seconds until the event changes, if the card shows that; none: it doesn't.
  static Engine::Callback<int32_t()> GetTimer(const StoreProduct& product);
};

}  // namespace Quib
