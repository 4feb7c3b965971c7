#pragma once

#include <string>

#include "engine/ui/Controls.h"

namespace Engine {

// Moves its content below the finger, lets it coast and brings it back between its ends. Overridden handlers call the
// base's.
struct ScrollView : UiComponent, IBeginDragHandler, IDragHandler, IEndDragHandler, IHoldHandler {
  Ref<UiRect> Content, Viewport;  // no viewport: its own rectangle
  bool IsHorizontal = true, IsVertical = true, HasInertia = true;
  std::string Movement = "Elastic";  // or "Clamped", "Free"
  Vector2 Velocity;                  // content units a second; survives a write of the place
  // x 0 left, y 1 top; beyond 0 and 1 while it is stretched. Content no longer than the view rests where its pivot
  // says: then this is what was written last, at first left and top.
  Vector2 Place() const;
  void SetPlace(Vector2 place);    // moves the content at once, by its size now
  AuthoredEvent<Vector2> Changed;  // whatever moved it: player, coasting, code, layout; may come inside a write
  bool IsDragging() const { return _isDragging; }
  void ContinueDrag();  // after a change of the content below the finger: from where both are now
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
  UiRect& Track() const;  // what the content hangs in
  float PlaceAlong(int32_t axis, const Extent& extent) const;
  float BackInside(int32_t axis, const Extent& extent) const;
  bool Moves(int32_t axis) const { return axis == 0 ? IsHorizontal : IsVertical; }
  void Shift(int32_t axis, float distance);
  void CoastAlong(int32_t axis, float seconds);
  void Report();

  bool _isDragging = false;
  int32_t _finger = 0;                 // the last one that began to drag; the others don't count
  Vector2 _written{0, 1};              // the place by SetPlace
  Vector2 _reported{0, 1};             // the one that was last told
  Vector2 _dragPointer, _dragContent;  // where the drag began
  Vector2 _dragged;                    // since the last frame
  DESCRIBED(ScrollView)
};

}  // namespace Engine
