#pragma once

#include "engine/animation/Animator.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

namespace Quib {

// The parts of the game in which characters have animations of their own.
ENUM(EAnimationContext, CityBuilderOrShowBiz, Unlock, Gacha);

struct OverrideEyeAnimationPair {
  Engine::Ref<Engine::Clip> Clip, OverrideClip;  // OverrideClip plays instead of Clip
  Engine::Ref<EyeAnimationCurveData> OverrideEyeCurveData;
  RECORD(OverrideEyeAnimationPair)
};

// The animations of a character, or of its family, outside battles.
class EyeAnimationPairOverrideController : public Engine::DataAsset {
 public:
  Engine::Ref<Engine::AnimatorController> RuntimeAnimatorController;
  std::vector<OverrideEyeAnimationPair> OverrideEyeAnimationPairs;  // at home and on missions
  std::vector<OverrideEyeAnimationPair> OverrideEyeAnimationPairsGacha, OverrideEyeAnimationPairsUnlock;

  const std::vector<OverrideEyeAnimationPair>& Pairs(EAnimationContext context) const;
  void Apply(Engine::Animator& animator, EAnimationContext context) const;  // also sets the eyes on the same object

  // Applies the asset of that name. `done` is always called, in a later frame; without the asset the animations stay as
  // they are.
  static AssetHandleRef Load(const std::string& overrideName, const Engine::Ref<Engine::Animator>& animator,
                             EAnimationContext context, Engine::Callback<void()> done);
  static std::string GetOverrideName(const std::string& characterName);  // the character's own asset, else its family's
  static bool IsListed(const std::string& overrideName);                 // whether the content has such an asset
  DESCRIBED(EyeAnimationPairOverrideController)
};

}  // namespace Quib
