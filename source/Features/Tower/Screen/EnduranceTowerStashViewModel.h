#pragma once

#include "source/Features/Tower/Screen/EnduranceTowerPart.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EnduranceTowerState;

// The stash of a tower. It fills while the player climbs, and can be claimed at certain stages.
class EnduranceTowerStashViewModel : public EnduranceTowerPart {
 public:
  using Drops = GIItemDropEntity::List;
  static constexpr const char* STASH_HEADER_NORMAL_KEY = "endurance_tower_stash_header_normal";
  static constexpr const char* STASH_HEADER_CLAIM_KEY = "endurance_tower_stash_header_claim";
  NESTED_ENUM(EStashState, Closed = 0, ReadyToOpen = 1, Opening = 2, Open = 3);

  PropertyBinding<std::string> Title;  // one of the keys
  PropertyBinding<Drops> StashRewards;
  PropertyBinding<float> StashProgress;
  PropertyBinding<EStashState> CurrentStashState;
  PropertyBinding<bool> HasTimer;
  PropertyBinding<std::string> Timer;

  void OnShow() override;
  void OnHide() override;
  void OnClaimStashButton();  // if there is nothing to claim, it explains the tower

 private:
  void FollowState();
  void ApplyState(const std::shared_ptr<EnduranceTowerState>& state);
  void ShowTimer();
  void HandleClaimed(const Drops& drops, const Engine::Callback<void()>& finish);
  Engine::Routine ShowClaimed(Drops drops, Engine::Callback<void()> finish);

  int32_t MinRewardSlotsVisible = 7;
  float _delayToShowRewards = 2;                // seconds for the animation in which the stash opens
  std::shared_ptr<EnduranceTowerState> _state;  // none: not known yet
  SharedGuard _following;
  SharedGuard _claiming;  // locks the screen until the player sees the rewards
  Engine::RoutineHandle _showing;
  ServerCountdown _clock{Timer, Engine::Bind<&EnduranceTowerStashViewModel::ShowTimer>(this)};
  DESCRIBED(EnduranceTowerStashViewModel)
};

}  // namespace Quib
