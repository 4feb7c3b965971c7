#include "source/Game/Screens/HoldBinding.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Bindings/ClickBinding.h"
#include "source/Common/Bindings/ReleaseBinding.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(HoldBindingDataProvider, Engine::DataAsset, AlsoInvokeOnRelease, HoldDuration);
DESCRIBE(HoldBinding, CommandBinding, AlsoInvokeOnRelease, HoldTime, HoldBindingDataProvider);

// ---- A press

void HoldBinding::HandleDown(Engine::PointerEvent&) {
  _holding = !TutorialStatus::IsStepActive();
  _triggered = _isReleaseDue = false;
  _currentHoldTime = -Engine::Time::UnscaledDelta();  // HandleFrame adds this time, which was before the press
}

void HoldBinding::HandleFrame() {
  if (!_holding || TutorialStatus::IsStepActive()) return;
  _currentHoldTime += Engine::Time::UnscaledDelta();
  if (_currentHoldTime >= (HoldBindingDataProvider ? HoldBindingDataProvider->HoldDuration : HoldTime)) Trigger();
}

void HoldBinding::Trigger() {
  _holding = false;
  _triggered = _isReleaseDue = true;
  Invoke();
}

void HoldBinding::Release() {
  _holding = false;
  if (!std::exchange(_isReleaseDue, false) || TutorialStatus::IsStepActive()) return;
  if (HoldBindingDataProvider ? HoldBindingDataProvider->AlsoInvokeOnRelease : AlsoInvokeOnRelease) Invoke();
  if (auto release = Owner().Find<ReleaseBinding>()) release->OnPointerUp();
}

void HoldBinding::HandlePause(bool isPaused) {
  if (isPaused) Release();
}

void HoldBinding::HandleDisable() {
  _holding = _isReleaseDue = false;
  AllowClicks();
}

// ---- The click that follows the release

void HoldBinding::HandleUp(Engine::PointerEvent&) {
  if (_triggered) BlockClicks();
  Morvent::EventProxy::InvokeNextFrame(Engine::Bind<&HoldBinding::HandleClickPassed>(this), this);
  Release();
}

void HoldBinding::HandleClickPassed() {
  if (auto events = Engine::EventSystem::Current()) events->Select(nullptr);
  AllowClicks();
}

void HoldBinding::BlockClicks() {
  for (ClickBinding* click : Owner().FindAll<ClickBinding>()) {
    if (!click->IsEnabled()) continue;
    click->SetEnabled(false);
    _clickBindings.emplace_back(click);
  }
}

void HoldBinding::AllowClicks() {
  for (const auto& click : std::exchange(_clickBindings, {})) {
    if (click) click->SetEnabled(true);
  }
}

}  // namespace Quib
