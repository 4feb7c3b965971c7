#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// A line that a character may say when something happens.
struct VoiceOverEvent {
  std::string EventName, AudioName;
  std::vector<std::string> AudioFallbacks;
  float Chance = 1;  // 1: the character always says it
  RECORD(VoiceOverEvent)
};

class VoiceOverConfiguration : public Engine::DataAsset {
 public:
  std::vector<VoiceOverEvent> VoiceOverEvents;

  const VoiceOverEvent* GetEvent(const std::string& eventName) const;  // null: the character has no line for it
  DESCRIBED(VoiceOverConfiguration)
};

}  // namespace Quib
