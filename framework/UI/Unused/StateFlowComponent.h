#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/ui/Pointer.h"
#include "framework/UI/StateNames.h"

namespace Morvent {

// Allows the way from any state in the first list to any in the second; both are texts such as "HOME, SHOP".
struct StateFlow {
  std::string _fromState, _toState;
  const std::vector<std::string>& FromStateList() const { return _from.Of(_fromState); }
  const std::vector<std::string>& ToStateList() const { return _to.Of(_toState); }
  RECORD(StateFlow)

  StateNames _from, _to;
};

// Makes a state count as the one left last.
struct StateFlowComponentInjectStateMessage {
  std::string State;
};

// A back button: of the states that its flows allow from here, it enters the one that was left last.
class StateFlowComponent : public Engine::Component, public Engine::IClickHandler {
 public:
  void HandleCreation() override;
  void HandleClick(Engine::PointerEvent& event) override;

 private:
  struct Visit {
    int32_t Number = 0;  // number of the state change that ended it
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
