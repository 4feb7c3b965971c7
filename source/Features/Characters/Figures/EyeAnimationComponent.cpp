#include "source/Features/Characters/Figures/EyeAnimationComponent.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(EyeAnimationComponent, Engine::Component);

void EyeAnimationComponent::SetCustomAnimationData(const std::vector<ClipEyePair>&) {
  Engine::NotBuilt("EyeAnimationComponent::SetCustomAnimationData");
}

}  // namespace Quib
