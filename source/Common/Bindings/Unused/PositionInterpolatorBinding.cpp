/*
 * Moves an object to each bound position, either at once or by a routine that runs over several
 * frames. Each accepted value stops the running glide first, so one movement at most writes the
 * position, and the next glide starts from wherever the object is.
 */
#include "source/Common/Bindings/Unused/PositionInterpolatorBinding.h"

#include <algorithm>

namespace Quib {

DESCRIBE(PositionInterpolatorBinding, PositionBinding, _curve, _setPositionOnEnable, _durationType, _durationByDistance,
         _fixedDuration);

// A value that is no Vector3 means the origin.
static Engine::Vector3 PositionValue(const Engine::Any& value) {
  const auto* position = value.As<Engine::Vector3>();
  return position ? *position : Engine::Vector3();
}

void PositionInterpolatorBinding::HandleEnable() {
  PositionBinding::HandleEnable();
  _hasMovedAfterEnabling = false;
}

void PositionInterpolatorBinding::SetValue(const Engine::Any& value) {
  // Values that arrive while inactive are dropped, not kept for later.
  if (!IsActiveAndEnabled()) return;
  const Engine::Vector3 target = PositionValue(value);
  StopRoutine(_movementCoroutine);
  // Returns before the flag below is touched, so StayHere doesn't use up the first jump after an
  // enable.
  if (target == StayHere) return;
  if (_setPositionOnEnable && !std::exchange(_hasMovedAfterEnabling, true)) {
    UpdatePosition(target);
  } else {
    _movementCoroutine = StartRoutine(InterpolateToPosition(GetCurrentPosition(), target));
  }
}

Engine::Routine PositionInterpolatorBinding::InterpolateToPosition(Engine::Vector3 previousPosition,
                                                                   Engine::Vector3 targetPosition) {
  const float distance = (targetPosition - previousPosition).Length();
  const float duration =
      _durationType == EDurationType::FixedDuration ? _fixedDuration : _durationByDistance.At(distance);
  // Starts one frame in, so the first step already moves: with a duration of 1 and frames of 0.25,
  // it runs at 0.25, 0.5, 0.75 and 1.
  for (float time = Engine::Time::Delta(); time <= duration; time += Engine::Time::Delta()) {
    // Guards the division when the duration is 0, and the clamp keeps the curve from overshooting
    // either end.
    const float covered = duration > 0 ? std::clamp(_curve.At(time / duration), 0.0f, 1.0f) : 1;
    UpdatePosition(previousPosition + (targetPosition - previousPosition) * covered);
    co_await Engine::NextFrame();
  }
  // Lands exactly on the target, even if the curve doesn't end at 1 or the last frame passed the
  // duration.
  UpdatePosition(targetPosition);
}

}  // namespace Quib
