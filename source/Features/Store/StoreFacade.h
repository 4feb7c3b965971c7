#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class StoreProduct;

// The game's side of the stores.
class StoreFacade : public Engine::Object {
 public:
  std::shared_ptr<StoreProduct> GetStoreProductById(const std::string& /*id*/) const {  // null: there is none
    Engine::NotBuilt("StoreFacade::GetStoreProductById");
  }

 protected:
  StoreFacade() = default;
};

}  // namespace Quib
