/*
 * Passes the preferred sizes of the object's layout group along both axes to FitTo; without a
 * group nothing is changed.
 */
#include "source/Common/Components/Unused/SetUILayoutMaxRectAfterLength.h"

#include "engine/ui/Graphic.h"

namespace Quib {

DESCRIBE(SetUILayoutMaxRectAfterLength, CappedRect, UpdateTextSize);

void SetUILayoutMaxRectAfterLength::UpdateTextSize() {
  const auto group = Owner().Find<Engine::LayoutGroup>();
  if (group) FitTo({group->SizeAlong(0).Preferred, group->SizeAlong(1).Preferred});
}

}  // namespace Quib
