#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Holds the objects that a tool creates, so that it can remove them all.
class SceneObjectContainer : public Engine::Component {
 public:
  void Clear() { DestroyAll(); }
  void DestroyAll();
  DESCRIBED(SceneObjectContainer)
};

}  // namespace Quib
