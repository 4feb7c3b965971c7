#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// The root of a list whose items are identified by their index.
struct PandrelCollection : Engine::Component {
  static void RegisterCollectionType(const Engine::Type& type);  // registers a component of the game as such a root
  static Engine::Ref<Engine::Component> FindCollectionParent(const Engine::SceneObject& object);  // or on the object
  DESCRIBED(PandrelCollection)
};

}  // namespace Kestrix::Pandrel
