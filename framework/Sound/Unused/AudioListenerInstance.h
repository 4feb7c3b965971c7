#pragma once

#include <vector>

#include "engine/audio/Audio.h"

namespace Morvent {

// Keeps only one of the listeners with this component active: the one with the highest priority.
class AudioListenerInstance : public Engine::Component {
 public:
  int32_t Priority = 0;
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  static void CheckState();
  static std::vector<Engine::Ref<AudioListenerInstance>> CurrentListeners;
  Engine::Ref<Engine::AudioListener> _listener;
  DESCRIBED(AudioListenerInstance)
};

}  // namespace Morvent
