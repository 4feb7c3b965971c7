#pragma once

#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

// The overview of the current war: its rules, rewards, members and milestones.
class AllianceWarsOverviewTabController : public TabControllerViewModel {
 public:
  PropertyBinding<bool> IsEnlistment;
  PropertyBinding<bool> WarRules, RankRewards, MemberContribution, Milestone;  // the chosen tab

  void SetData(const Engine::Any& data) override;  // an EAllianceOverviewTabs; anything else: the last tab
  void OnShow() override;
  void ActivateTabs(int32_t tabId) override;
  using TabControllerViewModel::GetContext;
  Engine::Any GetContext(int32_t) override { return {}; }
  // The war's score.
  void GetContextAsync(const Engine::Callback<void(const Engine::Any&)>& callback, int32_t) override;
  void OnWarRulesTabClicked() { ActivateTabs(int32_t(EAllianceOverviewTabs::WarRules)); }
  void OnRewardsTabClicked() { ActivateTabs(int32_t(EAllianceOverviewTabs::Rewards)); }
  void OnMemberContributionTabClicked() { ActivateTabs(int32_t(EAllianceOverviewTabs::MemberContribution)); }
  void OnMilestoneTabClicked() { ActivateTabs(int32_t(EAllianceOverviewTabs::Milestone)); }
  void Close();
  void DismissPopup() { Close(); }
  DESCRIBED(AllianceWarsOverviewTabController)
};

class AllianceWarsRulesTab : public TabElementViewModel {
 public:
  int32_t GetTabId() const override { return int32_t(EAllianceOverviewTabs::WarRules); }
  void OnTabSelected(const Engine::Any&) override {}
  DESCRIBED(AllianceWarsRulesTab)
};

}  // namespace Quib
