#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Features/Missions/Screen/MissionViewModel.h"

namespace Quib {

class GICharacter;
class MissionsCharacterSelectionViewModel;
class MissionsSlotNotificationMessageViewModel;

// A place for a character on the mission. Within the popup in which the player chooses characters it shows the choice
// so far.
class IdleMissionSlotViewModel : public MissionViewModel {
 public:
  PropertyBinding<bool> IsSelected;             // the next character that the player taps gets this place
  PropertyBinding<bool> IsLocked;               // until the player reaches a higher level
  PropertyBinding<bool> IsEmpty;                // true also for a locked place
  PropertyBinding<bool> ShowNotificationBadge;  // the place is new
  PropertyBinding<std::shared_ptr<GICharacter>> Character;
  PropertyBinding<Indexed2DValue> TazoIndex;

  void HandleCreation() override;
  void OnShow() override;
  void OnSlotClicked();

 private:
  void UpdateMission() override;
  void HandleSelection() { UpdateMission(); }
  void UpdateNotificationBadge();

  uint32_t _slotIndex = 0;
  Engine::Ref<MissionsSlotNotificationMessageViewModel> _notificationViewModel;
  Engine::Ref<Engine::SceneObject> _notificationRoot;
  Engine::Ref<MissionsCharacterSelectionViewModel> _selection;  // none: the place shows who is on the mission
  DESCRIBED(IdleMissionSlotViewModel)
};

// The bubble that says which level opens a place. All places of a screen share it.
class MissionsSlotNotificationMessageViewModel : public ViewModel {
 public:
  static constexpr float NOTIFICATION_DISMISS_TIME = 3;  // seconds

  PropertyBinding<std::string> Message;
  PropertyBinding<bool> IsMessageShowing, IsMessageHiding;

  void OnHide() override;
  void ShowRequiredLevelMessage(Engine::SceneObject& target, int32_t requiredLevelToUnlock);

 private:
  Engine::Routine Show();
  void HideMessage();

  Engine::RoutineHandle _show;
  DESCRIBED(MissionsSlotNotificationMessageViewModel)
};

}  // namespace Quib
