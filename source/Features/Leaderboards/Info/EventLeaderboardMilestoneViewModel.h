#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Features/Leaderboards/Events/EventClock.h"

namespace Engine {
struct LayoutGroup;
}

namespace Quib {

class RewardInfoItem;

struct EventLeaderboardMilestoneContext {
  EventLeaderboardMilestone Milestone;
  bool IsMilestoneAchieved = false;
};

// The rewards that an event gives for points, whatever the place, and the player's progress towards them.
class EventLeaderboardMilestoneViewModel : public ViewModelOf<EventLeaderboardInfo> {
 public:
  PropertyBinding<std::string> EventTitle, EventDescription, EventTimer, PlayerScore;
  PropertyBinding<bool> HasTimer;               // false: the event is over, and so is the time for its rewards
  PropertyBinding<float> MilestoneProgression;  // each milestone takes an equal part of the bar
  PropertyBinding<std::vector<EventLeaderboardMilestoneContext>> EventMilestones;
  PropertyBinding<RawImageBindingSetup> ScoreIcon;
  PropertyBinding<Engine::Color> EventLeaderboardTitleRibbonColor;

  void OnShow() override;
  void OnHide() override;

 private:
  void ShowTime();

  EventClock _clock{EventTimer, Engine::Bind<&EventLeaderboardMilestoneViewModel::ShowTime>(this)};
  DESCRIBED(EventLeaderboardMilestoneViewModel)
};

// One milestone with its rewards. If it has a banner, the rewards stand below that.
class EventLeaderboardMilestoneItemViewModel : public ViewModelOf<EventLeaderboardMilestoneContext> {
 public:
  PropertyBinding<std::string> MilestoneScore, BannerRewardTitle;
  PropertyBinding<bool> IsMilestoneAchieved, ShowBannerReward;
  PropertyBinding<std::vector<std::shared_ptr<RewardInfoItem>>> RewardDrops;
  PropertyBinding<RawImageBindingSetup> BannerRewardIcon;

  void OnShow() override;
  void OnHide() override;

 private:
  Engine::Ref<Engine::LayoutGroup> _gridLayoutGroup;
  int32_t _rewardBannerOffsetTop = 330;
  DESCRIBED(EventLeaderboardMilestoneItemViewModel)
};

}  // namespace Quib
