/*
 * Waits, then moves the first active child behind all its siblings, so that the next active one
 * leads; inactive children are passed over.
 */
#include "source/Common/Components/TakeTurns.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace Quib {

DESCRIBE(TakeTurns, Engine::Component, _seconds);

Engine::Routine TakeTurns::Turn() {
  while (true) {
    co_await Engine::Seconds(_seconds);
    const auto children = Owner().Children();
    const auto shown = std::ranges::find_if(children, &Engine::SceneObject::IsActive);
    if (shown != children.end()) (*shown)->SetSiblingIndex(int32_t(children.size()) - 1);
  }
}

}  // namespace Quib
