#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class EnduranceTowerEventInfo;
class EnduranceTowerState;

// The stash of a tower: it fills while the player climbs, until a floor opens it.
class EnduranceTowerStashViewModel : public ViewModelOf<EnduranceTowerEventInfo> {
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

  void ResetData(const Engine::Any& data) override;  // another tower takes the place of this one
  void OnShow() override;
  void OnHide() override;
  void OnClaimStashButton();  // explains the tower as long as there is nothing to claim

 private:
  void FollowState();
  void TakeState(const std::shared_ptr<EnduranceTowerState>& state);
  void HandleClaimed(const Drops& drops, const Engine::Callback<void()>& finish);
  Engine::Routine ShowClaimed(Drops drops, Engine::Callback<void()> finish);

  int32_t MinRewardSlotsVisible = 7;
  float _delayToShowRewards = 2;                // seconds, in which the stash opens
  std::shared_ptr<EnduranceTowerState> _state;  // none: not known yet
  Held _following;
  Held _claiming;  // the screen is locked until he sees his rewards
  Engine::RoutineHandle _showing;
  ServerCountdown _clock{Timer};
  DESCRIBED(EnduranceTowerStashViewModel)
};

}  // namespace Quib
