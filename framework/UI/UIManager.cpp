/*
 * Keeps a current state and context for each of 32 layers and tells listeners before and after a
 * change. ChangeState and ForceState meet in Change, which validates the request, looks up its
 * layer and hands it to Enter, so states must be registered beforehand. HandleFrame counts down
 * the layers' cooldowns and then requests the state queued for a layer. Controllers are created
 * when a view of their type is first bound, shared by later views, and dropped when a scene is
 * loaded or unloaded and they have no view left.
 */
#include "framework/UI/UIManager.h"

#include <algorithm>

#include "engine/assets/Scenes.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/ui/Pointer.h"
#include "framework/Messaging/DebugMessenger.h"
#include "framework/UI/CallSequence.h"
#include "framework/UI/StateEntry.h"

namespace Morvent {

DESCRIBE(UIManager, Engine::Component);

// ---- Its events

ViewStateEvent::ViewStateEvent(std::string name, IDebugListenersStrategy& debugListeners)
    : _name(std::move(name)), _debugListeners(debugListeners), _listeners(std::make_shared<HandlerList>()) {}

// Builds a new list and swaps it in instead of changing the current one, which a running Raise may
// still be walking through.
void ViewStateEvent::Add(const Listener& listener) {
  auto changed = std::make_shared<HandlerList>(*_listeners);
  changed->DropDead();
  changed->push_back(MakeHandler(listener));
  _debugListeners.AddListener(*changed->back(), _name);
  _listeners = std::move(changed);
}

void ViewStateEvent::Remove(const Listener& listener) {
  auto changed = std::make_shared<HandlerList>(*_listeners);
  // A fresh handler made from the same listener serves to find the stored one, so the listener
  // must be bound as it was for Add.
  auto handler = MakeHandler(listener);
  changed->Remove(*handler);
  _debugListeners.RemoveListener(*handler, _name);
  _listeners = std::move(changed);
}

void ViewStateEvent::Raise(const std::string& previous, const std::string& next, int32_t layer,
                           const Engine::Any& context) const {
  const void* arguments[] = {&previous, &next, &layer, &context};
  // This copy of the pointer keeps the list alive if a listener calls Add or Remove and replaces
  // _listeners.
  auto listeners = _listeners;
  CallSequence::Run(listeners->size(), [&](size_t i) {
    const auto& listener = (*listeners)[i];
    try {
      listener->Call(arguments);
    } catch (...) { LogFailure(*listener, arguments); }
  });
}

// ---- The one manager

Engine::Ref<UIManager> UIManager::_instance;
Engine::Owned<UIManager> UIManager::_goneInstance;
bool UIManager::_isEnding = false;
const Engine::ApplicationPart UIManager::_part(
    Engine::ApplicationPart::Phase::Scenes,
    [](const Engine::ApplicationSettings&) {
      // Static members can outlive a run. Without this reset, Instance() would find a reference
      // that was set once and return the inert manager in the next run.
      _instance = {};
      _goneInstance.reset();
      _isEnding = false;
    },
    [] { _isEnding = true; });

// Creates the manager only if there has not been one and the application is not ending. A
// reference that was set but is now empty means the manager was destroyed; callers then get a
// substitute on which RegisterState and Change return at once.
UIManager& UIManager::Instance() {
  if (_instance) return *_instance;
  if (!_instance.WasSet() && !_isEnding) {
    _instance = Engine::SceneObject::Create("UIManager").Add<UIManager>();
    return *_instance;
  }
  if (!_goneInstance) {
    _goneInstance = Engine::MakeOwned<UIManager>();
    _goneInstance->_isInert = true;
  }
  return *_goneInstance;
}

void UIManager::HandleCreation() {
  Engine::KeepAcrossScenes(Owner());
  Engine::Scenes::Loaded().Add(Engine::Bind<&UIManager::HandleSceneLoaded>(this));
  Engine::Scenes::Unloaded().Add(Engine::Bind<&UIManager::HandleSceneUnloaded>(this));
}

void UIManager::HandleSceneLoaded(Engine::Scene&, Engine::SceneMode) { CheckRegisteredViews(); }
void UIManager::HandleSceneUnloaded(Engine::Scene&) { CheckRegisteredViews(); }

// ---- States

void UIManager::RegisterState(int32_t pStateLayer, const std::string& pStateName) {
  if (_isInert) return;
  // The first registration wins: "HOME" registered on layer 0 and then on layer 2 stays on 0 with
  // a warning. Repeating the same layer is silent, so several configurations can share states.
  auto [known, isNew] = PossibleStateMap.emplace(pStateName, pStateLayer);
  if (isNew || known->second == pStateLayer) return;
  DebugMessenger::LogPlainWarningFormat("Cant register {0} in layer {1}, it was already registered in layer {2}",
                                        {pStateName, pStateLayer, known->second}, this);
}

void UIManager::ChangeState(std::string viewState, Engine::Any uiContext) {
  Change(std::move(viewState), false, std::move(uiContext));
}

void UIManager::ForceState(std::string viewState, Engine::Any uiContext) {
  Change(std::move(viewState), true, std::move(uiContext));
}

void UIManager::Change(std::string viewState, bool force, Engine::Any uiContext) {
  if (_isInert) return;
  // When a listener makes the request, the change still being reported is completed first. The
  // checks below then see its stored state, and listeners receive the changes in order.
  CallSequence::FinishAll();
  // The validator gets viewState by reference and may replace it, so the lookup must come after
  // this call.
  if (!_uiStateValidator->ValidateState(_currentStates, viewState)) {
    Engine::Log::Warning("STATE NOT VALID: " + viewState, this);
    return;
  }
  if (_blockStateChangeDuringTransitions && IsAnyViewHiding()) return;
  auto known = PossibleStateMap.find(viewState);
  if (known == PossibleStateMap.end() || known->second < 0 || known->second >= MaxLayerCount) {
    Engine::Log::Warning("STATE NOT FOUND: " + viewState, this);
    return;
  }
  int32_t layer = known->second;
  std::string& current = _currentStates[size_t(layer)];
  // Enter reads the previous state from here, so listeners receive "NONE" for a layer that was
  // empty.
  if (current.empty()) current = StateEntry::EmptyStateName;
  if (current != viewState || _currentContexts[size_t(layer)] != uiContext) {
    if (!force && _coolingLayers[size_t(layer)]) {
      // There is one slot per layer: if B and then C are requested while A cools down, only C is
      // entered later.
      _currentStateQueue[size_t(layer)] = viewState;
      return;
    }
    Enter(layer, viewState, uiContext);
    // Forced changes start a cooldown too, whereas DisableLayer calls Enter directly and starts
    // none.
    if (_stateChangeCooldown > 0) {
      _coolingLayers.set(size_t(layer));
      _currentLayerCooldown[size_t(layer)] = _stateChangeCooldown;
    }
  }
  CheckAllRegisteredViews();
}

// Enters the state on its layer; "" leaves the layer empty.
void UIManager::Enter(int32_t layer, const std::string& viewState, const Engine::Any& uiContext) {
  auto at = size_t(layer);
  // A copy, because the middle step below overwrites the stored state while the last step still
  // needs the old one.
  const std::string previous = _currentStates[at];
  const std::string next = viewState.empty() ? StateEntry::EmptyStateName : viewState;
  // Listeners of the first event still find the old state in the manager, those of the second find
  // the new one.
  CallSequence::Run({[&] { OnBeforeViewStateChange.Raise(previous, next, layer, uiContext); },
                     [&] {
                       _currentStates[at] = viewState;
                       _currentContexts[at] = viewState.empty() ? Engine::Any() : uiContext;
                     },
                     [&] { OnAfterViewStateChange.Raise(previous, next, layer, uiContext); }});
}

void UIManager::DisableLayer(int32_t pLayer, Engine::Any context) {
  CallSequence::FinishAll();
  if (pLayer < 0 || pLayer >= MaxLayerCount || _currentStates[size_t(pLayer)].empty()) return;
  Enter(pLayer, "", context);
}

void UIManager::NotifyViewStateWillChange(const std::string& previous, const std::string& next, int32_t layer,
                                          const Engine::Any& context) {
  OnBeforeViewStateChange.Raise(previous, next, layer, context);
}

void UIManager::NotifyViewStateChanged(const std::string& previous, const std::string& next, int32_t layer,
                                       const Engine::Any& context) {
  OnAfterViewStateChange.Raise(previous, next, layer, context);
}

std::vector<std::string> UIManager::CurrentStates() const {
  std::vector<std::string> states;
  GetCurrentStatesNonAlloc(states);
  return states;
}

std::vector<std::pair<std::string, Engine::Any>> UIManager::CurrentStateContextMap() const {
  std::vector<std::pair<std::string, Engine::Any>> states;
  for (size_t layer = 0; layer < MaxLayerCount; ++layer) {
    if (!_currentStates[layer].empty()) states.emplace_back(_currentStates[layer], _currentContexts[layer]);
  }
  return states;
}

void UIManager::SetUIStateValidator(std::shared_ptr<IUIStateValidator> v) {
  // Change calls the validator without a null test, so null is refused and the previous validator
  // stays.
  if (!v) {
    Engine::Log::Warning("uiStateValidator can't be null.", this);
    return;
  }
  _uiStateValidator = std::move(v);
}

// ---- Frames

void UIManager::HandleFrame() {
  if (_coolingLayers.none()) return;
  std::bitset<MaxLayerCount> finished;
  for (size_t layer = 0; layer < MaxLayerCount; ++layer) {
    if (!_coolingLayers[layer]) continue;
    _currentLayerCooldown[layer] -= Engine::Time::UnscaledDelta();
    // Zero still counts as cooling: with a cooldown of 0.5 and frames of 0.25 seconds, the
    // remainder goes 0.25, 0, -0.25 and ends on the third frame.
    finished[layer] = _currentLayerCooldown[layer] < 0;
  }
  // Cleared before queued states are entered, since each entry may start a new cooldown whose bit
  // must survive.
  _coolingLayers &= ~finished;
  for (size_t layer = 0; layer < MaxLayerCount; ++layer) {
    if (!finished[layer] || _currentStateQueue[layer].empty()) continue;
    // The slot is emptied before the call, so a request queued during it is not erased.
    ForceState(std::exchange(_currentStateQueue[layer], {}));
  }
}

void UIManager::IncludeDebugStates() {
  if (std::exchange(_includedDebugStates, true)) return;
  RegisterState(DebugLayerIndex, DebugState);
}

void UIManager::HandleLateFrame() {
  // Comes before the key test, so that the debug state is registered when ChangeState looks it up.
  IncludeDebugStates();
  if (!Engine::Input::KeyWentDown("[") && !Engine::Input::KeyWentDown("]")) return;
  if (_currentStates[DebugLayerIndex] == DebugState) {
    DisableLayer(DebugLayerIndex);
  } else {
    ChangeState(DebugState);
  }
}

// ---- Controllers

BaseController& UIManager::BindController(std::type_index type, AbstractView& view,
                                          Engine::Owned<BaseController> (*make)()) {
  if (!_controllers.contains(type)) _controllers.Add(type, make());
  BaseController& controller = *_controllers.at(type);
  // The controller is already stored at this point, so code run by RegisterView can get it through
  // FindController.
  controller.RegisterView(view);
  return controller;
}

bool UIManager::IsAnyViewHiding() const {
  return std::ranges::any_of(_controllers, [](const auto& entry) { return entry.second->IsViewHiding(); });
}

void UIManager::CheckAllRegisteredViews() {
  for (auto& [type, controller] : _controllers) controller->RemoveMissingViews();
}

void UIManager::CheckRegisteredViews() {
  // Destroyed views must go first, otherwise they could keep their controller registered in the
  // loop below.
  CheckAllRegisteredViews();
  for (auto entry = _controllers.begin(); entry != _controllers.end();) {
    if (entry->second->HasRegisteredView()) {
      ++entry;
      continue;
    }
    // Must precede erase, which destroys the controller. A view of this type bound later gets a
    // new one.
    entry->second->DisableController();
    entry = _controllers.erase(entry);
  }
}

}  // namespace Morvent
