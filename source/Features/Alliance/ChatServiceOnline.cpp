#include "source/Features/Alliance/ChatServiceOnline.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "protocol/chat.h"
#include "protocol/endpoints/alliance.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using enum ChatMessageType;
using Frames = Morvent::EventProxy;

static const ClientServices::Entry<ChatServiceOnline> _entry(23);
static const CallRules _rules{.Group = EServiceErrorGroup::Chat, .ShouldReportFirst = true};

// ---- Start and end

void ChatServiceOnline::Initialize() {
  Status = EStatus::Ready;
  const int64_t millisecond = Engine::Time::Utc().Ticks / 10'000 % 1000;
  AnalyticsManager::Instance().AddChatServiceInitialization(true, 0, millisecond);
}

void ChatServiceOnline::AfterInitialize() {
  for (auto* gone : {&Frames::OnApplicationPaused, &Frames::OnApplicationLostFocus}) {
    gone->AddListener(Engine::Bind<&ChatServiceOnline::TriggerMemberDisconnected>(this));
  }
  for (auto* back : {&Frames::OnApplicationResumed, &Frames::OnApplicationHasFocus}) {
    back->AddListener(Engine::Bind<&ChatServiceOnline::TriggerMemberConnected>(this));
  }
}

void ChatServiceOnline::Dispose() {
  for (auto* gone : {&Frames::OnApplicationPaused, &Frames::OnApplicationLostFocus}) {
    gone->RemoveListener(Engine::Bind<&ChatServiceOnline::TriggerMemberDisconnected>(this));
  }
  for (auto* back : {&Frames::OnApplicationResumed, &Frames::OnApplicationHasFocus}) {
    back->RemoveListener(Engine::Bind<&ChatServiceOnline::TriggerMemberConnected>(this));
  }
  AbstractPusherService::Dispose();
}

// ---- What arrives on the channel

static ChatMessageType TypeFor(const std::string& playerId) {
  return playerId == AccountSystem::Instance().Owner() ? LocalPlayerMessage : OtherPlayerMessage;
}

// A message names its author itself, so a member could pretend to be another one. Some channels add `user_id`, which
// can be trusted.
struct ChatMessageParser : PusherMessageParser<ChatMessage> {
  ChatMessage ParseMessage(const std::string& data) const override {
    const Engine::Any text = Engine::Json::Parse(data);
    const std::string playerId = text["playerId"].ToText();
    if (playerId.empty() || !text["message"].Is<std::string>() || text["timestamp"].IsNone()) {
      throw Engine::ArgumentError("Not a chat message: " + data);
    }
    const std::string author = text["user_id"].ToText();
    if (!author.empty() && author != playerId)
      throw Engine::ArgumentError("The sender of a message isn't its author: " + data);
    return {.PlayerId = playerId,
            .PlayerName = text["playerName"].ToText(),
            .Message = text["message"].ToText(),
            .Timestamp = text["timestamp"].ToInt(),
            .ChatMessageType = TypeFor(playerId),
            .IsOnline = true};
  }
};
struct NoticeParser : PusherMessageParser<ChatMessage> {
  ChatMessage ParseMessage(const std::string& data) const override {
    const Engine::Any text = Engine::Json::Parse(data);
    if (!text["user_id"].ToText().empty()) throw Engine::ArgumentError("A member has sent a system message: " + data);
    ChatMessage notice{.PlayerId = text["playerId"].ToText(),
                       .Message = text["localizationKey"].ToText(),
                       .Timestamp = text["timestamp"].ToInt(),
                       .ChatMessageType = SystemMessage,
                       .DeepLink = text["deepLink"].ToText(),
                       .BackgroundColorString = text["backgroundColor"].ToText()};
    const Engine::Any parameters = text["parameters"];
    for (size_t i = 0; i < parameters.Count(); ++i) {
      notice.SystemMessageParameters.push_back(parameters[i].ToText());
    }
    if (!notice.SystemMessageParameters.empty()) notice.PlayerName = notice.SystemMessageParameters[0];
    return notice;
  }
};
static const ChatMessageParser _messages;
static const NoticeParser _notices;

void ChatServiceOnline::BindChannelHandlers(Belvox::Channel& channel) {
  BindToChannel<ChatMessage>("client-send-message", channel, Engine::Bind<&ChatServiceOnline::Receive>(this),
                             _messages);
  BindToChannel<ChatMessage>("client-send-system-message", channel, Engine::Bind<&ChatServiceOnline::Receive>(this),
                             _notices);
  _presenceChannel = Engine::Ref(channel).As<Belvox::PresenceChannel>();
  if (!_presenceChannel) return;
  for (auto* change : {&_presenceChannel->MemberAdded, &_presenceChannel->MemberRemoved}) {
    // A channel that reconnects is bound again, so the listener is removed first.
    change->Remove(Engine::Bind<&ChatServiceOnline::HandleMembers>(this));
    change->Add(Engine::Bind<&ChatServiceOnline::HandleMembers>(this));
  }
  TriggerMemberConnected();
}

void ChatServiceOnline::OnChannelSubscribeSuccess(Engine::Ref<Belvox::Channel> channel) {
  AbstractPusherService::OnChannelSubscribeSuccess(std::move(channel));
  OnMemberConnectionChange.Raise(OnlineMember());
}

void ChatServiceOnline::OnChannelUnsubscribe(Belvox::Channel& channel) {
  AbstractPusherService::OnChannelUnsubscribe(channel);
  if (!_presenceChannel) return;
  TriggerMemberDisconnected();
  _presenceChannel->MemberAdded.Remove(Engine::Bind<&ChatServiceOnline::HandleMembers>(this));
  _presenceChannel->MemberRemoved.Remove(Engine::Bind<&ChatServiceOnline::HandleMembers>(this));
  _presenceChannel = nullptr;
  _receivedMessages.clear();
  _inHistory.clear();
  _whileRetrieving.clear();
}

void ChatServiceOnline::Receive(Belvox::Channel& channel, const ChatMessage& message) {
  if (channel.IsSubscribed && IsNew(message)) ChatMessageReceived.Raise(channel.Name, message);
}

// The channel may deliver a message twice, or one that the history already contains.
bool ChatServiceOnline::IsNew(const ChatMessage& message) {
  if (!_receivedMessages.emplace(message.PlayerId, message.Timestamp, message.Message).second) return false;
  if (IsRetrievingMessages()) _whileRetrieving.push_back(message);
  return !IsInHistory(message);
}
bool ChatServiceOnline::IsInHistory(const ChatMessage& message) const {  // a saved message has a later timestamp
  auto saved = _inHistory.find({message.PlayerId, message.Message});
  return saved != _inHistory.end() && saved->second >= message.Timestamp;
}

// ---- Who is online

const std::set<std::string>& ChatServiceOnline::OnlineMember() const {
  static const std::set<std::string> noMembers;
  return _presenceChannel ? _presenceChannel->Members : noMembers;
}

void ChatServiceOnline::TriggerMemberConnected() {
  if (!std::exchange(_memberConnected, true)) SendToMembers("client-add");
}
void ChatServiceOnline::TriggerMemberDisconnected() {
  if (std::exchange(_memberConnected, false)) SendToMembers("client-removed");
}

void ChatServiceOnline::SendToMembers(const char* eventName) {
  const bool isLoading =
      UIManagerUtils::IsAtAnyUIState({UIStateConstants::LOADING_01, UIStateConstants::LOADING_INTRO});
  if (isLoading || !_presenceChannel) return;
  QuibPusher::Instance().TriggerPusher(_presenceChannel->Name, eventName,
                                       {{"playerId", AccountSystem::Instance().Owner()}}, {});
}

// ---- The player writes

// Saves the message even without a realtime connection: members who miss it now will find it in the history.
void ChatServiceOnline::SendMessage(const std::string& channelName, const ChatMessage& message,
                                    Engine::Callback<void(bool)> callback) {
  QuibPusher::Instance().AddOnConnectionAction([channelName, message] {
    QuibPusher::Instance().TriggerPusher(channelName, "client-send-message",
                                         {{"playerId", message.PlayerId},
                                          {"playerName", message.PlayerName},
                                          {"message", message.Message},
                                          {"timestamp", message.Timestamp}},
                                         {});
  });
  if (IsNew(message)) ChatMessageReceived.Raise(channelName, message);
  Save(channelName, message, std::move(callback));
}

// If the response is lost, the history shows whether the message was saved. After a timeout the server may still be
// about to save it, so it isn't sent again: it would appear twice.
void ChatServiceOnline::Save(const std::string& channelName, const ChatMessage& message,
                             Engine::Callback<void(bool)> callback, int32_t attemptsLeft) {
  const auto reportFailure = [this, callback](const Client::ErrorResponse& error) {
    constexpr auto group = EServiceErrorGroup::Chat;
    constexpr auto unsaved = Client::TECustomErrorType::ERROR_CHAT_HISTORY_CONTROLLER_UPDATE_HISTORY;
    const auto shownError = error.MayHaveBeenExecuted()
                                ? ServiceErrorFactory::GetServerServiceError("", group, unsaved, "")
                                : ServiceErrorFactory::GetServiceErrorByContext(group, &error, nullptr);
    if (!error.IsShownToPlayer) NotifyCriticalError(*shownError);
    callback(false);
  };
  const auto handleFailure = [this, channelName, message, callback, attemptsLeft, reportFailure,
                              start = Engine::Time::Real()](const Client::ErrorResponse& error) {
    if (!error.MayHaveBeenExecuted()) return reportFailure(error);
    const bool wasSilent = Engine::Time::Real() - start >= EngineRequestExecutor::TransferTimeoutSeconds;
    const auto checkHistory = [this, channelName, message, callback, reportFailure, error,
                               attemptsLeft = wasSilent ? 0 : attemptsLeft](const std::string& retrievedChannel,
                                                                            const Messages&) {
      if (retrievedChannel.empty()) return callback(false);  // the player has already seen that error
      if (IsInHistory(message)) return callback(true);
      attemptsLeft > 0 ? Save(channelName, message, callback, attemptsLeft - 1) : reportFailure(error);
    };
    RetrieveMessages(channelName, Engine::Bind(this, checkHistory));
  };
  Client::TSaveMessageRequest request;
  request.ChannelName = channelName;
  request.Message = message.Message;
  Call<Client::SaveMessage>(
      request, {.AfterLostResponse = CallRules::FailThenReload}, [callback] { callback(true); },
      Engine::Bind(this, handleFailure));
}

// ---- The history

void ChatServiceOnline::RetrieveMessages(const std::string& channelName,
                                         Engine::Callback<void(const std::string&, const Messages&)> callback) {
  ++_pendingHistoryRequests;
  Client::TRetrieveMessagesRequest request;
  request.ChannelName = channelName;
  Call<Client::RetrieveMessages>(
      request, _rules,
      Engine::Bind(this,
                   [this, channelName, callback](const Client::TRetrieveMessagesResponse& response) {
                     const Messages messages = ReadHistory(response);
                     EndHistory();
                     callback(channelName, messages);
                   }),
      Engine::Bind(this, [this, callback] {
        EndHistory();
        callback("", {});
      }));
}

void ChatServiceOnline::EndHistory() {
  if (--_pendingHistoryRequests == 0) _whileRetrieving.clear();
}

ChatServiceOnline::Messages ChatServiceOnline::ReadHistory(const Client::TRetrieveMessagesResponse& response) {
  Messages messages;
  for (const Client::TChannelMessage& record : response.ChannelMessages) {
    messages.push_back({.PlayerId = record.PlayerIdentifier,
                        .PlayerName = record.PlayerName,
                        .Message = record.Message,
                        .Timestamp = record.Timestamp,
                        .ChatMessageType = TypeFor(record.PlayerIdentifier),
                        .IsOnline = OnlineMember().contains(record.PlayerIdentifier)});
  }
  for (const Client::TSystemMessage& notice : response.SystemMessages) {
    messages.push_back({.PlayerId = notice.PlayerIdentifier,
                        .PlayerName = notice.Parameters.empty() ? "" : notice.Parameters[0],
                        .Message = notice.LocalizationKey,
                        .Timestamp = notice.Timestamp,
                        .ChatMessageType = SystemMessage,
                        .DeepLink = notice.Deeplink,
                        .BackgroundColorString = notice.BackgroundColor,
                        .SystemMessageParameters = notice.Parameters});
  }
  std::ranges::stable_sort(messages, {}, &ChatMessage::Timestamp);
  _inHistory.clear();
  for (const ChatMessage& message : messages) {
    _inHistory[{message.PlayerId, message.Message}] = message.Timestamp;  // the latest stays
  }
  for (const ChatMessage& message : _whileRetrieving) {
    if (!IsInHistory(message)) messages.push_back(message);
  }
  return messages;
}

}  // namespace Quib
