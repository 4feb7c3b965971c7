#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

namespace Engine {

struct UiRect
    : Component {  // every ui component adds one when missing; then it is the object's place (position, parenting)
  Vector2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f}, Pivot{0.5f, 0.5f}, AnchoredPosition,
      SizeDelta{100, 100};                       // all that is stored
  float Depth = 0;                               // local z
  Vector2 Size() const;                          // at once right after any write, parents' too
  void SetSize(int32_t axis, float size);        // 0 width, 1 height; keeps the anchors
  Vector2 OffsetMin() const, OffsetMax() const;  // lower left and upper right corner from their anchors
  void SetOffsetMin(Vector2 offset), SetOffsetMax(Vector2 offset);
  Rect Local() const;                                            // relative to the pivot
  std::array<Vector3, 4> Corners() const, WorldCorners() const;  // lower left, upper left, upper right, lower right
  bool Contains(Vector2 screen) const;
  std::optional<Vector2> FromScreen(Vector2 screen) const;  // local point
};
ENUM(CanvasMode, Overlay, Camera, World);
struct Canvas : Component {  // Overlay: one world unit is a pixel; Camera: fills the camera's view, in its units
  CanvasMode Mode = CanvasMode::Overlay;
  int32_t SortingOrder = 0, ExtraChannels = 0;
  bool OverrideSorting = false, IsPixelPerfect = false;  // a nested canvas without its own order draws with its parent
  Ref<Engine::Camera> Camera;
  float PlaneDistance = 10, Match = 0.5f;
  Vector2 ReferenceSize;  // scales with the screen; zero: pixels
  Canvas& Root();
  static Event<>& WillDraw();
};
struct CanvasGroup : Component {
  float Alpha = 1;
  bool IsInteractable = true, BlocksPointer = true;
  float EffectiveAlpha() const;
};  // all groups above count

}  // namespace Engine
