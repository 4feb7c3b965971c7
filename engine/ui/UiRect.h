#pragma once

#include <array>
#include <optional>
#include <tuple>

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

namespace Engine {

struct Canvas;

// A rectangle of the interface. It is its object's place: position and parenting go through it. Only how it hangs on
// the parent's rectangle is stored; places and sizes are worked out when read, so they are right at once after any
// write, parents' too.
struct UiRect final : Component, private Placement {
  Vector2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f};  // 0..1 of the parent's rectangle
  Vector2 Pivot{0.5f, 0.5f};                             // 0..1 of its own: the object's origin
  Vector2 AnchoredPosition;                              // of the pivot, from the anchors
  Vector2 SizeDelta{100, 100};                           // what it is larger than its anchors' distance
  float Depth = 0;                                       // local z
  ~UiRect() override;

  Vector2 Size() const;
  void SetSize(int32_t axis, float size);        // 0 width, 1 height; keeps the anchors
  Vector2 OffsetMin() const, OffsetMax() const;  // lower left and upper right corner from their anchors
  void SetOffsetMin(Vector2 offset), SetOffsetMax(Vector2 offset);
  Rect Local() const;                                            // relative to the pivot
  std::array<Vector3, 4> Corners() const, WorldCorners() const;  // lower left, upper left, upper right, lower right
  bool Contains(Vector2 screen) const;
  std::optional<Vector2> FromScreen(Vector2 screen) const;  // local point; none: seen from the side, or behind
  uint32_t CompanionCount() const { return _companions; }   // ui components that its object has ever been given

 protected:
  void Attached() override;

 private:
  friend struct UiComponent;
  friend struct Canvas;
  Vector3 LocalPosition() const override;
  void SetLocalPosition(Vector3 position) override;
  Ref<UiRect> Above() const;
  Vector2 FromParent() const;  // the pivot's place when AnchoredPosition is zero
  void FitCanvas() const;

  Ref<SceneObject> _object;
  Ref<Canvas> _canvas;  // on the same object
  uint32_t _companions = 0;
  DESCRIBED(UiRect)
};

// Base of all that lives on a rectangle: brings one when it is missing.
struct UiComponent : Component {
  UiRect& GetRect() const;

 protected:
  void Attached() override;

 private:
  mutable Ref<UiRect> _rect;
  DESCRIBED(UiComponent)
};

ENUM(CanvasMode, Overlay, Camera, World);
// What the interface below it is drawn on. The topmost one is sized and placed by its mode; Overlay: one world unit is
// a pixel; Camera: fills the camera's view, in its units (without a camera: as Overlay); World: by its own rectangle.
struct Canvas final : UiComponent {
  CanvasMode Mode = CanvasMode::Overlay;
  int32_t SortingOrder = 0;
  bool OverrideSorting = false;  // a nested canvas without its own order draws with its parent
  int32_t ExtraChannels = 0;     // without effect
  bool IsPixelPerfect = false;   // without effect
  Ref<Engine::Camera> Camera;    // World: none means the main one
  float PlaneDistance = 10;
  Vector2 ReferenceSize;  // scales with the screen; zero: pixels
  float Match = 0.5f;     // 0: the reference's width holds, 1: its height; below 0: both fit
  Canvas& Root();
  Ref<Engine::Camera> Viewer() const;  // none: it lies on the screen itself
  bool IsSeen() const;                 // of a topmost one: it and its camera are on
  // What compares greater lies on top: overlays, then by the camera's depth, then by sorting order. Of equal ones the
  // later in the tree.
  std::tuple<bool, float, int32_t> DrawOrder();
  Ray RayThrough(Vector2 screen);  // from the viewer into the world that the canvas stands in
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
  std::array<float, 5> _scaledFor{};  // what the scale was worked out from
  float _scale = 1;
  DESCRIBED(Canvas)
};

// Fades and switches off all below it; all groups above count.
struct CanvasGroup : UiComponent {
  float Alpha = 1;
  bool IsInteractable = true, BlocksPointer = true;
  float EffectiveAlpha() const;
  DESCRIBED(CanvasGroup)
};

}  // namespace Engine
