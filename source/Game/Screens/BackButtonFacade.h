#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"

namespace Quib {

class QuibStateManager;

// A main screen as the player left it.
struct BackButtonStateSnapshot {
  using ChangeStateHandler = Engine::Callback<void(const BackButtonStateSnapshot&)>;
  static void ChangeToState(const BackButtonStateSnapshot& snapshot);

  std::string State;
  Engine::Any Context;
  std::vector<Engine::Callback<void()>> OnBeforeBackToThisState;  // called once
  ChangeStateHandler _changeStateHandler = ChangeToState;         // called once, in place of entering the state
};

// Remembers the main screens that the player has visited, and leads back to them.
class BackButtonFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using Snapshot = std::shared_ptr<BackButtonStateSnapshot>;

  BackButtonFacade();
  void Dispose() override;

  bool IsGoingBack() const { return _isGoingBack; }
  void GoBack();
  void GoHome();
  void GoBackToState(Snapshot target);
  void RemoveLastStateEntry();
  void ClearStack() { _states.clear(); }

  // Adds a listener to the current screen, called when the player comes back to it.
  void AddBeforeBackButtonListener(const Engine::Callback<void()>& callback);
  void RemoveBeforeBackButtonListener(const Engine::Callback<void()>& callback);
  void SetCurrentSnapshotChangeStateHandler(const BackButtonStateSnapshot::ChangeStateHandler& handler);

  // After a battle the player returns to the screen where it was begun.
  void SaveBeforeTeamSelectionState() { _beforeTeamSelectionStates = Copy(_states); }
  void ReloadBeforeBattleStack() { _states = Copy(_beforeTeamSelectionStates); }
  void ReloadBeforeBattleState();

 private:
  using Stack = std::vector<Snapshot>;  // the last snapshot is the current screen
  static Stack Copy(const Stack& source);
  void HandleStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                          const Engine::Any& context);
  void EnterTop();

  bool _isGoingBack = false;
  std::string _awaitedState;  // the state requested on the way back, until a main screen is shown
  Stack _states, _beforeTeamSelectionStates;
  Engine::Ref<QuibStateManager> _stateManager;
};

}  // namespace Quib
