#include "framework/UI/Unused/StateFlowComponent.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"

namespace Morvent {

DESCRIBE(StateFlow, void, _fromState, _toState);
DESCRIBE(StateFlowComponent, Engine::Component, _stateFlowList);

void StateFlowComponent::HandleCreation() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StateFlowComponent::HandleStateChanged>(this));
  MessageRouter::AddListener<StateFlowComponentInjectStateMessage>(
      Engine::Bind<&StateFlowComponent::HandleInjectedState>(this));
}

void StateFlowComponent::HandleStateChanged(const std::string& previous, const std::string& next, int32_t,
                                            const Engine::Any& context) {
  _stateChangeMap[previous].Number = ++_stateChangeCount;
  _stateChangeMap[next].Context = context;
}

void StateFlowComponent::HandleInjectedState(const StateFlowComponentInjectStateMessage& message) {
  _stateChangeMap[message.State] = {++_stateChangeCount, {}};
}

std::vector<std::string> StateFlowComponent::PossibleTargets() const {
  std::vector<std::string> targets;
  std::vector<std::string> current = UIManager::Instance().CurrentStates();
  for (const StateFlow& flow : _stateFlowList) {
    const auto& from = flow.FromStateList();
    bool isHere = std::ranges::any_of(current, [&](const auto& s) { return std::ranges::count(from, s) > 0; });
    if (isHere) targets.insert(targets.end(), flow.ToStateList().begin(), flow.ToStateList().end());
  }
  return targets;
}

void StateFlowComponent::HandleClick(Engine::PointerEvent& event) {
  if (event.Button != 0) return;
  std::vector<std::string> targets = PossibleTargets();
  if (targets.empty()) {
    Engine::Log::Error("Could not find a state to go to", this);
    return;
  }
  // The state that was left last; if none was ever left, the first in the list.
  const std::string& target = *std::ranges::max_element(
      targets, {}, [this](const std::string& state) { return _stateChangeMap[state].Number; });
  UIManager::Instance().ChangeState(target, _stateChangeMap[target].Context);
}

}  // namespace Morvent
