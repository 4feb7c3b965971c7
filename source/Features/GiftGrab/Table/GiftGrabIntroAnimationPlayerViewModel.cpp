/*
 * Turns the messages to play or skip the intro into flags for the camera and the characters, from
 * the start of the scene on.
 */
#include "source/Features/GiftGrab/Table/GiftGrabIntroAnimationPlayerViewModel.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

DESCRIBE(GiftGrabIntroAnimationPlayerViewModel, ViewModel, CameraAnimPlay, CharacterAnimPlay, CameraAnimSkip,
         CharacterAnimSkip);

using Morvent::MessageRouter;
using Self = GiftGrabIntroAnimationPlayerViewModel;

void GiftGrabIntroAnimationPlayerViewModel::OnSceneStart() {
  MessageRouter::AddListener<IntroAnimationPlayMessage>(Engine::Bind<&Self::PlayAnimation>(this));
  MessageRouter::AddListener<IntroAnimationSkipMessage>(Engine::Bind<&Self::SkipAnimation>(this));
}

void GiftGrabIntroAnimationPlayerViewModel::PlayAnimation(const IntroAnimationPlayMessage&) {
  CameraAnimPlay = CharacterAnimPlay = true;
}
void GiftGrabIntroAnimationPlayerViewModel::SkipAnimation(const IntroAnimationSkipMessage&) {
  // The play flags are cleared first, so that play and skip are not both set after a skip.
  CameraAnimPlay = CharacterAnimPlay = false;
  CameraAnimSkip = CharacterAnimSkip = true;
}

}  // namespace Quib
