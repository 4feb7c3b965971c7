#include "source/Common/ViewModels/ScrollableViewModel.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "framework/Frames/EventProxy.h"

namespace Quib {

DESCRIBE(ScrollableViewModel, InitializableViewModel, ScrollRectData, _orientation, _scrollRectTransform, _layoutGroup,
         _elementRectTransform, _coverCardRectTransform, _minDifference, _maxDifference, _delay);

void ScrollableViewModel::OnShow() {
  InitializableViewModel::OnShow();
  if (!_delayWaitForSeconds) _delayWaitForSeconds = Engine::Seconds(_delay);
}

void ScrollableViewModel::OnHide() {
  InitializableViewModel::OnHide();
  StopCentring();
}

void ScrollableViewModel::StopCentring() {
  Morvent::EventProxy::StopCoroutine(_normalizeRoutine);
  _normalizeRoutine = {};
}

void ScrollableViewModel::CentralizeScrollRectOnChild(int32_t childIndex,
                                                      std::optional<ElementOverride> elementOverride) {
  StopCentring();
  _normalizeRoutine =
      Morvent::EventProxy::StartCoroutine(WaitAndCentralizeScrollRectOnChild(childIndex, elementOverride));
}

void ScrollableViewModel::SetNormalizedPosition(float value) {
  if (_orientation == EScrollRectOrientation::Vertical) value = std::abs(value - 1);
  ScrollRectData = Quib::ScrollRectData{std::clamp(value, 0.0f, 1.0f), _orientation};
}

float ScrollableViewModel::SizeAlongAxis(const Engine::UiRect& rect) const {
  return _orientation == EScrollRectOrientation::Vertical ? rect.Size().Y : rect.Size().X;
}

Engine::Routine ScrollableViewModel::WaitAndCentralizeScrollRectOnChild(
    int32_t childIndex, std::optional<ElementOverride> elementOverride) {
  co_await _delayWaitForSeconds.value_or(Engine::NextFrame());
  const int32_t before = std::max(childIndex - _minDifference, 0);
  if (childIndex >= int32_t(_layoutGroup->Owner().Children().size()) - _maxDifference) {
    SetNormalizedPosition(1);
  } else if (before == 0) {
    SetNormalizedPosition(0);
  } else {
    const bool isVertical = _orientation == EScrollRectOrientation::Vertical;
    const float spacing = isVertical ? _layoutGroup->Spacing.Y : _layoutGroup->Spacing.X;
    float start = spacing + (isVertical ? _layoutGroup->Padding.Top : _layoutGroup->Padding.Left);
    if (_coverCardRectTransform && _coverCardRectTransform->Owner().IsActiveInScene()) {
      start += SizeAlongAxis(*_coverCardRectTransform);
    }
    const auto element = elementOverride.value_or(ElementOverride{SizeAlongAxis(*_elementRectTransform), 0});
    co_await UpdateNormalizedPosition(start, element.Offset + (element.Size + spacing) * float(before));
  }
}

Engine::Routine ScrollableViewModel::UpdateNormalizedPosition(float start, float distance) {
  const auto contentSize = [this] { return SizeAlongAxis(_layoutGroup->GetRect()); };
  while (contentSize() <= SizeAlongAxis(*_scrollRectTransform)) co_await Engine::EndOfFrame();
  const float content = contentSize();
  const float window = SizeAlongAxis(*_scrollRectTransform);
  SetNormalizedPosition(std::clamp((start + distance) / (content - window) - 2 * window / (3 * content), 0.0f, 1.0f));
}

}  // namespace Quib
