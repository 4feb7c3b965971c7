#pragma once

#include "engine/ui/UiRect.h"
#include "source/Features/Tutorial/Markers/MarkerBehaviours.h"

namespace Quib {

class CanvasParent;

// Sets the sorting order to which HighlightBehaviour lifts this object.
class HighlightBehaviourSetup : public Engine::Component {
 public:
  int32_t TutorialSortingOrder = 99;
  DESCRIBED(HighlightBehaviourSetup)
};

// Lifts its object above the tutorial's overlay: a part of the interface by the order of its canvas, a house by the
// layer that the tutorial's own camera draws. While it is lifted, it can't be dragged.
class HighlightBehaviour : public BaseTutorialMarkerBehavior,
                           public Engine::IBeginDragHandler,
                           public Engine::IDragHandler,
                           public Engine::IEndDragHandler {
 public:
  void HandleSceneStart() override;
  void HandleFrame() override;
  void Release() override;

  void HandleBeginDrag(Engine::PointerEvent&) override {}
  void HandleDrag(Engine::PointerEvent&) override {}
  void HandleEndDrag(Engine::PointerEvent&) override {}

 private:
  void FindSpotlight();
  void LiftCanvas();
  Engine::Routine SetOrder(int32_t order);
  void LowerCanvas();
  void ShowSigns(const Engine::Ref<Engine::Camera>& camera) const;

  bool _isWorldMarker = false;  // it is a house
  bool _isLifted = false;
  int32_t _layer = 0;                      // the house's layer before it was lifted
  Engine::Ref<Engine::Camera> _spotlight;  // the tutorial's own camera

  Engine::Ref<Engine::Canvas> _canvas;
  // The canvas before it was lifted.
  bool _isCanvasAdded = false;             // the object had no canvas
  Engine::Ref<CanvasParent> _addedParent;  // null: the object had a CanvasParent
  bool _hadOrder = false;                  // the canvas had a sorting order of its own
  int32_t _order = 0;
  DESCRIBED(HighlightBehaviour)
};

}  // namespace Quib
