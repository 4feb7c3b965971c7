#include "source/Features/AllianceWars/Map/Authoring/Unused/SceneObjectContainer.h"

#include <ranges>

namespace Quib {

DESCRIBE(SceneObjectContainer, Engine::Component, Clear, DestroyAll);

void SceneObjectContainer::DestroyAll() {
  const std::vector<Engine::SceneObject*> children = Owner().Children();
  for (Engine::SceneObject* child : children | std::views::reverse) Engine::DestroyNow(*child);
}

}  // namespace Quib
