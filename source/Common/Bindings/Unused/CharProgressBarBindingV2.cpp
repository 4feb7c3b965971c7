/*
 * Animates a bar towards a bound fraction and reports its arrival. SetValue only sets the target
 * and _go; HandleFrame moves the bar until it arrives, then clears _go and invokes the operation
 * once.
 */
#include "source/Common/Bindings/Unused/CharProgressBarBindingV2.h"

#include <algorithm>

#include "engine/ui/UiRect.h"

namespace Quib {

DESCRIBE(CharProgressBarBindingV2, Binding, _speed, _targetHitCommandBinding);

static constexpr float _leastFraction = 0.08f;

void CharProgressBarBindingV2::HandleCreation() {
  _rect = Owner().Find<Engine::UiRect>();
  _targetHitData = MethodInfoData::FindMethodInViewModel(Owner().FindAbove<ViewModel>(), _targetHitCommandBinding);
}

void CharProgressBarBindingV2::SetValue(const Engine::Any& value) {
  const auto* fraction = value.As<float>();
  if (!fraction) return;
  // Growth that is interrupted continues from the old target, not from the width shown.
  _currValue = _target;
  _target = std::clamp(*fraction, _leastFraction, 1.0f);
  _go = true;
}

void CharProgressBarBindingV2::HandleFrame() {
  if (!_go) return;
  // A lower target wins the minimum at once, so only growth takes time.
  Show(std::min(_currValue + Engine::Time::Delta() * _speed, _target));
  if (_currValue < _target) return;
  _go = false;
  if (_targetHitData) _targetHitData->Invoke();
}

void CharProgressBarBindingV2::HandleDisable() {
  // Jumps to the end when disabled midway, without invoking the operation.
  if (std::exchange(_go, false)) Show(_target);
}

void CharProgressBarBindingV2::Show(float fraction) {
  _currValue = fraction;
  if (!_rect) return;
  _rect->AnchorMax.X = fraction;
  _rect->SetOffsetMax({0, _rect->OffsetMax().Y});
}

}  // namespace Quib
