#pragma once

#include "sdk/messaging/InAppMessagingPackage.h"

namespace Kestrix::Messaging {

// Hears of all that becomes of a message, from whoever shows it; an id that is not known is ignored. Asks the service for
// new messages every few minutes.
class InAppMessagingService : public Engine::Object {
 public:
  bool AddImpression(const std::string& messageId, const std::string& placementId);  // counts; false: not known
  void HandleImpression(const MessageView& view);                                    // counts, and tells the analytics
  void HandleAction(const MessageAction& action);
  void DeleteMessage(const std::string& messageId);  // until the service names it again
  void ForceFetchInAppMessages();
};

}  // namespace Kestrix::Messaging
