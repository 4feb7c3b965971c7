#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Features/Arena/Info/ArenaTournamentMilestoneItemViewModel.h"
#include "source/Game/Screens/Tabs.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct AllianceWarsMilestoneContext {
  AllianceWarsMilestone Milestone;
  bool IsAchieved = false;
};

// A milestone with its rewards. It looks like those of tournaments.
class AllianceWarsMilestoneItemViewModel : public ArenaTournamentMilestoneItemViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // an AllianceWarsMilestoneContext
  DESCRIBED(AllianceWarsMilestoneItemViewModel)
};

// The rewards for the war coins that the player has collected.
class AllianceWarsOverviewMilestonesTab : public TabElementViewModel {
 public:
  PropertyBinding<std::string> Description, Timer, TimerLabel, ProgressBarPoints;
  PropertyBinding<float> ProgressBarPercentage;
  PropertyBinding<bool> IsLoadingMilestoneScore;
  PropertyBinding<std::vector<AllianceWarsMilestoneContext>> Milestones;

  int32_t GetTabId() const override { return int32_t(EAllianceOverviewTabs::Milestone); }
  void OnTabSelected(const Engine::Any&) override;
  void OnTabUnselected() override { _clock.Clear(); }
  void OnDismiss() override;

 private:
  static constexpr const char* _milestoneDescriptionLocKey = "alliance_wars_info_milestone_description";
  void Show(int64_t score);

  LatestResponse _score;
  ServerCountdown _clock{Timer};
  DESCRIBED(AllianceWarsOverviewMilestonesTab)
};

}  // namespace Quib
