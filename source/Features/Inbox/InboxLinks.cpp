#include "engine/core/Text.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Features/Inbox/InboxStates.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Opens the inbox, if the player has access to it, and selects the message that the link names.
struct OpenInboxCommand : SetUiStatesCommand {
  explicit OpenInboxCommand(const std::string& messageId)
      : SetUiStatesCommand(InboxStates::INBOX, messageId.empty() ? Engine::Any() : Engine::Any(messageId)) {}
  void Run() override {
    if (The<InboxFacade>()->IsFeatureAvailable()) SetUiStatesCommand::Run();
  }
};
static const DeepLinkManager::Processor _link("inbox", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  return std::make_shared<OpenInboxCommand>(Engine::ToLower(url.Parameter("message_id")));
});

}  // namespace Quib
