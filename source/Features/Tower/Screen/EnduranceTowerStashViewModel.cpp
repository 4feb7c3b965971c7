#include "source/Features/Tower/Screen/EnduranceTowerStashViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Rewards/RewardPopupFacade.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerState.h"
#include "source/Features/Tower/TowerStates.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerStashViewModel, EnduranceTowerPart, Title, StashRewards, StashProgress, CurrentStashState,
         HasTimer, Timer, OnClaimStashButton, MinRewardSlotsVisible, _delayToShowRewards);

void EnduranceTowerStashViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  The<EnduranceTowerFacade>()->OnClaimStashResponse.Add(
      Engine::Bind<&EnduranceTowerStashViewModel::HandleClaimed>(this));
  FollowState();
}

void EnduranceTowerStashViewModel::FollowState() {
  _following = The<EnduranceTowerFacade>()->FollowState(_data->Id(),
                                                        Engine::Bind<&EnduranceTowerStashViewModel::ApplyState>(this));
}

void EnduranceTowerStashViewModel::OnHide() {
  The<EnduranceTowerFacade>()->OnClaimStashResponse.Remove(
      Engine::Bind<&EnduranceTowerStashViewModel::HandleClaimed>(this));
  _following = _claiming = nullptr;
  StopRoutine(_showing);
  _clock.Clear();
  _state = nullptr;
  StashRewards = {};
  CurrentStashState = EStashState::Closed;
  ViewModelOf::OnHide();
}

void EnduranceTowerStashViewModel::ApplyState(const std::shared_ptr<EnduranceTowerState>& state) {
  _state = state;
  if (!state) return;
  StashProgress = The<EnduranceTowerFacade>()->GetStashProgress(_data->Id()).Normalized;
  Drops content = state->StashContent;
  content.resize(std::max(content.size(), size_t(MinRewardSlotsVisible)));  // fills the row with empty places
  StashRewards = std::move(content);
  if (state->StashLocked && CurrentStashState != EStashState::Opening) CurrentStashState = EStashState::Closed;
  if (!state->StashLocked && CurrentStashState == EStashState::Closed) CurrentStashState = EStashState::ReadyToOpen;
  Title = state->StashLocked ? STASH_HEADER_NORMAL_KEY : STASH_HEADER_CLAIM_KEY;
  ShowTimer();
}
void EnduranceTowerStashViewModel::ShowTimer() {
  HasTimer = The<EnduranceTowerFacade>()->StartEventTimer(_data->Id(), _clock);
}

// ---- Claiming the stash

void EnduranceTowerStashViewModel::OnClaimStashButton() {
  if (!_state || _state->StashLocked || CurrentStashState != EStashState::ReadyToOpen) {
    return Morvent::UIManager::Instance().ChangeState(TowerStates::ENDURANCE_TOWER_INFO_POPUP);
  }
  CurrentStashState = EStashState::Opening;
  _claiming = UIManagerUtils::Lock(true);
  The<EnduranceTowerFacade>()->RequestClaimStash(_data->Id(), _state->CurrentStageId);
}

void EnduranceTowerStashViewModel::HandleClaimed(const Drops& drops, const Engine::Callback<void()>& finish) {
  if (CurrentStashState != EStashState::Opening) return;
  // Without a loading wheel, so that the player sees the chest open.
  _claiming = finish ? UIManagerUtils::Lock() : nullptr;
  CurrentStashState = finish ? EStashState::Open : EStashState::ReadyToOpen;
  if (!finish) {  // the claim has failed, but the server may have given the rewards anyway
    if (!drops.empty()) The<RewardPopupFacade>()->ShowEnduranceTowerStashRewards(drops, {});
    return FollowState();
  }
  _showing = StartRoutine(ShowClaimed(drops, finish));
}

// The tower continues when the player has seen the rewards.
Engine::Routine EnduranceTowerStashViewModel::ShowClaimed(Drops drops, Engine::Callback<void()> finish) {
  co_await Engine::Seconds(_delayToShowRewards);
  The<RewardPopupFacade>()->ShowEnduranceTowerStashRewards(drops, finish);
  _claiming = nullptr;
}

}  // namespace Quib
