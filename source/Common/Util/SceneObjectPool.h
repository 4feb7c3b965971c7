#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// Copies of object templates that are used again and again, by the names of the templates.
struct SceneObjectPool {
  using Instance = Engine::Ref<Engine::SceneObject>;
  // No template gives none. The first call for a template decides whether its copies are switched off on their return.
  static Instance GetObjectFromPool(const Instance& objectTemplate, bool setActive = false,
                                    bool deactivateOnRecycle = true);
  static void Recycle(const Instance& instance);  // KeyNotFoundError when its pool was cleared meanwhile
  static void ClearAllPools();                    // forgets them; no copy is destroyed
};

}  // namespace Quib
