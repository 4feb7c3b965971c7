#pragma once

#include "source/Features/Home/Town/HomeScreenItem.h"
#include "source/Features/Home/Town/IInteractable.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"
#include "source/Game/Scenes/HomeMessages.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// A house of the town: its sign, its badge, whether it is open, and the feature that a tap opens. Derived classes say
// when the house is open, what the badge counts and what the tap does.
class BaseHomeScreenSlot : public ViewModel, public IInteractable {
 public:
  enum class HomeScreenItemLockState : int32_t { Locked = 0, Unlocking = 1, Unlocked = 2 };

  PropertyBinding<bool> SlotLabelActive, NotificationBadgeActive, CheckmarkBadgeActive, TimerActive;
  PropertyBinding<std::string> LabelString, NotificationBadgeLabel, Timer;

  void OnSceneStart() override;
  void HandleEnable() override;

  virtual bool IsUnlocked() { return true; }
  void UpdateState();                // checks whether the house is open, and shows a change
  void ForceLockState(bool locked);  // the first tutorial keeps houses closed
  // Moves the camera to the house. The callback is called when the camera has arrived, or is sent elsewhere.
  void CentralizeCameraOnObject(Engine::Callback<void()> onCameraCenterCallback = {});

  void NotifyFocus() override { DoFocus(); }
  void NotifyLostFocus() override { DoLostFocus(); }
  void NotifyClick() override;

  virtual void OnModelInstantiated(Engine::SceneObject& newObject);  // called by the loader of its model

 protected:
  virtual void OnEnterHomeScreen();        // updates lock, sign and badge
  virtual void OnBeforeLeaveHomeScreen();  // also before a popup opens
  virtual void UpdateNotificationBadge() {}
  virtual void Open() {}  // called by a tap while the house is open; otherwise a message says why it is closed

  virtual void DoFocus();
  virtual void DoLostFocus();
  virtual void DoClick();

  void UpdateLabel();  // for an open or a closed house; without keys the derived class writes the sign
  void SetSingleNotificationBadgeValue(int32_t value, bool exclamationMarkOnly);
  void SetCheckmarkNotificationBadgeValue(int32_t value) { CheckmarkBadgeActive = value > 0; }
  template <class Node>
  void ShowBadge(const std::string& nodeId = "") {  // "!" if there is any notification
    SetSingleNotificationBadgeValue(NotificationBadgeManager::Instance().GetNotificationValue<Node>(nodeId), true);
  }

  Engine::Ref<Engine::Animator> _animator;  // that of the model; null until the model is loaded
  EHomeSlotType _type = EHomeSlotType::Unassigned;
  std::string _lockedLabel, _unlockedLabel;  // keys
  MessageBoxHelper _messageBoxHelper;        // says why the house is closed

 private:
  enum class ButtonState : int32_t { Idle = 0, Pressed = 1, Clicked = 2 };
  void Set(ButtonState state);
  void SetLockState(HomeScreenItemLockState state);
  Engine::Routine ReleaseButton();
  void HandleFocusMessage(const HomeSlotFocusMessage& message);

  Engine::Ref<IHomeScreenItem> _homeScreenItem;  // that of the model; some models have none
  bool _wasLocked = false, _isForceLocked = false;
  DESCRIBED(BaseHomeScreenSlot)
};

}  // namespace Quib
