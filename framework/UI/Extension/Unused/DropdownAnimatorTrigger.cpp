#include "framework/UI/Extension/Unused/DropdownAnimatorTrigger.h"

namespace Morvent {

DESCRIBE(DropdownAnimatorTrigger, Engine::Component, _active, _normal, _highlight, _pressed);

void DropdownAnimatorTrigger::HandleCreation() { _animator = Owner().Find<Engine::Animator>(); }

void DropdownAnimatorTrigger::HandleEnter(Engine::PointerEvent&) {
  SetState(DropdownState::PointerOver);
  ShowState();
}

void DropdownAnimatorTrigger::HandleExit(Engine::PointerEvent&) {
  UnsetState(DropdownState::PointerOver | DropdownState::PointerDown);
  ShowState();
}

void DropdownAnimatorTrigger::HandleDown(Engine::PointerEvent&) {
  SetState(DropdownState::PointerDown);
  ShowState();
}

void DropdownAnimatorTrigger::HandleClick(Engine::PointerEvent&) {
  SetState(DropdownState::DropdownActive);
  ShowState();
}

void DropdownAnimatorTrigger::HandleSelect(Engine::PointerEvent&) {
  _dropdownState = DropdownState::None;
  ShowState();
}

void DropdownAnimatorTrigger::ShowState() {
  const std::string& trigger = IssetState(DropdownState::DropdownActive) ? _active
                               : IssetState(DropdownState::PointerDown)  ? _pressed
                               : IssetState(DropdownState::PointerOver)  ? _highlight
                                                                         : _normal;
  if (trigger.empty() || trigger == _currentTrigger) return;
  _currentTrigger = trigger;
  StopRoutine(_dispatchRoutine);
  _dispatchRoutine = StartRoutine(Dispatch(trigger));
}

// Waits until the animator has left the state of that name: otherwise the trigger would have no effect.
Engine::Routine DropdownAnimatorTrigger::Dispatch(std::string trigger) {
  while (_animator && _animator->State().IsNamed(trigger)) co_await Engine::NextFrame();
  if (_animator) _animator->SetTrigger(trigger);
}

}  // namespace Morvent
