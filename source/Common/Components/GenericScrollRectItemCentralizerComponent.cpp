#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"

#include "engine/core/Time.h"
#include "engine/ui/Layout.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/BundleAssetSetMessage.h"
#include "source/Common/Bindings/QuibScrollRect.h"

namespace Quib {

DESCRIBE(ScrollRectItemCentralizer, Engine::Component, _scrollAnimationTime, _listBindingDelayInSeconds, ScrollItems,
         MoveToHighlightPosition, CancelMove, RestoreScrollMovement, RestrictScrollMovement);

void ScrollRectItemCentralizer::HandleCreation() {
  if (!ScrollItems) return;
  ScrollItems->Velocity = {};
  if (ScrollItems->Content) _initialPosition = ScrollItems->Content->Owner().LocalPosition();
}

void ScrollRectItemCentralizer::HandleEnable() {
  _autoMoveScroll = true;
  if (const auto scroller = ScrollItems.As<QuibScrollRect>()) {
    scroller->OnBeginDragCallback.Add(Engine::Bind<&ScrollRectItemCentralizer::CancelMove>(this));
  }
  Morvent::MessageRouter::AddListener<BundleAssetSetMessage>(
      Engine::Bind<&ScrollRectItemCentralizer::OnBundleAssetSet>(this));
  StartRoutine(CenterItem());
}

void ScrollRectItemCentralizer::HandleDisable() {
  if (const auto scroller = ScrollItems.As<QuibScrollRect>()) {
    scroller->OnBeginDragCallback.Remove(Engine::Bind<&ScrollRectItemCentralizer::CancelMove>(this));
  }
  Morvent::MessageRouter::RemoveListener<BundleAssetSetMessage>(
      Engine::Bind<&ScrollRectItemCentralizer::OnBundleAssetSet>(this));
}

void ScrollRectItemCentralizer::OnBundleAssetSet(const BundleAssetSetMessage&) {
  if (!_targetPosition) Engine::LayoutNow();  // pictures that were loaded late may have moved the rows
}

void ScrollRectItemCentralizer::CancelMove() {
  _autoMoveScroll = false;
  RestoreScrollMovement();
}
void ScrollRectItemCentralizer::RestoreScrollMovement() {
  if (ScrollItems) ScrollItems->Movement = "Elastic";
}
void ScrollRectItemCentralizer::RestrictScrollMovement() {
  if (ScrollItems) ScrollItems->Movement = "Clamped";
}

// ---- The way

Engine::Routine ScrollRectItemCentralizer::CenterItem() {
  MoveToInitialPosition();
  co_await Engine::Seconds(_listBindingDelayInSeconds);
  if (_autoMoveScroll) MoveToHighlightPosition();
}

void ScrollRectItemCentralizer::MoveToInitialPosition() {
  if (!ScrollItems) return;
  GlideTo(_initialPosition);
  if (ScrollItems->Content) ScrollItems->SetPlace({ScrollItems->Place().X, 1});
  RestoreScrollMovement();
}

void ScrollRectItemCentralizer::MoveToHighlightPosition() {
  const auto item = ScrollItems ? FindItem() : nullptr;
  if (item) GlideTo(item->LocalPosition() * -1);  // moves the item to the start of the view
}

void ScrollRectItemCentralizer::GlideTo(Engine::Vector3 target) {
  RestrictScrollMovement();
  ScrollItems->Velocity = {};
  _autoMoveScroll = true;
  if (!ScrollItems->IsVertical) target.Y = _initialPosition.Y;
  _targetPosition = target;
  _previousLocalPosition.reset();
}

void ScrollRectItemCentralizer::HandleLateFrame() {
  if (!_autoMoveScroll || !_targetPosition || !ScrollItems || !ScrollItems->Content) return;
  if (Engine::Time::Delta() <= 0) return;  // without movement, this would look like the end of the list
  const auto isNear = [](Engine::Vector3 a, Engine::Vector3 b) { return (a - b).Length() < 0.316f; };
  Engine::SceneObject& content = ScrollItems->Content->Owner();
  const Engine::Vector3 place = content.LocalPosition();
  if (isNear(place, *_targetPosition) || (_previousLocalPosition && isNear(place, *_previousLocalPosition))) {
    _targetPosition.reset();  // it has arrived, or reached an end of the list
    return RestoreScrollMovement();
  }
  _previousLocalPosition = place;
  content.SetLocalPosition(
      Engine::SmoothDamp(place, *_targetPosition, _currentScrollVelocity, _scrollAnimationTime, Engine::Time::Delta()));
  const Engine::Vector2 shown = ScrollItems->Place();
  ScrollItems->SetPlace({std::clamp(shown.X, 0.f, 1.f), std::clamp(shown.Y, 0.f, 1.f)});
}

}  // namespace Quib
