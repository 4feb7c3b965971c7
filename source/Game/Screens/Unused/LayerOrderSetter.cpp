/*
 * Adds an offset to the sorting order of the canvases below its object while one UI state is
 * shown, and takes it away afterwards. State changes arrive through HandleState, while enabling
 * and disabling ask UIManager which states are shown now; both ways end in Lift or Lower.
 * _pushedCanvas tells Lower whether a Lift came before it.
 */
#include "source/Game/Screens/Unused/LayerOrderSetter.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(LayerOrderSetter, Engine::Component, _uiState, _layerOrder, _disableInteractivity, _objectsToDisable);

using Morvent::UIManager;

void LayerOrderSetter::HandleSceneStart() {
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&LayerOrderSetter::HandleState>(this));
}

bool LayerOrderSetter::IsStateShown() const {
  return std::ranges::count(UIManager::Instance().OrderedStates(), _uiState) > 0;
}
void LayerOrderSetter::HandleEnable() {
  // The state may already be shown by now, with no further change to report it.
  if (IsStateShown()) Lift();
}
void LayerOrderSetter::HandleDisable() {
  if (IsStateShown()) Lower();
}

void LayerOrderSetter::HandleState(const std::string& previous, const std::string& next, int32_t, const Engine::Any&) {
  if (next == _uiState) {
    Lift();
  } else if (previous == _uiState) {
    Lower();
  }
}

void LayerOrderSetter::Lift() {
  if (!TutorialStatus::IsCompleted()) return;
  if (_canvasInChildren.empty()) {
    for (auto* canvas : Owner().FindAllBelow<Engine::Canvas>(true)) {
      _canvasInChildren.push_back({canvas, canvas->SortingOrder, canvas->OverrideSorting});
    }
  }
  // Counts from the saved orders, not the current ones, so a second Lift doesn't add the offset
  // twice: 3 with a _layerOrder of 10 gives 13 both times.
  for (const auto& [canvas, order, isOverriding] : _canvasInChildren) {
    if (!canvas) continue;
    canvas->OverrideSorting = true;
    canvas->SortingOrder = order + _layerOrder;
  }
  _pushedCanvas = true;
  ChangeActiveAndInteractableState(false);
}

void LayerOrderSetter::Lower() {
  // Without an earlier Lift there is nothing to restore, and the buttons and objects must not be
  // switched on.
  if (!_pushedCanvas || !TutorialStatus::IsCompleted()) return;
  for (const auto& [canvas, order, isOverriding] : _canvasInChildren) {
    if (!canvas) continue;
    canvas->SortingOrder = order;
    canvas->OverrideSorting = isOverriding;
  }
  _pushedCanvas = false;
  ChangeActiveAndInteractableState(true);
}

void LayerOrderSetter::ChangeActiveAndInteractableState(bool active) {
  if (_disableInteractivity) {
    for (auto* button : Owner().FindAllBelow<Engine::Button>(true)) button->Interactable = active;
  }
  for (const auto& object : _objectsToDisable) {
    if (object) object->SetActive(active);
  }
}

}  // namespace Quib
