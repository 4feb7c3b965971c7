#include "engine/ui/UiRect.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Frame.h"
#include "engine/device/Device.h"
#include "engine/render/DrawOrder.h"

namespace Engine {

DESCRIBE(UiRect, Component, AnchorMin, AnchorMax, Pivot, AnchoredPosition, SizeDelta, Depth);
PROPERTIES(UiRect, OffsetMin, OffsetMax);
DESCRIBE(UiComponent, Component);
DESCRIBE(Canvas, UiComponent, Mode, SortingOrder, ExtraChannels, OverrideSorting, IsPixelPerfect, Camera, PlaneDistance,
         ReferenceSize, Match);
DESCRIBE(CanvasGroup, UiComponent, Alpha, IsInteractable, BlocksPointer);

static Vector2 Scaled(Vector2 a, Vector2 b) { return {a.X * b.X, a.Y * b.Y}; }
static Vector2 Screen() {
  return {float(std::max(Device().ScreenWidth, 1)), float(std::max(Device().ScreenHeight, 1))};
}

// ---- Position

void UiRect::Attached() {
  if (Owner().Find<UiRect>() != Ref(this)) return;  // a second UiRect is ignored
  Vector3 position = Owner().LocalPosition();
  _object = &Owner();
  _canvas = Owner().Find<Canvas>();
  Owner().SetPlacement(this);
  if (position != Vector3()) SetLocalPosition(position);  // an object that hasn't been positioned yet keeps its anchors
}

UiRect::~UiRect() {
  if (_object) _object->SetPlacement(_object->Find<UiRect>().Get());
}

Ref<UiRect> UiRect::Above() const {
  Ref<SceneObject> parent = Owner().Parent();
  return parent ? parent->Find<UiRect>() : nullptr;
}

// A canvas sets these values from the screen and the camera, so it is updated before they are read.
void UiRect::FitCanvas() const {
  if (_canvas) _canvas->Fit();
}

Vector2 UiRect::Size() const {
  FitCanvas();
  if (AnchorMin == AnchorMax) return SizeDelta;
  Ref<UiRect> above = Above();
  return above ? SizeDelta + Scaled(AnchorMax - AnchorMin, above->Size()) : SizeDelta;
}

void UiRect::SetSize(int32_t axis, float size) {
  if (axis == 0) {
    SizeDelta.X = AnchorMin.X == AnchorMax.X ? size : SizeDelta.X + size - Size().X;
  } else {
    SizeDelta.Y = AnchorMin.Y == AnchorMax.Y ? size : SizeDelta.Y + size - Size().Y;
  }
}

Vector2 UiRect::OffsetMin() const {
  FitCanvas();
  return AnchoredPosition - Scaled(SizeDelta, Pivot);
}
Vector2 UiRect::OffsetMax() const { return OffsetMin() + SizeDelta; }

void UiRect::SetOffsetMin(Vector2 offset) {
  Vector2 step = offset - OffsetMin();
  SizeDelta -= step;
  AnchoredPosition += Scaled(step, Vector2{1, 1} - Pivot);
}
void UiRect::SetOffsetMax(Vector2 offset) {
  Vector2 step = offset - OffsetMax();
  SizeDelta += step;
  AnchoredPosition += Scaled(step, Pivot);
}

Vector2 UiRect::FromParent() const {
  Ref<UiRect> above = Above();
  if (!above) return {};
  Rect parent = above->Local();
  Vector2 anchor = AnchorMin + Scaled(AnchorMax - AnchorMin, Pivot);
  return {parent.X + parent.Width * anchor.X, parent.Y + parent.Height * anchor.Y};
}

Vector3 UiRect::LocalPosition() const {
  FitCanvas();
  Vector2 position = FromParent() + AnchoredPosition;
  return {position.X, position.Y, Depth};
}

void UiRect::SetLocalPosition(Vector3 position) {
  AnchoredPosition = Vector2{position.X, position.Y} - FromParent();
  Depth = position.Z;
}

// ---- Corners and points

Rect UiRect::Local() const {
  Vector2 size = Size();
  return {-size.X * Pivot.X, -size.Y * Pivot.Y, size.X, size.Y};
}

std::array<Vector3, 4> UiRect::Corners() const {
  Rect local = Local();
  float right = local.X + local.Width;
  float top = local.Y + local.Height;
  return {{{local.X, local.Y}, {local.X, top}, {right, top}, {right, local.Y}}};
}

// Transforms several points at once, so that each parent's position is calculated only once.
template <size_t N>
static std::array<Vector3, N> ToWorld(const SceneObject& object, std::array<Vector3, N> points) {
  Ref<SceneObject> above;
  for (const SceneObject* at = &object; at; at = above.WasSet() ? &*above : nullptr) {
    Vector3 position = at->LocalPosition();  // first, since this also updates the rotation and scale of a canvas
    Vector3 scale = at->LocalScale();
    Quaternion turn = at->LocalRotation();
    for (Vector3& point : points) {
      point = position + turn * Vector3{point.X * scale.X, point.Y * scale.Y, point.Z * scale.Z};
    }
    above = at->Parent();
  }
  return points;
}

std::array<Vector3, 4> UiRect::WorldCorners() const { return ToWorld(Owner(), Corners()); }

bool UiRect::Contains(Vector2 screen) const {
  std::optional<Vector2> point = FromScreen(screen);
  return point && Local().Contains(*point);
}

static Ray StraightThrough(Vector2 screen) {
  constexpr float before = 10000;  // in front of everything on the screen
  return {{screen.X, screen.Y, -before}, {0, 0, 1}};
}

static Ref<Camera> MainCamera() {
  static Ref<Camera> known;  // the search goes through all scenes
  if (!known || !known->IsActiveAndEnabled() || known->Owner().Tag != "Main") known = Camera::Main();
  return known;
}

std::optional<Vector2> UiRect::FromScreen(Vector2 screen) const {
  Ref<Canvas> canvas = Owner().FindAbove<Canvas>();
  Ref<Camera> camera = canvas ? nullptr : MainCamera();
  Ray ray = canvas ? canvas->RayThrough(screen) : camera ? camera->RayThrough(screen) : StraightThrough(screen);
  auto [origin, x, y] = ToWorld<3>(Owner(), {{{}, {1, 0, 0}, {0, 1, 0}}});
  Vector3 right = x - origin;
  Vector3 up = y - origin;
  Vector3 normal = Cross(right, up);
  float facing = Dot(normal, ray.Direction);
  if (!(std::abs(facing) > 1e-6f * normal.Length())) return {};  // also if scaled to zero
  float distance = Dot(normal, origin - ray.Origin) / facing;
  if (distance < 0) return {};
  Vector3 hit = ray.At(distance) - origin;
  float area = Dot(normal, normal);
  return Vector2{Dot(Cross(hit, up), normal) / area, Dot(Cross(right, hit), normal) / area};
}

// ---- Components on a rectangle

void UiComponent::Attached() { ++GetRect()._companions; }

UiRect& UiComponent::GetRect() const {
  // A rectangle that is being destroyed with its object remains usable until the end of the frame.
  if (!_rect && (!_rect.WasSet() || Owner().GetLife()->IsAlive())) _rect = Owner().Require<UiRect>();
  return *_rect;
}

// ---- Canvases

void Canvas::Attached() {
  UiComponent::Attached();
  GetRect()._canvas = this;
}

Canvas& Canvas::Root() { return *Owner().FindAllAbove<Canvas>().back(); }

Ref<Camera> Canvas::Viewer() const {
  if (Mode == CanvasMode::Overlay) return {};
  return Camera || Mode == CanvasMode::Camera ? Camera : MainCamera();
}

bool Canvas::IsSeen() const {
  const Ref<Engine::Camera> viewer = Viewer();
  return IsEnabled() && (viewer ? viewer->IsActiveAndEnabled() : Mode != CanvasMode::World);
}

std::tuple<bool, float, int32_t> Canvas::DrawOrder() {
  auto above = Owner().FindAllAbove<Canvas>();
  auto own = std::ranges::find_if(above, [](const Canvas* canvas) { return canvas->OverrideSorting; });
  const Canvas& root = *above.back();
  const Canvas& ordered = own == above.end() ? root : **own;
  Ref<Engine::Camera> viewer = root.Viewer();
  return viewer ? OrderBefore(*viewer, ordered.SortingOrder) : Engine::DrawOrder{true, 0, ordered.SortingOrder};
}

Ray Canvas::RayThrough(Vector2 screen) {
  Ref<Engine::Camera> viewer = Root().Viewer();
  return viewer ? viewer->RayThrough(screen) : StraightThrough(screen);
}

float Canvas::PixelsPerUnit() {
  if (ReferenceSize.X <= 0 || ReferenceSize.Y <= 0) return 1;
  Vector2 screen = Screen();
  std::array from{screen.X, screen.Y, ReferenceSize.X, ReferenceSize.Y, Match};
  if (std::exchange(_scaledFor, from) != from) {
    const Vector2 share{screen.X / ReferenceSize.X, screen.Y / ReferenceSize.Y};
    _scale = Match < 0 ? std::min(share.X, share.Y) : std::pow(share.X, 1 - Match) * std::pow(share.Y, Match);
  }
  return _scale;
}

void Canvas::Fit() {
  if (_isFitting || Mode == CanvasMode::World) return;
  Ref<SceneObject> parent = Owner().Parent();
  // Templates keep their authored values: a copy may be placed in another canvas.
  if ((parent && parent->FindAbove<Canvas>()) || Owner().IsTemplate()) return;
  _isFitting = true;  // prevents recursion, since its camera may be below it
  Vector2 size = Screen() / PixelsPerUnit();
  float scale = PixelsPerUnit();
  Vector3 center{Screen().X / 2, Screen().Y / 2, 0};
  Quaternion turn;
  if (Ref<Engine::Camera> viewer = Viewer()) {
    float half = viewer->HalfHeight() * PlaneDistance;
    scale = 2 * half / size.Y;
    turn = viewer->Owner().Rotation();
    center = viewer->Owner().Position() + turn * Vector3{0, 0, PlaneDistance};
  }
  UiRect& rect = GetRect();
  rect.AnchorMin = rect.AnchorMax = {};
  rect.SizeDelta = size;
  Vector2 pivot = Scaled(rect.Pivot - Vector2{0.5f, 0.5f}, size) * scale;
  Vector3 position = center + turn * Vector3{pivot.X, pivot.Y, 0};
  Vector3 localScale{scale, scale, scale};
  for (Ref<SceneObject> above = parent; above; above = above->Parent()) {
    auto undo = [](float& scale, float by) { scale = by == 0 ? 0 : scale / by; };
    undo(localScale.X, above->LocalScale().X);
    undo(localScale.Y, above->LocalScale().Y);
    undo(localScale.Z, above->LocalScale().Z);
  }
  rect.SetLocalPosition(parent ? parent->ToLocal(position) : position);
  Owner().SetRotation(turn);
  Owner().SetLocalScale(localScale);
  _isFitting = false;
}

static Event<> _willDraw;
Event<>& Canvas::WillDraw() { return _willDraw; }
static const FrameStep _drawing(FrameStep::When::Layout, [] { _willDraw.Raise(); }, 10);
static const ApplicationPart _part(ApplicationPart::Phase::Game, nullptr, [] { _willDraw.Clear(); });

float CanvasGroup::EffectiveAlpha() const {
  float alpha = 1;
  for (const CanvasGroup* group : Owner().FindAllAbove<CanvasGroup>()) {
    if (group->IsEnabled()) alpha *= group->Alpha;
  }
  return alpha;
}

}  // namespace Engine
