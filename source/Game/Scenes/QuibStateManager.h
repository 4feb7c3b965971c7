#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib {

ENUM(GameState, Initialization = 0, GameLoading = 1, Updating = 2, LoadingAssets = 3, Authenticating = 4,
     CityBuilder = 5, Gacha = 6, Matchmaking = 7, Pranking = 8, Intro = 9, AllianceWars = 10, GiftGrab = 11, Home = 12,
     RetryBattle = 13);

// The current game state. A change is never refused. The listeners are called before RequestStateChange returns, even
// if the state stays the same.
class QuibStateManager : public Engine::Object {
 public:
  GameState CurrentState() const { return _currentState; }
  Engine::Event<GameState, GameState>& OnStateChange() { return _onStateChange; }  // the old state, the new one
  Engine::Any PopData();  // what came with the last request; empties it
  bool RequestStateChange(GameState targetState, Engine::Any data = {});
  void HandleStateChange(GameState oldState, GameState newState);  // only notifies the listeners

  bool IsLoadingState() const;
  bool IsInVadovState() const { return _currentState == GameState::Pranking; }

 private:
  GameState _currentState = GameState::Initialization;
  Engine::Event<GameState, GameState> _onStateChange;
  Engine::Any _data;
};

}  // namespace Quib
