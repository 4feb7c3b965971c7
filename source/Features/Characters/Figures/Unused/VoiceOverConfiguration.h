#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// A line that a character may say when something happens.
struct VoiceOverEvent {
  std::string EventName, AudioName;
  std::vector<std::string> AudioFallbacks;
  float Chance = 1;  // that the character says it; 1: always
  RECORD(VoiceOverEvent)
};

class VoiceOverConfiguration : public Engine::DataAsset {
 public:
  std::vector<VoiceOverEvent> VoiceOverEvents;

  const VoiceOverEvent* GetEvent(const std::string& eventName) const;  // null: the character has nothing to say
  DESCRIBED(VoiceOverConfiguration)
};

}  // namespace Quib
