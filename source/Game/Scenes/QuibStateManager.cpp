#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

Engine::Any QuibStateManager::PopData() { return std::exchange(_data, {}); }

bool QuibStateManager::RequestStateChange(GameState targetState, Engine::Any data) {
  _data = std::move(data);
  HandleStateChange(std::exchange(_currentState, targetState), targetState);
  return true;
}

void QuibStateManager::HandleStateChange(GameState oldState, GameState newState) {
  _onStateChange.Raise(oldState, newState);
}

bool QuibStateManager::IsLoadingState() const {
  return _currentState == GameState::Initialization || _currentState == GameState::GameLoading ||
         _currentState == GameState::Authenticating;
}

}  // namespace Quib
