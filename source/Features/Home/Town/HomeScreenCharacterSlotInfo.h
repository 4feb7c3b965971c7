#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

// A place in the town where a character can stand. The server refers to it by the name of its object.
struct HomeScreenCharacterSlotInfo : Engine::Component {
  const Engine::Vector3& ColliderSize() const { return _colliderSize; }
  float ColliderOffsetY() const { return _colliderOffsetY; }
  const std::vector<Engine::Ref<Engine::SceneObject>>& Waypoints() const {
    return _waypoints;
  }  // the character walks between them

 private:
  Engine::Vector3 _colliderSize{0.75f, 1.4f, 0.75f};
  float _colliderOffsetY = 0.7f;
  std::vector<Engine::Ref<Engine::SceneObject>> _waypoints;
  DESCRIBED(HomeScreenCharacterSlotInfo)
};

}  // namespace Quib
