#pragma once

#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace Quib {

// Shows a developer which rectangles take the player's taps.
class RaycastInputHeatmap : public Engine::Component {
 public:
  void InstantiateDebug(Engine::SceneObject& parent);  // covers it, and takes no taps itself

 private:
  Engine::Ref<Engine::Material> _debugMaterial;
  Engine::Color _debugColor;
  int32_t _sorting = 1001;
  std::vector<Engine::Ref<Engine::SceneObject>> _raycastDebugs;
  DESCRIBED(RaycastInputHeatmap)
};

}  // namespace Quib
