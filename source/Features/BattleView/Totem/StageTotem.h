#pragma once

#include "engine/render/Renderer.h"
#include "source/Features/Zaph/ZaphEventInfo.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// On a totem's model: shows the picture of its stage, and by its animator how far the event is.
class StageTotem : public Engine::Component {
 public:
  void HandleSceneStart() override;
  void SetTotemImage(const Engine::Ref<Engine::Texture>& totemTexture);  // none: its frame is empty
  void SetState(EZaphEventState eventState);

 private:
  Engine::Ref<Engine::Renderer> _totemRenderer;
  Engine::Ref<Engine::Animator> _animator;  // none: it stands still
  EZaphEventState _currentState = EZaphEventState::Idle;
  DESCRIBED(StageTotem)
};

}  // namespace Quib
