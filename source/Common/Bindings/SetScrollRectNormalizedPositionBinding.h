#pragma once

#include <optional>

#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ScrollRectData.h"

namespace Quib {

// Moves the scroll view on its object to a place (ScrollRectData). To glide, it waits until its object is active; one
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

}  // namespace Quib
