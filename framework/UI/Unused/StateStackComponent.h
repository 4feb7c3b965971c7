#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/ui/Pointer.h"

namespace Morvent {

// A button back into the states that were entered from any of those listed, the last one first.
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
  StateWithContext _lastRemovedState;  // entering it again adds nothing
  DESCRIBED(StateStackComponent)
};

}  // namespace Morvent
