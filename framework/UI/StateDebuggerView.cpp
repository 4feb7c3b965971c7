#include "framework/UI/StateDebuggerView.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "framework/UI/ViewConfiguration.h"

namespace Morvent {

// ---- Controller

StateDebuggerController::StateDebuggerController() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&StateDebuggerController::HandleStateChanged>(this));
}

void StateDebuggerController::DisableController() {
  BaseController::DisableController();
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&StateDebuggerController::HandleStateChanged>(this));
}

void StateDebuggerController::RegisterView(AbstractView& pView) {
  auto& states = pView.Configuration().ShowOnStateList();
  const std::string& debugState = UIManager::Instance().DebugState;
  if (std::ranges::find(states, debugState) == states.end()) states.push_back(debugState);
  BaseController::RegisterView(pView);
}

void StateDebuggerController::HandleStateChanged(const std::string&, const std::string&, int32_t, const Engine::Any&) {
  if (IsViewVisible()) PopulateView();
}

void StateDebuggerController::OnShow(AbstractView&) { PopulateView(); }
void StateDebuggerController::OnHide(AbstractView&) { ClearView(); }
void StateDebuggerController::ShowMe() { UIManager::Instance().ChangeState(UIManager::Instance().DebugState); }
void StateDebuggerController::HideMe() { UIManager::Instance().DisableLayer(UIManager::DebugLayerIndex); }

void StateDebuggerController::PopulateView() {
  auto view = GetView<StateDebuggerView>();
  if (!view) return;
  const UIManager& manager = UIManager::Instance();
  std::set<int32_t> layers;
  for (const auto& [state, layer] : manager.PossibleStateMap) {
    if (layer >= 0) layers.insert(layer);
  }
  for (int32_t layer : layers) {
    std::vector<std::string> states = PossibleStates(layer, manager.PossibleStateMap);
    int32_t enabledIndex = -1;
    for (const std::string& current : manager.CurrentStates()) {
      auto found = std::ranges::find(states, current);
      if (enabledIndex < 0 && found != states.end()) enabledIndex = int32_t(found - states.begin());
    }
    view->CreateLayer(layer, "Layer " + std::to_string(layer), states, enabledIndex);
  }
}

void StateDebuggerController::ClearView() {
  if (auto view = GetView<StateDebuggerView>()) view->ClearLayers();
}

std::vector<std::string> StateDebuggerController::PossibleStates(
    int32_t layer, const Engine::OrderedMap<std::string, int32_t>& possibleStateMap) {
  std::vector<std::string> states;
  for (const auto& [state, itsLayer] : possibleStateMap) {
    if (itsLayer == layer) states.push_back(state);
  }
  return states;
}

// ---- View

DESCRIBE(StateDebuggerView, AbstractView, _layerDebugComponent, ShowDebug, HideDebug);

void StateDebuggerView::HandleCreation() {
  AbstractView::HandleCreation();
  if (!_layerDebugComponent) {
    Engine::Log::Error("Layer Template not serialized", this);
    Engine::Destroy(this);
    return;
  }
  _layerDebugComponent->Owner().SetActive(false);
}

void StateDebuggerView::ShowDebug() {
  if (_controller) _controller->ShowMe();
}

void StateDebuggerView::HideDebug() {
  if (_controller) _controller->HideMe();
}

void StateDebuggerView::CreateLayer(int32_t layer, const std::string& layerTitle,
                                    const std::vector<std::string>& stateList, int32_t enabledIndex) {
  auto& row = _layerTemplateMap[layer];
  if (!row) row = Engine::Copy(_layerDebugComponent, _layerDebugComponent->Owner().Parent());
  row->Owner().SetActive(true);
  if (row) row->Config(layer, layerTitle, stateList, enabledIndex);  // a row with missing parts destroys itself
}

void StateDebuggerView::ClearLayers() {
  for (const auto& [layer, row] : _layerTemplateMap) {
    if (row) row->Owner().SetActive(false);
  }
}

}  // namespace Morvent
