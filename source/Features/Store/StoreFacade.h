#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

class GIBaseProduct;
class PlayerItemStore;
class StoreProduct;
struct StoreProductViewData;

// The game's side of the stores.
class StoreFacade : public Engine::Object {
 public:
  using Product = std::shared_ptr<StoreProduct>;
  static constexpr const char* StaticReatomizerStoreId = "23c6843a-2b40-1c38-415c-bae5ad4f5951";  // the player's item

  virtual std::vector<Product> GetActiveStoreProducts(
      const PlayerItemStore& /*store*/) const {  // that may be shown now
    Engine::NotBuilt("StoreFacade::GetActiveStoreProducts");
  }
  virtual Product GetStoreProductByGIProduct(const GIBaseProduct& /*product*/) const {  // null: nobody sells it
    Engine::NotBuilt("StoreFacade::GetStoreProductByGIProduct");
  }
  virtual bool CanPurchaseProduct(const StoreProduct& /*product*/) const {  // the player has what it costs
    Engine::NotBuilt("StoreFacade::CanPurchaseProduct");
  }
  std::shared_ptr<StoreProductViewData> FindActiveStoreProductViewDataByEventId(const std::string& /*eventId*/) const {
    Engine::NotBuilt("StoreFacade::FindActiveStoreProductViewDataByEventId");  // null: none is sold now
  }
  std::shared_ptr<StoreProduct> GetStoreProductById(const std::string& /*id*/) const {  // null: there is none
    Engine::NotBuilt("StoreFacade::GetStoreProductById");
  }

 protected:
  StoreFacade() = default;
};

}  // namespace Quib
