#pragma once

#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Engine {
struct Material;
struct Renderer;
}  // namespace Engine

namespace Quib {

// The table on which the cards lie. It changes its colour slowly, and its shadow with it.
class GiftGrabTableColorChanger : public Engine::Component {
 public:
  static inline Engine::Ref<GiftGrabTableColorChanger> Instance;  // the last one made

  void LerpColor(float duration, Engine::Color color);  // in no time: it keeps its colour
  void HandleCreation() override { Instance = *this; }
  void HandleSceneStart() override;
  void HandleDisable() override;

 private:
  Engine::Routine Fade(float duration, Engine::Color color);

  Engine::Ref<Engine::Renderer> _tableRenderer, _tableShadowRenderer;
  Engine::Ref<Engine::Material> _tableMaterial, _shadowMaterial;  // whoever else is drawn with them changes, too
  Engine::RoutineHandle _lerpRoutine;
  DESCRIBED(GiftGrabTableColorChanger)
};

}  // namespace Quib
