#pragma once

#include "engine/animation/Curve.h"
#include "framework/Components/StateMachineEventDispatcher.h"

namespace Quib {

// A mark at a fighter's feet, shown and hidden by its animator. While its object is inactive, it can be neither shown
// nor hidden.
class VadovMarker : public Engine::Component, public Morvent::IAnimatorStateExitHandler {
 public:
  Engine::Event<VadovMarker&> Hidden;  // its animation has ended

  void Show() { SetShown(true); }
  void Hide() { SetShown(false); }
  virtual void Translate(Engine::Vector3 to);  // at once

  void OnStateExit(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) override;

 protected:
  Engine::Ref<Engine::Animator> ActiveAnimator() const;  // none: the mark isn't active

 private:
  void SetShown(bool isShown);
  DESCRIBED(VadovMarker)
};

// Marks the fighter whose turn it is.
class VadovSource : public VadovMarker {
  DESCRIBED(VadovSource)
};

// Marks the selected target, and all targets of the skill.
class VadovTarget : public VadovMarker {
 public:
  NESTED_ENUM(ECharacterType, Enemy, Nemesis, Ally)
  Engine::Ref<Engine::SceneObject> RotatingTransform;

  void ChangeCharacterType(bool isInstant, ECharacterType characterType);
  void Ping(ECharacterType characterType);  // shows the mark for a moment

  void Translate(Engine::Vector3 to) override;
  // Moves from its current place onto the line between the two places. The curve gives the position on it: 1 is the
  // end.
  void Translate(Engine::Vector3 from, Engine::Vector3 to, float seconds, Engine::Curve transition);

 private:
  Engine::Routine Glide(Engine::Vector3 from, Engine::Vector3 to, float seconds, Engine::Curve transition);

  Engine::RoutineHandle _glide;
  DESCRIBED(VadovTarget)
};

}  // namespace Quib
