#pragma once

#include "source/Features/Characters/Figures/EyeAnimationComponent.h"
#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

namespace Quib {

// For the intro, whose clips are always the same.
class IntroEyeAnimationComponent : public EyeAnimationComponent {
 public:
  std::vector<ClipEyePair> ClipEyePairs;

  void HandleSceneStart() override;
  DESCRIBED(IntroEyeAnimationComponent)
};

}  // namespace Quib
