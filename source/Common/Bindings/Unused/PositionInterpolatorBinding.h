#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/Bindings/PositionBinding.h"

namespace Quib {

// Lets its object glide to each new place.
class PositionInterpolatorBinding : public PositionBinding {
 public:
  NESTED_ENUM(EDurationType, DurationCurve = 0, FixedDuration = 1)
  static constexpr Engine::Vector3 StayHere{-INFINITY, -INFINITY, -INFINITY};  // a value that only ends a glide

  void HandleEnable() override;
  void SetValue(const Engine::Any& value) override;
  Engine::Routine InterpolateToPosition(Engine::Vector3 previousPosition, Engine::Vector3 targetPosition);

 private:
  Engine::Curve _curve;               // of the way, over the share of the time
  bool _setPositionOnEnable = false;  // the first one after each enable: there at once
  EDurationType _durationType = EDurationType::DurationCurve;
  Engine::Curve _durationByDistance;
  float _fixedDuration = 2.5f;
  Engine::RoutineHandle _movementCoroutine;
  bool _hasMovedAfterEnabling = false;
  DESCRIBED(PositionInterpolatorBinding)
};

}  // namespace Quib
