#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Plays the intro of the game, with its camera and characters.
class GiftGrabIntroAnimationPlayerViewModel : public ViewModel {
 public:
  struct IntroAnimationPlayMessage {};
  struct IntroAnimationSkipMessage {};

  PropertyBinding<bool> CameraAnimPlay, CharacterAnimPlay, CameraAnimSkip, CharacterAnimSkip;

  void OnSceneStart() override;
  void PlayAnimation(const IntroAnimationPlayMessage&);
  void SkipAnimation(const IntroAnimationSkipMessage&);
  DESCRIBED(GiftGrabIntroAnimationPlayerViewModel)
};

}  // namespace Quib
