#include "source/Features/Characters/Stage/CharacterStarSlotViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterMessages.h"

namespace Quib {

DESCRIBE(CharacterStarSlotViewModel, ViewModel, HasStar, HasFragment, HasPromotionStar, HasPromotionFragment,
         HasActivatedPromotionSlot, SoundPitch, StarExplodeAnimationTrigger, IsCompleteAnimationTrigger,
         GetFragmentAnimationTrigger, GenerateStarAnimationTrigger, MaxRankBuildUpTrigger, MaxRankExplosionTrigger,
         PromotionAnimationTrigger, OnUpgradeShown, OnPromotionStarExit, _rank, _fragmentExplosionSoundPitch);

static constexpr float _defaultSoundPitch = 1;

void CharacterStarSlotViewModel::SetStars(const Stars& stars) { SetStarsUpgrade(stars, stars); }

void CharacterStarSlotViewModel::SetStarsUpgrade(const Stars& before, const Stars& after) {
  _stars = before;
  _starsAfterUpgrade = after;
  const bool isPromoted = _stars.Stars >= _rank && _stars.BuffingStars >= _rank;
  HasStar = _stars.Stars >= _rank && !isPromoted;
  HasFragment = _stars.Fragments >= _rank && !isPromoted;
  HasPromotionStar = isPromoted;
  HasPromotionFragment = _stars.Fragments >= _rank && isPromoted;
  HasActivatedPromotionSlot = _stars.OwnedStars >= _rank && !isPromoted;
  SoundPitch = _defaultSoundPitch;
  for (PropertyBinding<bool>* trigger :
       {&StarExplodeAnimationTrigger, &IsCompleteAnimationTrigger, &GetFragmentAnimationTrigger,
        &GenerateStarAnimationTrigger, &MaxRankBuildUpTrigger, &MaxRankExplosionTrigger, &PromotionAnimationTrigger}) {
    if (*trigger) *trigger = false;
  }
}

void CharacterStarSlotViewModel::PlayGetFragmentAnimation() {
  HasPromotionFragment = _stars.BuffingStars >= _rank;
  HasFragment = !HasPromotionFragment;
  GetFragmentAnimationTrigger = true;
}
void CharacterStarSlotViewModel::PlayAccumulateAnimation() {
  HasStar = true;
  IsCompleteAnimationTrigger = false;
  GenerateStarAnimationTrigger = true;
}
void CharacterStarSlotViewModel::PlayFragmentExplosionAnimation() {
  SoundPitch = _fragmentExplosionSoundPitch;
  StarExplodeAnimationTrigger = true;
}
void CharacterStarSlotViewModel::PlayGetStarAnimation() {
  HasPromotionStar = _stars.BuffingStars >= _rank;
  HasStar = !HasPromotionStar;
  IsCompleteAnimationTrigger = true;
}
void CharacterStarSlotViewModel::PlayMaxRankBuildUp() {
  HasStar = HasFragment = true;
  MaxRankBuildUpTrigger = true;
}
void CharacterStarSlotViewModel::PlayMaxRankExplosion() { MaxRankExplosionTrigger = true; }

void CharacterStarSlotViewModel::OnUpgradeShown() { SetStars(_starsAfterUpgrade); }
void CharacterStarSlotViewModel::OnPromotionStarExit() {
  Morvent::MessageRouter::RaiseMessage(CharacterPromotionStarAnimationEnded{_rank});
}

}  // namespace Quib
