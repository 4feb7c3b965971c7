#include "source/Features/Rewards/RewardViewModel.h"

#include "engine/animation/Animator.h"
#include "engine/render/Texture.h"
#include "engine/ui/UiRect.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(RewardViewModel, BaseRewardAmountViewModel, GameItemName, OwnedAmount, IsEmpty, IsSpecialDrop, IsChance,
         StashReward, HighlightMaterial, GameItem, IsCharacter, IsCrate, IsCrateOrCharacter, ShowXpIcon, IsGadget,
         CharacterGameItem, TazoIndex, IsCharacterUnlocked, ShowConvertsToAtoms, IsGroupPromotion, IsCharacterPromotion,
         PromotionLevel, GadgetLevel, GadgetSetIconPath, RarityFrame, PrimaryStatIcon, Icon, RawTexture, EnableRawImage,
         HideAnimationBinding, RevealAnimationBinding, SkipAnimationBinding, OnRewardClick, OnTooltipClick,
         _displayLayer, _animator);

using Reader = std::optional<ShownReward> (*)(const Engine::Any& data);
static std::vector<Reader>& Kinds() {
  static std::vector<Reader> kinds;
  return kinds;
}
void RewardViewModel::AddKind(Reader read) { Kinds().push_back(read); }

void RewardViewModel::Initialize() { Engine::NotBuilt("RewardViewModel::Initialize"); }
void RewardViewModel::SetData(const Engine::Any&) { Engine::NotBuilt("RewardViewModel::SetData"); }
void RewardViewModel::OnShow() { Engine::NotBuilt("RewardViewModel::OnShow"); }
void RewardViewModel::OnHide() { Engine::NotBuilt("RewardViewModel::OnHide"); }
void RewardViewModel::OnRewardClick() { Engine::NotBuilt("RewardViewModel::OnRewardClick"); }
void RewardViewModel::OnTooltipClick(Engine::Ref<Engine::UiRect>) {
  Engine::NotBuilt("RewardViewModel::OnTooltipClick");
}

}  // namespace Quib
