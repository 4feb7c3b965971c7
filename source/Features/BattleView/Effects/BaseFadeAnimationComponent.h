#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
struct Renderer;
}

namespace Quib {

class CharacterComponent;

// Dissolves a fighter, or makes it reappear. The clips of this object control how much of the fighter is visible.
class BaseFadeAnimationComponent : public Engine::Component {
 public:
  float CutoutValue = 1;  // written by the clips: 1 is the whole fighter

  void SetUpComponent(Quib::CharacterComponent& character);
  void PlayFadeAnimation(int32_t layer);
  void ResetTrigger();         // ends the fade
  void Show(float cutAmount);  // how much of the fighter is visible

 protected:
  Engine::Ref<Quib::CharacterComponent> CharacterComponent;

  virtual const char* FadeTrigger() const = 0;  // of the animator
  virtual bool HasCompleted() const = 0;
  virtual void OnAnimationComplete() = 0;
  void ResetMaterials() const;  // as they were before the fade

 private:
  Engine::Routine Fade();

  float _fadeOutDelay = 0.5f;                           // seconds
  Engine::Ref<Engine::SceneObject> _bodyTransformCopy;  // the fighter gets its scale; null: the fighter keeps its own
  Engine::RoutineHandle _fade;
  DESCRIBED(BaseFadeAnimationComponent)
};
class DeathAnimationComponent : public BaseFadeAnimationComponent {
  const char* FadeTrigger() const override;
  bool HasCompleted() const override { return CutoutValue <= 0; }
  void OnAnimationComplete() override;
  DESCRIBED(DeathAnimationComponent)
};
class ReviveAnimationComponent : public BaseFadeAnimationComponent {
  const char* FadeTrigger() const override;
  bool HasCompleted() const override { return CutoutValue >= 1; }
  void OnAnimationComplete() override;
  DESCRIBED(ReviveAnimationComponent)
};

}  // namespace Quib
