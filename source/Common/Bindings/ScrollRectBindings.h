#pragma once

#include <optional>

#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ScrollRectData.h"

namespace Engine {
struct ScrollView;
struct UiRect;
}  // namespace Engine

namespace Quib {

// Scrolls the view on its object back to its start, a frame after any new value.
class ScrollRectResetBinding : public Binding {
 public:
  void HandleFrame() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::optional<int32_t> _resetRequestedFrame;
  DESCRIBED(ScrollRectResetBinding)
};

// Moves the scroll view on its object to a place (ScrollRectData). An inactive object waits until it is switched on; one
// that is switched off on the way goes on then.
class SetScrollRectNormalizedPositionBinding : public Binding {
 public:
  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;
  void InstantScroll(const ScrollRectData& data);
  void SmoothScroll(const ScrollRectData& data);
  void StopScrollCoroutine();
  float GetNormalizedPosition(EScrollRectOrientation orientation) const;
  void SetNormalizedPosition(EScrollRectOrientation orientation, float value);

 private:
  Engine::Routine Glide(ScrollRectData data);

  bool _scrollSmoothly = true;
  float _scrollDuration = 0.3f;  // seconds
  Engine::RoutineHandle _scrollCoroutine;
  std::optional<ScrollRectData> _savedScrollData;  // until the view has come there
  DESCRIBED(SetScrollRectNormalizedPositionBinding)
};

// Centres a short list in its scroll view; a longer one begins at the left.
class HorizontalPivotAlignmentBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::ScrollView> _scrollRect;
  Engine::Ref<Engine::UiRect> _rectTransform;  // the content
  int32_t _minCountToAlignLeft = 5;
  DESCRIBED(HorizontalPivotAlignmentBinding)
};

}  // namespace Quib
