#pragma once

#include <array>

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

class CharacterStatsRankStarsViewModel;
struct CharacterPromotionActivationMessage;

// Celebrates that promotions are activated: the screen grows dark, stars change, and nothing can be tapped.
class CharacterStatsPromotionAnimationViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowBackground;
  PropertyBinding<std::string> BackgroundAnimation;  // the state to play

  void HandleCreation() override;
  void OnHide() override;

 private:
  void HandleActivation(const CharacterPromotionActivationMessage& message);
  Engine::Routine Celebrate(int32_t startLevel, int32_t endLevel);

  Engine::Ref<CharacterStatsRankStarsViewModel> starsViewModel;
  DESCRIBED(CharacterStatsPromotionAnimationViewModel)
};

// Explains promotions, and what each one gives.
class PromotionInfoPopupViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsFeatureAvailable;
  PropertyBinding<std::string> StatBonus1, StatBonus2, StatBonus3, StatBonus4, StatBonus5, StatBonus6, StatBonus7;

  void OnShow() override;
  void ClosePopup() { Quib::ClosePopup(*this); }
  DESCRIBED(PromotionInfoPopupViewModel)
};

}  // namespace Quib
