#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

// Sources out of a content bundle sound through a mixer of their own. This leads them to the game's.
class AudioSourceBundleSetup : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  std::string _mixerGroupName;  // "": as its own source says
  bool _applyToChildren = false;
  DESCRIBED(AudioSourceBundleSetup)
};

}  // namespace Quib
