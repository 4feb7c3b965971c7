#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// A bar of experience, whose right edge runs to its new place: once round for every level gained.
class LevelProgressBarBinding : public Binding {
 public:
  float Speed = 0.5f;   // at which the bar walks along the curve
  Engine::Curve Curve;  // how far the edge goes in a thirtieth of a second

  void HandleCreation() override;
  void HandleFrame() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void SetEdge(float place);

  Engine::Ref<Engine::UiRect> _rectTransform;
  float _elapsedTime = 0;
  bool _active = false;
  int32_t _loops = 0;  // levels still to fill
  float _target = 0, _currValue = 0;
  int32_t _level = 0;
  DESCRIBED(LevelProgressBarBinding)
};

}  // namespace Quib
