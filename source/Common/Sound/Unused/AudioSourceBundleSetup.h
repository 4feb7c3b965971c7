#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

// Audio sources from a content bundle use a mixer of their own. This connects them to the game's mixer.
class AudioSourceBundleSetup : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  std::string _mixerGroupName;  // "": as its own source says
  bool _applyToChildren = false;
  DESCRIBED(AudioSourceBundleSetup)
};

}  // namespace Quib
