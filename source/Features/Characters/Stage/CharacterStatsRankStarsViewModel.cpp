/*
 * Draws the row of stars for the progress shown on the stage and plays timed sequences over its
 * slots. A stage change redraws the row at once and ends a running rank animation. When the
 * figure's rank-up animation has ended, HandleFigure starts one of two routines, depending on
 * whether the target quality is the highest. Delays pace the steps, and
 * StarRankUpAnimationEndedMessage tells others that the sequence is over. Promotion stars run in a
 * routine of their own, and each slot takes its final stars when its animation reports its end.
 */
#include "source/Features/Characters/Stage/CharacterStatsRankStarsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Stage/CharacterStage.h"

namespace Quib {

using Morvent::MessageRouter;
using Self = CharacterStatsRankStarsViewModel;

DESCRIBE(CharacterStatsRankStarsViewModel, ViewModel, RankUpMessageAnimationTrigger, MaxRankAnimationTrigger,
         NewStarFeedbackText, OpenPromotionInfoPopup, _startDelaySeconds, _afterGetFragDelaySeconds,
         _afterExplosionDelaySeconds, _maxRankStartDelaySeconds, _maxRankAfterGetFragDelaySeconds,
         _maxRankAfterExplosionDelaySeconds, _promotionStarsDelaySeconds, _starSlotViewModels);

void CharacterStatsRankStarsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _stage = Owner().FindAbove<CharacterStage>();
  _stage->OnChanged.Add(Engine::Bind<&Self::Draw>(this));
  ListenWhileShown<&Self::HandleFigure, &Self::HandleShowText, &Self::HandleHideText, &Self::HandleMaxRankEnd,
                   &Self::HandlePromotionStar>(this);
}

void CharacterStatsRankStarsViewModel::OnShow() {
  ViewModel::OnShow();
  NewStarFeedbackText = Localized("ui_char_screen_star_up_feedback");
}
void CharacterStatsRankStarsViewModel::OnHide() {
  ViewModel::OnHide();
  StopRankAnimation();
}

void CharacterStatsRankStarsViewModel::StopRankAnimation() {
  StopRoutine(std::exchange(_rankAnimation, {}));
  RankUpMessageAnimationTrigger = MaxRankAnimationTrigger = false;
}

// ---- The row

void CharacterStatsRankStarsViewModel::Draw() {
  if (!_stage->Character()) return;
  // A routine left running would go on to play steps for the old rank over the stars drawn below.
  StopRankAnimation();
  const CharacterProgress& shown = _stage->Shown();
  SetupStars(CharacterFacade::GetStars(shown.Quality, shown.ActivePromotion, shown.PromotionOwned));
}

void CharacterStatsRankStarsViewModel::SetupStars(const Stars& stars) {
  for (const auto& slot : _starSlotViewModels) slot->SetStars(stars);
}

void CharacterStatsRankStarsViewModel::Play(int32_t starIndex, void (Slot::*animation)()) {
  // Stars count from 1 and slots from 0, so star 1 is slot 0. Star 0 must be refused here, as
  // subtracting 1 would wrap to a huge index.
  if (starIndex < 1 || size_t(starIndex) > _starSlotViewModels.size()) return;
  (*_starSlotViewModels[size_t(starIndex) - 1].*animation)();
}

// ---- A higher rank. The stars follow after the figure's animation

void CharacterStatsRankStarsViewModel::HandleFigure(const CharacterRankUpAnimationEnded& message) {
  StopRankAnimation();
  const auto& animation = message.AnimationInfo;
  _rankAnimation = StartRoutine(animation->TargetQualityIsMax ? PlayMaxRankUp(animation) : PlayRankUp(animation));
}

Engine::Routine CharacterStatsRankStarsViewModel::PlayRankUp(std::shared_ptr<const RankUpAnimationInfo> animation) {
  // These references stay valid across the waits because the routine takes the shared pointer by
  // value and so keeps the info alive.
  const Stars &before = animation->OriginalStars, &target = animation->TargetStars;
  co_await Engine::Seconds(_startDelaySeconds);
  for (const auto& slot : _starSlotViewModels) slot->SetStarsUpgrade(before, target);
  if (animation->HasNewStar) Play(target.Stars, &Slot::PlayAccumulateAnimation);
  if (before.Stars >= 1) {
    // The new fragment goes to the slot after those already filled: with 2 fragments before, star
    // 3 plays. A character without a star skips both this step and its delay.
    Play(before.Fragments + 1, &Slot::PlayGetFragmentAnimation);
    co_await Engine::Seconds(_afterGetFragDelaySeconds);
  }
  if (!animation->HasNewStar) {
    MessageRouter::RaiseMessage(StarRankUpAnimationEndedMessage{});
    co_return;
  }
  // The stars before the new one explode in turn. For a target of 4, stars 1, 2 and 3 play, each
  // followed by its delay, so with the default 0.2 seconds star 4 follows 0.6 seconds after the
  // first. For a target of 1 the loop is empty.
  for (int32_t star = 1; star < target.Stars; ++star) {
    Play(star, &Slot::PlayFragmentExplosionAnimation);
    co_await Engine::Seconds(_afterExplosionDelaySeconds);
  }
  Play(target.Stars, &Slot::PlayGetStarAnimation);  // the slot's animation reports the end
}

// Plays the stars from the middle outwards.
Engine::Routine CharacterStatsRankStarsViewModel::PlayMaxRankUp(std::shared_ptr<const RankUpAnimationInfo> animation) {
  const Stars& target = animation->TargetStars;
  co_await Engine::Seconds(_maxRankStartDelaySeconds);
  SetupStars(target);
  MaxRankAnimationTrigger = true;
  RankUpMessageAnimationTrigger = animation->HasNewStar;
  // No wait inside this loop: all fragments build up together, and the single delay follows.
  for (int32_t star = 1; star <= target.Fragments; ++star) Play(star, &Slot::PlayMaxRankBuildUp);
  co_await Engine::Seconds(_maxRankAfterGetFragDelaySeconds);
  // With 5 stars the middle is 3, so the order is 3, then 2 and 4, then 1 and 5. The test for
  // distance above 0 keeps the middle star from playing twice.
  const int32_t middle = (target.Stars + 1) / 2;
  for (int32_t distance = 0; distance < middle; ++distance) {
    Play(middle - distance, &Slot::PlayMaxRankExplosion);
    if (distance > 0) Play(middle + distance, &Slot::PlayMaxRankExplosion);
    co_await Engine::Seconds(_maxRankAfterExplosionDelaySeconds);
  }
  MessageRouter::RaiseMessage(StarRankUpAnimationEndedMessage{});
}

void CharacterStatsRankStarsViewModel::HandleShowText(const RankUpAnimationShowRankUpTextMessage&) {
  RankUpMessageAnimationTrigger = true;
}
void CharacterStatsRankStarsViewModel::HandleHideText(const RankUpAnimationHideRankUpTextMessage&) {
  RankUpMessageAnimationTrigger = false;
  // Supplies the end message that PlayRankUp leaves out when there is a new star.
  MessageRouter::RaiseMessage(StarRankUpAnimationEndedMessage{});
}
// Called at the end of each star's animation. The last ones end after the row has been played.
void CharacterStatsRankStarsViewModel::HandleMaxRankEnd(const RankUpAnimationEndMaxRankMessage&) {
  // While the routine runs, outer stars may still be due to explode, so an early star's end must
  // not clear the triggers.
  if (!_rankAnimation.IsRunning()) RankUpMessageAnimationTrigger = MaxRankAnimationTrigger = false;
}

// ---- Promotions

void CharacterStatsRankStarsViewModel::PlayPromotionStarsAnimation(int32_t startIndex, int32_t endIndex) {
  StartRoutine(PlayPromotionStars(startIndex, endIndex));
}
Engine::Routine CharacterStatsRankStarsViewModel::PlayPromotionStars(int32_t startIndex, int32_t endIndex) {
  // Both ends are included: 2 to 4 plays three stars. A start beyond the end plays none.
  for (int32_t star = startIndex; star <= endIndex; ++star) {
    Play(star, &Slot::PlayPromotionAnimation);
    co_await Engine::Seconds(_promotionStarsDelaySeconds);
  }
}
void CharacterStatsRankStarsViewModel::HandlePromotionStar(const CharacterPromotionStarAnimationEnded& message) {
  // Level 0 wraps to a huge value, which the range check then rejects. Only this one slot is
  // redrawn, so stars whose animation is still to come keep their old look.
  const auto star = size_t(message.StarLevel) - 1;
  if (star < _starSlotViewModels.size()) _starSlotViewModels[star]->SetStars(_stage->Character()->Stars());
}

void CharacterStatsRankStarsViewModel::OpenPromotionInfoPopup() {
  Morvent::UIManager::Instance().ChangeState(CharactersStates::PROMOTION_INFO_POPUP);
}

}  // namespace Quib
