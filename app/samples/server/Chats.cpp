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

static bool MayListen(ServerPlayer& player, const std::string& channel) {
  if (channel.starts_with(_allianceChannels)) return channel == ChannelOf(player.Of<Membership>().AllianceId);
  if (channel.starts_with("private-arena-pool-")) return FollowsPool(player, channel);
  return !channel.starts_with("private-player-") || channel == "private-player-" + player.Id;
}

static void LetIntoChannel(const std::string& asked, std::string& told, Visit& visit) {
  const Engine::Any wish = Engine::Json::Parse(asked);
  const std::string channel = wish["channelName"].ToText();
  if (!MayListen(visit.Player(), channel)) Visit::Refuse(TECustomErrorType::ERROR_PUSHER_CONTROLLER, channel);
  const bool isPresence = channel.starts_with("presence-");
  if (isPresence) SitDown(visit, channel);
  Engine::ValueMap admission{
      {"auth", visit.Channel.Admission(wish["socketId"].ToText(), channel, isPresence ? visit.Player().Id : "")}};
  if (isPresence) admission["channel_data"] = Engine::Json::Write(Engine::ValueMap{{"user_id", visit.Player().Id}});
  told = Engine::Json::Write(admission);
}
static const Answer _letIn("/pusher/auth", &LetIntoChannel);

// ---- Messages

static TRetrieveMessagesResponse& Said(Visit& visit, const std::string& channel) {
  if (!MayListen(visit.Player(), channel)) Visit::Refuse(TECustomErrorType::ERROR_ALLIANCE_INVALID_PERMISSION);
  return visit.World.Of<ChatHistories>().ByChannel[channel].Said;
}

static void Save(const TSaveMessageRequest& asked, Visit& visit) {
  TRetrieveMessagesResponse& said = Said(visit, asked.ChannelName);
  if (!visit.Channel.LetSpeak(visit.Player().Id)) {
    Visit::Refuse(TECustomErrorType::ERROR_CHAT_HISTORY_CONTROLLER_UPDATE_HISTORY);
  }
  TChannelMessage& message = said.ChannelMessages.emplace_back();
  message.PlayerIdentifier = visit.Player().Id;
  message.PlayerName = visit.Player().Name;
  message.Timestamp = visit.Time;
  message.Message = asked.Message;
  Reply(visit, asked.ChannelName);
}
static const Answer _save("/chat/saveMessage", &Save);

// Deletes the oldest messages, because each member loads the whole history at each start.
static void ForgetOldest(TRetrieveMessagesResponse& said) {
  static constexpr size_t kept = 200;
  std::vector<int64_t> times;
  for (const TChannelMessage& message : said.ChannelMessages) times.push_back(message.Timestamp);
  for (const TSystemMessage& notice : said.SystemMessages) times.push_back(notice.Timestamp);
  if (times.size() <= kept) return;
  std::ranges::nth_element(times, times.begin() + kept - 1, std::greater());
  const auto isOld = [oldest = times[kept - 1]](const auto& one) { return one.Timestamp < oldest; };
  std::erase_if(said.ChannelMessages, isOld);
  std::erase_if(said.SystemMessages, isOld);
}

static void Tell(const TRetrieveMessagesRequest& asked, TRetrieveMessagesResponse& told, Visit& visit) {
  ForgetOldest(Said(visit, asked.ChannelName));
  told = Said(visit, asked.ChannelName);
  for (TChannelMessage& message : told.ChannelMessages) {
    if (message.Timestamp <= 0) message.Timestamp = message.Timestamp + visit.Time;  // authored as an age
  }
}
static const Answer _tell("/chat/getMessages", &Tell);

void Notice(Visit& visit, const std::string& allianceId, const std::string& key, const ServerPlayer& member) {
  const std::string channel = ChannelOf(allianceId);
  TSystemMessage& notice = visit.World.Of<ChatHistories>().ByChannel[channel].Said.SystemMessages.emplace_back();
  notice.Timestamp = visit.Time;
  notice.LocalizationKey = key;
  notice.Parameters = {member.Name};
  notice.PlayerIdentifier = member.Id;
  visit.Channel.Push(channel, "client-send-system-message",
                     Engine::Json::Write(Engine::ValueMap{{"playerId", member.Id},
                                                          {"localizationKey", key},
                                                          {"timestamp", visit.Time},
                                                          {"deepLink", ""},
                                                          {"backgroundColor", ""},
                                                          {"parameters", Engine::ValueList{member.Name}}}));
}

}  // namespace Quib::Samples
