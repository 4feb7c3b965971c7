#include "sdk/ads/events/EventPayload.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

EventPayload::EventPayload(EventType, AdType) { Engine::NotBuilt("EventPayload"); }
EventPayload& EventPayload::With(const char*, Engine::Any) { Engine::NotBuilt("EventPayload::With"); }
EventPayload& EventPayload::With(const char*, const Placement&) { Engine::NotBuilt("EventPayload::With"); }
EventPayload& EventPayload::WithNetwork(const std::string&) { Engine::NotBuilt("EventPayload::WithNetwork"); }
EventPayload& EventPayload::AddIsSessionTracked() { Engine::NotBuilt("EventPayload::AddIsSessionTracked"); }
void EventPayload::Send() { Engine::NotBuilt("EventPayload::Send"); }

}  // namespace Kestrix::Ads
