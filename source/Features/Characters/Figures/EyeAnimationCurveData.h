#pragma once

#include <optional>

#include "engine/animation/Clip.h"

namespace Quib {

struct EyeAnimationCurve {
  Engine::Curve Curve;
  float Evaluate(float time) const;  // repeats the curve after its end
  RECORD(EyeAnimationCurve)
};

// The movement of the eyes during a clip of the body.
class EyeAnimationCurveData : public Engine::DataAsset {
 public:
  std::optional<EyeAnimationCurve> RightEyeLid, RightEyeScale, RightEyeOffsetX, RightEyeOffsetY;
  std::optional<EyeAnimationCurve> LeftEyeLid, LeftEyeScale, LeftEyeOffsetX, LeftEyeOffsetY;
  DESCRIBED(EyeAnimationCurveData)
};

struct ClipEyePair {
  Engine::Ref<Engine::Clip> Clip;  // the body's clip that this belongs to
  Engine::Ref<EyeAnimationCurveData> EyeCurves;
  RECORD(ClipEyePair)
};

}  // namespace Quib
