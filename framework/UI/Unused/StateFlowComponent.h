#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/ui/Pointer.h"
#include "framework/UI/StateNames.h"

namespace Morvent {

// From any of these states to any of those; both texts are lists, "HOME, SHOP".
struct StateFlow {
  std::string _fromState, _toState;
  const std::vector<std::string>& FromStateList() const { return _from.Of(_fromState); }
  const std::vector<std::string>& ToStateList() const { return _to.Of(_toState); }
  RECORD(StateFlow)

  StateNames _from, _to;
};

// Message: the state counts as just left.
struct StateFlowComponentInjectStateMessage {
  std::string State;
};

// A button back: of the states that its flows allow from here, to the one that was left last.
class StateFlowComponent : public Engine::Component, public Engine::IClickHandler {
 public:
  void HandleCreation() override;
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  struct Visit {
    int32_t Number = 0;  // of the change that ended it
    Engine::Any Context;
  };
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
  void HandleInjectedState(const StateFlowComponentInjectStateMessage& message);
  std::vector<std::string> PossibleTargets() const;

  std::vector<StateFlow> _stateFlowList;
  int32_t _stateChangeCount = 0;
  std::unordered_map<std::string, Visit> _stateChangeMap;
  DESCRIBED(StateFlowComponent)
};

}  // namespace Morvent
