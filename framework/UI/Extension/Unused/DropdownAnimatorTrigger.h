#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "engine/ui/Pointer.h"

namespace Morvent {

ENUM(DropdownState, None = 0, DropdownActive = 1, PointerOver = 2, PointerDown = 4);
FLAGS(DropdownState)

// Sets triggers of the animator beside a drop-down when the pointer interacts with it.
class DropdownAnimatorTrigger : public Engine::Component,
                                public Engine::IEnterHandler,
                                public Engine::IExitHandler,
                                public Engine::IDownHandler,
                                public Engine::IClickHandler,
                                public Engine::ISelectHandler {
 public:
  DropdownState SetState(DropdownState flag) { return _dropdownState = _dropdownState | flag; }
  DropdownState UnsetState(DropdownState flag) { return _dropdownState = _dropdownState & ~flag; }
  bool IssetState(DropdownState flag) const { return (_dropdownState & flag) == flag; }

  void HandleCreation() override;
  void HandleEnter(Engine::PointerEvent&) override;
  void HandleExit(Engine::PointerEvent&) override;
  void HandleDown(Engine::PointerEvent&) override;
  void HandleClick(Engine::PointerEvent&) override;
  void HandleSelect(Engine::PointerEvent&) override;  // the list has been closed or isn't open yet

 private:
  void ShowState();
  Engine::Routine Dispatch(std::string trigger);

  std::string _active, _normal, _highlight, _pressed;  // triggers with the same names as the states that they enter
  DropdownState _dropdownState = DropdownState::None;
  std::string _currentTrigger;
  Engine::Ref<Engine::Animator> _animator;
  Engine::RoutineHandle _dispatchRoutine;
  DESCRIBED(DropdownAnimatorTrigger)
};

}  // namespace Morvent
