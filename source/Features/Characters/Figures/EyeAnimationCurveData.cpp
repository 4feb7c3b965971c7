#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

#include <cmath>

namespace Quib {

DESCRIBE(EyeAnimationCurve, void, Curve);
DESCRIBE(EyeAnimationCurveData, Engine::DataAsset, RightEyeLid, RightEyeScale, RightEyeOffsetX, RightEyeOffsetY,
         LeftEyeLid, LeftEyeScale, LeftEyeOffsetX, LeftEyeOffsetY);
DESCRIBE(ClipEyePair, void, Clip, EyeCurves);

float EyeAnimationCurve::Evaluate(float time) const {
  const float total = Curve.LastTime();
  return Curve.At(total == 0 ? time : time - std::floor(time / total) * total);
}

}  // namespace Quib
