#include "source/Features/Characters/Figures/EyeAnimationPairOverrideController.h"

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Assets/AssetBundleTree.h"
#include "source/Features/Characters/Figures/EyeAnimationComponent.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

DESCRIBE(OverrideEyeAnimationPair, void, Clip, OverrideClip, OverrideEyeCurveData);
DESCRIBE(EyeAnimationPairOverrideController, Engine::DataAsset, RuntimeAnimatorController, OverrideEyeAnimationPairs,
         OverrideEyeAnimationPairsGacha, OverrideEyeAnimationPairsUnlock);

static constexpr const char* _bundles = AssetBundlePaths::CityBuilderCharacterAnimationBundleName;

std::string EyeAnimationPairOverrideController::GetOverrideName(const std::string& characterName) {
  const auto tree = AssetBundleLoadFacade::AssetLoader().BundleTree();
  AssetBundleTreeNode::NodeList overrides;
  if (tree) tree->GetLeaves(_bundles, overrides);
  const auto own = std::ranges::find_if(overrides, [&](const AssetBundleTreeNode* leaf) {
    return Engine::CompareText(leaf->LocalPath, characterName, true) == 0;
  });
  return own != overrides.end() ? (*own)->LocalPath : AssetFacade::GetCharacterFamily(characterName);
}

bool EyeAnimationPairOverrideController::IsListed(const std::string& overrideName) {
  return AssetBundleManager::Instance().FindInCatalog(_bundles + overrideName) != nullptr;
}

const std::vector<OverrideEyeAnimationPair>& EyeAnimationPairOverrideController::Pairs(
    EAnimationContext context) const {
  switch (context) {
    case EAnimationContext::CityBuilderOrShowBiz:
      return OverrideEyeAnimationPairs;
    case EAnimationContext::Unlock:
      return OverrideEyeAnimationPairsUnlock;
    case EAnimationContext::Gacha:
      return OverrideEyeAnimationPairsGacha;
  }
  throw Engine::OutOfRangeError("Unknown context.", "animationContext");
}

void EyeAnimationPairOverrideController::Apply(Engine::Animator& animator, EAnimationContext context) const {
  if (RuntimeAnimatorController) {
    const auto controller = Engine::CreateAsset<Engine::AnimatorController>();
    controller->Base = RuntimeAnimatorController;
    for (const auto& pair : Pairs(context)) {
      if (pair.Clip && pair.OverrideClip) controller->Overrides[pair.Clip->Name] = pair.OverrideClip;
    }
    animator.SetController(controller);
  }
  animator.OffScreenMode = context == EAnimationContext::CityBuilderOrShowBiz ? "Stop" : "Always";
  const auto eyes = animator.Owner().Find<EyeAnimationComponent>();
  if (!eyes) return;
  std::vector<ClipEyePair> eyePairs;
  for (const auto& pair : Pairs(context)) eyePairs.push_back({pair.OverrideClip, pair.OverrideEyeCurveData});
  eyes->SetCustomAnimationData(eyePairs);
}

AssetHandleRef EyeAnimationPairOverrideController::Load(const std::string& overrideName,
                                                        const Engine::Ref<Engine::Animator>& animator,
                                                        EAnimationContext context, Engine::Callback<void()> done) {
  return AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      AssetBundlePaths::CityBuilderCharacterAnimationOverridesLocalPath + overrideName + ".asset",
      [animator, context, done](const AssetHandleRef& loaded) {
        const auto controller = loaded->Asset().As<EyeAnimationPairOverrideController>();
        if (controller && animator) controller->Apply(*animator, context);
        done();
      },
      _bundles + overrideName);
}

}  // namespace Quib
