#include "source/Features/Characters/Figures/EyeAnimationPairOverrideController.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(OverrideEyeAnimationPair, void, Clip, OverrideClip, OverrideEyeCurveData);
DESCRIBE(EyeAnimationPairOverrideController, Engine::DataAsset, RuntimeAnimatorController, OverrideEyeAnimationPairs,
         OverrideEyeAnimationPairsGacha, OverrideEyeAnimationPairsUnlock);

AssetHandleRef EyeAnimationPairOverrideController::Load(const std::string&, const Engine::Ref<Engine::Animator>&,
                                                        EAnimationContext, Engine::Callback<void()>) {
  Engine::NotBuilt("EyeAnimationPairOverrideController::Load");
}
std::string EyeAnimationPairOverrideController::GetOverrideName(const std::string&) {
  Engine::NotBuilt("EyeAnimationPairOverrideController::GetOverrideName");
}

}  // namespace Quib
