#pragma once

#include "engine/scene/Component.h"

namespace Morvent {

// Marks an object created by a PoolableList and stores whether it is in use.
struct PoolableComponent : Engine::Component {
  bool IsUsing = false;
  static void SetUsing(Engine::SceneObject& object, bool isUsing);  // also shows or hides the object
  DESCRIBED(PoolableComponent)
};

}  // namespace Morvent
