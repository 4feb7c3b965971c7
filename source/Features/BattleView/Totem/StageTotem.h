#pragma once

#include "engine/render/Renderer.h"
#include "source/Features/BattleModes/TotemInfo.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// A totem's model: shows the picture of its stage, and the state of the event by its animator.
class StageTotem : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void SetTotemImage(const Engine::Ref<Engine::Texture>& totemTexture);  // none: the frame is empty
  void SetState(EZaphEventState eventState);

 private:
  Engine::Ref<Engine::Renderer> _totemRenderer;
  Engine::Ref<Engine::Animator> _animator;  // null: the totem isn't animated
  EZaphEventState _currentState = EZaphEventState::Idle;
  DESCRIBED(StageTotem)
};

}  // namespace Quib
