#pragma once

#include <optional>
#include <set>

#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"
#include "source/Features/Alliance/ChatMessage.h"

namespace Quib {

class ChatMessageStorageService;
class ChatServiceOnline;
class GlobalTimeFacade;
class InventoryFacade;
enum class EChannelCategory : int32_t;

// The chats, for the screens that show them. A channel's history is loaded once for each subscription.
class ChatFacade : public Engine::Object, public Morvent::IDisposable {
 public:
  using Messages = std::optional<std::vector<ChatMessage>>;  // no value: they aren't available

  ChatFacade(Engine::Ref<ChatServiceOnline> chatService, Engine::Ref<ChatMessageStorageService> storage,
             Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<InventoryFacade> inventoryFacade);
  void Dispose() override;

  Engine::Event<const std::string&, const ChatMessage&> ChatMessageReceived;  // with the channel's name
  Engine::Event<const std::string&, const Messages&> ChatMessagesRefreshed;   // with all messages of the channel
  Engine::Event<const std::set<std::string>&>& OnMemberConnectionChange() const;

  const std::set<std::string>& OnlineMembers() const;  // ids of players
  int32_t OnlineMembersCount() const { return int32_t(OnlineMembers().size()); }
  bool IsRetrievingMessages() const;
  std::string GetChannelName(EChannelCategory channel, const std::string& channelId) const;
  bool IsSubscribedToChannel(const std::string& channelName) const;

  void SubscribeToChannel(const std::string& channelName, bool isPlayerInAlliance);
  void UnsubscribeFromChatChannel(const std::string& channelName);
  // Loads no history until the player has left, or CancelLeaving is called.
  void BeginLeaving(const std::string& channelName);
  void CancelLeaving();
  void ReloadChatList(const std::string& channelName);  // raises ChatMessagesRefreshed; may request the history first
  void SendChatMessage(const std::string& channelName, const std::string& message);
  void CleanMessages(const std::string& channelName);
  Messages GetStoredMessages(const std::string& channelName) const;

 private:
  void HandleRefreshed();
  void HandleSubscribed(const std::string& channelName);
  void HandleFailed(const std::string&) { _isRunning = false; }
  void HandleUnsubscribed(const std::string& channelName);
  ChatMessage WithMemberName(ChatMessage message) const;
  void HandleMessage(const std::string& channelName, const ChatMessage& message);
  void StoreMessages(const std::string& channelName, std::vector<ChatMessage> messages);
  void Retrieve(const std::string& channelName);

  Engine::Ref<ChatServiceOnline> _chatService;
  Engine::Ref<ChatMessageStorageService> _storage;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  bool _isRunning = false;           // a subscription is pending, or a history that a screen has requested
  bool _needsHistory = true;         // the next subscription loads it
  std::string _channelAfterRefresh;  // requested while the connection was being refreshed; "": none
  std::string _leftChannel;          // the player is leaving it: the server may refuse its history
};

}  // namespace Quib
