#pragma once

#include "source/Game/Links/DeepLinkCommand.h"

namespace Quib {

// Triggers the publisher's message that a link names. The publisher's rules read the id by an attribute.
class TriggerInAppMessageCommand : public BaseDeepLinkCommand {
 public:
  explicit TriggerInAppMessageCommand(std::string messageId) { _lastMessageId = std::move(messageId); }
  static const std::string& LastMessageId() { return _lastMessageId; }

 protected:
  void Run() override;

 private:
  static std::string _lastMessageId;
};

}  // namespace Quib
