#pragma once

#include <array>

#include "engine/core/Math.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

class GICharacter;
struct IPlayingAudio;

// The promotion of a character: the character's portrait, in colours that show how high the promotion is and whether
// the player has the character.
class PromotionCardViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterIcon;
  PropertyBinding<int32_t> Amount;  // its level
  PropertyBinding<Engine::Color> HighlightColor, TazoColor, IconColor;

 protected:
  // rarity: 0 to 2
  void ShowPromotion(const std::shared_ptr<GICharacter>& character, int32_t level, int32_t rarity, bool isUnlocked);

 private:
  Engine::Color _smallAmountHighlight, _mediumAmountHighlight, _bigAmountHighlight;
  Engine::Color _tazoLockedColor, _tazoUnlockedColor, _iconLockedColor, _iconUnlockedColor;
  DESCRIBED(PromotionCardViewModel)
};

// Appears with a clip and a sound, which are grander for higher promotions.
class AnimatedPromotionViewModel : public PromotionCardViewModel {
 public:
  struct StartPromotionAnimationMessage {};  // for other objects of the scene that celebrate with it
  struct FinishPromotionAnimationMessage {};

  PropertyBinding<int32_t> RevealIndex;  // 1 to 3
  PropertyBinding<bool> RevealTrigger, SkipRevealTrigger, NoAnimateTrigger;

  void HandleEnable() override;
  void OnHide() override;

  // ---- Called by events of the clips
  void OnPromotionInStateEntered();
  void FinishPromotionAnimation();

 protected:
  void ShowPromotion(const std::shared_ptr<GICharacter>& character, int32_t level, int32_t rarity, bool isUnlocked);
  void Reveal() { RevealTrigger = true; }
  void Skip();
  void ShowAtOnce() { NoAnimateTrigger = true; }

 private:
  void PlaySound(const std::vector<std::string>& sounds);

  std::vector<std::string> _promotionRewardSounds, _promotionSkipedRewardSounds;  // by RevealIndex; empty: no sound
  std::shared_ptr<IPlayingAudio> _currentAudio;
  DESCRIBED(AnimatedPromotionViewModel)
};

}  // namespace Quib
