#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// What the animation of a new star calls as it goes on. All parts of the screen hear it.
class CharacterRankUpAnimationEvents : public Engine::Component {
 public:
  void StartGetStarAnimationFeedback();
  void PlayRankUpMessageAnimation();
  void EndRankUpMessageAnimation();
  void EndMaxRankAnimation();
  DESCRIBED(CharacterRankUpAnimationEvents)
};

}  // namespace Quib
