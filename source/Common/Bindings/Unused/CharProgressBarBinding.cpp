/*
 * Sizes a bar by moving its right anchor to a bound fraction.
 */
#include "source/Common/Bindings/Unused/CharProgressBarBinding.h"

#include <algorithm>

#include "engine/ui/UiRect.h"

namespace Quib {

DESCRIBE(CharProgressBarBinding, Binding);

static constexpr float _leastFraction = 0.08f;

void CharProgressBarBinding::HandleCreation() { _rect = Owner().Find<Engine::UiRect>(); }

void CharProgressBarBinding::SetValue(const Engine::Any& value) {
  const float* fraction = value.As<float>();
  if (!fraction || !_rect) return;
  // At least 0.08 stays visible: 0.03 is shown as 0.08, and 1.4 as 1.
  _rect->AnchorMax.X = std::clamp(*fraction, _leastFraction, 1.0f);
  // Without an offset the right edge lies exactly on the anchor.
  _rect->SetOffsetMax({0, _rect->OffsetMax().Y});
}

}  // namespace Quib
