#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Called by the steps of the animation for a new star. Each call raises a message for all parts of the screen.
class CharacterRankUpAnimationEvents : public Engine::Component {
 public:
  void StartGetStarAnimationFeedback();
  void PlayRankUpMessageAnimation();
  void EndRankUpMessageAnimation();
  void EndMaxRankAnimation();
  DESCRIBED(CharacterRankUpAnimationEvents)
};

}  // namespace Quib
