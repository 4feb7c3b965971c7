#pragma once

#include "engine/audio/Audio.h"
#include "engine/core/Math.h"

namespace Quib {

// Plays one of the scene's sounds when a view or a clip says so.
class SceneSoundPlayer : public Engine::Component {
 public:
  std::string SoundName;
  void Play() const;
  DESCRIBED(SceneSoundPlayer)
};

}  // namespace Quib
