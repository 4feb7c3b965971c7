#pragma once

#include <optional>

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Common/ViewModels/ScrollRectData.h"

namespace Engine {
struct LineGroup;
struct UiRect;
}  // namespace Engine

namespace Quib {

// Replaces the size of the typical element where it differs.
struct ElementOverride {
  float Size = 0, Offset = 0;
};

// A screen with a list that can scroll to one of its elements.
class ScrollableViewModel : public InitializableViewModel {
 public:
  PropertyBinding<Quib::ScrollRectData> ScrollRectData;

  void OnShow() override;
  void OnHide() override;
  // First waits for the delay, so that the list can be laid out.
  void CentralizeScrollRectOnChild(int32_t childIndex, std::optional<ElementOverride> elementOverride = {});
  void StopCentring();
  void SetNormalizedPosition(float value);  // 0 is the start of the list, 1 its end, along either axis

 protected:
  EScrollRectOrientation _orientation = EScrollRectOrientation::Horizontal;
  Engine::Ref<Engine::UiRect> _scrollRectTransform;     // the visible part of the list
  Engine::Ref<Engine::LineGroup> _layoutGroup;          // the list
  Engine::Ref<Engine::UiRect> _elementRectTransform;    // a typical element
  Engine::Ref<Engine::UiRect> _coverCardRectTransform;  // comes before the elements; may be missing
  int32_t _minDifference = 0;                           // that many elements stay visible before the requested one
  int32_t _maxDifference = 0;                           // for that many last elements, the list scrolls to its end
  float _delay = 0.5f;

 private:
  Engine::Routine WaitAndCentralizeScrollRectOnChild(int32_t childIndex,
                                                     std::optional<ElementOverride> elementOverride);
  Engine::Routine UpdateNormalizedPosition(float start, float distance);
  float SizeAlongAxis(const Engine::UiRect& rect) const;

  Engine::RoutineHandle _normalizeRoutine;
  std::optional<Engine::Wait> _delayWaitForSeconds;  // the delay when it was first shown
  DESCRIBED(ScrollableViewModel)
};

}  // namespace Quib
