#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EventLeaderboardInfo;
struct EventLeaderboardTabMessage;
struct FeatureUnlockedMessage;

// Opens the most important leaderboard: that of an event, or else the one of the player's league.
class TopLeaderboardEventsViewModel : public InitializableViewModel {
 public:
  NESTED_ENUM(EButtonStates, Active = 0, NewEvent = 1, Claim = 2)

  PropertyBinding<std::string> EventTimer, PlayerLeague;
  PropertyBinding<bool> Enabled, NewEventGlow, GotLeagueInfo;
  PropertyBinding<EButtonStates> ButtonState;
  PropertyBinding<InGameNotificationUtils::Badge> Notification;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void SetupButton();
  void OnClick();

 private:
  using Info = std::shared_ptr<EventLeaderboardInfo>;

  static Info Choose();  // null if there is none
  void ShowEvent();
  void ShowLeague();
  void HandleState(const std::string&, const std::string&, int32_t, const Engine::Any&) { SetupButton(); }
  void HandleTab(const EventLeaderboardTabMessage&) { SetupButton(); }
  void HandleUnlocked(const FeatureUnlockedMessage&) { SetupButton(); }
  Engine::Routine SetupAfterLesson();

  Info _shown;
  Engine::RoutineHandle _lesson;  // runs while the tutorial hides the button
  ServerCountdown _countdown{EventTimer, Engine::Bind<&TopLeaderboardEventsViewModel::SetupButton>(this)};
  ServerAlarm _claimEnd{Engine::Bind<&TopLeaderboardEventsViewModel::SetupButton>(this)};
  DESCRIBED(TopLeaderboardEventsViewModel)
};

}  // namespace Quib
