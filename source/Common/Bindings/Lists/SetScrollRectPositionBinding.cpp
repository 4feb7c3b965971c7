#include "source/Common/Bindings/Lists/SetScrollRectPositionBinding.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "framework/Frames/EventProxy.h"
#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"

namespace Quib {

DESCRIBE(SetScrollRectPositionBinding, Binding, _scrollableBinding, _scrollRect, _contentSizeFitter, _inputBlocker,
         _targetPosition, _targetPlace, _ItemCyclesPerFrame);

void SetScrollRectPositionBinding::SetValue(const Engine::Any& value) {
  if (!_scrollableBinding || !_scrollableBinding->IsItem(value)) return;
  _item = value;
  StartScrollToObject(true);
}

void SetScrollRectPositionBinding::HandleEnable() {
  Binding::HandleEnable();
  StartScrollToObject(false);
}

void SetScrollRectPositionBinding::HandleDestruction() {
  Binding::HandleDestruction();
  StopScrollToObject();
}

void SetScrollRectPositionBinding::StartScrollToObject(bool reset) {
  if (reset) StopScrollToObject();
  if (_scrollCoroutine.IsRunning() || !IsActiveAndEnabled() || !_scrollRect) return;
  TakeOver();
  _scrollCoroutine = Morvent::EventProxy::StartCoroutine(ScrollToObject());
}

// ---- The scroll view during the movement

void SetScrollRectPositionBinding::TakeOver() {
  _isScrolling = true;
  _scrollRect->Stop();
  _movementTypeBkp = std::exchange(_scrollRect->Movement, "Clamped");
  _inertiaBkp = std::exchange(_scrollRect->HasInertia, false);
  if (_contentSizeFitter) _contentSizeFitter->SetEnabled(true);
  if (_inputBlocker) _inputBlocker->SetActive(true);
}

void SetScrollRectPositionBinding::StopScrollToObject() {
  if (_scrollRect) _scrollRect->Stop();
  if (_inputBlocker) _inputBlocker->SetActive(false);
  Morvent::EventProxy::StopCoroutine(std::exchange(_scrollCoroutine, {}));
  if (!std::exchange(_isScrolling, false)) return;
  if (_contentSizeFitter) _contentSizeFitter->SetEnabled(false);
  if (!_scrollRect) return;
  _scrollRect->Movement = _movementTypeBkp;
  _scrollRect->HasInertia = _inertiaBkp;
}

float SetScrollRectPositionBinding::ScrollPosition() const { return _scrollRect->Place().X; }

void SetScrollRectPositionBinding::SetScrollPosition(float position) {
  _scrollRect->SetPlace({std::clamp(position, 0.0f, 1.0f), _scrollRect->Place().Y});
}

void SetScrollRectPositionBinding::MoveScrollPosition(float difference) {
  SetScrollPosition(ScrollPosition() + difference);
}

float SetScrollRectPositionBinding::WidthInWorld() const {
  const Engine::SceneObject& view = _scrollRect->Owner();
  return view.ToWorld({_scrollRect->Content->Size().X, 0, 0}).X - view.ToWorld({}).X;
}

// ---- The movement

bool SetScrollRectPositionBinding::FindCurrentCardPosition(float& position) const {
  const Engine::Ref<ViewModel> card = _scrollableBinding ? _scrollableBinding->FindViewOf(_item) : nullptr;
  position = card ? card->Owner().Position().X : 0;
  return bool(card);
}

Engine::Routine SetScrollRectPositionBinding::ScrollToObject() {
  do {
    SetScrollPosition(0);
    co_await Engine::EndOfFrame();
  } while (ScrollPosition() > 0.01f);
  co_await Engine::NextFrame();

  const float target = _targetPlace ? _targetPlace->Position().X : _targetPosition;
  float lastCard = 0;
  bool isSettled = false;  // the layout has come to rest
  while (ScrollPosition() <= 0.99f) {
    const int32_t views = _scrollableBinding ? _scrollableBinding->ActiveItemCount() : 0;
    float step = _ItemCyclesPerFrame / float(std::max(views, 1));
    if (float card = 0; FindCurrentCardPosition(card)) {
      isSettled = isSettled || Engine::IsNear(card, lastCard);
      lastCard = card;
      const float left = card - target;
      if (isSettled && left <= 0.01f) break;
      step = isSettled ? std::min(step, left / WidthInWorld()) : 0;
    }
    const float before = ScrollPosition();
    MoveScrollPosition(step);
    if (isSettled && ScrollPosition() == before) break;  // too near to move
    co_await Engine::NextFrame();
    co_await Engine::NextFrame();
  }
  if (ScrollPosition() > 0.99f) SetScrollPosition(1);
  StopScrollToObject();
}

}  // namespace Quib
