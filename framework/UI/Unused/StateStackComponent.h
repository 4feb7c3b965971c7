#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Pointer.h"

namespace Morvent {

// A back button: returns to the states that were entered from one of the listed states, the latest first.
class StateStackComponent : public Engine::Component, public Engine::IClickHandler {
 public:
  using StateWithContext = std::pair<std::string, Engine::Any>;
  StateWithContext Pop();  // no name: there is none

  void HandleCreation() override;
  void HandleDisable() override { _stateQueue.clear(); }
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);

  std::vector<std::string> _possibleStateList;
  std::vector<StateWithContext> _stateQueue;
  StateWithContext _lastRemovedState;  // not added again when it is entered
  DESCRIBED(StateStackComponent)
};

}  // namespace Morvent
