#pragma once

#include "source/Features/Store/StoreProduct.h"

namespace Quib {

class GIStoreOfferEvent;
class PlayerItemLiveOpsEvent;

// A product and the event that offers it, or that has another one offered in its place.
struct StoreOffers {
  static std::shared_ptr<GIStoreOfferEvent> GetEvent(const StoreProduct& product);             // null: none
  static std::shared_ptr<PlayerItemLiveOpsEvent> GetPlayerEvent(const StoreProduct& product);  // how he stands in it
  static bool IsShown(const StoreProduct& product);  // as far as that event decides it
  static Engine::Callback<int32_t()> GetTimer(
      const StoreProduct& product);  // that is shown; seconds; none: it has none
};

}  // namespace Quib
