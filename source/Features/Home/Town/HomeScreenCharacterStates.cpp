#include "source/Features/Home/Town/HomeScreenCharacterStates.h"

#include "source/Features/Home/Town/HomeScreenCharacterController.h"

namespace Quib {

void HomeScreenCharacterIdleState::OnEnter(HomeScreenCharacterController& character) {
  character.SetAnimationTrigger(_idleTrigger);
}

// ---- Walking

void HomeScreenCharacterMovingState::OnEnter(HomeScreenCharacterController& character) {
  _step = 0;
  _stepFrequency = 1;
  _isSpeedSet = character.Speed > 0.0001f;
  if (!_isSpeedSet) return;
  character.SetAnimationTrigger(_walkingTrigger);
  _sourcePosition = character.Owner().Position();
  _path = character.NextWaypoint()->Position() - _sourcePosition;
  const float distance = _path.Length();
  if (distance < 0.00001f) return;  // already there
  character.Owner().SetForward(_path);
  _stepFrequency = character.Speed / distance;
}

void HomeScreenCharacterMovingState::Update(HomeScreenCharacterController& character) {
  if (_isSpeedSet) character.Owner().SetPosition(_sourcePosition + _path * std::min(_step, 1.0f));
  _step += _stepFrequency * Engine::Time::Delta();
  if (_step > 1) character.FinishCurrentState();
}

void HomeScreenCharacterMovingState::OnExit(HomeScreenCharacterController& character) {
  if (_isSpeedSet) character.UpdateWaypoint();
}

// ---- Showing off

void HomeScreenCharacterTauntingState::OnEnter(HomeScreenCharacterController& character) {
  character.SetAnimationTrigger(_tauntTrigger);
}
void HomeScreenCharacterTauntingState::OnAnimationStateExit(HomeScreenCharacterController& character,
                                                            const Engine::StateInfo&) {
  character.FinishCurrentState();
}

}  // namespace Quib
