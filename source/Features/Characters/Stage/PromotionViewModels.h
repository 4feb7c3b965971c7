#pragma once

#include <array>

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

class CharacterStatsRankStarsViewModel;
struct CharacterPromotionActivationMessage;

// Celebrates an activated promotion: the screen darkens, the stars change, and taps are blocked.
class CharacterStatsPromotionAnimationViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowBackground;
  PropertyBinding<std::string> BackgroundAnimation;  // the animator's state to play

  void HandleCreation() override;
  void OnHide() override;

 private:
  void HandleActivation(const CharacterPromotionActivationMessage& message);
  Engine::Routine Celebrate(int32_t startLevel, int32_t endLevel);

  Engine::Ref<CharacterStatsRankStarsViewModel> starsViewModel;
  DESCRIBED(CharacterStatsPromotionAnimationViewModel)
};

// Explains promotions and what each level gives.
class PromotionInfoPopupViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsFeatureAvailable;
  PropertyBinding<std::string> StatBonus1, StatBonus2, StatBonus3, StatBonus4, StatBonus5, StatBonus6, StatBonus7;

  void OnShow() override;
  void ClosePopup() { Quib::ClosePopup(*this); }
  DESCRIBED(PromotionInfoPopupViewModel)
};

}  // namespace Quib
