#include "source/Game/Screens/BackButtonFacade.h"

#include <algorithm>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/CallSequence.h"
#include "framework/UI/StateEntry.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;

void BackButtonStateSnapshot::ChangeToState(const BackButtonStateSnapshot& snapshot) {
  UIManager::Instance().ChangeState(snapshot.State, snapshot.Context);
}

BackButtonFacade::BackButtonFacade() : _stateManager(Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>()) {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&BackButtonFacade::HandleStateChanged>(this));
}

void BackButtonFacade::Dispose() {
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&BackButtonFacade::HandleStateChanged>(this));
  _states.clear();
  _beforeTeamSelectionStates.clear();
}

// ---- The visited screens

void BackButtonFacade::HandleStateChanged(const std::string&, const std::string& next, int32_t layer,
                                          const Engine::Any& context) {
  GameState game = _stateManager->CurrentState();
  bool isRecorded = game == GameState::AllianceWars || game == GameState::GiftGrab || game == GameState::Home;
  if (!isRecorded || layer != UILayerConstants::LAYER_ZERO || next == Morvent::StateEntry::EmptyStateName) return;
  if (next == UIStateConstants::HOME) _states.clear();
  bool wasAwaited = std::exchange(_awaitedState, {}) == next;
  if (_isGoingBack || wasAwaited) return;
  const bool isThere = !_states.empty() && _states.back()->State == next && _states.back()->Context == context;
  if (isThere) return;  // otherwise the way back would lead to the same screen
  _states.push_back(std::make_shared<BackButtonStateSnapshot>(BackButtonStateSnapshot{next, context}));
}

void BackButtonFacade::RemoveLastStateEntry() {
  if (!_states.empty()) _states.pop_back();
}

void BackButtonFacade::AddBeforeBackButtonListener(const Engine::Callback<void()>& callback) {
  if (!_states.empty()) _states.back()->OnBeforeBackToThisState.push_back(callback);
}

void BackButtonFacade::RemoveBeforeBackButtonListener(const Engine::Callback<void()>& callback) {
  if (_states.empty()) return;
  auto& listeners = _states.back()->OnBeforeBackToThisState;
  if (auto found = std::ranges::find(listeners, callback); found != listeners.end()) listeners.erase(found);
}

void BackButtonFacade::SetCurrentSnapshotChangeStateHandler(
    const BackButtonStateSnapshot::ChangeStateHandler& handler) {
  if (!_states.empty()) _states.back()->_changeStateHandler = handler;
}

// ---- Back

void BackButtonFacade::GoHome() { UIManager::Instance().ChangeState(UIStateConstants::HOME); }

void BackButtonFacade::GoBack() {
  Morvent::CallSequence::FinishAll();  // a screen may lead back while it opens, before it is recorded
  RemoveLastStateEntry();
  EnterTop();
}

void BackButtonFacade::ReloadBeforeBattleState() {
  ReloadBeforeBattleStack();
  EnterTop();
}

void BackButtonFacade::EnterTop() {
  if (_states.empty()) {
    GoHome();
  } else {
    GoBackToState(_states.back());
  }
}

// Takes the snapshot by value, because entering HOME empties the stack meanwhile.
void BackButtonFacade::GoBackToState(Snapshot target) {
  _isGoingBack = true;
  Engine::Finally end(Engine::Bind(this, [this] { _isGoingBack = false; }));
  for (const auto& callback : std::exchange(target->OnBeforeBackToThisState, {})) callback();
  _awaitedState = target->State;
  std::exchange(target->_changeStateHandler, BackButtonStateSnapshot::ChangeToState)(*target);
}

BackButtonFacade::Stack BackButtonFacade::Copy(const Stack& source) {
  Stack copy;
  for (const Snapshot& snapshot : source) copy.push_back(std::make_shared<BackButtonStateSnapshot>(*snapshot));
  return copy;
}

}  // namespace Quib
