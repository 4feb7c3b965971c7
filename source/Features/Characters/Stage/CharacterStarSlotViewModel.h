#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// One star in the row that shows a character's rank. It plays the animation that the row requests, and then shows the
// state after the upgrade.
class CharacterStarSlotViewModel : public ViewModel {
 public:
  using Stars = Battle::CharacterStarsData;

  PropertyBinding<bool> HasStar, HasFragment;
  PropertyBinding<bool> HasPromotionStar, HasPromotionFragment;  // a star that a promotion makes stronger
  PropertyBinding<bool> HasActivatedPromotionSlot;               // an owned promotion that doesn't count yet
  PropertyBinding<float> SoundPitch;
  PropertyBinding<bool> StarExplodeAnimationTrigger, IsCompleteAnimationTrigger, GetFragmentAnimationTrigger,
      GenerateStarAnimationTrigger, MaxRankBuildUpTrigger, MaxRankExplosionTrigger, PromotionAnimationTrigger;

  void SetStars(const Stars& stars);
  void SetStarsUpgrade(const Stars& before, const Stars& after);  // `after` shows once an animation has ended
  void PlayGetFragmentAnimation();
  void PlayAccumulateAnimation();
  void PlayFragmentExplosionAnimation();
  void PlayGetStarAnimation();
  void PlayMaxRankBuildUp();
  void PlayMaxRankExplosion();
  void PlayPromotionAnimation() { PromotionAnimationTrigger = true; }

  // Called by the animations' ends.
  void OnUpgradeShown();
  void OnPromotionStarExit();

 private:
  int32_t _rank = 1;
  float _fragmentExplosionSoundPitch = 1;
  Stars _stars, _starsAfterUpgrade;
  DESCRIBED(CharacterStarSlotViewModel)
};

}  // namespace Quib
