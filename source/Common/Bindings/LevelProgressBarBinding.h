#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

// An experience bar. Its right edge moves to the new value, and first fills the whole bar once for each level gained.
class LevelProgressBarBinding : public Binding {
 public:
  float Speed = 0.5f;   // of moving along the curve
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
