// The alliances' chat: its messages, and who may read which channel.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Arena.h"
#include "app/samples/server/RealtimeService.h"
#include "app/samples/server/Residents.h"
#include "engine/core/Json.h"

namespace Quib::Samples {

using namespace Client;

static const std::string _allianceChannels = "presence-alliance-";

std::string ChannelOf(const std::string& allianceId) { return _allianceChannels + allianceId; }

// ---- Permissions

static bool CanListen(ServerPlayer& player, const std::string& channel) {
  if (channel.starts_with(_allianceChannels)) return channel == ChannelOf(player.Of<Membership>().AllianceId);
  if (channel.starts_with("private-arena-pool-")) return FollowsPool(player, channel);
  return !channel.starts_with("private-player-") || channel == "private-player-" + player.Id;
}

static void AuthorizeChannel(const std::string& request, std::string& response, ServerCall& call) {
  const Engine::Any json = Engine::Json::Parse(request);
  const std::string channel = json["channelName"].ToText();
  if (!CanListen(call.Player(), channel)) ServerCall::Refuse(TECustomErrorType::ERROR_PUSHER_CONTROLLER, channel);
  const bool isPresence = channel.starts_with("presence-");
  if (isPresence) ShowPresentResidents(call, channel);
  Engine::ValueMap admission{
      {"auth", call.Channel.Admission(json["socketId"].ToText(), channel, isPresence ? call.Player().Id : "")}};
  if (isPresence) admission["channel_data"] = Engine::Json::Write(Engine::ValueMap{{"user_id", call.Player().Id}});
  response = Engine::Json::Write(admission);
}
static const Endpoint _authorize("/pusher/auth", &AuthorizeChannel);

// ---- Messages

static TRetrieveMessagesResponse& History(ServerCall& call, const std::string& channel) {
  if (!CanListen(call.Player(), channel)) ServerCall::Refuse(TECustomErrorType::ERROR_ALLIANCE_INVALID_PERMISSION);
  return call.World.Of<ChatHistories>().ByChannel[channel].History;
}

static void Save(const TSaveMessageRequest& request, ServerCall& call) {
  TRetrieveMessagesResponse& history = History(call, request.ChannelName);
  if (!call.Channel.AllowSending(call.Player().Id)) {
    ServerCall::Refuse(TECustomErrorType::ERROR_CHAT_HISTORY_CONTROLLER_UPDATE_HISTORY);
  }
  TChannelMessage& message = history.ChannelMessages.emplace_back();
  message.PlayerIdentifier = call.Player().Id;
  message.PlayerName = call.Player().Name;
  message.Timestamp = call.Time;
  message.Message = request.Message;
  Reply(call, request.ChannelName);
}
static const Endpoint _save("/chat/saveMessage", &Save);

// Deletes the oldest messages, because each member loads the whole history at each start.
static void ForgetOldest(TRetrieveMessagesResponse& history) {
  static constexpr size_t kept = 200;
  std::vector<int64_t> times;
  for (const TChannelMessage& message : history.ChannelMessages) times.push_back(message.Timestamp);
  for (const TSystemMessage& notice : history.SystemMessages) times.push_back(notice.Timestamp);
  if (times.size() <= kept) return;
  std::ranges::nth_element(times, times.begin() + kept - 1, std::greater());
  const auto isOld = [oldest = times[kept - 1]](const auto& one) { return one.Timestamp < oldest; };
  std::erase_if(history.ChannelMessages, isOld);
  std::erase_if(history.SystemMessages, isOld);
}

static void GetMessages(const TRetrieveMessagesRequest& request, TRetrieveMessagesResponse& response,
                        ServerCall& call) {
  ForgetOldest(History(call, request.ChannelName));
  response = History(call, request.ChannelName);
  for (TChannelMessage& message : response.ChannelMessages) {
    if (message.Timestamp <= 0) message.Timestamp = message.Timestamp + call.Time;  // authored as an age
  }
}
static const Endpoint _getMessages("/chat/getMessages", &GetMessages);

void Notice(ServerCall& call, const std::string& allianceId, const std::string& key, const ServerPlayer& member) {
  const std::string channel = ChannelOf(allianceId);
  TSystemMessage& notice = call.World.Of<ChatHistories>().ByChannel[channel].History.SystemMessages.emplace_back();
  notice.Timestamp = call.Time;
  notice.LocalizationKey = key;
  notice.Parameters = {member.Name};
  notice.PlayerIdentifier = member.Id;
  call.Channel.Push(channel, "client-send-system-message",
                    Engine::Json::Write(Engine::ValueMap{{"playerId", member.Id},
                                                         {"localizationKey", key},
                                                         {"timestamp", call.Time},
                                                         {"deepLink", ""},
                                                         {"backgroundColor", ""},
                                                         {"parameters", Engine::ValueList{member.Name}}}));
}

}  // namespace Quib::Samples
