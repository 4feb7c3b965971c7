#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Moves the missions' camera now and then, as long as any character is on the mission.
class PlayRandomAnimation : public Engine::Component {
 public:
  void PlayRandomClip();
  void HandleFrame() override;

 private:
  float intervalMin = 0, intervalMax = 10;  // seconds from one clip's beginning to the next one's
  double _nextPlayTime = 0;
  DESCRIBED(PlayRandomAnimation)
};

}  // namespace Quib
