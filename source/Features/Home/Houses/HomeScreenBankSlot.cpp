#include "source/Features/Home/Houses/HomeScreenBankSlot.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Crates/CrateBadges.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(HomeScreenBankSlot, BaseHomeScreenUnlockableSlot);

EPlayerItemType HomeScreenBankSlot::GetUnlockerType() const { return EPlayerItemType::BankUnlocker; }
PlayerFeatureType HomeScreenBankSlot::GetFeatureType() const { return PlayerFeatureType::Bank; }
void HomeScreenBankSlot::Open() { Morvent::UIManager::Instance().ChangeState(UIStateConstants::BANK_MANAGER_POPUP); }

void HomeScreenBankSlot::HandleEnable() {
  BaseHomeScreenUnlockableSlot::HandleEnable();
  StartRoutine(CheckBadge());
}
Engine::Routine HomeScreenBankSlot::CheckBadge() {
  for (;;) {
    co_await Engine::Seconds(2);
    UpdateNotificationBadge();
  }
}
void HomeScreenBankSlot::UpdateNotificationBadge() { ShowBadge<BankManagerNotificationBadgeNode>(); }

}  // namespace Quib
