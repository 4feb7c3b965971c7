#pragma once

#include "source/Features/Home/HomeMessages.h"
#include "source/Features/Home/Town/HomeScreenItem.h"
#include "source/Features/Home/Town/IInteractable.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// A house of the town: its sign, its badge, whether it is open, and the way to its feature behind a tap. A derived one
// says when it is open, what its badge counts and what it opens.
class BaseHomeScreenSlot : public ViewModel, public IInteractable {
 public:
  enum class HomeScreenItemLockState : int32_t { Locked = 0, Unlocking = 1, Unlocked = 2 };

  PropertyBinding<bool> SlotLabelActive, NotificationBadgeActive, CheckmarkBadgeActive, TimerActive;
  PropertyBinding<std::string> LabelString, NotificationBadgeLabel, Timer;

  void OnSceneStart() override;
  void HandleEnable() override;
  void HandleDestruction() override;

  virtual bool IsUnlocked() { return true; }
  void UpdateState();                // whether it is open; when that has changed
  void ForceLockState(bool locked);  // the first tutorial keeps it closed
  // The camera goes to it; the callback comes when it is there, or goes elsewhere.
  void CentralizeCameraOnObject(Engine::Callback<void()> onCameraCenterCallback = {});

  void NotifyFocus() override { DoFocus(); }
  void NotifyLostFocus() override { DoLostFocus(); }
  void NotifyClick() override;

  virtual void OnModelInstantiated(Engine::SceneObject& newObject);  // by its loader

 protected:
  virtual void OnEnterHomeScreen();        // updates lock, sign and badge
  virtual void OnBeforeLeaveHomeScreen();  // also before a popup opens
  virtual void UpdateNotificationBadge() {}
  virtual void Open() {}  // what a tap does while it is open; else he is told why not

  virtual void DoFocus();
  virtual void DoLostFocus();
  virtual void DoClick();

  void UpdateLabel();  // by whether it is open; without keys the derived one writes it
  void SetSingleNotificationBadgeValue(int32_t value, bool exclamationMarkOnly);
  void SetCheckmarkNotificationBadgeValue(int32_t value) { CheckmarkBadgeActive = value > 0; }
  template <class Node>
  void ShowBadge(const std::string& nodeId = "") {  // "!" while something waits there
    SetSingleNotificationBadgeValue(NotificationBadgeManager::Instance().GetNotificationValue<Node>(nodeId), true);
  }

  Engine::Ref<Engine::Animator> _animator;  // of its model; none until that is there
  EHomeSlotType _type = EHomeSlotType::Unassigned;
  std::string _lockedLabel, _unlockedLabel;  // keys
  MessageBoxHelper _messageBoxHelper;        // why it is closed

 private:
  enum class ButtonState : int32_t { Idle = 0, Pressed = 1, Clicked = 2 };
  void Set(ButtonState state);
  void SetLockState(HomeScreenItemLockState state);
  Engine::Routine ReleaseButton();
  void HandleFocusMessage(const HomeSlotFocusMessage& message);

  Engine::Ref<IHomeScreenItem> _homeScreenItem;  // of its model; some have none
  bool _wasLocked = false, _isForceLocked = false;
  DESCRIBED(BaseHomeScreenSlot)
};

}  // namespace Quib
