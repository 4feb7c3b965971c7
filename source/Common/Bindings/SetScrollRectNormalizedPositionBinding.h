#pragma once

#include <optional>

#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ScrollRectData.h"

namespace Quib {

// Scrolls the view on its object to a position (ScrollRectData). Smooth scrolling begins once the object is active, and
// goes on if it was disabled meanwhile.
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
  std::optional<ScrollRectData> _savedScrollData;  // until the view has reached it
  DESCRIBED(SetScrollRectNormalizedPositionBinding)
};

}  // namespace Quib
