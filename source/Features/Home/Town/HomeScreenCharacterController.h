#pragma once

#include "framework/Components/StateMachineEventDispatcher.h"
#include "source/Features/Home/Town/HomeScreenCharacterStates.h"

namespace Engine {
struct Renderer;
}

namespace Quib {

// A character in the town: its way between some places, and its current state.
class HomeScreenCharacterController : public Engine::Component, public Morvent::IAnimatorStateExitHandler {
 public:
  using Waypoints = std::vector<Engine::Ref<Engine::SceneObject>>;
  using State = std::shared_ptr<BaseMovementState>;

  float Speed = 0;  // units a second; 0: unknown yet

  void HandleCreation() override;
  void HandleFrame() override;
  void OnStateExit(Engine::Animator& animator, const Engine::StateInfo& stateInfo, int32_t layerIndex) override;

  void Initialize(const Waypoints& waypoints);  // places the character at the first one
  bool CanMove() const { return _waypoints.size() > 1; }
  bool IsVisible() const;  // to the player

  void PlayState(State newState, Engine::Callback<void()> onMovementFinished);
  void FinishCurrentState();
  void ResetMovements();  // back to the first place, and idle

  // Called by the character's states.
  const Engine::Ref<Engine::SceneObject>& NextWaypoint() const { return _nextWaypoint; }
  void UpdateWaypoint();  // the character has arrived; selects the next place
  void SetAnimationTrigger(Engine::NameId trigger);

 private:
  void ResetWaypoints();
  void StandAt(const Engine::SceneObject& waypoint);
  void ChangeState(State state);

  Engine::Ref<Engine::Animator> _animator;
  Engine::Ref<Engine::Renderer> _renderer;  // the first one of the character
  Waypoints _waypoints;
  Engine::Ref<Engine::SceneObject> _nextWaypoint;
  size_t _nextWaypointIndex = 0;
  const State _idleState = std::make_shared<HomeScreenCharacterIdleState>();
  State _state = _idleState;
  Engine::Callback<void()> _onMovementFinished;
  DESCRIBED(HomeScreenCharacterController)
};

}  // namespace Quib
