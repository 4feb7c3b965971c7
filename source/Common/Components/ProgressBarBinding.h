#pragma once

#include "source/Common/Bindings/ProgressBarOnListBindingData.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

class ListBinding;

// Fills a bar by a number: its rectangle covers that share of its parent, or is that many pixels wide.
class ProgressBarBinding : public Binding {
 public:
  NESTED_ENUM(EDirection, LEFT_TO_RIGHT = 0, RIGHT_TO_LEFT = 1, BOTTOM_TO_TOP = 2, TOP_TO_BOTTOM = 3)
  bool WidthBased = false;  // the width in pixels; only from left to right
  bool SetAnchoredPositionToZero = false;
  float MinValue = 0, MaxValue = 1;
  EDirection Direction = EDirection::LEFT_TO_RIGHT;

  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;
  void SetHorizontalProgressWithAnchor(float share);
  void SetHorizontalProgressWithSizeDelta(float width);
  void Test75() { SetValue(0.75f); }  // to see it while it is authored

 private:
  Engine::Ref<Engine::UiRect> _rectTransform;
  DESCRIBED(ProgressBarBinding)
};

// A bar beside a list. It ends between two of the items (ProgressBarOnListBindingData), and is updated when the list
// changes.
class ProgressBarOnListBinding : public ProgressBarBinding {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;
  float GetTargetProgressValue() const;  // 0 to 1, of the list's content

 private:
  Engine::Routine FollowLayout();

  Engine::Ref<ListBinding> _listBinding;
  Engine::Ref<Engine::UiRect> _contentRect;
  float _positionOffset = 0;  // of the place in an item that the bar reaches
  std::optional<ProgressBarOnListBindingData> _progressBarData;
  DESCRIBED(ProgressBarOnListBinding)
};

}  // namespace Quib
