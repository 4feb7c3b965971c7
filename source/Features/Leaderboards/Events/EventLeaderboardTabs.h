#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Leaderboards/EventLeaderboardInfo.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct EventLeaderboardTabMessage;

// The standings that the player can look at: the leagues first, then the events.
class EventLeaderboardTabGroupViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<EventLeaderboardInfo>>> EventLeaderboardTabs;

  void OnShow() override;
  void OnHide() override;
  void ResetData(const Engine::Any& data) override;  // drops the tab of an event that has ended

 private:
  void UpdateLeaderboardsList();
  DESCRIBED(EventLeaderboardTabGroupViewModel)
};

// The tab of one leaderboard. For an event it shows the time left, and whether the event is new to the player or has a
// reward to claim.
class EventLeaderboardTabItemViewModel : public ViewModelOf<EventLeaderboardInfo> {
 public:
  PropertyBinding<std::string> TabTitle, RibbonTimer;
  PropertyBinding<bool> TabActive, RibbonActive;
  PropertyBinding<InGameNotificationUtils::Badge> TabNotification;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void HandleLateFrame() override;
  void OnClick();

 private:
  void HandleState(const std::string&, const std::string&, int32_t, const Engine::Any&) { UpdateActive(); }
  void HandleTab(const EventLeaderboardTabMessage& message);
  void UpdateActive();
  void ShowState();
  void DismissBadge();
  Engine::Routine ClearBadge();

  bool _hasReportedSelection = false;  // a tab that is open from the start has sent its message
  Engine::RoutineHandle _clearsBadge;
  ServerCountdown _clock{RibbonTimer, Engine::Bind<&EventLeaderboardTabItemViewModel::ShowState>(this)};
  DESCRIBED(EventLeaderboardTabItemViewModel)
};

}  // namespace Quib
