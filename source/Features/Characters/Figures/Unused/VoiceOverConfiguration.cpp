#include "source/Features/Characters/Figures/Unused/VoiceOverConfiguration.h"

#include <algorithm>

namespace Quib {

DESCRIBE(VoiceOverEvent, void, EventName, AudioName, AudioFallbacks, Chance);
DESCRIBE(VoiceOverConfiguration, Engine::DataAsset, VoiceOverEvents);

const VoiceOverEvent* VoiceOverConfiguration::GetEvent(const std::string& eventName) const {
  const auto found = std::ranges::find(VoiceOverEvents, eventName, &VoiceOverEvent::EventName);
  return found == VoiceOverEvents.end() ? nullptr : &*found;
}

}  // namespace Quib
