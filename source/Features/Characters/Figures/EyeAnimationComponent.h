#pragma once

#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

namespace Quib {

// Moves the eyes of a character's head with the clip that his animator plays.
class EyeAnimationComponent : public Engine::Component {
 public:
  void SetCustomAnimationData(const std::vector<ClipEyePair>& pairs);  // of a clip's several the first
  DESCRIBED(EyeAnimationComponent)
};

}  // namespace Quib
