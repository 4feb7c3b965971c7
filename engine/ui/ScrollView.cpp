#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Frame.h"

namespace Engine {

DESCRIBE(ScrollView, UiComponent, Content, Viewport, IsHorizontal, IsVertical, HasInertia, Movement, Changed, Stop);

static constexpr float _returnTime = 0.1f;   // time in which overstretched content returns
static constexpr float _speedLeft = 0.135f;  // share of the speed left after one second of coasting
static constexpr float _slowest = 1;         // units per second; stops when slower
static constexpr float _noDistance = 0.01f;  // too small to see
// How much of the finger's movement the content follows beyond its end, at first.
static constexpr float _stretchiness = 0.55f;

static float& Along(Vector2& v, int32_t axis) { return axis == 0 ? v.X : v.Y; }
static float Along(const Vector2& v, int32_t axis) { return axis == 0 ? v.X : v.Y; }
static float Start(const Rect& rect, int32_t axis) { return axis == 0 ? rect.X : rect.Y; }
static float Length(const Rect& rect, int32_t axis) { return axis == 0 ? rect.Width : rect.Height; }

// ---- The position of the content

UiRect& ScrollView::Track() const {
  Ref<SceneObject> parent = Content->Owner().Parent();
  Ref<UiRect> track = parent ? parent->Find<UiRect>() : nullptr;
  return track ? *track : GetRect();
}

ScrollView::Extent ScrollView::Measure() const {
  const Vector3 at = Content->Owner().LocalPosition();
  const Vector3 scale = Content->Owner().LocalScale();
  const Rect local = Content->Local();
  Extent extent;
  extent.Content = {at.X + local.X * scale.X, at.Y + local.Y * scale.Y, local.Width * scale.X, local.Height * scale.Y};
  const UiRect& view = Viewport ? *Viewport : GetRect();
  const UiRect& track = Track();
  if (&view == &track) {
    extent.View = view.Local();
  } else {
    const auto corners = view.WorldCorners();
    const Vector3 low = track.Owner().ToLocal(corners[0]);
    const Vector3 high = track.Owner().ToLocal(corners[2]);
    extent.View = {low.X, low.Y, high.X - low.X, high.Y - low.Y};
  }
  return extent;
}

// Returns how far the content has to move to be within its limits again. Content shorter than the view is aligned by
// its pivot, such as 0.5 for the middle.
float ScrollView::DistanceToLimits(int32_t axis, const Extent& extent) const {
  const float first = Start(extent.View, axis);
  const float last = first + Length(extent.View, axis) - Length(extent.Content, axis);
  const float start = Start(extent.Content, axis);
  const float rest =
      last > first ? LerpUnclamped(first, last, Along(Content->Pivot, axis)) : std::clamp(start, last, first);
  return rest - start;
}

float ScrollView::PlaceAlong(int32_t axis, const Extent& extent) const {
  const float hidden = Length(extent.Content, axis) - Length(extent.View, axis);
  if (hidden <= _noDistance) return Along(_written, axis);
  return (Start(extent.View, axis) - Start(extent.Content, axis)) / hidden;
}

Vector2 ScrollView::Place() const {
  if (!Content) return _written;
  const Extent extent = Measure();
  return {PlaceAlong(0, extent), PlaceAlong(1, extent)};
}

void ScrollView::SetPlace(Vector2 place) {
  for (int32_t axis : {0, 1}) {
    if (!std::isfinite(Along(place, axis))) continue;  // skips the NaN that an empty list may produce
    Along(_written, axis) = Along(place, axis);
    if (!Content) continue;
    const Extent extent = Measure();
    const float hidden = Length(extent.Content, axis) - Length(extent.View, axis);
    float distance = 0;
    if (hidden > _noDistance) {
      distance = Start(extent.View, axis) - Along(place, axis) * hidden - Start(extent.Content, axis);
    } else if (Moves(axis) && Movement != "Free") {
      distance = DistanceToLimits(axis, extent);
    }
    if (std::abs(distance) <= _noDistance) continue;
    Shift(axis, distance);
    // The content's length may have changed, so that the same relative position is another place: report it in any
    // case.
    Along(_reported, axis) = NAN;
  }
  Report();
}

void ScrollView::Shift(int32_t axis, float distance) { Along(Content->AnchoredPosition, axis) += distance; }

void ScrollView::Report() {
  const Vector2 place = Place();
  const Extent extent = Content ? Measure() : Extent();
  const bool isSame = std::ranges::all_of(std::array{0, 1}, [&](int32_t axis) {
    const float hidden = std::max(Length(extent.Content, axis) - Length(extent.View, axis), 1.0f);
    return std::abs(Along(place, axis) - Along(_reported, axis)) * hidden <= _noDistance;
  });
  if (isSame) return;
  _reported = place;
  Changed.Raise(place);
}

// ---- Dragging

void ScrollView::HandleHold() { Stop(); }
void ScrollView::Stop() { Velocity = {}; }

void ScrollView::HandleBeginDrag(PointerEvent& event) {
  if (!Content || event.Button != 0) return;
  const std::optional<Vector2> point = Track().FromScreen(event.Position);
  if (!point) return;
  _isDragging = true;
  _finger = event.Pointer;
  _dragPointer = *point;
  _dragContent = Content->AnchoredPosition;
}

void ScrollView::HandleDrag(PointerEvent& event) {
  if (!_isDragging || event.Pointer != _finger || !Content) return;
  const std::optional<Vector2> point = Track().FromScreen(event.Position);
  if (!point) return;
  const Vector2 distance = _dragContent + *point - _dragPointer - Content->AnchoredPosition;
  Extent extent = Measure();
  extent.Content.X += distance.X;
  extent.Content.Y += distance.Y;
  for (int32_t axis : {0, 1}) {
    if (!Moves(axis)) continue;
    float step = Along(distance, axis);
    if (Movement != "Free") {
      const float back = DistanceToLimits(axis, extent);
      step += back;
      if (Movement == "Elastic") {  // follows ever less, and never further than the view is long
        const float view = std::max(Length(extent.View, axis), 1.0f);
        step -= back * _stretchiness * view / (view + _stretchiness * std::abs(back));
      }
    }
    Shift(axis, step);
    Along(_dragged, axis) += step;
  }
}

void ScrollView::HandleEndDrag(PointerEvent& event) {
  if (event.Pointer == _finger) _isDragging = false;
}

void ScrollView::ContinueDrag() {
  std::optional<PointerEvent> last = _isDragging ? EventSystem::LastEvent(_finger) : std::nullopt;
  if (!last) return;
  HandleBeginDrag(*last);
  HandleDrag(*last);
}

// ---- Every frame

void ScrollView::CoastAlong(int32_t axis, float seconds) {
  float& speed = Along(Velocity, axis);
  if (_isDragging) {
    const float finger = Along(_dragged, axis) / seconds;
    speed = HasInertia ? Lerp(speed, finger, 10 * seconds) : 0;
    return;
  }
  auto back = [this, axis] { return Movement == "Free" ? 0 : DistanceToLimits(axis, Measure()); };
  const float stretched = back();
  if (Movement == "Elastic" && std::abs(stretched) > _noDistance) {
    const float step = SmoothDamp(0, stretched, speed, _returnTime, seconds);
    const bool isBack = std::abs(stretched - step) < 0.1f && std::abs(speed) < 10 * _slowest;
    Shift(axis, isBack ? stretched : step);
    if (isBack) speed = 0;
    return;
  }
  speed *= HasInertia ? std::pow(_speedLeft, seconds) : 0;
  if (std::abs(speed) < _slowest) speed = 0;
  if (speed != 0) Shift(axis, speed * seconds);
  if (Movement != "Clamped") return;
  if (const float beyond = back(); std::abs(beyond) > _noDistance) {
    Shift(axis, beyond);
    speed = 0;
  }
}

void ScrollView::Coast(float seconds) {
  if (Content && seconds > 0) {
    for (int32_t axis : {0, 1}) {
      if (Moves(axis)) CoastAlong(axis, seconds);
    }
    _dragged = {};
  }
  Report();
}

static std::vector<ScrollView*> _views;  // the active ones
static const FrameStep _step(FrameStep::When::Coast, [] {
  for (ScrollView* view : std::vector(_views)) {
    if (!view->IsActiveAndEnabled()) continue;
    FrameClock::Guard([&] { return "The scroll view of " + view->Owner().Name + " failed"; },
                      [&] { view->Coast(Time::UnscaledDelta()); });
  }
});

void ScrollView::HandleEnable() { _views.push_back(this); }
void ScrollView::HandleDisable() {
  std::erase(_views, this);
  _isDragging = false;
  Stop();
}

}  // namespace Engine
