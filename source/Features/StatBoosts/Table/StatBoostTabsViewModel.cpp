#include "source/Features/StatBoosts/Table/StatBoostTabsViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Home/ZanrickBackgroundHelper.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/StatBoostMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Tab = EStatBoostTabType;
using Texts = StatBoostConstants;

DESCRIBE(StatBoostTabsViewModel, StatBoostPart, IsStatBoostV1FeatureAvailable, IsStatBoostV2FeatureAvailable,
         TabV1Selected, TabV2Selected, ShowV1Badge, ShowV2Badge, OnTabV1Click, OnTabV2Click, _v1Colors, _v2Colors);

static bool IsAvailable(Tab tabType) {
  return The<InventoryFacade>()->IsPlayerFeatureAvailable(StatBoostTabConfig::ConvertToStatBoostTabType(tabType));
}

void StatBoostTabsViewModel::OnShow() {
  TabType = Tab::InvalidType;  // so that the first tab counts as a change
  StatBoostPart::OnShow();
}

void StatBoostTabsViewModel::Draw() {
  const auto boosts = The<StatBoostFacade>();
  const Tab shown = StatBoostUtils::GetOpenItem().Tab;
  if (TabType.Value() != shown && boosts->GetPlayerInfo()) {
    TabType = shown;
    boosts->MarkNotificationBadgeAsSeen(shown);
    ZanrickBackgroundHelper::ChangeBackgroundColor(shown == Tab::StatBoostV1Arena ? _v1Colors : _v2Colors);
  }
  IsStatBoostV1FeatureAvailable = IsAvailable(Tab::StatBoostV1Arena);
  IsStatBoostV2FeatureAvailable = IsAvailable(Tab::StatBoostV2AllianceWars);
  TabV1Selected = shown == Tab::StatBoostV1Arena;
  TabV2Selected = shown == Tab::StatBoostV2AllianceWars;
  ShowV1Badge = !TabV1Selected && boosts->GetBadgeNotificationValue(Tab::StatBoostV1Arena) > 0;
  ShowV2Badge = !TabV2Selected && boosts->GetBadgeNotificationValue(Tab::StatBoostV2AllianceWars) > 0;
}

void StatBoostTabsViewModel::OnTabV1Click() { Enter(Tab::StatBoostV1Arena); }
void StatBoostTabsViewModel::OnTabV2Click() { Enter(Tab::StatBoostV2AllianceWars); }

void StatBoostTabsViewModel::Enter(Tab tabType) {
  if (!IsAvailable(tabType)) {
    const bool isFirst = tabType == Tab::StatBoostV1Arena;
    return UIManagerUtils::MessageBox({.Title = isFirst ? Texts::STAT_BOOST_ARENA_SLOT_LOCKED_TITLE
                                                        : Texts::STAT_BOOST_ALLIANCE_WARS_SLOT_LOCKED_TITLE,
                                       .Message = isFirst ? Texts::STAT_BOOST_ARENA_SLOT_LOCKED_MESSAGE
                                                          : Texts::STAT_BOOST_ALLIANCE_WARS_SLOT_LOCKED_MESSAGE});
  }
  if (tabType == StatBoostUtils::GetOpenItem().Tab) return;
  Morvent::UIManager::Instance().ChangeState(StatBoostUtils::GetTabUIState(tabType));
  Morvent::MessageRouter::RaiseMessage(OnStatBoostTabChangedMessage{tabType});
}

}  // namespace Quib
