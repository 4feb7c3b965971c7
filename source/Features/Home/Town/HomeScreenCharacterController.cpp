#include "source/Features/Home/Town/HomeScreenCharacterController.h"

#include "engine/render/Renderer.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"

namespace Quib {

DESCRIBE(HomeScreenCharacterController, Engine::Component);

void HomeScreenCharacterController::HandleCreation() {
  _animator = Owner().Find<Engine::Animator>();
  _renderer = Owner().FindBelow<Engine::Renderer>();
}
void HomeScreenCharacterController::HandleFrame() {
  const State state = _state;  // kept alive, since Update may replace it
  state->Update(*this);
}
void HomeScreenCharacterController::OnStateExit(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) {
  const State state = _state;
  state->OnAnimationStateExit(*this, stateInfo);
}

bool HomeScreenCharacterController::IsVisible() const {
  const auto town = HomeScreenCamera::Instance();
  const auto camera = town ? town->GetCamera() : nullptr;
  if (!_renderer || !_renderer->IsVisible() || !camera || !camera->IsActiveAndEnabled()) return false;
  const Engine::Vector3 position = camera->ToViewport(Owner().Position());
  return position.Z > 0 && position.X >= 0 && position.X <= 1 && position.Y >= 0 && position.Y <= 1;
}

// ---- The state

void HomeScreenCharacterController::ChangeState(State state) {
  _state = std::move(state);
  _state->OnEnter(*this);
}
void HomeScreenCharacterController::PlayState(State newState, Engine::Callback<void()> onMovementFinished) {
  ChangeState(std::move(newState));
  _onMovementFinished = std::move(onMovementFinished);
}
void HomeScreenCharacterController::FinishCurrentState() {
  _state->OnExit(*this);
  ChangeState(_idleState);
  if (const auto finished = std::exchange(_onMovementFinished, {})) finished();
}
void HomeScreenCharacterController::ResetMovements() {
  _state = _idleState;
  ResetWaypoints();
}

void HomeScreenCharacterController::SetAnimationTrigger(Engine::NameId trigger) {
  if (!_animator) return;
  _animator->OffScreenMode = "Always";
  _animator->SetTrigger(trigger);
}

// ---- The way

void HomeScreenCharacterController::Initialize(const Waypoints& waypoints) {
  _waypoints = waypoints;
  ResetWaypoints();
}
void HomeScreenCharacterController::ResetWaypoints() {
  if (!CanMove()) return;
  StandAt(*_waypoints[0]);
  _nextWaypointIndex = 1;
  _nextWaypoint = _waypoints[1];
}
void HomeScreenCharacterController::UpdateWaypoint() {
  StandAt(*_nextWaypoint);
  _nextWaypointIndex = (_nextWaypointIndex + 1) % _waypoints.size();
  _nextWaypoint = _waypoints[_nextWaypointIndex];
}
void HomeScreenCharacterController::StandAt(const Engine::SceneObject& waypoint) {
  Owner().SetPosition(waypoint.Position());
  Owner().SetRotation(waypoint.Rotation());
}

}  // namespace Quib
