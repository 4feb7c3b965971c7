#pragma once

#include <optional>

#include "source/Common/ViewModels/Binding.h"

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
