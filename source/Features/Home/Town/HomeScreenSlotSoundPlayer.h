#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Plays the sound of a tap on the house beside it.
class HomeScreenSlotSoundPlayer : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  void Play();
  std::string _clickSoundName, _lockedSoundName;
  DESCRIBED(HomeScreenSlotSoundPlayer)
};

}  // namespace Quib
