#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

enum class EStoreIdentifier : int32_t;
class StoreProduct;

// The store that the store's screen shows.
class ShopFacade : public Engine::Object {
 public:
  static std::shared_ptr<StoreProduct> GetProductForEvent(std::string_view eventId);  // none: no store has it

  // uniqueEventId: of the offer to show in it; "": none.
  void SelectStore(EStoreIdentifier /*storeIdentifier*/, const std::string& /*uniqueEventId*/) {
    Engine::NotBuilt("ShopFacade::SelectStore");
  }

 protected:
  ShopFacade() = default;
};

}  // namespace Quib
