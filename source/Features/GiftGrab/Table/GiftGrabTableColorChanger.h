#pragma once

#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Engine {
struct Material;
struct Renderer;
}  // namespace Engine

namespace Quib {

// Changes the colour of the table and its shadow gradually.
class GiftGrabTableColorChanger : public Engine::Component {
 public:
  static inline Engine::Ref<GiftGrabTableColorChanger> Instance;  // the newest one

  void LerpColor(float duration, Engine::Color color);  // a duration of 0 changes nothing
  void HandleCreation() override { Instance = *this; }
  void HandleSceneStart() override;
  void HandleDisable() override;

 private:
  Engine::Routine Fade(float duration, Engine::Color color);

  Engine::Ref<Engine::Renderer> _tableRenderer, _tableShadowRenderer;
  // Shared: other objects with these materials change, too.
  Engine::Ref<Engine::Material> _tableMaterial, _shadowMaterial;
  Engine::RoutineHandle _lerpRoutine;
  DESCRIBED(GiftGrabTableColorChanger)
};

}  // namespace Quib
