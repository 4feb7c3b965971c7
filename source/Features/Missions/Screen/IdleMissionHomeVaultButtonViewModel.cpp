#include "source/Features/Missions/Screen/IdleMissionHomeVaultButtonViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/IdleMissionVaultController.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/MissionsStates.h"
#include "source/Features/Missions/Screen/MissionsCurtainTransitionViewModel.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryMessages.h"

namespace Quib {

using Self = IdleMissionHomeVaultButtonViewModel;

DESCRIBE(IdleMissionHomeVaultButtonViewModel, VaultButtonViewModel, ShowGreenBackground, HasNewSlots, RewardsFeedback);

void IdleMissionHomeVaultButtonViewModel::HandleCreation() {
  VaultButtonViewModel::HandleCreation();
  ListenWhileShown<&Self::HandleFeatureUnlocked>(this);
}

void IdleMissionHomeVaultButtonViewModel::OnShow() {
  _awaitsTier = false;
  // Added first, so that it runs before the base updates the vault.
  _missionsFacade->OnEvaluateReceived.Add(Engine::Bind<&Self::HandleEvaluated>(this));
  _missionsFacade->OnTierUp.Add(Engine::Bind<&Self::HandleTierUp>(this));
  _missionsFacade->OnNewSlotsUnlocked.Add(Engine::Bind<&Self::HandleNewSlots>(this));
  VaultButtonViewModel::OnShow();
}

void IdleMissionHomeVaultButtonViewModel::OnHide() {
  if (_missionsFacade) {
    _missionsFacade->OnEvaluateReceived.Remove(Engine::Bind<&Self::HandleEvaluated>(this));
    _missionsFacade->OnTierUp.Remove(Engine::Bind<&Self::HandleTierUp>(this));
    _missionsFacade->OnNewSlotsUnlocked.Remove(Engine::Bind<&Self::HandleNewSlots>(this));
  }
  VaultButtonViewModel::OnHide();
}

void IdleMissionHomeVaultButtonViewModel::HandleFeatureUnlocked(const FeatureUnlockedMessage& message) {
  if (message.Feature == EPlayerItemType::IdleMissionUnlocker) HasFeature = true;
}

void IdleMissionHomeVaultButtonViewModel::HandleTierUp() {
  _awaitsTier = true;
  UpdateMission();
}

void IdleMissionHomeVaultButtonViewModel::UpdateMission() {
  const bool hasRewards = !IsLocked() && IdleMissionVaultController::CanCollect();
  ShowGreenBackground = hasRewards && IdleMissionVaultController::IsAboveVaultThreshold();
  VaultButtonViewModel::UpdateMission();
  if (hasRewards && State < 4) RewardsFeedback = "idle_mission_reward_feedback_in";
  HasNewSlots = _missionsFacade->HasNewAvailableSlots(MissionsFacade::EAvailableSlotsFlags::Slots);
}

// ---- Taps

static void ExplainLock() {
  const std::string key = "idle_show_feature_locked";
  ActionDialogHelper::ShowDialog({}, EActionDialogueType::Confirm, key, key + "_description", "bt_ok", "", true, {}, 1);
}

void IdleMissionHomeVaultButtonViewModel::OnClaimButtonClicked() {
  if (!HasFeature) return ExplainLock();
  if (!_idleMission) return MissionsHelper::ShowNoEventMessage();
  if (CanCollect) return VaultButtonViewModel::OnClaimButtonClicked();
  HasNewSlots = false;
  MissionsCurtainTransitionViewModel::StartTransition(MissionsStates::IDLE_MISSION);
}

}  // namespace Quib
