#include "sdk/messaging/InAppMessagingService.h"

#include "engine/core/Error.h"

namespace Kestrix::Messaging {

bool InAppMessagingService::AddImpression(const std::string&, const std::string&) {
  Engine::NotBuilt("InAppMessagingService::AddImpression");
}
void InAppMessagingService::HandleImpression(const MessageView&) {
  Engine::NotBuilt("InAppMessagingService::HandleImpression");
}
void InAppMessagingService::HandleAction(const MessageAction&) {
  Engine::NotBuilt("InAppMessagingService::HandleAction");
}
void InAppMessagingService::DeleteMessage(const std::string&) {
  Engine::NotBuilt("InAppMessagingService::DeleteMessage");
}
void InAppMessagingService::ForceFetchInAppMessages() {
  Engine::NotBuilt("InAppMessagingService::ForceFetchInAppMessages");
}

}  // namespace Kestrix::Messaging
