#pragma once

#include "source/Features/Missions/Screen/VaultButtonViewModel.h"

namespace Quib {

struct FeatureUnlockedMessage;

// The vault's button at home. When there is nothing to collect it leads to the mission.
class IdleMissionHomeVaultButtonViewModel : public VaultButtonViewModel {
 public:
  PropertyBinding<bool> ShowGreenBackground;     // the vault is full enough to draw attention to it
  PropertyBinding<bool> HasNewSlots;             // there are places for characters that the player hasn't seen
  PropertyBinding<std::string> RewardsFeedback;  // a trigger of the button's animator

  IdleMissionHomeVaultButtonViewModel() : VaultButtonViewModel("homescreen_show_button_collect") {}
  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void OnClaimButtonClicked() override;

 protected:
  void UpdateMission() override;
  bool IsTimerWanted() const override { return ShowGreenBackground; }
  bool IsLocked() const override { return _awaitsTier || VaultButtonViewModel::IsLocked(); }

 private:
  void HandleFeatureUnlocked(const FeatureUnlockedMessage& message);
  void HandleNewSlots() { HasNewSlots = true; }
  void HandleTierUp();
  void HandleEvaluated(const std::shared_ptr<IdleMission>&) { _awaitsTier = false; }

  bool _awaitsTier = false;  // the server hasn't sent yet what the new tier brings
  DESCRIBED(IdleMissionHomeVaultButtonViewModel)
};

}  // namespace Quib
