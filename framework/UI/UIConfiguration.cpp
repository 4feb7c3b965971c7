/*
 * Brings the UI into its first state when a scene starts. HandleSceneStart registers the states
 * before it binds a view, because UIManager refuses a state it does not know. Normally the first
 * bound view triggers the default states; with forced views they wait until the hidden views,
 * gathered in _hiddenViewSet, reach the number found at the start. Both paths share
 * _initialStateSet, which keeps the automatic entry to one time.
 */
#include "framework/UI/UIConfiguration.h"

#include <cmath>

#include "engine/core/Log.h"
#include "framework/Messaging/DebugMessenger.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "framework/UI/UIDebugStateManager.h"
#include "framework/UI/UIManager.h"

namespace Morvent {

DESCRIBE(UIConfiguration, Engine::Component, _stateMapSO, _stateMap, _defaultState, _forceActiveViews,
         _stateChangeCooldown, _blockStateChangeDuringTransitions);

namespace {
bool IsLoadDebugged() { return UIDebugStateManager::Instance().IsDebugEnabled(EUIDebugState::ConfigurationLoad); }

// Takes the list by value, so the stored states stay untouched. {"HOME", "SHOP"} becomes {"NONE",
// "HOME", "SHOP"}, and a layer without entries gives just "NONE".
std::vector<std::string> WithNone(std::vector<std::string> states) {
  states.insert(states.begin(), StateEntry::EmptyStateName);
  return states;
}
}  // namespace

void UIConfiguration::HandleSceneStart() {
  auto views = FindViews();
  // Must be set before the views are bound, since a view may hide during binding and
  // HandleVisibilityChange compares against this count.
  _abstractViewCount = views.size();
  UIManager& manager = UIManager::Instance();
  for (const StateEntry& entry : StateMap()) {
    for (const std::string& state : entry.StateList) manager.RegisterState(entry.Layer, state);
  }
  for (const auto& reference : views) {
    if (!reference) continue;
    AbstractView& view = *reference;
    Engine::FrameClock::Guard([&] { return "The view " + view.Owner().Name + " could not be bound"; },
                              [&] { BindView(view); });
  }
  // Also without views, since the screens' scenes may be loaded later.
  if (!_forceActiveViews || views.empty()) BeginWithDefaultState();
  // Follows the loop, so default states entered there do not start a cooldown of this length. A
  // negative value also passes the test and stops new cooldowns, as UIManager starts one only
  // above 0.
  if (std::abs(_stateChangeCooldown) > 1e-6f) manager.SetStateChangeCooldown(_stateChangeCooldown);
  manager.SetBlockStateChangeDuringTransitions(_blockStateChangeDuringTransitions);
}

std::vector<Engine::Ref<AbstractView>> UIConfiguration::FindViews() {
  std::vector<AbstractView*> views = Owner().FindAllBelow<AbstractView>(true);
  if (views.empty()) GameObjectUtils::FindObjectsOfTypeIncludeDisabled(views);
  return {views.begin(), views.end()};
}

void UIConfiguration::BindView(AbstractView& view) {
  if (_forceActiveViews) {
    if (!_initialStateSet && !StateMap().empty()) {
      // Added before the view is activated and bound, so that a hide during either step is
      // counted.
      view.VisibilityChange.Add(Engine::Bind<&UIConfiguration::HandleVisibilityChange>(this));
    }
    view.Owner().SetActive(true);
    view.BindManager();
  } else {
    view.BindManager();
    BeginWithDefaultState();  // the remaining views are then shown as soon as they are bound
  }
}

void UIConfiguration::HandleVisibilityChange(AbstractView& view, const VisibilityChangedEventArgs& e) {
  if (IsLoadDebugged()) {
    DebugMessenger::LogPlainFormat("View {0} set as {1}", {view.Owner().Name, e.IsVisible}, this);
    DebugMessenger::LogPlainFormat("View count {0} hidden views {1}",
                                   {int32_t(_abstractViewCount), int32_t(_hiddenViewSet.size())}, this);
  }
  if (e.IsVisible) return;
  view.VisibilityChange.Remove(Engine::Bind<&UIConfiguration::HandleVisibilityChange>(this));
  // Views nested in a hidden one count as hidden too. The set keeps a nested view that later hides
  // itself from being counted twice, which would enter the default states too early.
  for (AbstractView* hidden : view.Owner().FindAllBelow<AbstractView>(true)) _hiddenViewSet.insert(hidden);
  if (_hiddenViewSet.size() >= _abstractViewCount) BeginWithDefaultState();
}

// Only once: later, a screen may already have changed the state.
void UIConfiguration::BeginWithDefaultState() {
  if (!_initialStateSet) SetDefaultState();
}

void UIConfiguration::SetDefaultState() {
  if (IsLoadDebugged()) Engine::Log::Warning("Trying to set default states", this);
  // Set before any state is entered, because the changes below can hide views and so lead back to
  // BeginWithDefaultState.
  _initialStateSet = true;
  // Iterates over a copy, as ChangeState runs listeners that could alter the list.
  for (const DefaultStateEntry& entry : std::vector(DefaultState())) {
    if (entry.State != StateEntry::EmptyStateName) UIManager::Instance().ChangeState(entry.State);
  }
}

void UIConfiguration::MoveStateMapToAsset() {
  if (!_stateMapSO) return;
  _stateMapSO->CopyFromStateMap(_stateMap, _defaultState);
  _stateMap.clear();
  // With its own defaults gone, DefaultState() returns those of the asset, as StateMap() already
  // does.
  _defaultState.clear();
}

// ---- Lists of layers and states

std::vector<int32_t> UIConfiguration::GetPossibleLayers() {
  std::vector<int32_t> layers;
  for (const StateEntry& entry : StateMap()) layers.push_back(entry.Layer);
  return layers;
}

std::vector<std::string> UIConfiguration::GetPossibleStates() {
  std::vector<std::string> states;
  for (const StateEntry& entry : StateMap())
    states.insert(states.end(), entry.StateList.begin(), entry.StateList.end());
  return states;
}

std::vector<std::string> UIConfiguration::GetPossibleStatesInLayer(int32_t layer) {
  std::vector<std::string> states;
  for (const StateEntry& entry : StateMap()) {
    if (entry.Layer == layer) states.insert(states.end(), entry.StateList.begin(), entry.StateList.end());
  }
  return states;
}

std::vector<std::string> UIConfiguration::GetAllPossibleStates() { return WithNone(GetPossibleStates()); }

std::vector<std::string> UIConfiguration::GetAllPossibleStatesInLayer(int32_t layer) {
  return WithNone(GetPossibleStatesInLayer(layer));
}

}  // namespace Morvent
