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

// In place of the typical element's size, where they differ.
struct ElementOverride {
  float Size = 0, Offset = 0;
};

// A screen with a list that can bring one of its elements into view.
class ScrollableViewModel : public InitializableViewModel {
 public:
  PropertyBinding<Quib::ScrollRectData> ScrollRectData;

  void OnShow() override;
  void OnHide() override;
  // After the delay, when the list has been laid out.
  void CentralizeScrollRectOnChild(int32_t childIndex, std::optional<ElementOverride> elementOverride = {});
  void StopCentring();
  void SetNormalizedPosition(float value);  // 0 the start of the list, 1 its end, along either axis

 protected:
  EScrollRectOrientation _orientation = EScrollRectOrientation::Horizontal;
  Engine::Ref<Engine::UiRect> _scrollRectTransform;     // what can be seen of the list
  Engine::Ref<Engine::LineGroup> _layoutGroup;          // the list
  Engine::Ref<Engine::UiRect> _elementRectTransform;    // a typical element
  Engine::Ref<Engine::UiRect> _coverCardRectTransform;  // stands before the elements; may be missing
  int32_t _minDifference = 0;                           // so many elements stay in view before the one wanted
  int32_t _maxDifference = 0;                           // for so many last ones the list goes to its end
  float _delay = 0.5f;

 private:
  Engine::Routine WaitAndCentralizeScrollRectOnChild(int32_t childIndex,
                                                     std::optional<ElementOverride> elementOverride);
  Engine::Routine UpdateNormalizedPosition(float start, float distance);
  float SizeAlongAxis(const Engine::UiRect& rect) const;

  Engine::RoutineHandle _normalizeRoutine;
  std::optional<Engine::Wait> _delayWaitForSeconds;  // as the delay was at the first show
  DESCRIBED(ScrollableViewModel)
};

}  // namespace Quib
