#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

struct InventoryItemsMessage;

// The house of the stores.
class HomeScreenShopSlot : public BaseHomeScreenSlot {
 protected:
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override;
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void HandleInventory(const InventoryItemsMessage&) { UpdateNotificationBadge(); }
  DESCRIBED(HomeScreenShopSlot)
};

}  // namespace Quib
