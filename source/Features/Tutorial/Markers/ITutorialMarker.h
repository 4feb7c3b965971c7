#pragma once

#include <string>

#include "engine/scene/SceneObject.h"

namespace Quib {

// A part of a scene that the tutorial finds by a name.
class ITutorialMarker {
 public:
  virtual ~ITutorialMarker() = default;
  virtual std::string GetMarker() const = 0;
  virtual Engine::Ref<Engine::SceneObject> GetSceneObject() const = 0;
  virtual Engine::Vector3 GetPosition() const = 0;
};

}  // namespace Quib
