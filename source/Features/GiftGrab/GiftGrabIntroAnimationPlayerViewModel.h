#pragma once

namespace Quib {

// Plays the camera and the characters at the start of the gift grab.
class GiftGrabIntroAnimationPlayerViewModel {
 public:
  struct IntroAnimationPlayMessage {};
  struct IntroAnimationSkipMessage {};
};

}  // namespace Quib
