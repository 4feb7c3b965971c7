#pragma once

#include "engine/scene/Component.h"

namespace Morvent {

// Marks an object that a PoolableList made, and whether it is in use there.
struct PoolableComponent : Engine::Component {
  bool IsUsing = false;
  static void SetUsing(Engine::SceneObject& object, bool isUsing);  // shows or hides it as well
  DESCRIBED(PoolableComponent)
};

}  // namespace Morvent
