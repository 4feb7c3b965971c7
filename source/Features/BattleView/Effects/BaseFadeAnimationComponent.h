#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

class CharacterComponent;

// Dissolves a fighter, or brings him back.
class BaseFadeAnimationComponent : public Engine::Component {
 public:
  float CutoutValue = 1;  // written by its clips: how much of him is there

  void SetUpComponent(Quib::CharacterComponent& character);
  void PlayFadeAnimation(int32_t layer);
  void ResetTrigger();  // ends it

 protected:
  Engine::Ref<Quib::CharacterComponent> CharacterComponent;

 private:
  float _fadeOutDelay = 0.5f;                           // seconds
  Engine::Ref<Engine::SceneObject> _bodyTransformCopy;  // he becomes as large; none: he stays as he is
  DESCRIBED(BaseFadeAnimationComponent)
};
class DeathAnimationComponent : public BaseFadeAnimationComponent {
  DESCRIBED(DeathAnimationComponent)
};
class ReviveAnimationComponent : public BaseFadeAnimationComponent {
  DESCRIBED(ReviveAnimationComponent)
};

}  // namespace Quib
