#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Beside a house: how a tap on it sounds.
class HomeScreenSlotSoundPlayer : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  void Play();
  std::string _clickSoundName, _lockedSoundName;
  DESCRIBED(HomeScreenSlotSoundPlayer)
};

}  // namespace Quib
