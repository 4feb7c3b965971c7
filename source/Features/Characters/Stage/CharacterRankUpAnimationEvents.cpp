#include "source/Features/Characters/Stage/CharacterRankUpAnimationEvents.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterMessages.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(CharacterRankUpAnimationEvents, Engine::Component, StartGetStarAnimationFeedback, PlayRankUpMessageAnimation,
         EndRankUpMessageAnimation, EndMaxRankAnimation);

void CharacterRankUpAnimationEvents::StartGetStarAnimationFeedback() {
  MessageRouter::RaiseMessage(RankUpAnimationGetStarFeedbackMessage{});
}
void CharacterRankUpAnimationEvents::PlayRankUpMessageAnimation() {
  MessageRouter::RaiseMessage(RankUpAnimationShowRankUpTextMessage{});
}
void CharacterRankUpAnimationEvents::EndRankUpMessageAnimation() {
  MessageRouter::RaiseMessage(RankUpAnimationHideRankUpTextMessage{});
}
void CharacterRankUpAnimationEvents::EndMaxRankAnimation() {
  MessageRouter::RaiseMessage(RankUpAnimationEndMaxRankMessage{});
}

}  // namespace Quib
