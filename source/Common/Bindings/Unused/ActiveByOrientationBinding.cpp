/*
 * Activates its target while the bound orientation equals ValidOrientation; a value of another
 * type changes nothing.
 */
#include "source/Common/Bindings/Unused/ActiveByOrientationBinding.h"

namespace Quib {

DESCRIBE(ActiveByOrientationBinding, ActiveBinding, ValidOrientation);

void ActiveByOrientationBinding::SetValue(const Engine::Any& value) {
  if (const auto* orientation = value.As<Orientations>()) Activate(*orientation == ValidOrientation);
}

}  // namespace Quib
