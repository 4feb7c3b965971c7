#pragma once

#include <optional>

#include "source/Common/MVVM/Binding.h"
#include "source/Common/MVVM/ScrollRectData.h"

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

// Moves the scroll view on its object to a place (ScrollRectData); on an inactive object as soon as it is switched on.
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
  std::optional<ScrollRectData> _savedScrollData;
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
