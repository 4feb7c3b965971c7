#pragma once

#include "sdk/messaging/InAppMessage.h"

namespace Kestrix::Messaging {

// Parses the messaging service's response: {"messages": [{"id": …}], "placements": [{"id": …}]}. Invalid elements are
// skipped.
struct InAppMessageDeserializer {
  static std::vector<MessageRef> GetInAppMessagesFromResponse(const Engine::Any& document);  // only supported types
};
struct PlacementsDeserializer {
  static std::vector<PlacementRef> GetPlacementsFromResponse(const Engine::Any& document);
};

// Writes a single element of that document.
struct InAppMessageJsonSerializer {
  static std::string JsonString(const InAppMessage& message);  // lists among the properties become null
};
struct PlacementJsonSerializer {
  static std::string JsonString(const Placement& placement);
};

}  // namespace Kestrix::Messaging
