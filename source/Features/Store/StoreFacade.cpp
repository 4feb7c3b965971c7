// The initialization of the stores, and the search for a store or a product.

#include "source/Features/Store/StoreFacade.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/PurchasingStoreService.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<StoreFacade> _entry(21);

StoreFacade::StoreFacade(Engine::Ref<StoreService> storeService, Engine::Ref<PurchasingStoreService> mobileStoreService)
    : _storeService(std::move(storeService)), _mobileStoreService(std::move(mobileStoreService)) {
  if (const Engine::Ref<RewardsFacade> rewards = ServiceLookup()) {
    rewards->OnReset.Add(Engine::Bind<&StoreFacade::ResetProductsCache>(this));
  }
  Morvent::MessageRouter::AddListener<TutorialFinishedMessage>(Engine::Bind<&StoreFacade::OnTutorialCheckUpdate>(this));
}

StoreFacade::Store StoreFacade::GetStoreByIdentifier(EStoreIdentifier identifier) const {
  return _storeService->GetStoreByIdentifier(identifier);
}
StoreFacade::Store StoreFacade::GetStoreByName(const std::string& storeName) const {
  return _storeService->GetStoreByName(storeName);
}
std::shared_ptr<GIBaseProduct> StoreFacade::GetProduct(const std::string& productId) const {
  return _storeService->GetProduct(productId);
}
StoreFacade::Product StoreFacade::GetStoreProductById(const std::string& id) const {
  return _storeService->GetStoreProductById(id);
}
StoreFacade::Product StoreFacade::GetStoreProductByGIProduct(const GIBaseProduct& product) const {
  return _storeService->GetStoreProductByGIProduct(product);
}

static EStoreIdentifier IdentifierOf(const std::string& storeId) {
  auto store = The<InventoryFacade>()->GetItemByPlayerItemId<PlayerItemStore>(storeId);
  return store ? store->StoreIdentifier : EStoreIdentifier::None;
}
bool StoreFacade::IsGemStore(const std::string& storeId) const {
  return IdentifierOf(storeId) == EStoreIdentifier::Gems;
}
bool StoreFacade::IsPromotionStore(const std::string& storeId) const {
  const EStoreIdentifier identifier = IdentifierOf(storeId);
  return identifier == EStoreIdentifier::PromotionGacha || identifier == EStoreIdentifier::PromotionRotation;
}

bool StoreFacade::IsCrateReward(const GIBaseProduct& product) const {
  const auto items = product.PurchasedItems();
  auto item = items.empty() ? nullptr : The<GameItemFacade>()->GetModelById(items[0].ItemId);
  return item && item->Type() == GameItemType::Crate;
}

}  // namespace Quib
