#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class StoreProduct;

// What the stores sell, and the purchases.
class StoreService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  std::shared_ptr<StoreProduct> GetStoreProductById(const std::string& /*storeProductId*/) const {
    Engine::NotBuilt("StoreService::GetStoreProductById");  // by the id of its offer; null: there is none
  }
};

}  // namespace Quib
