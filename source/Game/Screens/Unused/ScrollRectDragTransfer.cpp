/*
 * Hands drag events on to Parent; the beginning and the end go through whatever the direction, so
 * that each drag it gets is also started and finished there.
 */
#include "source/Game/Screens/Unused/ScrollRectDragTransfer.h"

namespace Quib {

DESCRIBE(ScrollRectDragTransfer, Engine::Component, Parent, TransferHorizontal, TransferVertical);

void ScrollRectDragTransfer::HandleBeginDrag(Engine::PointerEvent& event) {
  if (Parent) Parent->HandleBeginDrag(event);
}
void ScrollRectDragTransfer::HandleDrag(Engine::PointerEvent& event) {
  // One allowed axis is enough, and the event goes on whole: with only TransferHorizontal, {1, 5}
  // is passed on with its 5, while {0, 5} is not.
  const bool isMeant = (TransferHorizontal && event.Delta.X != 0) || (TransferVertical && event.Delta.Y != 0);
  if (Parent && isMeant) Parent->HandleDrag(event);
}
void ScrollRectDragTransfer::HandleEndDrag(Engine::PointerEvent& event) {
  if (Parent) Parent->HandleEndDrag(event);
}

}  // namespace Quib
