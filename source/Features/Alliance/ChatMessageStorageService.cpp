#include "source/Features/Alliance/ChatMessageStorageService.h"

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<ChatMessageStorageService> _entry(22);

void ChatMessageStorageService::AfterInitialize() {
  const int64_t millisecond = Engine::Time::Utc().Ticks / 10'000 % 1000;
  AnalyticsManager::Instance().AddChatMessageStorageServiceInitialization(true, 0, millisecond);
}

std::optional<ChatMessageStorageService::Messages> ChatMessageStorageService::GetMessages(
    const std::string& channelName) const {
  auto messages = _messages.find(channelName);
  return messages == _messages.end() ? std::nullopt : std::optional(messages->second);
}

void ChatMessageStorageService::RefreshMessages(const std::string& channelName, Messages messages) {
  _messages[channelName] = std::move(messages);
}

void ChatMessageStorageService::StoreMessage(const std::string& channelName, const ChatMessage& message) {
  Messages& messages = _messages[channelName];
  if (std::ranges::find(messages, message) == messages.end()) messages.push_back(message);
}

}  // namespace Quib
