#pragma once

#include "engine/ui/Controls.h"

namespace Engine {

struct ScrollView : Component, IBeginDragHandler, IDragHandler, IEndDragHandler {
  Ref<UiRect> Content, Viewport;  // no viewport: its own rectangle
  bool IsHorizontal = true, IsVertical = true, HasInertia = true;
  std::string Movement = "Elastic";  // or "Clamped", "Free"
  Vector2 Velocity;                  // content units a second; survives a write of the place
  Vector2 Place()
      const;  // x 0 left, y 1 top. Content no longer than the view: what was written last, at first left and top
  void SetPlace(Vector2 place);    // moves the content at once, by its size now
  AuthoredEvent<Vector2> Changed;  // whatever moved it: player, coasting, code, layout; may come inside a write
  bool IsDragging()
      const;  // HandleBeginDrag may also be called by code: the drag goes on from the event's and the content's place now
  void Stop();
};

}  // namespace Engine
