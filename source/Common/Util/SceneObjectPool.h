#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// Reusable copies of object templates, by the names of the templates.
struct SceneObjectPool {
  using Instance = Engine::Ref<Engine::SceneObject>;
  // Returns null without a template. The first call for a template determines whether its copies are deactivated when
  // they are returned.
  static Instance GetObjectFromPool(const Instance& objectTemplate, bool setActive = false,
                                    bool deactivateOnRecycle = true);
  static void Recycle(const Instance& instance);  // throws KeyNotFoundError if its pool was cleared meanwhile
  static void ClearAllPools();                    // forgets them, but destroys no copy
};

}  // namespace Quib
