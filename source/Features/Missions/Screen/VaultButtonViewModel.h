#pragma once

#include "source/Features/Missions/Screen/MissionViewModel.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// The vault that the characters on their mission fill: how full it is, and the button that empties it.
class VaultButtonViewModel : public MissionViewModel {
 public:
  PropertyBinding<bool> HasFeature, CanCollect;
  PropertyBinding<int32_t> State;  // 0 nothing to collect, 1 to 3 the thirds, 4 full
  PropertyBinding<std::string> CollectMessage;
  PropertyBinding<bool> ShowTimer;
  PropertyBinding<std::string> RemainingTime;  // until it is full

  void OnHide() override;
  virtual void OnClaimButtonClicked();

 protected:
  explicit VaultButtonViewModel(std::string collectKey) : _collectKey(std::move(collectKey)) {}
  void UpdateMission() override;
  virtual bool IsTimerWanted() const { return true; }
  virtual bool IsLocked() const;  // whether the game can't predict yet what a claim would bring

 private:
  void HandleTime() { UpdateMission(); }

  std::string _collectKey;  // the key of the button's text while the vault isn't full
  ServerCountdown _clock{RemainingTime};
  ServerAlarm _nextChange{Engine::Bind<&VaultButtonViewModel::HandleTime>(this)};
  DESCRIBED(VaultButtonViewModel)
};

// The vault on the screen of the mission.
class IdleMissionVaultButtonViewModel : public VaultButtonViewModel {
 public:
  IdleMissionVaultButtonViewModel() : VaultButtonViewModel("idle_show_collect_now") {}
  DESCRIBED(IdleMissionVaultButtonViewModel)
};

}  // namespace Quib
