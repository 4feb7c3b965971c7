#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Keeps its object where another one is, turned and sized like it.
class SimpleFollowerComponent : public Engine::Component {
 public:
  void SetTarget(Engine::Ref<Engine::SceneObject> target) { _target = std::move(target); }  // none: it stays
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::SceneObject> _target;
  DESCRIBED(SimpleFollowerComponent)
};

}  // namespace Quib
