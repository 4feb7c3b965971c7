#include "source/Game/Screens/ScrollRectHelpers.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Screens/ScreenMessages.h"

namespace Quib {

DESCRIBE(ScrollRectFiller, Engine::LayoutElement);
DESCRIBE(ScrollRectReset, Engine::Component, _listenScrollRectResetMessage, _forceResetOnEnable);

using Morvent::MessageRouter;

Engine::LayoutSize ScrollRectFiller::SizeAlong(int32_t axis) const {
  Engine::LayoutSize size = LayoutElement::SizeAlong(axis);
  const auto view = Owner().Parent() ? Owner().Parent()->Find<Engine::UiRect>() : nullptr;
  if (axis == 0 && view) size.Min = std::max(size.Min, view->Size().X);
  return size;
}

void ScrollRectReset::HandleEnable() {
  _scrollRect = Owner().Find<Engine::ScrollView>();
  if (_forceResetOnEnable) Reset();
  if (_listenScrollRectResetMessage) {
    MessageRouter::AddListener<ScrollRectResetMessage>(Engine::Bind<&ScrollRectReset::HandleMessage>(this));
  }
}
void ScrollRectReset::HandleDisable() {
  if (Owner().IsActiveInScene()) Reset();
  _scrollRect = nullptr;
  MessageRouter::RemoveListener<ScrollRectResetMessage>(Engine::Bind<&ScrollRectReset::HandleMessage>(this));
}

void ScrollRectReset::Reset() {
  if (!_scrollRect) return;
  const Engine::Vector2 place = _scrollRect->Place();
  _scrollRect->SetPlace({_scrollRect->IsHorizontal ? 0 : place.X, _scrollRect->IsVertical ? 1 : place.Y});
}

void ScrollRectReset::HandleMessage(const ScrollRectResetMessage& message) {
  if (!_scrollRect) return;
  if (message.ResetScrollPosition) Reset();
  StartRoutine(EnableScrolling(message.EnableScrollMovement));
}
Engine::Routine ScrollRectReset::EnableScrolling(bool isEnabled) {
  co_await Engine::NextFrame();
  if (_scrollRect) _scrollRect->SetEnabled(isEnabled);
}

}  // namespace Quib
