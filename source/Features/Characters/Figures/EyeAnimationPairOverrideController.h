#pragma once

#include "engine/animation/Animator.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

namespace Quib {

// The parts of the game in which characters move differently.
ENUM(EAnimationContext, CityBuilderOrShowBiz, Unlock, Gacha);

struct OverrideEyeAnimationPair {
  Engine::Ref<Engine::Clip> Clip, OverrideClip;  // the latter plays instead
  Engine::Ref<EyeAnimationCurveData> OverrideEyeCurveData;
  RECORD(OverrideEyeAnimationPair)
};

// How a character, or his family, moves outside battles.
class EyeAnimationPairOverrideController : public Engine::DataAsset {
 public:
  Engine::Ref<Engine::AnimatorController> RuntimeAnimatorController;
  std::vector<OverrideEyeAnimationPair> OverrideEyeAnimationPairs;  // at home and on missions
  std::vector<OverrideEyeAnimationPair> OverrideEyeAnimationPairsGacha, OverrideEyeAnimationPairsUnlock;

  const std::vector<OverrideEyeAnimationPair>& Pairs(EAnimationContext context) const;
  void Apply(Engine::Animator& animator, EAnimationContext context) const;  // to the eyes beside it, too

  // Applies the one of that name. `done` follows in a later frame in any case; without such an asset he moves as before.
  static AssetHandleRef Load(const std::string& overrideName, const Engine::Ref<Engine::Animator>& animator,
                             EAnimationContext context, Engine::Callback<void()> done);
  static std::string GetOverrideName(const std::string& characterName);  // his own, else his family's
  DESCRIBED(EyeAnimationPairOverrideController)
};

}  // namespace Quib
