/*
 * Moves scroll views when a value arrives. One binding only notes the frame and scrolls in a later
 * one; the other sets the content's pivot from the length of the list and scrolls at once.
 */
#include "source/Common/Bindings/Unused/ScrollRectBindings.h"

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/ListValue.h"

namespace Quib {

DESCRIBE(ScrollRectResetBinding, Binding);
DESCRIBE(HorizontalPivotAlignmentBinding, Binding, _scrollRect, _rectTransform, _minCountToAlignLeft);

// ---- Back to the start

void ScrollRectResetBinding::SetValue(const Engine::Any&) { _resetRequestedFrame = Engine::Time::Frame(); }

void ScrollRectResetBinding::HandleFrame() {
  if (!_resetRequestedFrame || Engine::Time::Frame() <= *_resetRequestedFrame) return;
  _resetRequestedFrame.reset();
  const auto view = Owner().Find<Engine::ScrollView>();
  if (!view) return;
  const Engine::Vector2 place = view->Place();
  // The start is 0 across but 1 upwards; an axis that doesn't scroll keeps its place.
  view->SetPlace({view->IsHorizontal ? 0 : place.X, view->IsVertical ? 1 : place.Y});
}

// ---- Short lists

void HorizontalPivotAlignmentBinding::SetValue(const Engine::Any& value) {
  if (!IsList(value) || !_rectTransform || !_scrollRect) return;
  // With the default of 5, four elements give a pivot of 0.5 and five give 0.
  _rectTransform->Pivot.X = int64_t(value.Count()) < _minCountToAlignLeft ? 0.5f : 0;
  _scrollRect->SetPlace({0, _scrollRect->Place().Y});
}

}  // namespace Quib
