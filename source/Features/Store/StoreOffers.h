#pragma once

#include "source/Features/Store/StoreProduct.h"

namespace Quib {

class GIStoreOfferEvent;
class PlayerItemLiveOpsEvent;

// Connects products with the events that offer them, or that replace them with another offer.
struct StoreOffers {
  static std::shared_ptr<GIStoreOfferEvent> GetEvent(const StoreProduct& product);  // null if there is none
  // Returns the player's item of that event; null if the player has none.
  static std::shared_ptr<PlayerItemLiveOpsEvent> GetPlayerEvent(const StoreProduct& product);
  // Returns whether the catalogue has the product, the items that it costs, and at least one of the items that it
  // gives, if any. `storeProduct` is null if no store has it.
  static bool IsKnown(const std::shared_ptr<GIBaseProduct>& product, const StoreProduct* storeProduct);
  static bool IsShown(const StoreProduct& product);  // returns whether that event lets the product be shown
  // Returns whether the player has bought all that the event allows.
  static bool IsSoldOut(const StoreProduct& product);
  // Returns the seconds until the event changes, if the card shows that; otherwise the callback is empty.
  static Engine::Callback<int32_t()> GetTimer(const StoreProduct& product);
};

}  // namespace Quib
