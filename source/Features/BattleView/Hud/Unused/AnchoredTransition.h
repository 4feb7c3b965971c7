#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Label;
struct UiRect;
}  // namespace Engine

namespace Quib {

// Whenever the value becomes true, its text rises, glides to a point and fades there.
class AnchoredTransition : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Routine Run();

  float m_hoverSpeed = 0;                                             // upwards, in units of the interface a second
  float m_hoverTime = 0, m_transitionTime = 0, m_decoloringTime = 0;  // seconds
  Engine::Ref<Engine::SceneObject> targetTransform;
  Engine::Ref<Engine::Label> m_text;
  Engine::Ref<Engine::UiRect> m_transform;
  Engine::Vector2 m_initialOffset;
  Engine::RoutineHandle _running;
  DESCRIBED(AnchoredTransition)
};

}  // namespace Quib
