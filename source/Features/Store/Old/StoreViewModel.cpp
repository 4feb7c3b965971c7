#include "source/Features/Store/Old/StoreViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreStates.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(StoreViewModel, InitializableViewModel, ProductsBinding);

using Messages = InAppMessageInterstitial;

void StoreViewModel::Initialize() { ListenWhileShown<&StoreViewModel::HandleStore>(this); }

void StoreViewModel::OnShow() {
  InitializableViewModel::OnShow();
  SetupStore(The<ShopFacade>()->CurrentStore());
  Messages::Trigger(Messages::InAppMessagePlacement::OpenStore);
}
void StoreViewModel::HandleStore(const StoreContextUpdate& update) { SetupStore(update.CurrentStore); }

void StoreViewModel::SetupStore(const std::shared_ptr<PlayerItemStore>& store) {
  The<StoreFacade>()->CheckPurchaseServiceInitialization();
  auto products = store ? The<StoreFacade>()->GetActiveStoreProducts(*store) : std::vector<StoreFacade::Product>();
  // A store without products leads to the shop, where the player can choose another one.
  if (products.empty()) return Morvent::UIManager::Instance().ChangeState(StoreStates::SHOP);
  std::ranges::reverse(products);
  ProductsBinding = std::move(products);
  const std::string action = AnalyticsManager::ToStoreAction(store->StoreIdentifier);
  if (!action.empty()) The<ShopFacade>()->TrackShopEvent(action);
  if (store->StoreIdentifier == EStoreIdentifier::Gems)
    Messages::Trigger(Messages::InAppMessagePlacement::OpenGemStore);
}

}  // namespace Quib
