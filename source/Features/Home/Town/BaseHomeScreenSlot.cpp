#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/physics/Physics.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Home/Town/HomeScreenManager.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(BaseHomeScreenSlot, ViewModel, SlotLabelActive, NotificationBadgeActive, CheckmarkBadgeActive, TimerActive,
         LabelString, NotificationBadgeLabel, Timer, _type, _lockedLabel, _unlockedLabel, _messageBoxHelper);

// ---- Lifecycle

void BaseHomeScreenSlot::OnSceneStart() {
  const auto manager = HomeScreenManager::Instance();
  manager->OnEnterHomeScreenEvent.Add(Engine::Bind<&BaseHomeScreenSlot::OnEnterHomeScreen>(this));
  manager->OnBeforeLeaveHomeScreenEvent.Add(Engine::Bind<&BaseHomeScreenSlot::OnBeforeLeaveHomeScreen>(this));
  MessageRouter::AddListener<HomeSlotFocusMessage>(Engine::Bind<&BaseHomeScreenSlot::HandleFocusMessage>(this));
  UpdateLabel();
}

void BaseHomeScreenSlot::HandleEnable() { UpdateState(); }

void BaseHomeScreenSlot::OnModelInstantiated(Engine::SceneObject& newObject) {
  _animator = newObject.Find<Engine::Animator>();
  // The model's own item comes after the one of its template.
  for (auto* item : newObject.FindAll<IHomeScreenItem>()) _homeScreenItem = item;
  if (_homeScreenItem) _homeScreenItem->CheckInitialized();
  UpdateState();
}

void BaseHomeScreenSlot::OnEnterHomeScreen() {
  NotificationBadgeManager::Instance().Counted.Add(Engine::Bind<&BaseHomeScreenSlot::UpdateNotificationBadge>(this));
  if (TutorialStatus::IsOnRailsCompleted()) {  // before, the tutorial says which houses are open
    SlotLabelActive = true;
    _isForceLocked = false;
    UpdateState();
    if (_homeScreenItem) _homeScreenItem->OnShow();
  }
  UpdateLabel();
  UpdateNotificationBadge();
}
void BaseHomeScreenSlot::OnBeforeLeaveHomeScreen() {
  NotificationBadgeManager::Instance().Counted.Remove(Engine::Bind<&BaseHomeScreenSlot::UpdateNotificationBadge>(this));
  if (_homeScreenItem) _homeScreenItem->OnHide();
}

// ---- Open or closed

void BaseHomeScreenSlot::UpdateState() {
  const bool isLocked = _isForceLocked || !IsUnlocked();
  const bool wasLocked = std::exchange(_wasLocked, isLocked);
  using State = HomeScreenItemLockState;
  SetLockState(isLocked ? State::Locked : wasLocked ? State::Unlocking : State::Unlocked);
  if (!_homeScreenItem) return;
  _homeScreenItem->SetUnlocked(!isLocked);
  // The house may open while the player watches.
  if (UIManagerUtils::IsAtUIState(UIStateConstants::HOME)) _homeScreenItem->OnShow();
}

void BaseHomeScreenSlot::ForceLockState(bool locked) {
  SlotLabelActive = !locked;
  _isForceLocked = locked;
  UpdateState();
  if (!locked && _homeScreenItem) _homeScreenItem->OnShow();
}

void BaseHomeScreenSlot::SetLockState(HomeScreenItemLockState state) {
  if (_animator) _animator->SetInt("lockState", int32_t(state));
}

// ---- Sign and badge

void BaseHomeScreenSlot::UpdateLabel() {
  const std::string& key = IsUnlocked() ? _unlockedLabel : _lockedLabel;
  if (!key.empty()) LabelString = Engine::ToUpper(Localized(key));
}

void BaseHomeScreenSlot::SetSingleNotificationBadgeValue(int32_t value, bool exclamationMarkOnly) {
  NotificationBadgeActive = value > 0;
  if (value > 0) {
    NotificationBadgeLabel = exclamationMarkOnly ? "!" : InGameNotificationUtils::FormatSingleValue(value);
  }
}

// ---- Taps

void BaseHomeScreenSlot::DoFocus() { Set(ButtonState::Pressed); }
void BaseHomeScreenSlot::DoLostFocus() { Set(ButtonState::Idle); }

void BaseHomeScreenSlot::NotifyClick() {
  OnClick.Raise();
  DoClick();
}

void BaseHomeScreenSlot::DoClick() {
  Set(ButtonState::Clicked);
  StartRoutine(ReleaseButton());
  IsUnlocked() ? Open() : _messageBoxHelper.ShowMessageBox();
}

Engine::Routine BaseHomeScreenSlot::ReleaseButton() {
  co_await Engine::NextFrame();
  Set(ButtonState::Idle);
}

void BaseHomeScreenSlot::Set(ButtonState state) {
  if (_animator) _animator->SetInt("buttonState", int32_t(state));
}

// ---- The camera

void BaseHomeScreenSlot::HandleFocusMessage(const HomeSlotFocusMessage& message) {
  if (message.HomeSlotType == _type) CentralizeCameraOnObject();
}

void BaseHomeScreenSlot::CentralizeCameraOnObject(Engine::Callback<void()> onCameraCenterCallback) {
  const Engine::Vector3 middle = Owner().Require<Engine::BoxCollider>().WorldCenter();
  MessageRouter::RaiseMessage(CentralizeCameraMessage{middle, std::move(onCameraCenterCallback)});
}

}  // namespace Quib
