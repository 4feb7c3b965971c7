#pragma once

#include <vector>

#include "engine/audio/Audio.h"

namespace Morvent {

// Of all listeners with this component only one hears: the first by priority.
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
