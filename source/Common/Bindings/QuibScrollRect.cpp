#include "source/Common/Bindings/QuibScrollRect.h"

namespace Quib {

DESCRIBE(QuibScrollRect, Engine::ScrollView, OnBeginDragEngineEvent, OnEndDragEngineEvent);

// Ignores a second finger.
void QuibScrollRect::HandleBeginDrag(Engine::PointerEvent& event) {
  const bool wasDragging = IsDragging();
  Engine::ScrollView::HandleBeginDrag(event);
  if (wasDragging || !IsDragging()) return;
  OnBeginDragCallback.Raise();
  OnBeginDragEngineEvent.Raise();
}

void QuibScrollRect::HandleEndDrag(Engine::PointerEvent& event) {
  const bool wasDragging = IsDragging();
  Engine::ScrollView::HandleEndDrag(event);
  if (!wasDragging || IsDragging()) return;
  OnEndDragCallback.Raise();
  OnEndDragEngineEvent.Raise();
}

}  // namespace Quib
