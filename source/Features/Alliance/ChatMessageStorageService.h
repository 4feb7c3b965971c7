#pragma once

#include "source/Features/Alliance/ChatMessage.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The messages of each channel, kept until the game ends.
class ChatMessageStorageService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Messages = std::vector<ChatMessage>;
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  std::optional<Messages> GetMessages(const std::string& channelName) const;  // no value: none stored
  void PurgeMessages(const std::string& channelName) { _messages.erase(channelName); }
  void RefreshMessages(const std::string& channelName, Messages messages);
  void StoreMessage(const std::string& channelName, const ChatMessage& message);  // unless already stored

 private:
  std::map<std::string, Messages> _messages;  // by channel
};

}  // namespace Quib
