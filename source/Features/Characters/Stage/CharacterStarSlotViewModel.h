#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// One place in the row of stars that tells a character's rank. It plays what the row asks it to, and then shows what the
// upgrade has brought.
class CharacterStarSlotViewModel : public ViewModel {
 public:
  using Stars = Battle::CharacterStarsData;

  PropertyBinding<bool> HasStar, HasFragment;
  PropertyBinding<bool> HasPromotionStar, HasPromotionFragment;  // one that a promotion makes stronger
  PropertyBinding<bool> HasActivatedPromotionSlot;               // a promotion waits for the star
  PropertyBinding<float> SoundPitch;
  PropertyBinding<bool> StarExplodeAnimationTrigger, IsCompleteAnimationTrigger, GetFragmentAnimationTrigger,
      GenerateStarAnimationTrigger, MaxRankBuildUpTrigger, MaxRankExplosionTrigger, PromotionAnimationTrigger;

  void SetStars(const Stars& stars);
  void SetStarsUpgrade(const Stars& before, const Stars& after);  // after: once an animation has been played
  void PlayGetFragmentAnimation();
  void PlayAccumulateAnimation();
  void PlayFragmentExplosionAnimation();
  void PlayGetStarAnimation();
  void PlayMaxRankBuildUp();
  void PlayMaxRankExplosion();
  void PlayPromotionAnimation() { PromotionAnimationTrigger = true; }

  // By the animations' ends.
  void OnUpgradeShown();
  void OnPromotionStarExit();

 private:
  int32_t _rank = 1;
  float _fragmentExplosionSoundPitch = 1;
  Stars _stars, _starsAfterUpgrade;
  DESCRIBED(CharacterStarSlotViewModel)
};

}  // namespace Quib
