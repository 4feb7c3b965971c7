#include "source/Common/Bindings/ClickBinding.h"

#include "source/Common/Bindings/SpamBlocker.h"

namespace Quib {

DESCRIBE(ClickBinding, CommandBinding, OnClick, _ignoreIfPointerMoved, _ignoreCheckSpam, _notifyCheckSpam, ForceClick);

// How far a finger may slip, as a part of the screen's width.
static constexpr float _maximumMovement = 0.03f;

bool ClickBinding::Accepts(const Engine::PointerEvent& eventData) const {
  auto control = Owner().Find<Engine::Control>();
  if (control && !control->IsInteractable()) return false;
  if (_ignoreIfPointerMoved) {
    Engine::Vector2 moved = eventData.Position - eventData.PressPosition;
    float limit = _maximumMovement * float(Engine::Device().ScreenWidth);
    if (moved.X * moved.X + moved.Y * moved.Y > limit * limit) return false;
  }
  return !SpamBlocker::IsForceBlocked() && (_ignoreCheckSpam || SpamBlocker::IsSpamFree());
}

void ClickBinding::OnPointerClick(const Engine::PointerEvent& eventData) {
  _clickAvailable = Accepts(eventData);
  if (!_clickAvailable) return;
  if (_notifyCheckSpam) SpamBlocker::BlockSpam();
  ForceClick();
}

void ClickBinding::ForceClick() {
  OnClick.Raise();
  Invoke();
}

}  // namespace Quib
