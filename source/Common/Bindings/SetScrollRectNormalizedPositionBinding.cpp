#include "source/Common/Bindings/SetScrollRectNormalizedPositionBinding.h"

#include <algorithm>

#include "engine/ui/ScrollView.h"

namespace Quib {

DESCRIBE(SetScrollRectNormalizedPositionBinding, Binding, _scrollSmoothly, _scrollDuration);

// ---- To a place

void SetScrollRectNormalizedPositionBinding::SetValue(const Engine::Any& value) {
  const auto* data = value.As<ScrollRectData>();
  if (!data) return;
  _savedScrollData.reset();
  StopScrollCoroutine();
  _scrollSmoothly ? SmoothScroll(*data) : InstantScroll(*data);
}

void SetScrollRectNormalizedPositionBinding::HandleEnable() {
  Binding::HandleEnable();
  if (_savedScrollData && !_scrollCoroutine.IsRunning()) SmoothScroll(*_savedScrollData);
}

void SetScrollRectNormalizedPositionBinding::InstantScroll(const ScrollRectData& data) {
  SetNormalizedPosition(data.Orientation, data.Value);
}

void SetScrollRectNormalizedPositionBinding::SmoothScroll(const ScrollRectData& data) {
  _savedScrollData = data;
  if (Owner().IsActiveInScene()) _scrollCoroutine = StartRoutine(Glide(data));
}

void SetScrollRectNormalizedPositionBinding::StopScrollCoroutine() {
  StopRoutine(_scrollCoroutine);
  _scrollCoroutine = {};
}

Engine::Routine SetScrollRectNormalizedPositionBinding::Glide(ScrollRectData data) {
  const float start = GetNormalizedPosition(data.Orientation);
  const float duration = std::max(_scrollDuration, 0.01f);
  for (float time = Engine::Time::Delta(); time < duration; time += Engine::Time::Delta()) {
    const float share = time / duration;
    const float eased = share * share * (3 - 2 * share);
    SetNormalizedPosition(data.Orientation, Engine::Lerp(start, data.Value, eased));
    co_await Engine::NextFrame();
  }
  SetNormalizedPosition(data.Orientation, data.Value);
  _savedScrollData.reset();
}

float SetScrollRectNormalizedPositionBinding::GetNormalizedPosition(EScrollRectOrientation orientation) const {
  const auto view = Owner().Find<Engine::ScrollView>();
  if (!view) return 0;
  return orientation == EScrollRectOrientation::Horizontal ? view->Place().X : view->Place().Y;
}

void SetScrollRectNormalizedPositionBinding::SetNormalizedPosition(EScrollRectOrientation orientation, float value) {
  const auto view = Owner().Find<Engine::ScrollView>();
  if (!view) return;
  Engine::Vector2 place = view->Place();
  (orientation == EScrollRectOrientation::Horizontal ? place.X : place.Y) = value;
  view->SetPlace(place);
}

}  // namespace Quib
