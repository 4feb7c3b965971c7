#pragma once

#include <string>

#include "engine/ui/Controls.h"

namespace Engine {

// Moves its content with the finger, lets it coast and returns it to its limits. Overridden handlers must call the base
// class.
struct ScrollView : UiComponent, IBeginDragHandler, IDragHandler, IEndDragHandler, IHoldHandler {
  Ref<UiRect> Content, Viewport;  // Viewport may be empty: then its own rectangle is used
  bool IsHorizontal = true, IsVertical = true, HasInertia = true;
  std::string Movement = "Elastic";  // or "Clamped", "Free"
  Vector2 Velocity;                  // content units per second; not changed by SetPlace
  // The relative position: x is 0 at the left, y is 1 at the top; beyond 0 to 1 while overstretched. For content that
  // fits into the view, which is aligned by its pivot, it is the last value set, initially left and top.
  Vector2 Place() const;
  void SetPlace(Vector2 place);  // moves the content immediately, based on its current size
  // Raised for every movement: by the player, coasting, code or layout; may be raised within SetPlace.
  AuthoredEvent<Vector2> Changed;
  bool IsDragging() const { return _isDragging; }
  void ContinueDrag();  // restarts the drag from the current positions, after the content under the finger has changed
  void Stop();

  void HandleBeginDrag(PointerEvent& event) override;
  void HandleDrag(PointerEvent& event) override;
  void HandleEndDrag(PointerEvent& event) override;
  void HandleHold() override;
  void HandleEnable() override;
  void HandleDisable() override;
  void Coast(float seconds);

 private:
  struct Extent {  // in the space of the content's parent
    Rect Content, View;
  };
  Extent Measure() const;
  UiRect& Track() const;  // the parent of the content
  float PlaceAlong(int32_t axis, const Extent& extent) const;
  float DistanceToLimits(int32_t axis, const Extent& extent) const;
  bool Moves(int32_t axis) const { return axis == 0 ? IsHorizontal : IsVertical; }
  void Shift(int32_t axis, float distance);
  void CoastAlong(int32_t axis, float seconds);
  void Report();

  bool _isDragging = false;
  int32_t _finger = 0;                 // the finger that began the current drag; others are ignored
  Vector2 _written{0, 1};              // the position set by SetPlace
  Vector2 _reported{0, 1};             // the position last reported
  Vector2 _dragPointer, _dragContent;  // at the start of the drag
  Vector2 _dragged;                    // since the last frame
  DESCRIBED(ScrollView)
};

}  // namespace Engine
