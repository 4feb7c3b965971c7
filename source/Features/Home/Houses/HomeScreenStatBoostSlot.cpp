#include "source/Features/Home/Houses/HomeScreenStatBoostSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Tab = EStatBoostTabType;

DESCRIBE(HomeScreenStatBoostSlot, BaseHomeScreenUnlockableSlot);
DESCRIBE(HomeScreenStatBoostV1Slot, HomeScreenStatBoostSlot);
DESCRIBE(HomeScreenStatBoostV2Slot, HomeScreenStatBoostSlot);

namespace {
struct House {
  EPlayerItemType Unlocker;
  PlayerFeatureType Feature;
  std::string_view MaterialId;  // the price of its boosts
  const char* Screen;
};
}  // namespace
static House HouseOf(Tab tab) {
  using Tokens = InventoryFacade::TokenFilter;
  if (tab == Tab::StatBoostV1Arena) {
    return {EPlayerItemType::StatBoostV1Unlocker, PlayerFeatureType::StatBoostV1,
            Tokens::STAT_BOOST_V1_ARENA_MATERIAL_ID, UIStateConstants::STAT_BOOST_MAIN_MENU};
  }
  return {EPlayerItemType::StatBoostV2Unlocker, PlayerFeatureType::StatBoostV2,
          Tokens::STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID, UIStateConstants::STAT_BOOST_V2_MAIN_MENU};
}

Tab HomeScreenStatBoostV1Slot::StatBoostTabType() const { return Tab::StatBoostV1Arena; }
Tab HomeScreenStatBoostV2Slot::StatBoostTabType() const { return Tab::StatBoostV2AllianceWars; }
EPlayerItemType HomeScreenStatBoostSlot::GetUnlockerType() const { return HouseOf(StatBoostTabType()).Unlocker; }
PlayerFeatureType HomeScreenStatBoostSlot::GetFeatureType() const { return HouseOf(StatBoostTabType()).Feature; }
void HomeScreenStatBoostSlot::Open() { UIManager::Instance().ChangeState(HouseOf(StatBoostTabType()).Screen); }

void HomeScreenStatBoostSlot::OnSceneStart() {
  BaseHomeScreenUnlockableSlot::OnSceneStart();
  _statBoostFacade = The<StatBoostFacade>();
  const auto update = Engine::Bind<&HomeScreenStatBoostSlot::UpdateNotificationBadge>(this);
  _statBoostFacade->OnConfigUpdated.Add(update);
  _statBoostFacade->OnPlayerInfoUpdated.Add(update);
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&HomeScreenStatBoostSlot::HandleInventory>(this));
}

void HomeScreenStatBoostSlot::UpdateNotificationBadge() {
  SetSingleNotificationBadgeValue(_statBoostFacade->GetBadgeNotificationValue(StatBoostTabType()), true);
}
void HomeScreenStatBoostSlot::HandleInventory(const InventoryItemsMessage& message) {
  const std::string_view material = HouseOf(StatBoostTabType()).MaterialId;
  const auto isMaterial = [&](const auto& item) { return item->ItemId == material; };
  if (std::ranges::any_of(message.Items, isMaterial) || std::ranges::count(message.RemovedItemIds, material) > 0) {
    UpdateNotificationBadge();
  }
}

}  // namespace Quib
