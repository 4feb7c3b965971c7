#include "source/Features/Store/ShopFacade.h"

#include "engine/assets/Resources.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIContext.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreSessionContext.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

static std::vector<std::shared_ptr<PlayerItemStore>> AllStores() {
  return The<InventoryFacade>()->GetItemsByType<PlayerItemStore>(EPlayerItemType::Store);
}

ShopFacade::ShopFacade()
    : _stores(AllStores(), Engine::Bind<&ShopFacade::HandleStores>(this), true),
      _storeSessionContext(Engine::Resources::Load<StoreSessionContext>("data/StoreSessionContext")) {}

std::shared_ptr<StoreProduct> ShopFacade::GetProductForEvent(const GIStoreOfferEvent& event) {
  for (const auto& store : AllStores()) {
    for (const auto& product : store->OriginalProducts()) {
      if (product->UniqueEventId == event.Id() && product->Tag == event.StoreProductTag()) return product;
    }
  }
  return nullptr;
}

// ---- The selected store

template <class F>
ShopFacade::Store ShopFacade::Find(F fits) const {
  auto found = std::ranges::find_if(_stores, [&](const Store& store) { return fits(*store); });
  return found == _stores.end() ? nullptr : *found;
}

void ShopFacade::SetCurrentStore(Store store) {
  _currentStore = std::move(store);
  UpdateStoreContext();
}
void ShopFacade::HandleStores() {
  if (_currentStore) {  // the inventory may have removed the store or replaced its object
    const std::string id = _currentStore->PlayerItemId;
    _currentStore = Find([&](const PlayerItemStore& store) { return store.PlayerItemId == id; });
  }
  UpdateStoreContext();
}
void ShopFacade::UpdateStoreContext() const { MessageRouter::RaiseMessage(StoreContextUpdate{_currentStore}); }

void ShopFacade::SelectStore(EStoreIdentifier storeIdentifier, std::string uniqueEventId) {
  SelectStore(Find([&](const PlayerItemStore& store) { return store.StoreIdentifier == storeIdentifier; }),
              std::move(uniqueEventId));
}
void ShopFacade::SelectStore(const std::string& playerStoreId, std::string uniqueEventId) {
  SelectStore(Find([&](const PlayerItemStore& store) { return store.PlayerItemId == playerStoreId; }),
              std::move(uniqueEventId));
}
void ShopFacade::SelectStore(Store store, std::string uniqueEventId) {
  _uniqueEventId = std::move(uniqueEventId);
  SetCurrentStore(std::move(store));
}

std::string ShopFacade::GetStorePlayerItemId(EStoreIdentifier storeIdentifier) const {
  auto store = Find([&](const PlayerItemStore& one) { return one.StoreIdentifier == storeIdentifier; });
  return store ? store->PlayerItemId : "";
}

EStoreIdentifier ShopFacade::StoreFor(EStoreElement element) const {
  return _storeSessionContext ? _storeSessionContext->GetContext(element) : EStoreIdentifier::None;
}
void ShopFacade::OpenStoreForElement(EStoreElement element) { GoToStore(StoreFor(element)); }

static void OpenShop(EStoreIdentifier identifier) {
  Morvent::UIContext context;
  context["context"] = Engine::EnumName(identifier);
  Morvent::UIManager::Instance().ForceState(UIStateConstants::SHOP_GENERIC, context);
}
void ShopFacade::GoToStore(EStoreIdentifier identifier) {
  SelectStore(identifier);
  OpenShop(identifier);
}
void ShopFacade::GoToStore(const Store& store) {
  SelectStore(store);
  OpenShop(store->StoreIdentifier);
}

// ---- The region whose buildings are sold

std::string ShopFacade::GetCurrentRegionName() const {
  auto region = The<GameItemFacade>()->GetModelById(_currentRegion);
  return region ? region->Name() : "";
}
void ShopFacade::SelectShopBuildingsRegion(const std::string& regionId) {
  _currentRegion = regionId;
  MessageRouter::RaiseMessage(
      RegionSelectedMessage{.Origin = RegionSelectedMessage::EOrigin::Shop, .RegionId = regionId});
}

// ---- Analytics. Events contain the player's own id, even while the tutorial shows another player

void ShopFacade::TrackShopEvent(const std::string& eventName, std::optional<std::string> transactionId,
                                std::optional<std::string> productId, std::optional<std::string> productPrice) const {
  StoreEvent event;
  event.Action = eventName;
  if (_currentStore) event.StoreVersion = std::to_string(_currentStore->Version());
  event.UserId = AccountSystem::Instance().OwnId();
  event.TransactionId = std::move(transactionId);
  event.ProductId = std::move(productId);
  event.ProductPrice = std::move(productPrice);
  AnalyticsManager::Instance().TrackStoreEvent(event);
}

void ShopFacade::TrackStoreProductDisplayEvent(const std::string& productType, const std::string& productId,
                                               const std::string& price, const std::string& productName,
                                               int32_t availableCount) const {
  StoreProductImpression shown;
  if (_currentStore) {
    shown.StoreType = AnalyticsManager::ToStoreAction(_currentStore->StoreIdentifier);
    shown.StorePlayerItemId = _currentStore->PlayerItemId;
  }
  shown.ProductType = productType;
  shown.ProductId = productId;
  shown.PlayerId = AccountSystem::Instance().OwnId();
  shown.Price = price;
  shown.ProductName = productName;
  shown.AvailableCount = availableCount;
  AnalyticsManager::Instance().TrackStoreProductDisplayEvent(shown);
}

}  // namespace Quib
