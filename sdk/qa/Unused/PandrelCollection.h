#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// The root of a list whose items are told apart by their numbers.
struct PandrelCollection : Engine::Component {
  static void RegisterCollectionType(const Engine::Type& type);  // components of the game that are such roots, too
  static Engine::Ref<Engine::Component> FindCollectionParent(const Engine::SceneObject& object);  // or on it
  DESCRIBED(PandrelCollection)
};

}  // namespace Kestrix::Pandrel
