#include "source/Features/Rewards/Screen/PromotionCardViewModels.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Common/Util/CollectionExtensions.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(PromotionCardViewModel, InitializableViewModel, CharacterIcon, Amount, HighlightColor, TazoColor, IconColor,
         _smallAmountHighlight, _mediumAmountHighlight, _bigAmountHighlight, _tazoLockedColor, _tazoUnlockedColor,
         _iconLockedColor, _iconUnlockedColor);
DESCRIBE(AnimatedPromotionViewModel, PromotionCardViewModel, RevealIndex, RevealTrigger, SkipRevealTrigger,
         NoAnimateTrigger, OnPromotionInStateEntered, FinishPromotionAnimation, _promotionRewardSounds,
         _promotionSkipedRewardSounds);

void PromotionCardViewModel::ShowPromotion(const std::shared_ptr<GICharacter>& character, int32_t level, int32_t rarity,
                                           bool isUnlocked) {
  CharacterIcon = character;
  Amount = level;
  HighlightColor = rarity == 0 ? _smallAmountHighlight : rarity == 1 ? _mediumAmountHighlight : _bigAmountHighlight;
  TazoColor = isUnlocked ? _tazoUnlockedColor : _tazoLockedColor;
  IconColor = isUnlocked ? _iconUnlockedColor : _iconLockedColor;
}

// ---- Coming in

void AnimatedPromotionViewModel::HandleEnable() {
  PromotionCardViewModel::HandleEnable();
  Morvent::MessageRouter::RaiseMessage(StartPromotionAnimationMessage());
}

void AnimatedPromotionViewModel::ShowPromotion(const std::shared_ptr<GICharacter>& character, int32_t level,
                                               int32_t rarity, bool isUnlocked) {
  RevealTrigger = SkipRevealTrigger = NoAnimateTrigger = false;
  PromotionCardViewModel::ShowPromotion(character, level, rarity, isUnlocked);
  RevealIndex = level < 4 ? 1 : level < 6 ? 2 : 3;
}

void AnimatedPromotionViewModel::OnHide() {
  PromotionCardViewModel::OnHide();
  RevealTrigger = SkipRevealTrigger = NoAnimateTrigger = false;
}

void AnimatedPromotionViewModel::Skip() {
  SkipRevealTrigger = true;
  PlaySound(_promotionSkipedRewardSounds);
}
void AnimatedPromotionViewModel::OnPromotionInStateEntered() { PlaySound(_promotionRewardSounds); }
void AnimatedPromotionViewModel::FinishPromotionAnimation() {
  Morvent::MessageRouter::RaiseMessage(FinishPromotionAnimationMessage());
}

void AnimatedPromotionViewModel::PlaySound(const std::vector<std::string>& sounds) {
  const auto audio = The<IAudioPlayerFacade>();
  std::string sound;
  if (!audio || !CollectionExtensions::TryGetValueFromList(sounds, RevealIndex - 1, sound)) return;
  if (_currentAudio) _currentAudio->Stop();
  _currentAudio = audio->Play2D(sound, false);
}

}  // namespace Quib
