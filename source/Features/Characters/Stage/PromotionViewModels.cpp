#include "source/Features/Characters/Stage/PromotionViewModels.h"

#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/WaitForMessage.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/Stage/CharacterStatsRankStarsViewModel.h"
#include "source/Game/BattleData/PromotionDataProvider.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Battle::CustomFloat;

DESCRIBE(CharacterStatsPromotionAnimationViewModel, ViewModel, ShowBackground, BackgroundAnimation, starsViewModel);
DESCRIBE(PromotionInfoPopupViewModel, ViewModel, IsFeatureAvailable, StatBonus1, StatBonus2, StatBonus3, StatBonus4,
         StatBonus5, StatBonus6, StatBonus7, ClosePopup);

static constexpr float _longestClip = 4;  // taps are unblocked after this time, even if the animation's end is missing

static bool ArePromotionsAvailable() {
  return The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::CharacterPromotion);
}

void CharacterStatsPromotionAnimationViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&CharacterStatsPromotionAnimationViewModel::HandleActivation>(this);
}
void CharacterStatsPromotionAnimationViewModel::OnHide() {
  ViewModel::OnHide();
  StopAllRoutines();
  ShowBackground = false;
}

void CharacterStatsPromotionAnimationViewModel::HandleActivation(const CharacterPromotionActivationMessage& message) {
  if (ArePromotionsAvailable()) StartRoutine(Celebrate(message.StartLevel, message.EndLevel));
}

Engine::Routine CharacterStatsPromotionAnimationViewModel::Celebrate(int32_t startLevel, int32_t endLevel) {
  const auto lock = UIManagerUtils::Lock(false);
  const WaitForMessage<CharacterPromotionStatsUpEndedMessage> stats(_longestClip);
  ShowBackground = true;
  BackgroundAnimation = "star_promotion_bg_in";
  starsViewModel->PlayPromotionStarsAnimation(startLevel, endLevel);
  co_await stats;
  BackgroundAnimation = "star_promotion_bg_out";
  Morvent::MessageRouter::RaiseMessage(CharacterPromotionAnimationEndedMessage{});
}

void PromotionInfoPopupViewModel::OnShow() {
  ViewModel::OnShow();
  IsFeatureAvailable = ArePromotionsAvailable();
  const auto& multipliers = The<PromotionDataProvider>()->GetPromotionMultipliers();
  int32_t level = 0;
  for (auto* bonus : {&StatBonus1, &StatBonus2, &StatBonus3, &StatBonus4, &StatBonus5, &StatBonus6, &StatBonus7}) {
    if (++level >= multipliers.Length()) break;  // there is no such level
    const std::string text = Localized("promotion_feature_popup_stat_bonus_" + std::to_string(level));
    *bonus = StringUtils::TryFormat(text, ((multipliers[level] - CustomFloat(1)) * CustomFloat(100)).ToInt());
  }
}

}  // namespace Quib
