#include "source/Features/Tutorial/Markers/HighlightBehaviour.h"

#include "engine/assets/Scenes.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Common/Components/CanvasParent.h"
#include "source/Features/Tutorial/Markers/HomeScreenSlotTutorialMarker.h"

namespace Quib {

DESCRIBE(HighlightBehaviourSetup, Engine::Component, TutorialSortingOrder);
DESCRIBE(HighlightBehaviour, BaseTutorialMarkerBehavior);

static constexpr const char* _tutorialLayer = "Tutorial Highlight";

void HighlightBehaviour::HandleSceneStart() {
  _isWorldMarker = Owner().Find<WorldTutorialMarker>() || Owner().Find<HomeScreenSlotTutorialMarker>();
  _isLifted = true;
  _layer = Owner().Layer;
  _isWorldMarker ? FindSpotlight() : LiftCanvas();
}

void HighlightBehaviour::Release() {
  if (std::exchange(_isLifted, false)) {
    if (_isWorldMarker) {
      Morvent::GameObjectUtils::SetLayerRecursive(Owner(), _layer);
      ShowSigns({});
    } else {
      LowerCanvas();
    }
  }
  BaseTutorialMarkerBehavior::Release();
}

// ---- Houses

void HighlightBehaviour::FindSpotlight() {
  const Engine::LayerMask ownLayer(Engine::Scenes::LayerMask({_tutorialLayer}));
  for (auto* camera : Engine::Scenes::FindAll<Engine::Camera>()) {
    if (camera->LayerMask == ownLayer) _spotlight = camera;
  }
}

// In each frame, because the house's model may be loaded later, and because other code switches the camera on and
// off. Signs must not be attached to a camera that is off: they would be invisible.
void HighlightBehaviour::HandleFrame() {
  if (!_isLifted || !_isWorldMarker) return;
  Morvent::GameObjectUtils::SetLayerRecursive(Owner(), _tutorialLayer);
  ShowSigns(_spotlight && _spotlight->IsActiveAndEnabled() ? _spotlight : nullptr);
}
void HighlightBehaviour::ShowSigns(const Engine::Ref<Engine::Camera>& camera) const {
  for (auto* sign : Owner().FindAllBelow<Engine::Canvas>(true)) {
    if (sign->Mode == Engine::CanvasMode::World) sign->Camera = camera;
  }
}

// ---- Parts of the interface

void HighlightBehaviour::LiftCanvas() {
  _canvas = Owner().Find<Engine::Canvas>();
  _isCanvasAdded = !_canvas;
  if (_isCanvasAdded) _canvas = Owner().Add<Engine::Canvas>();
  _order = _canvas->SortingOrder;
  _hadOrder = _canvas->OverrideSorting;
  if (!Owner().Find<CanvasParent>()) _addedParent = Owner().Add<CanvasParent>();
  const auto setup = Owner().Find<HighlightBehaviourSetup>();
  StartRoutine(SetOrder(setup ? setup->TutorialSortingOrder : HighlightBehaviourSetup().TutorialSortingOrder));
}

Engine::Routine HighlightBehaviour::SetOrder(int32_t order) {
  while (!_canvas->OverrideSorting) {
    _canvas->OverrideSorting = true;
    co_await Engine::NextFrame();
  }
  _canvas->SortingOrder = order;
}

void HighlightBehaviour::LowerCanvas() {
  if (!_canvas) return;
  _canvas->SortingOrder = _order;
  if (const auto parent = Owner().Find<CanvasParent>()) parent->UpdateAllSortingOrders();
  _canvas->OverrideSorting = _hadOrder;
  Engine::Destroy(_addedParent);
  if (_isCanvasAdded) Engine::Destroy(_canvas);
}

}  // namespace Quib
