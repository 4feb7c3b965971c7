#include "source/Common/Bindings/ClickBinding.h"

#include "engine/core/Time.h"
#include "framework/UI/DisableLayerComponent.h"
#include "source/Common/Bindings/SpamBlocker.h"

namespace Quib {

DESCRIBE(ClickBinding, CommandBinding, OnClick, _ignoreIfPointerMoved, _ignoreCheckSpam, _notifyCheckSpam, ForceClick);

// How far a finger may slip, as a part of the screen's width.
static constexpr float _maximumMovement = 0.03f;

// The last tap that counted. The object is only compared.
static struct {
  const Engine::SceneObject* Object = nullptr;
  int32_t Frame = -1;
} _counted;

// Several components of an object answer the same tap: all of them or none. A tap also closes the popup of a button that
// has a DisableLayerComponent, whatever the guard says: nobody would ever hear the player's answer.
bool ClickBinding::BelongsToCountedTap() const {
  const bool isCounted = _counted.Object == &Owner() && _counted.Frame == Engine::Time::Frame();
  return isCounted || Owner().Find<Morvent::DisableLayerComponent>();
}

bool ClickBinding::Accepts(const Engine::PointerEvent& eventData) const {
  auto control = Owner().Find<Engine::Control>();
  if (control && !control->IsInteractable()) return false;
  if (_ignoreIfPointerMoved) {
    Engine::Vector2 moved = eventData.Position - eventData.PressPosition;
    float most = _maximumMovement * float(Engine::Device().ScreenWidth);
    if (moved.X * moved.X + moved.Y * moved.Y > most * most) return false;
  }
  return !SpamBlocker::IsForceBlocked() && (_ignoreCheckSpam || SpamBlocker::IsSpamFree() || BelongsToCountedTap());
}

void ClickBinding::OnPointerClick(const Engine::PointerEvent& eventData) {
  _clickAvailable = Accepts(eventData);
  if (!_clickAvailable) return;
  _counted = {&Owner(), Engine::Time::Frame()};
  if (_notifyCheckSpam) SpamBlocker::BlockSpam();
  ForceClick();
}

void ClickBinding::ForceClick() {
  OnClick.Raise();
  Invoke();
}

}  // namespace Quib
