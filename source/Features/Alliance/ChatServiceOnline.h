#pragma once

#include <set>

#include "source/Features/Alliance/ChatMessage.h"
#include "source/Game/Realtime/AbstractPusherService.h"

namespace Quib {

namespace Client {
struct TRetrieveMessagesResponse;
}

// The alliance's chat. Members write to each other over the realtime channel, and the server stores their messages.
class ChatServiceOnline : public AbstractPusherService {
 public:
  using AbstractPusherService::AbstractPusherService;
  using Messages = std::vector<ChatMessage>;
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  // With the channel's name. Also raised for the player's own messages.
  Engine::Event<const std::string&, const ChatMessage&> ChatMessageReceived;
  Engine::Event<const std::set<std::string>&> OnMemberConnectionChange;  // with the ids of all who are online

  bool IsRetrievingMessages() const { return _pendingHistoryRequests > 0; }
  // Loads the whole history, sorted by time. After a failure the callback gets "" and no messages.
  void RetrieveMessages(const std::string& channelName,
                        Engine::Callback<void(const std::string& channelName, const Messages&)> callback);
  void SendMessage(const std::string& channelName, const ChatMessage& message,
                   Engine::Callback<void(bool isSaved)> callback);

  const std::set<std::string>& OnlineMember() const;  // ids of players
  void TriggerMemberConnected();
  void TriggerMemberDisconnected();

 protected:
  void OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel) override;
  void OnChannelUnsubscribe(Belvox::Channel& channel) override;
  void BindChannelHandlers(Belvox::Channel& channel) override;

 private:
  void Receive(Belvox::Channel& channel, const ChatMessage& message);
  bool IsNew(const ChatMessage& message);
  void EndHistory();
  void Save(const std::string& channelName, const ChatMessage& message, Engine::Callback<void(bool)> callback,
            int32_t attemptsLeft = 2);
  Messages ReadHistory(const Client::TRetrieveMessagesResponse& response);
  bool IsInHistory(const ChatMessage& message) const;
  void SendToMembers(const char* eventName);
  void HandleMembers(Belvox::PresenceChannel& channel) { OnMemberConnectionChange.Raise(channel.Members); }

  Engine::Ref<Belvox::PresenceChannel> _presenceChannel;
  bool _memberConnected = true;  // the state that was last sent to the other members
  std::set<std::tuple<std::string, int64_t, std::string>> _receivedMessages;  // player, time, text
  std::map<std::pair<std::string, std::string>, int64_t> _inHistory;          // player, text → when it was last saved
  int32_t _pendingHistoryRequests = 0;  // requests for a history that are still pending
  Messages _whileRetrieving;            // messages that arrive while such a request is pending
};

}  // namespace Quib
