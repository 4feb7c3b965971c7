#include "framework/Sound/Unused/AudioListenerInstance.h"

#include <algorithm>

namespace Morvent {

DESCRIBE(AudioListenerInstance, Engine::Component, Priority);

std::vector<Engine::Ref<AudioListenerInstance>> AudioListenerInstance::CurrentListeners;

void AudioListenerInstance::HandleCreation() { _listener = Owner().Require<Engine::AudioListener>(); }

void AudioListenerInstance::HandleEnable() {
  CurrentListeners.push_back(this);
  CheckState();
}

// Doesn't change its own listener.
void AudioListenerInstance::HandleDisable() {
  std::erase(CurrentListeners, Engine::Ref<AudioListenerInstance>(this));
  CheckState();
}

void AudioListenerInstance::CheckState() {
  auto first = std::ranges::max_element(CurrentListeners, {}, [](const auto& instance) { return instance->Priority; });
  for (auto instance = CurrentListeners.begin(); instance != CurrentListeners.end(); ++instance) {
    if ((*instance)->_listener) (*instance)->_listener->SetEnabled(instance == first);
  }
}

}  // namespace Morvent
