#pragma once

#include <array>
#include <optional>
#include <tuple>

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

namespace Engine {

struct Canvas;

// A rectangle of the interface. It provides its object's position, so SetPosition and SetParent of the object change
// the rectangle. Only its relation to the parent's rectangle is stored; positions and sizes are calculated when read,
// so they are correct immediately after any change, also of a parent.
struct UiRect final : Component, private Placement {
  Vector2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f};  // relative to the parent's rectangle, 0..1
  Vector2 Pivot{0.5f, 0.5f};                             // the object's origin, relative to its own rectangle, 0..1
  Vector2 AnchoredPosition;                              // position of the pivot relative to the anchors
  Vector2 SizeDelta{100, 100};                           // size in addition to the distance of the anchors
  float Depth = 0;                                       // local z
  ~UiRect() override;

  Vector2 Size() const;
  void SetSize(int32_t axis, float size);        // 0 width, 1 height; keeps the anchors
  Vector2 OffsetMin() const, OffsetMax() const;  // lower left and upper right corner from their anchors
  void SetOffsetMin(Vector2 offset), SetOffsetMax(Vector2 offset);
  Rect Local() const;                                            // relative to the pivot
  std::array<Vector3, 4> Corners() const, WorldCorners() const;  // lower left, upper left, upper right, lower right
  bool Contains(Vector2 screen) const;
  std::optional<Vector2> FromScreen(Vector2 screen) const;  // local point; empty if seen edge-on or behind the viewer
  uint32_t CompanionCount() const { return _companions; }   // number of UI components ever added to its object

 protected:
  void Attached() override;

 private:
  friend struct UiComponent;
  friend struct Canvas;
  Vector3 LocalPosition() const override;
  void SetLocalPosition(Vector3 position) override;
  Ref<UiRect> Above() const;
  Vector2 FromParent() const;  // position of the pivot if AnchoredPosition is zero
  void FitCanvas() const;

  Ref<SceneObject> _object;
  Ref<Canvas> _canvas;  // on the same object
  uint32_t _companions = 0;
  DESCRIBED(UiRect)
};

// Base class of all components that need a rectangle; adds one if it is missing.
struct UiComponent : Component {
  UiRect& GetRect() const;

 protected:
  void Attached() override;

 private:
  mutable Ref<UiRect> _rect;
  DESCRIBED(UiComponent)
};

ENUM(CanvasMode, Overlay, Camera, World);
// The surface on which the interface below it is drawn. The mode of a top-level canvas determines its size and
// position. Overlay: one world unit is a pixel. Camera: fills the view of the camera, in world units; without a camera
// like Overlay. World: uses its own rectangle.
struct Canvas final : UiComponent {
  CanvasMode Mode = CanvasMode::Overlay;
  int32_t SortingOrder = 0;
  bool OverrideSorting = false;  // a nested canvas without its own order draws with its parent
  int32_t ExtraChannels = 0;     // has no effect
  bool IsPixelPerfect = false;   // has no effect
  Ref<Engine::Camera> Camera;    // in World mode, empty means the main camera
  float PlaneDistance = 10;
  Vector2 ReferenceSize;  // if set, the canvas scales with the screen; zero: 1 unit is 1 pixel
  float Match = 0.5f;     // 0: fits the reference's width, 1: its height; below 0: both
  Canvas& Root();
  Ref<Engine::Camera> Viewer() const;  // empty: it is drawn on the screen itself
  bool IsSeen() const;                 // for a top-level canvas: true if it and its camera are enabled
  // The greater value is drawn on top. Compared in this order: whether the canvas is an overlay, the depth of its
  // camera, its sorting order. Of equal values, the later in the tree is on top.
  std::tuple<bool, float, int32_t> DrawOrder();
  Ray RayThrough(Vector2 screen);  // from the viewer into the canvas's world space
  static Event<>& WillDraw();      // after the layout of each frame

  void HandleEnable() override { Fit(); }
  void HandleFrame() override { Fit(); }

 protected:
  void Attached() override;

 private:
  friend struct UiRect;
  void Fit();  // to the screen or the camera's view
  float PixelsPerUnit();

  bool _isFitting = false;
  std::array<float, 5> _scaledFor{};  // the values from which the scale was calculated
  float _scale = 1;
  DESCRIBED(Canvas)
};

// Fades or disables everything below it, combined with all groups above.
struct CanvasGroup : UiComponent {
  float Alpha = 1;
  bool IsInteractable = true, BlocksPointer = true;
  float EffectiveAlpha() const;
  DESCRIBED(CanvasGroup)
};

}  // namespace Engine
