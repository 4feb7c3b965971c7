#include "source/Features/AllianceWars/Overview/AllianceWarsOverviewTabController.h"

#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsOverviewTabController, TabControllerViewModel, IsEnlistment, WarRules, RankRewards,
         MemberContribution, Milestone, OnWarRulesTabClicked, OnRewardsTabClicked, OnMemberContributionTabClicked,
         OnMilestoneTabClicked, Close, DismissPopup);
DESCRIBE(AllianceWarsRulesTab, TabElementViewModel);

using Tab = EAllianceOverviewTabs;

void AllianceWarsOverviewTabController::SetData(const Engine::Any& data) {
  if (const auto* tab = data.As<Tab>()) startTabId = int32_t(*tab);
}

void AllianceWarsOverviewTabController::OnShow() {
  if (startTabId < 0) startTabId = int32_t(Tab::WarRules);
  TabControllerViewModel::OnShow();
}

void AllianceWarsOverviewTabController::ActivateTabs(int32_t tabId) {
  startTabId = tabId;  // the popup opens with the same tab the next time
  IsEnlistment = The<AllianceWarsFacade>()->IsEnlistmentPhase();
  WarRules = IsActiveTabId(int32_t(Tab::WarRules), tabId);
  RankRewards = IsActiveTabId(int32_t(Tab::Rewards), tabId);
  MemberContribution = IsActiveTabId(int32_t(Tab::MemberContribution), tabId);
  Milestone = IsActiveTabId(int32_t(Tab::Milestone), tabId);
  TabControllerViewModel::ActivateTabs(tabId);
}

void AllianceWarsOverviewTabController::GetContextAsync(const Engine::Callback<void(const Engine::Any&)>& callback,
                                                        int32_t) {
  The<AllianceWarsFacade>()->GetOverallScore([callback](const auto& score) { callback(score); });
}

void AllianceWarsOverviewTabController::Close() { ClosePopup(*this); }

}  // namespace Quib
