#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

enum class EStoreElement : int32_t;
enum class EStoreIdentifier : int32_t;
class PlayerItemStore;
class StoreProduct;

// The store that the store's screen shows.
class ShopFacade : public Engine::Object {
 public:
  using Store = std::shared_ptr<PlayerItemStore>;

  static std::shared_ptr<StoreProduct> GetProductForEvent(std::string_view eventId);  // none: no store has it

  Store CurrentStore() const {  // null: none
    Engine::NotBuilt("ShopFacade::CurrentStore");
  }
  // uniqueEventId: of the offer to show in it; "": none.
  void SelectStore(EStoreIdentifier /*storeIdentifier*/, const std::string& /*uniqueEventId*/) {
    Engine::NotBuilt("ShopFacade::SelectStore");
  }
  void SelectStore(const std::string& /*playerStoreId*/, const std::string& /*uniqueEventId*/) {
    Engine::NotBuilt("ShopFacade::SelectStore");
  }
  void SelectStore(const Store& /*store*/, const std::string& /*uniqueEventId*/) {
    Engine::NotBuilt("ShopFacade::SelectStore");
  }
  std::string GetAndForgetUniqueEventId() { Engine::NotBuilt("ShopFacade::GetAndForgetUniqueEventId"); }
  std::string GetStorePlayerItemId(EStoreIdentifier /*storeIdentifier*/) const {  // "": there is none
    Engine::NotBuilt("ShopFacade::GetStorePlayerItemId");
  }
  void OpenStoreForElement(EStoreElement /*element*/) { Engine::NotBuilt("ShopFacade::OpenStoreForElement"); }

  std::string GetCurrentRegionId() const { Engine::NotBuilt("ShopFacade::GetCurrentRegionId"); }
  std::string GetCurrentRegionName() const { Engine::NotBuilt("ShopFacade::GetCurrentRegionName"); }
  void SelectShopBuildingsRegion(const std::string& /*regionId*/) {
    Engine::NotBuilt("ShopFacade::SelectShopBuildingsRegion");
  }

  void TrackShopEvent(const std::string& /*eventName*/, const std::string& /*transactionId*/ = "",
                      const std::string& /*productId*/ = "", const std::string& /*productPrice*/ = "") {
    Engine::NotBuilt("ShopFacade::TrackShopEvent");
  }
  void TrackStoreProductDisplayEvent(const std::string& /*productType*/, const std::string& /*productId*/,
                                     const std::string& /*price*/, const std::string& /*productName*/,
                                     int32_t /*availableCount*/) {
    Engine::NotBuilt("ShopFacade::TrackStoreProductDisplayEvent");
  }

 protected:
  ShopFacade() = default;
};

}  // namespace Quib
