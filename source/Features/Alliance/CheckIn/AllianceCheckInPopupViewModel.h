/*
 * Declares the check-in popup's bindings, its handlers for buttons and facade events, and the
 * state that links them. UpdateVisuals passes one check-in count to the member list and the
 * milestones, so both agree while an animation is still due. The private day choice and state
 * decide what the bindings show; input such as the day swap goes back through UpdateVisuals.
 */
#pragma once

#include "source/Common/Bindings/ProgressBarOnListBindingData.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ScrollRectData.h"
#include "source/Features/Alliance/AllianceCheckInEventInfo.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class AllianceCheckInFacade;

// A step of the popup's ladder.
struct AllianceCheckInMilestoneItemContext {
  AllianceCheckInMilestone Milestone;
  bool ShowYesterday = false;
  // The count as shown, which is one short of the event's while the check-in animation is due.
  int32_t CheckInCount = 0;
  bool ShowNoMilestonesReachedFeedback = false;
};

// An event's check-ins of today or yesterday, what they have brought, and the button for the player's own.
class AllianceCheckInPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> CheckInListTitle;
  PropertyBinding<bool> ShowYesterday;
  PropertyBinding<std::vector<AllianceCheckInMember>> CheckInList;
  PropertyBinding<std::vector<AllianceCheckInMilestoneItemContext>> Milestones;  // from the highest
  PropertyBinding<ProgressBarOnListBindingData> ProgressBar;
  PropertyBinding<ScrollRectData> MilestonesScrollPosition;
  PropertyBinding<bool> ShowClaimButton, ShowClaimCheckInButton, ShowCheckInButton;
  PropertyBinding<bool> ShowRefreshTimer, ShowEndTimer;
  PropertyBinding<std::string> RefreshTimer, EndTimer;
  // ShowCheckInClockAnimation also serves as the mark that the animation is running;
  // TrySkipAnimation does nothing without it.
  PropertyBinding<bool> ShowLastDayMessage, CanSwapDays, ShowCheckInClockAnimation;
  PropertyBinding<int32_t> ProgressBarColorIndex;  // 0: rewards to claim, 1: on the way, 2: yesterday brought none
  PropertyBinding<bool> ShowGreenFeedbacks;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // an AllianceCheckInEventInfo
  void OnShow() override;
  void OnHide() override;

  void OnClaimOrCheckInPopup();
  void TrySwapToYesterday();  // or back to today
  void TryChangeToShowToday();
  void TrySkipAnimation();
  void OnCloseAllianceCheckInPopupButton();

 private:
  using Event = std::shared_ptr<AllianceCheckInEventInfo>;

  void HandleEventState(const Event& event);
  // A failed check-in must not be followed by its animation.
  void HandleClaimOrCheckInError() { _checkInFlowPending = false; }
  void HandlePrediction(EAllianceCheckInState before, const GIItemDropEntity::List& rewards);
  void HandleRewardsClosed();
  void SetInitialShowYesterday();
  void ChangeDay(bool showYesterday);

  void UpdateVisuals();
  void ShowMembers(int32_t checkInCount);
  void ShowMilestones(int32_t checkInCount);
  void ShowProgress();
  void ShowActions();
  void ShowTimers();
  Engine::Routine ScrollToMilestone(float position);
  Engine::Routine PlayCheckIn();

  Event _event;
  // As of the last UpdateVisuals, so it can lag behind _event while an animation holds the redraw
  // back.
  EAllianceCheckInState _currentState{};
  bool _showYesterday = false;
  bool _checkInFlowPending = false;  // the check-in's animation follows once the rewards are closed
  Engine::RoutineHandle _checkInRoutine;
  // Seconds that PlayCheckIn waits before it shows the new state.
  float _checkInAnimationDuration = 3;
  // Runs without a handler, unlike the end's clock, which closes the popup.
  ServerCountdown _refreshClock{RefreshTimer};
  ServerCountdown _endClock{EndTimer,
                            Engine::Bind<&AllianceCheckInPopupViewModel::OnCloseAllianceCheckInPopupButton>(this)};
  Engine::Ref<AllianceCheckInFacade> _allianceCheckInFacade;
  DESCRIBED(AllianceCheckInPopupViewModel)
};

}  // namespace Quib
