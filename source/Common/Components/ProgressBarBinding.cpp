#include "source/Common/Components/ProgressBarBinding.h"

#include <algorithm>

#include "engine/ui/UiRect.h"
#include "source/Common/Bindings/ListBinding.h"

namespace Quib {

DESCRIBE(ProgressBarBinding, Binding, WidthBased, SetAnchoredPositionToZero, MinValue, MaxValue, Direction, Test75);
DESCRIBE(ProgressBarOnListBinding, ProgressBarBinding, _listBinding, _contentRect, _positionOffset);

void ProgressBarBinding::HandleCreation() { _rectTransform = Owner().Find<Engine::UiRect>(); }

void ProgressBarBinding::SetValue(const Engine::Any& value) {
  const float progress = std::min(std::max(float(value.ToNumber(0)), MinValue), MaxValue);
  WidthBased ? SetHorizontalProgressWithSizeDelta(progress) : SetHorizontalProgressWithAnchor(progress);
}

void ProgressBarBinding::SetHorizontalProgressWithAnchor(float share) {
  Engine::UiRect& rect = *_rectTransform;
  if (SetAnchoredPositionToZero) rect.AnchoredPosition = {};
  if (Direction == EDirection::LEFT_TO_RIGHT) rect.AnchorMax.X = share;
  if (Direction == EDirection::RIGHT_TO_LEFT) rect.AnchorMin.X = 1 - share;
  if (Direction == EDirection::BOTTOM_TO_TOP) rect.AnchorMax.Y = share;
  if (Direction == EDirection::TOP_TO_BOTTOM) rect.AnchorMin.Y = 1 - share;
}

void ProgressBarBinding::SetHorizontalProgressWithSizeDelta(float width) {
  if (Direction == EDirection::LEFT_TO_RIGHT) _rectTransform->SizeDelta.X = width;
}

// ---- Beside a list

void ProgressBarOnListBinding::HandleCreation() {
  ProgressBarBinding::HandleCreation();
  if (!_listBinding) return;
  _listBinding->OnShowElementsDone.Add(Engine::Bind(this, [this] {
    if (Owner().IsActiveInScene()) StartRoutine(FollowLayout());
  }));
}

void ProgressBarOnListBinding::HandleEnable() {
  ProgressBarBinding::HandleEnable();
  StartRoutine(FollowLayout());  // the list may have changed meanwhile
}

Engine::Routine ProgressBarOnListBinding::FollowLayout() {
  co_await Engine::EndOfFrame();
  SetValue(_progressBarData ? Engine::Any(*_progressBarData) : Engine::Any());
}

void ProgressBarOnListBinding::SetValue(const Engine::Any& value) {
  const auto* data = value.As<ProgressBarOnListBindingData>();
  _progressBarData = data ? std::optional(*data) : std::nullopt;
  if (data) ProgressBarBinding::SetValue(GetTargetProgressValue());
}

float ProgressBarOnListBinding::GetTargetProgressValue() const {
  using enum EDirection;
  const bool isHorizontal = Direction == LEFT_TO_RIGHT || Direction == RIGHT_TO_LEFT;
  const bool isReversed = Direction == RIGHT_TO_LEFT || Direction == TOP_TO_BOTTOM;
  const bool countsFromEnd = Direction == RIGHT_TO_LEFT || Direction == BOTTOM_TO_TOP;  // lists run right and down
  const auto startOf = [&](const Engine::UiRect& rect) {
    const auto corner = rect.WorldCorners()[0];
    return isHorizontal ? corner.X : corner.Y;
  };
  const auto endOf = [&](const Engine::UiRect& rect) {
    const auto corner = rect.WorldCorners()[2];
    return isHorizontal ? corner.X : corner.Y;
  };
  const auto items = _listBinding ? _listBinding->GetActiveElements() : ListBinding::Items();
  const auto itemAt = [&](int64_t index) {
    return index >= 0 && index < std::ssize(items) && items[size_t(index)]
               ? items[size_t(index)]->Find<Engine::UiRect>()
               : nullptr;
  };
  const int64_t requestedIndex = _progressBarData ? _progressBarData->CurrentItemIndex : -1;
  const int64_t index = countsFromEnd ? std::ssize(items) - 1 - requestedIndex : requestedIndex;
  const auto item = itemAt(index);
  if (!item || !_contentRect) return 0;
  const auto next = itemAt(isHorizontal ? index + 1 : index - 1);
  float from = startOf(*item) + _positionOffset;
  float to = next ? startOf(*next) + _positionOffset : endOf(*item);
  float first = startOf(*_contentRect);
  float last = endOf(*_contentRect);
  if (first == last) return 0;
  if (isReversed) {
    std::swap(from, to);
    std::swap(first, last);
  }
  const float place = from + (to - from) * std::clamp(_progressBarData->CurrentItemProgress, 0.0f, 1.0f);
  return std::clamp((place - first) / (last - first), 0.0f, 1.0f);
}

}  // namespace Quib
