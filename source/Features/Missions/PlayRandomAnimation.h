#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Moves the camera of the missions now and then, as long as somebody is on one.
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
