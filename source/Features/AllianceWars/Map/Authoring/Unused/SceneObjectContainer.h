#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Holds objects that a tool makes, and can do away with them.
class SceneObjectContainer : public Engine::Component {
 public:
  void Clear() { DestroyAll(); }
  void DestroyAll();
  DESCRIBED(SceneObjectContainer)
};

}  // namespace Quib
