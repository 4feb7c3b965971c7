#pragma once

#include "engine/animation/Curve.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Where its object stands.
class PositionBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;  // none: the origin
  void UpdatePosition(Engine::Vector3 position);
  Engine::Vector3 GetCurrentPosition() const;
  Engine::Vector3 GetFinalPosition(Engine::Vector3 current, Engine::Vector3 target) const;

 private:
  bool _localPosition = true;                               // else in the world
  bool _updateX = true, _updateY = true, _updateZ = true;   // the other axes stay
  float _appendPosX = 0, _appendPosY = 0, _appendPosZ = 0;  // added each time, also to those that stay
  DESCRIBED(PositionBinding)
};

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
