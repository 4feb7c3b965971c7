/*
 * Switches an enabled layout group above it off and on again to make it lay out anew; a disabled
 * one stays off.
 */
#include "source/Common/Components/Unused/ForcedLayoutRefresh.h"

#include "engine/ui/Layout.h"

namespace Quib {

DESCRIBE(ForcedLayoutRefresh, Engine::Component);

void ForcedLayoutRefresh::HandleEnable() {
  auto group = Owner().FindAbove<Engine::LayoutGroup>();
  if (!group || !group->IsEnabled()) return;
  group->SetEnabled(false);
  group->SetEnabled(true);
}

}  // namespace Quib
