#pragma once

#include "source/Features/Store/PlayerItemStore.h"
#include "source/Game/Inventory/Items/UpToDatePlayerItemTypeList.h"

namespace Quib {

class GIStoreOfferEvent;
enum class EStoreElement : int32_t;
struct StoreSessionContext;

// The store that the shop shows.
class ShopFacade : public Engine::Object {
 public:
  using Store = std::shared_ptr<PlayerItemStore>;

  ShopFacade();
  // The event's main product; none: no store has it.
  static std::shared_ptr<StoreProduct> GetProductForEvent(const GIStoreOfferEvent& event);

  const Store& CurrentStore() const { return _currentStore; }  // null if there is none
  void SetCurrentStore(Store store);
  void UpdateStoreContext() const;  // sends the selected store to the screens
  // uniqueEventId: the offer to show in the store; "": none.
  void SelectStore(EStoreIdentifier storeIdentifier, std::string uniqueEventId = "");
  void SelectStore(const std::string& playerStoreId, std::string uniqueEventId = "");
  void SelectStore(Store store, std::string uniqueEventId = "");
  bool HasUniqueEventId() const { return !_uniqueEventId.empty(); }
  std::string GetAndForgetUniqueEventId() { return std::exchange(_uniqueEventId, ""); }
  std::string GetStorePlayerItemId(EStoreIdentifier storeIdentifier) const;  // "": the player has no such store
  EStoreIdentifier StoreFor(EStoreElement element) const;                    // the store that sells the element
  void OpenStoreForElement(EStoreElement element);
  // Selects the store and opens the shop.
  void GoToStore(EStoreIdentifier identifier);
  void GoToStore(const Store& store);

  const std::string& GetCurrentRegionId() const { return _currentRegion; }
  std::string GetCurrentRegionName() const;
  void SelectShopBuildingsRegion(const std::string& regionId);

  // Omitted parameters stay unset.
  void TrackShopEvent(const std::string& eventName, std::optional<std::string> transactionId = {},
                      std::optional<std::string> productId = {}, std::optional<std::string> productPrice = {}) const;
  void TrackStoreProductDisplayEvent(const std::string& productType, const std::string& productId,
                                     const std::string& price, const std::string& productName,
                                     int32_t availableCount) const;

 private:
  void HandleStores();
  template <class F>
  Store Find(F fits) const;

  UpToDatePlayerItemTypeList<PlayerItemStore> _stores;
  Store _currentStore;
  std::string _uniqueEventId, _currentRegion;
  Engine::Ref<StoreSessionContext> _storeSessionContext;
};

}  // namespace Quib
