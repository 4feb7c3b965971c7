#include "source/Features/Missions/Screen/IdleMissionSlotViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Missions/Characters/MissionsCharacterSelectionViewModel.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/MissionsStates.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum MissionsFacade::EAvailableSlotsFlags;

DESCRIBE(IdleMissionSlotViewModel, MissionViewModel, IsSelected, IsLocked, IsEmpty, ShowNotificationBadge, Character,
         TazoIndex, OnSlotClicked, _slotIndex, _notificationViewModel, _notificationRoot);
DESCRIBE(MissionsSlotNotificationMessageViewModel, ViewModel, Message, IsMessageShowing, IsMessageHiding);

void IdleMissionSlotViewModel::HandleCreation() {
  MissionViewModel::HandleCreation();
  _selection = Owner().FindAbove<MissionsCharacterSelectionViewModel>();
  if (_selection) _selection->OnSelectionChanged.Add(Engine::Bind<&IdleMissionSlotViewModel::HandleSelection>(this));
}

void IdleMissionSlotViewModel::OnShow() {
  ShowNotificationBadge = false;
  MissionViewModel::OnShow();
}

// ---- What the place shows

void IdleMissionSlotViewModel::UpdateMission() {
  IsLocked = !_idleMission || int32_t(_slotIndex) >= _idleMission->AvailableSlots;
  const auto character = IsLocked     ? nullptr
                         : _selection ? _selection->GetCharacterAtIndex(_slotIndex)
                                      : _idleMission->GetCharacterAtIndex(_slotIndex);
  IsEmpty = !character;
  IsSelected = !IsLocked && _selection && _selection->SelectedIndex() == _slotIndex;
  Character = character ? character->GameItem : nullptr;
  if (character) TazoIndex = The<CharacterFacade>()->GetTazoIndex(*character);
  UpdateNotificationBadge();
}

// Only the newest place has a badge, until the player has seen it.
void IdleMissionSlotViewModel::UpdateNotificationBadge() {
  if (IsLocked) {
    ShowNotificationBadge = false;
  } else if (_missionsFacade->HasNewAvailableSlots(Slots) && _idleMission->AvailableSlots == int32_t(_slotIndex + 1)) {
    ShowNotificationBadge = true;
    _missionsFacade->DismissNewSlotsNotification(Slots);
  }
}

// ---- Taps

void IdleMissionSlotViewModel::OnSlotClicked() {
  if (!IsLocked) {
    ShowNotificationBadge = false;
    if (_selection) return _selection->SelectSlot(_slotIndex);
    return Morvent::UIManager::Instance().ChangeState(MissionsStates::IDLE_MISSION_CHARACTER_SELECT, _slotIndex);
  }
  if (!_idleMission || !_notificationViewModel || !_notificationRoot) return;
  // One level may open several places.
  const auto level = _idleMission->SlotsUnlockCurve.lower_bound(int32_t(_slotIndex + 1));
  if (level == _idleMission->SlotsUnlockCurve.end()) return;
  _notificationViewModel->ShowRequiredLevelMessage(*_notificationRoot, level->second);
}

// ---- The bubble

void MissionsSlotNotificationMessageViewModel::OnHide() {
  if (IsMessageShowing) HideMessage();
  ViewModel::OnHide();
}

void MissionsSlotNotificationMessageViewModel::ShowRequiredLevelMessage(Engine::SceneObject& target,
                                                                        int32_t requiredLevelToUnlock) {
  if (IsMessageShowing && Owner().Parent() == &target) return;
  Message = Localized("idle_show_slot_unlock", requiredLevelToUnlock);
  Owner().SetParent(&target, false);
  Owner().SetLocalPosition({});
  Owner().SetLocalScale({1, 1, 1});
  StopRoutine(_show);
  _show = StartRoutine(Show());
}

Engine::Routine MissionsSlotNotificationMessageViewModel::Show() {
  IsMessageHiding = false;
  IsMessageShowing = true;
  co_await Engine::Seconds(NOTIFICATION_DISMISS_TIME);
  HideMessage();
}

void MissionsSlotNotificationMessageViewModel::HideMessage() {
  StopRoutine(_show);
  IsMessageHiding = true;
  IsMessageShowing = false;
}

}  // namespace Quib
