/*
 * Shrinks an element on pointer down and restores the scale recorded at creation on pointer up or
 * on disable.
 */
#include "source/Common/Bindings/Unused/PressBindings.h"

namespace Quib {

DESCRIBE(PressBinding, CommandBinding);
DESCRIBE(PressableFeedback, Engine::Component, PressedScaleMultiplier, _transform);

void PressableFeedback::HandleCreation() {
  if (!_transform) _transform = Owner();
  _originalScale = _transform->LocalScale();
}

void PressableFeedback::HandleDown(Engine::PointerEvent&) {
  // Multiplies the recorded scale, not the current one: two downs in a row give 0.9 of it, not
  // 0.81.
  if (_transform) _transform->SetLocalScale(_originalScale * PressedScaleMultiplier);
}

void PressableFeedback::HandleUp(Engine::PointerEvent&) {
  if (_transform) _transform->SetLocalScale(_originalScale);
}

void PressableFeedback::HandleDisable() {
  if (_transform) _transform->SetLocalScale(_originalScale);
}

}  // namespace Quib
