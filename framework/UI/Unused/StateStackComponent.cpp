#include "framework/UI/Unused/StateStackComponent.h"

#include <algorithm>

#include "framework/UI/StateEntry.h"
#include "framework/UI/UIManager.h"

namespace Morvent {

DESCRIBE(StateStackComponent, Engine::Component, _possibleStateList);

void StateStackComponent::HandleCreation() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StateStackComponent::HandleStateChanged>(this));
}

void StateStackComponent::HandleStateChanged(const std::string& previous, const std::string& next, int32_t,
                                             const Engine::Any& context) {
  StateWithContext entered(next, context);
  bool isFromListed = std::ranges::find(_possibleStateList, previous) != _possibleStateList.end();
  bool isClosed = next == StateEntry::EmptyStateName;  // nothing to return to
  if (isFromListed && !isClosed && entered != _lastRemovedState) {
    _stateQueue.push_back(std::move(entered));
  } else {
    _lastRemovedState = {};
  }
}

StateStackComponent::StateWithContext StateStackComponent::Pop() {
  _lastRemovedState = {};
  if (!_stateQueue.empty()) {
    _lastRemovedState = std::move(_stateQueue.back());
    _stateQueue.pop_back();
  }
  return _lastRemovedState;
}

void StateStackComponent::HandleClick(Engine::PointerEvent& event) {
  if (event.Button != 0) return;
  auto [state, context] = Pop();
  if (!state.empty()) UIManager::Instance().ChangeState(state, context);
}

}  // namespace Morvent
