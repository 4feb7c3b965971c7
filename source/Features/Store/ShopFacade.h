#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

enum class EStoreIdentifier : int32_t;

// The store that the store's screen shows.
class ShopFacade : public Engine::Object {
 public:
  // uniqueEventId: of the offer to show in it; "": none.
  void SelectStore(EStoreIdentifier /*storeIdentifier*/, const std::string& /*uniqueEventId*/) {
    Engine::NotBuilt("ShopFacade::SelectStore");
  }

 protected:
  ShopFacade() = default;
};

}  // namespace Quib
