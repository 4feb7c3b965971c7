#pragma once

#include <optional>
#include <set>

#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"
#include "source/Features/Alliance/Chat/ChatMessage.h"

namespace Quib {

class ChatMessageStorageService;
class ChatServiceOnline;
class GlobalTimeFacade;
enum class EChannelCategory : int32_t;

// What the screens ask of the chats. A channel's history is asked for once each time that it is subscribed.
class ChatFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using Messages = std::optional<std::vector<ChatMessage>>;  // none: the messages could not be had

  ChatFacade(Engine::Ref<ChatServiceOnline> chatService, Engine::Ref<ChatMessageStorageService> storage,
             Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  void Dispose() override;

  Engine::Event<const std::string&, const ChatMessage&> ChatMessageReceived;  // on that channel
  Engine::Event<const std::string&, const Messages&> ChatMessagesRefreshed;   // all messages that there are now
  Engine::Event<const std::set<std::string>&>& OnMemberConnectionChange() const;

  const std::set<std::string>& OnlineMembers() const;  // by id
  int32_t OnlineMembersCount() const { return int32_t(OnlineMembers().size()); }
  bool IsRetrievingMessages() const;
  std::string GetChannelName(EChannelCategory channel, const std::string& channelId) const;
  bool IsSubscribedToChannel(const std::string& channelName) const;

  void SubscribeToChannel(const std::string& channelName, bool isPlayerInAlliance);
  void UnsubscribeFromChatChannel(const std::string& channelName);
  void BeginLeaving(const std::string& channelName);  // until the player has unsubscribed, or stays
  void Stay();
  void ReloadChatList(const std::string& channelName);  // tells those that are known, or asks for them
  void SendChatMessage(const std::string& channelName, const std::string& message);
  void CleanMessages(const std::string& channelName);
  Messages GetStoredMessages(const std::string& channelName) const;

 private:
  void HandleSubscribed(const std::string& channelName);
  void HandleFailed(const std::string&) { _isRunning = false; }
  void HandleUnsubscribed(const std::string& channelName);
  void HandleMessage(const std::string& channelName, const ChatMessage& message);
  void TakeMessages(const std::string& channelName, const std::vector<ChatMessage>& messages);
  void Retrieve(const std::string& channelName);

  Engine::Ref<ChatServiceOnline> _chatService;
  Engine::Ref<ChatMessageStorageService> _storage;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  bool _isRunning = false;    // a subscription or a history is on its way
  bool _needsHistory = true;  // of the next subscription
  std::string _leftChannel;   // of which the server may refuse the history
};

}  // namespace Quib
