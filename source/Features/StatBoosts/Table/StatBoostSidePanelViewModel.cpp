#include "source/Features/StatBoosts/Table/StatBoostSidePanelViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Tab = EStatBoostTabType;
using Texts = StatBoostConstants;

DESCRIBE(StatBoostSidePanelViewModel, StatBoostPart, RefundItemIcon, RefundItemAmount, IsRefundEnabledForTab,
         CanRefundTab, OnRefundClick);

void StatBoostSidePanelViewModel::Draw() {
  const auto boosts = The<StatBoostFacade>();
  const Tab tab = StatBoostUtils::GetOpenItem().Tab;
  const auto cost = boosts->GetTabRefundCost(tab);
  TabType = tab;
  IsRefundEnabledForTab = boosts->IsRefundEnabledForTab(tab);
  CanRefundTab = boosts->CanRefundTab(tab);
  RefundItemAmount = cost ? cost->Amount : 0;
  RefundItemIcon = cost ? The<GameItemFacade>()->GetGameItemById(cost->ItemId) : nullptr;
}

void StatBoostSidePanelViewModel::OnRefundClick() {
  const Tab tab = StatBoostUtils::GetOpenItem().Tab;
  const auto cost = The<StatBoostFacade>()->GetTabRefundCost(tab);
  if (!cost || !CanRefundTab) return;
  if (!RecipeChecker::CanPurchase(cost->ItemId, cost->Amount)) {
    return The<ResourceSearchFacade>()->FindResources(FindResourcesContext{cost->ItemId, cost->Amount});
  }
  ActionDialogHelper::Show({.DialogueType = EActionDialogueType::MaterialConfirm,
                            .DialogueTitleLocKey = Texts::STAT_BOOST_RESET_POPUP_TITLE,
                            .DialogueMessageLocKey = Texts::STAT_BOOST_RESET_POPUP_DESCRIPTION,
                            .DialogueConfirmLocKey = Texts::STAT_BOOST_RESET_BTN,
                            .DialogueCancelLocKey = Texts::BT_CANCEL,
                            .ConfirmActionCallback = Engine::Bind(this, [this, tab] { Refund(tab); }),
                            .CloseOnBackgroundClick = true,
                            .MaterialId = cost->ItemId,
                            .MaterialAmount = std::to_string(cost->Amount),
                            .UILayer = 1});
}

// The tab is passed on, because the player may have opened another one when the response arrives. The player may also
// have left these screens, for a battle for example, and then sees the refund at home.
void StatBoostSidePanelViewModel::Refund(Tab tabType) {
  const auto boosts = The<StatBoostFacade>();
  const auto tab = boosts->GetConfig()->GetStatBoostTab(tabType);
  if (!tab) return;
  boosts->RefundBoostCubes(tab->Id, [tabType](const StatBoostFacade::Drops& drops) {
    if (UIManagerUtils::IsStatBoostState()) return ShowRewardScreen(tabType, drops);
    const auto later = std::make_shared<CallbackQueueCommand>([tabType, drops] { ShowRewardScreen(tabType, drops); },
                                                              EQueuePriority::Action_ExecuteAtCityBuilder);
    later->AddConstraint(AtHomeScreenStateConstraint::Instance());
    The<QueueService>()->Enqueue(later);
  });
}

void StatBoostSidePanelViewModel::ShowRewardScreen(Tab tabType, const StatBoostFacade::Drops& drops) {
  const char* title = tabType == Tab::StatBoostV2AllianceWars ? Texts::STAT_BOOST_V2_RESET_SUMMARY_TITLE
                                                              : Texts::STAT_BOOST_RESET_SUMMARY_TITLE;
  The<RewardPopupFacade>()->ShowRewardsPopup(Localized(title), drops, "");
}

}  // namespace Quib
