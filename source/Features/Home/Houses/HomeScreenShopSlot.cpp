#include "source/Features/Home/Houses/HomeScreenShopSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIContext.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Home/HomeScreenAnalyticsController.h"
#include "source/Features/Store/StoreBadges.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;

DESCRIBE(HomeScreenShopSlot, BaseHomeScreenSlot);

void HomeScreenShopSlot::OnEnterHomeScreen() {
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&HomeScreenShopSlot::HandleInventory>(this));
  BaseHomeScreenSlot::OnEnterHomeScreen();
}
void HomeScreenShopSlot::OnBeforeLeaveHomeScreen() {
  BaseHomeScreenSlot::OnBeforeLeaveHomeScreen();
  MessageRouter::RemoveListener<InventoryItemsMessage>(Engine::Bind<&HomeScreenShopSlot::HandleInventory>(this));
}

void HomeScreenShopSlot::UpdateNotificationBadge() { ShowBadge<ShopNotificationBadgeNode>(); }

void HomeScreenShopSlot::Open() {
  if (TutorialStatus::IsCompleted()) {
    HomeScreenAnalyticsController::TrackStoreTotem();
    return UIManager::Instance().ChangeState(UIStateConstants::SHOP_GENERIC);
  }
  Morvent::UIContext context;  // the store that the tutorial explains
  context["context"] = Engine::EnumName(EStoreIdentifier::GenericStore9);
  UIManager::Instance().ChangeState(UIStateConstants::SHOP_GENERIC, context);
}

}  // namespace Quib
