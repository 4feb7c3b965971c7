/*
 * Holds the star slots, the delays and the one routine handle from which the rank row is drawn and
 * animated. Messages and stage changes come in through the private handlers, and the results go
 * out through the slots and the bound triggers.
 */
#pragma once

#include "source/Features/Characters/Stage/CharacterStarSlotViewModel.h"

namespace Quib {

class CharacterStage;
struct CharacterPromotionStarAnimationEnded;
struct CharacterRankUpAnimationEnded;
struct RankUpAnimationEndMaxRankMessage;
struct RankUpAnimationHideRankUpTextMessage;
struct RankUpAnimationInfo;
struct RankUpAnimationShowRankUpTextMessage;

// The row of stars for the rank of the character on the screen, with the animations for new stars.
class CharacterStatsRankStarsViewModel : public ViewModel {
 public:
  // Set to true to start the text and the highest-rank effects. StopRankAnimation sets both back
  // to false.
  PropertyBinding<bool> RankUpMessageAnimationTrigger, MaxRankAnimationTrigger;
  PropertyBinding<std::string> NewStarFeedbackText;

  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;
  void PlayPromotionStarsAnimation(int32_t startIndex, int32_t endIndex);  // stars count from 1
  void OpenPromotionInfoPopup();

 private:
  using Stars = Battle::CharacterStarsData;
  using Slot = CharacterStarSlotViewModel;

  void Draw();
  void SetupStars(const Stars& stars);
  void Play(int32_t starIndex, void (Slot::*animation)());  // does nothing if there is no such star
  // Both rank routines take the info by value, since they outlive the message that brought it.
  Engine::Routine PlayRankUp(std::shared_ptr<const RankUpAnimationInfo> animation);
  Engine::Routine PlayMaxRankUp(std::shared_ptr<const RankUpAnimationInfo> animation);
  Engine::Routine PlayPromotionStars(int32_t startIndex, int32_t endIndex);
  void StopRankAnimation();

  void HandleFigure(const CharacterRankUpAnimationEnded& message);
  void HandleShowText(const RankUpAnimationShowRankUpTextMessage&);
  void HandleHideText(const RankUpAnimationHideRankUpTextMessage&);
  void HandleMaxRankEnd(const RankUpAnimationEndMaxRankMessage&);
  void HandlePromotionStar(const CharacterPromotionStarAnimationEnded& message);

  // The waits for an ordinary rank: before the first step, after a new fragment and after each
  // exploding star.
  float _startDelaySeconds = 0, _afterGetFragDelaySeconds = 0.1f, _afterExplosionDelaySeconds = 0.2f;
  float _maxRankStartDelaySeconds = 0, _maxRankAfterGetFragDelaySeconds = 0.1f,
        _maxRankAfterExplosionDelaySeconds = 0.2f;
  float _promotionStarsDelaySeconds = 0.2f;
  std::vector<Engine::Ref<Slot>> _starSlotViewModels;  // the first star first
  Engine::Ref<CharacterStage> _stage;
  // Covers the two rank routines, not the promotion stars.
  Engine::RoutineHandle _rankAnimation;
  DESCRIBED(CharacterStatsRankStarsViewModel)
};

}  // namespace Quib
