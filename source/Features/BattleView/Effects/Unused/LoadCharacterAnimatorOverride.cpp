#include "source/Features/BattleView/Effects/Unused/LoadCharacterAnimatorOverride.h"

#include "framework/Scenes/GameObjectUtils.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/Characters/Figures/EyeAnimationPairOverrideController.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

DESCRIBE(LoadCharacterAnimatorOverride, Engine::Component, _region, _character);

// A model is named after its character and skin: "ember_1".
static std::string FamilyOf(std::string model) {
  constexpr std::string_view skin = "_1";
  for (size_t at; (at = model.find(skin)) != std::string::npos;) model.erase(at, skin.size());
  const std::string family = AssetFacade::GetCharacterFamily(model);
  return family.empty() ? model : family;
}

static EAnimationContext ContextOf(LoadCharacterAnimatorOverride::Region region) {
  using Region = LoadCharacterAnimatorOverride::Region;
  if (region == Region::CityBuilder) return EAnimationContext::CityBuilderOrShowBiz;
  return region == Region::Unlocking ? EAnimationContext::Unlock : EAnimationContext::Gacha;
}

void LoadCharacterAnimatorOverride::HandleSceneStart() {
  if (!_character) return;
  AssetBundleLoadFacade::AssetLoader().Initialize();
  Morvent::GameObjectUtils::SetLayerRecursive(*_character, VadovViewConstants::UISceneLayer());
  _character->Name = FamilyOf(_character->Name);
  _override = EyeAnimationPairOverrideController::Load(_character->Name, _character->Find<Engine::Animator>(),
                                                       ContextOf(_region), [] {});
}

void LoadCharacterAnimatorOverride::HandleDestruction() {
  if (_override) _override->Unload();
}

}  // namespace Quib
