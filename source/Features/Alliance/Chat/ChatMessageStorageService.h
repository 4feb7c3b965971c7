#pragma once

#include "source/Features/Alliance/Chat/ChatMessage.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// What has been said on each channel, as long as the game runs.
class ChatMessageStorageService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Messages = std::vector<ChatMessage>;
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  std::optional<Messages> GetMessages(const std::string& channelName) const;  // none: nobody has asked for any yet
  void PurgeMessages(const std::string& channelName) { _messages.erase(channelName); }
  void RefreshMessages(const std::string& channelName, Messages messages);
  void StoreMessage(const std::string& channelName, const ChatMessage& message);  // one that is there already stays one

 private:
  std::map<std::string, Messages> _messages;  // by channel
};

}  // namespace Quib
