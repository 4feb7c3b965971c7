#pragma once

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"

namespace Quib {

class HomeScreenCharacterController;

// What a character in the town does. All characters share one object for each moving state, since only one moves at a
// time.
class BaseMovementState {
 public:
  virtual ~BaseMovementState() = default;
  virtual void OnEnter(HomeScreenCharacterController& character) = 0;
  virtual void Update(HomeScreenCharacterController&) {}
  virtual void OnAnimationStateExit(HomeScreenCharacterController&, const Engine::StateInfo&) {}
  virtual void OnExit(HomeScreenCharacterController&) {}
};

class HomeScreenCharacterIdleState : public BaseMovementState {
 public:
  void OnEnter(HomeScreenCharacterController& character) override;

 private:
  const Engine::NameId _idleTrigger = "idle";
};

// Walks to the next place. If the character's speed is unknown, it stands still for a second instead.
class HomeScreenCharacterMovingState : public BaseMovementState {
 public:
  void OnEnter(HomeScreenCharacterController& character) override;
  void Update(HomeScreenCharacterController& character) override;
  void OnExit(HomeScreenCharacterController& character) override;

 private:
  const Engine::NameId _walkingTrigger = "walking";
  bool _isSpeedSet = false;
  Engine::Vector3 _sourcePosition, _path;
  float _step = 0;           // of the way, from 0 to 1
  float _stepFrequency = 1;  // a second
};

// Plays a clip in which the character shows off, until the clip ends.
class HomeScreenCharacterTauntingState : public BaseMovementState {
 public:
  void OnEnter(HomeScreenCharacterController& character) override;
  void OnAnimationStateExit(HomeScreenCharacterController& character, const Engine::StateInfo&) override;

 private:
  const Engine::NameId _tauntTrigger = "unlock";
};

}  // namespace Quib
