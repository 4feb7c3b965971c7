#include "source/Features/Characters/Figures/Unused/IntroEyeAnimationComponent.h"

namespace Quib {

DESCRIBE(IntroEyeAnimationComponent, EyeAnimationComponent, ClipEyePairs);

void IntroEyeAnimationComponent::HandleSceneStart() {
  EyeAnimationComponent::HandleSceneStart();
  SetCustomAnimationData(ClipEyePairs);
}

}  // namespace Quib
