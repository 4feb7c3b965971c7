#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The stars for the next crate, at the end of a battle: the new ones are added one by one.
class EndMatchSoloStarCrateViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> CurrentCrateProgressText, CrateIconPath;
  PropertyBinding<float> CurrentCrateProgressValue;  // 0 to 1
  PropertyBinding<bool> CanShowStarProgress, IsProgressComplete;
  PropertyBinding<bool> TriggerNextAnimation;  // a star has come

  void OnShow() override;
  void OnHide() override;

 private:
  void HandleStar();
  void HandleShown();
  Engine::Routine Leave();
  void ShowStars();

  int32_t _stars = 0, _required = 0;  // a `_required` of 0: there is no crate for stars
  DESCRIBED(EndMatchSoloStarCrateViewModel)
};

}  // namespace Quib
