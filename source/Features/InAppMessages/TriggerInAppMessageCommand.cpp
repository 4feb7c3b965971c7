#include "source/Features/InAppMessages/TriggerInAppMessageCommand.h"

#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"

namespace Quib {

std::string TriggerInAppMessageCommand::_lastMessageId;

void TriggerInAppMessageCommand::Run() {
  InAppMessageInterstitial::Trigger(InAppMessageInterstitial::InAppMessagePlacement::DeeplinkOpen);
}

static const DeepLinkManager::Processor _link("contextual-offer", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  const std::string id = url.Parameter("messageid");
  if (!id.empty()) return std::make_shared<TriggerInAppMessageCommand>(id);
  QuibDebug::LogError("[ContextualOfferLinkProcessor] The deeplink: " + url.RawLink + " has no message id.");
  return nullptr;
});

}  // namespace Quib
