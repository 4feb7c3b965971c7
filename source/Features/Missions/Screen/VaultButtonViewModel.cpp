#include "source/Features/Missions/Screen/VaultButtonViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/IdleMissionVaultController.h"
#include "source/Features/Missions/MissionsFacade.h"

namespace Quib {

DESCRIBE(VaultButtonViewModel, MissionViewModel, HasFeature, CanCollect, State, CollectMessage, ShowTimer,
         RemainingTime, OnClaimButtonClicked);
DESCRIBE(IdleMissionVaultButtonViewModel, VaultButtonViewModel);

using Vault = IdleMissionVaultController;

void VaultButtonViewModel::OnHide() {
  _clock.Clear();
  _nextChange.Clear();
  MissionViewModel::OnHide();
}

// ---- What the vault shows

bool VaultButtonViewModel::IsLocked() const { return !HasFeature || !_idleMission || !_idleMission->HasUpdatedSeed; }

// Returns when the vault will next look different.
static int64_t NextChange(const IdleMission& mission) {
  const int64_t full = mission.TimeVault, elapsed = Vault::Now() - mission.LastInteractionTimestamp();
  int64_t next = full;
  for (const int64_t change : {int64_t(180'000), full * 33 / 100 + 1, full * 60 / 100 + 1, full * 66 / 100 + 1}) {
    if (change > elapsed) next = std::min(next, change);
  }
  return mission.LastInteractionTimestamp() + next;
}

void VaultButtonViewModel::UpdateMission() {
  HasFeature = _missionsFacade->IsMissionsAvailable();
  State = IsLocked() ? 0 : Vault::GetVaultState();
  CanCollect = State != 0;
  if (CanCollect) CollectMessage = Localized(State == 4 ? "idle_show_vault_is_full" : _collectKey);
  const bool isFilling = _idleMission && _idleMission->HasCharacterSelected() && Vault::GetVaultRemainingTime() > 0;
  if (isFilling) {
    _clock.Set(_idleMission->LastInteractionTimestamp() + _idleMission->TimeVault);
    _nextChange.Set(NextChange(*_idleMission));
  } else {
    _clock.Clear();
    _nextChange.Clear();
  }
  ShowTimer = isFilling && IsTimerWanted();
}

// ---- Taps

void VaultButtonViewModel::OnClaimButtonClicked() {
  if (!CanCollect) return;
  _idleMission->Claim(
      [](const IdleMission::Drops& drops) { MissionsHelper::TryShowRewardScreen(drops, "idle_show_rewards_title"); });
}

}  // namespace Quib
