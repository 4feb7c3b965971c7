/*
 * Leads the player through claiming and checking in, and shows the result for today or yesterday.
 * UpdateVisuals redraws the popup from _event and _showYesterday. After the button is pressed, the
 * facade calls back with the predicted rewards, and HandlePrediction either plays the check-in
 * animation or opens the rewards popup first. When both are due, _checkInFlowPending holds the
 * count one check-in short until the rewards are closed; the next UpdateVisuals then starts
 * PlayCheckIn. State updates are stored at once but not drawn while this is going on.
 */
#include "source/Features/Alliance/CheckIn/AllianceCheckInPopupViewModel.h"

#include <algorithm>

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using State = EAllianceCheckInState;

DESCRIBE(AllianceCheckInPopupViewModel, InitializableViewModel, CheckInListTitle, ShowYesterday, CheckInList,
         Milestones, ProgressBar, MilestonesScrollPosition, ShowClaimButton, ShowClaimCheckInButton, ShowCheckInButton,
         ShowRefreshTimer, RefreshTimer, ShowEndTimer, EndTimer, ShowLastDayMessage, CanSwapDays,
         ShowCheckInClockAnimation, ProgressBarColorIndex, ShowGreenFeedbacks, OnClaimOrCheckInPopup,
         TrySwapToYesterday, TryChangeToShowToday, TrySkipAnimation, OnCloseAllianceCheckInPopupButton,
         _checkInAnimationDuration);

void AllianceCheckInPopupViewModel::Initialize() {
  InitializableViewModel::Initialize();
  _allianceCheckInFacade = The<AllianceCheckInFacade>();
  // Stays subscribed while the popup is hidden, so an error that comes behind the rewards still
  // cancels the pending animation.
  _allianceCheckInFacade->OnClaimOrCheckInError.Add(
      Engine::Bind<&AllianceCheckInPopupViewModel::HandleClaimOrCheckInError>(this));
}

void AllianceCheckInPopupViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  const Event event = data.TryShare<AllianceCheckInEventInfo>();
  // The same event keeps the flag, because reopening the popup after the rewards must not lose the
  // animation still due.
  if (!event || !_event || event->Id != _event->Id) _checkInFlowPending = false;
  _event = event;
}

void AllianceCheckInPopupViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_event) return;
  _allianceCheckInFacade->OnEventStateUpdated.Add(Engine::Bind<&AllianceCheckInPopupViewModel::HandleEventState>(this));
  SetInitialShowYesterday();
  UpdateVisuals();
}

void AllianceCheckInPopupViewModel::OnHide() {
  _allianceCheckInFacade->OnEventStateUpdated.Remove(
      Engine::Bind<&AllianceCheckInPopupViewModel::HandleEventState>(this));
  // Otherwise the routine would redraw a hidden popup when its wait is over.
  StopRoutine(_checkInRoutine);
  _refreshClock.Clear();
  _endClock.Clear();
  InitializableViewModel::OnHide();
}

void AllianceCheckInPopupViewModel::OnCloseAllianceCheckInPopupButton() {
  _allianceCheckInFacade->CloseAllianceCheckInPopup();
}

// ---- Today or yesterday

void AllianceCheckInPopupViewModel::SetInitialShowYesterday() {
  const AllianceCheckInState& state = _event->AllianceCheckInState;
  switch (state.CurrentAllianceCheckInState()) {
    case State::ClaimAndCheckIn:
    case State::Claim:
    case State::DoneLastDay:
    case State::NothingToDo:
      _showYesterday = true;
      break;
    case State::CheckIn:
      // Without a yesterday, or for a player new to the alliance, the popup starts on today.
      _showYesterday = state.HasYesterday && !state.IsPlayerNewToAlliance;
      break;
    case State::Done:
      _showYesterday = false;
      break;
    case State::Unknown:
      break;
  }
}

void AllianceCheckInPopupViewModel::ChangeDay(bool showYesterday) {
  if (!_event) return;
  _showYesterday = showYesterday;
  UpdateVisuals();
}
void AllianceCheckInPopupViewModel::TrySwapToYesterday() {
  if (CanSwapDays) ChangeDay(!_showYesterday);
}
void AllianceCheckInPopupViewModel::TryChangeToShowToday() {
  if (_showYesterday) ChangeDay(false);
}

// ---- The player claims or checks in

void AllianceCheckInPopupViewModel::OnClaimOrCheckInPopup() {
  if (!_event) return;
  // Captures the state from before the call, since an update raised by the facade can change
  // _currentState before the callback runs.
  auto show = [this, before = _currentState](const GIItemDropEntity::List& rewards) {
    HandlePrediction(before, rewards);
  };
  _allianceCheckInFacade->ClaimOrCheckIn(_event->Id, Engine::Bind(this, show));
}

void AllianceCheckInPopupViewModel::HandlePrediction(State before, const GIItemDropEntity::List& rewards) {
  _checkInFlowPending = before == State::ClaimAndCheckIn;
  if (before == State::CheckIn) {
    // ChangeDay has to come first: it runs ShowActions, which turns the animation flag off.
    ChangeDay(false);
    _checkInRoutine = StartRoutine(PlayCheckIn());
  } else if (before == State::ClaimAndCheckIn || before == State::Claim) {
    The<RewardPopupFacade>()->ShowRewardsPopup(Localized("alliance_check_in_rewards_title"), rewards, "", "",
                                               Engine::Bind<&AllianceCheckInPopupViewModel::HandleRewardsClosed>(this),
                                               true);
  }
}

void AllianceCheckInPopupViewModel::HandleRewardsClosed() {
  if (IsShown()) {  // the popup has stayed open below the rewards
    SetInitialShowYesterday();
    UpdateVisuals();
  }
  // Brings the popup back if it was hidden behind the rewards; OnShow then draws it and starts the
  // pending animation.
  _allianceCheckInFacade->OpenAllianceCheckInEventInfoPopup(_event, UIStateConstants::ALLIANCE_JOINED_ACTIVITIES);
}

void AllianceCheckInPopupViewModel::HandleEventState(const Event& event) {
  if (event->Id != _event->Id) return;
  _event = event;
  if (ShowCheckInClockAnimation || _checkInFlowPending) return;  // the animation's end shows the new state
  SetInitialShowYesterday();
  UpdateVisuals();
}

Engine::Routine AllianceCheckInPopupViewModel::PlayCheckIn() {
  // Cleared before the redraw below, which would otherwise take one check-in off again and start
  // this routine anew.
  _checkInFlowPending = false;
  ShowCheckInClockAnimation = true;
  co_await Engine::Seconds(_checkInAnimationDuration);
  UpdateVisuals();
}

void AllianceCheckInPopupViewModel::TrySkipAnimation() {
  if (!ShowCheckInClockAnimation) return;
  StopRoutine(_checkInRoutine);
  UpdateVisuals();
}

// ---- What the popup shows

void AllianceCheckInPopupViewModel::UpdateVisuals() {
  _currentState = _event->AllianceCheckInState.CurrentAllianceCheckInState();
  // The event already counts the player's predicted check-in. With 12 in the event the popup shows
  // 11 until the animation has run, then 12.
  const int32_t checkInCount = _event->GetCheckInsCount(_showYesterday) - (_checkInFlowPending ? 1 : 0);
  ShowYesterday = _showYesterday;
  ShowMembers(checkInCount);
  ShowMilestones(checkInCount);
  ShowProgress();
  ShowActions();
  ShowTimers();
  // Last, because ShowActions switches the animation off.
  if (_checkInFlowPending) _checkInRoutine = StartRoutine(PlayCheckIn());
}

void AllianceCheckInPopupViewModel::ShowMembers(int32_t checkInCount) {
  // A copy, so that the change to the player's own row stays out of the event.
  std::vector<AllianceCheckInMember> members = _event->AllianceCheckInState.Day(_showYesterday).Members;
  const auto own = std::ranges::find(members, AccountSystem::Instance().Owner(), &AllianceCheckInMember::PlayerId);
  if (_checkInFlowPending && own != members.end()) {
    own->HasCheckedIn = false;
    // Moves the player to the end and keeps the others in order: A, own, B, C becomes A, B, C,
    // own.
    std::rotate(own, own + 1, members.end());
  }
  CheckInList = std::move(members);
  const std::string title =
      Localized(_showYesterday ? "alliance_check_in_yesterday_check_ins" : "alliance_check_in_today_check_ins");
  CheckInListTitle = StringUtils::TryFormat(title, checkInCount, _event->GetAllianceMemberCount(_showYesterday));
}

void AllianceCheckInPopupViewModel::ShowMilestones(int32_t checkInCount) {
  // Today can still reach a milestone, so just yesterday can count as having reached none.
  const bool hasReachedNone = _showYesterday && !_event->HasReachedMinMilestone(true);
  std::vector<AllianceCheckInMilestoneItemContext> ladder;
  for (const AllianceCheckInMilestone& milestone : _event->Milestones) {
    ladder.push_back({milestone, _showYesterday, checkInCount, hasReachedNone && milestone.MilestoneIndex == 0});
  }
  std::ranges::reverse(ladder);
  Milestones = std::move(ladder);

  const bool canClaim = _currentState == State::ClaimAndCheckIn || _currentState == State::Claim;
  const bool isRewarded = _showYesterday && (canClaim || _event->AllianceCheckInState.HasClaimedRewards());
  ShowGreenFeedbacks = isRewarded && !hasReachedNone;
  // Today gives 1, since both conditions need yesterday. Yesterday gives 2 without a milestone,
  // even if rewards count as claimed, 0 with rewards to claim or already claimed, and 1 otherwise.
  ProgressBarColorIndex = hasReachedNone ? 2 : isRewarded ? 0 : 1;
}

void AllianceCheckInPopupViewModel::ShowProgress() {
  const auto count = int32_t(_event->Milestones.size());
  const AllianceCheckInMilestone* reached = _event->GetCurrentMilestone(_showYesterday);
  const int32_t next = reached ? reached->MilestoneIndex + 1 : 0;
  // The bar sits on the milestone being worked towards and stays on the last one: of three,
  // reaching index 1 gives 2, and reaching index 2 gives 3, clamped to 2. The inner max keeps the
  // bounds valid for an empty list.
  ProgressBar = ProgressBarOnListBindingData{std::clamp(next, 0, std::max(count - 1, 0)),
                                             _event->GetCurrentProgressInsideMilestoneNormalized(_showYesterday)};
  // Scrolls to the reached milestone as a share of the ladder: index 1 of three gives 1/3, none
  // reached gives 0.
  if (count > 0) StartRoutine(ScrollToMilestone(float(std::max(next - 1, 0)) / float(count)));
}

Engine::Routine AllianceCheckInPopupViewModel::ScrollToMilestone(float position) {
  co_await Engine::NextFrame();  // the ladder has its final height only then
  MilestonesScrollPosition = ScrollRectData{position, EScrollRectOrientation::Vertical};
}

void AllianceCheckInPopupViewModel::ShowActions() {
  const AllianceCheckInState& state = _event->AllianceCheckInState;
  // Any redraw ends the animation; HandleEventState reads this flag to hold updates back.
  ShowCheckInClockAnimation = false;
  ShowClaimButton = _currentState == State::Claim;
  ShowClaimCheckInButton = _currentState == State::ClaimAndCheckIn;
  ShowCheckInButton = _currentState == State::CheckIn;
  ShowLastDayMessage = _currentState == State::DoneLastDay || (_currentState == State::NothingToDo && state.IsLastDay);
  CanSwapDays = _currentState == State::Done && state.HasYesterday && !state.IsPlayerNewToAlliance;
}

void AllianceCheckInPopupViewModel::ShowTimers() {
  ShowRefreshTimer = _currentState == State::Done;
  if (ShowRefreshTimer) _refreshClock.Set(_event->AllianceCheckInState.NextClaimTimestamp);
  ShowEndTimer = _event->IsEndShown(The<GlobalTimeFacade>()->GetDifferenceInSeconds(_event->EndDate));
  if (ShowEndTimer) _endClock.Set(_event->EndDate);
}

}  // namespace Quib
