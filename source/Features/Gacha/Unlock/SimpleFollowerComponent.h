#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Copies the place, rotation and size of another object.
class SimpleFollowerComponent : public Engine::Component {
 public:
  // Without a target the object stays where it is.
  void SetTarget(Engine::Ref<Engine::SceneObject> target) { _target = std::move(target); }
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::SceneObject> _target;
  DESCRIBED(SimpleFollowerComponent)
};

}  // namespace Quib
