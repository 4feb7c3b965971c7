#pragma once

#include "sdk/messaging/InAppMessage.h"

namespace Kestrix::Messaging {

// The messaging service's document: {"messages": [{"id": …}], "placements": [{"id": …}]}. What can't be read is left
// out.
struct InAppMessageDeserializer {
  static std::vector<MessageRef> GetInAppMessagesFromResponse(const Engine::Any& document);  // supported types only
};
struct PlacementsDeserializer {
  static std::vector<PlacementRef> GetPlacementsFromResponse(const Engine::Any& document);
};

// One element of the document.
struct InAppMessageJsonSerializer {
  static std::string JsonString(const InAppMessage& message);  // lists among the properties become null
};
struct PlacementJsonSerializer {
  static std::string JsonString(const Placement& placement);
};

}  // namespace Kestrix::Messaging
