#pragma once

#include "engine/core/Type.h"
#include "engine/ui/Layout.h"

namespace Quib {

// What happens to the scroll position of a list when it gets new elements.
ENUM(ERecyclerListBehavior, Reset = 0, CenterAtTarget = 1, CenterAtTargetSmooth = 2, KeepPositionOnUpdate = 3,
     KeepPositionOnUpdateAndDisable = 4);

// The elements of a RecyclerListBinding, and the one to show first. A screen may keep this object, change it and set it
// again.
struct RecyclerContext {
  Engine::Any Elements;     // any list; the binding shares it
  int32_t TargetIndex = 0;  // for the behaviours that centre
  ERecyclerListBehavior Behavior = ERecyclerListBehavior::Reset;
  Engine::Padding ExtraPadding;           // space for a card before the first element or after the last one
  Engine::Vector2 DeltaCenterPosition{};  // where a centred element rests, from the middle of the view
};

}  // namespace Quib
