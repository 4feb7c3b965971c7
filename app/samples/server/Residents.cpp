// Invented players. They live in alliances, ask to join new ones, and chat.

#include "app/samples/server/Residents.h"

#include <algorithm>

#include "app/samples/server/RealtimeService.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "protocol/alliance_membership.h"

namespace Quib::Samples {

using namespace Client;

static constexpr int64_t _awake = 10 * 60 * 1000;  // a player counts as present for that long

// ---- Their data

static ServerPlayer& Add(World& world, const std::string& name, int32_t level, const std::string& title,
                         int32_t trophies) {
  const std::string id = "resident_" + name;
  ServerPlayer& player = world.Players[id];
  player.Id = id;
  player.Password = Engine::Uuid();  // random, so that nobody can log in as a resident
  player.Name = name;
  player.Level = level;
  player.Title = title;
  player.Of<Resident>() = {.IsOne = true, .Trophies = trophies};
  return player;
}

static const std::vector<TJoinRequest>& Wanderers() {
  static const auto authored = Authored<TListJoinRequestsResponse>("wanderers");
  return authored.JoinRequests;
}

// Distributes the lines of the authored conversation among the first members.
static TRetrieveMessagesResponse SmallTalk(const std::vector<TAlliancePlayer>& members) {
  static const auto authored = Authored<TRetrieveMessagesResponse>("small_talk");
  TRetrieveMessagesResponse talk = authored;
  size_t speaker = 0;
  for (TChannelMessage& line : talk.ChannelMessages) {
    const TAlliancePlayer& member = members[speaker++ % std::min<size_t>(members.size(), 4)];
    line.PlayerIdentifier = member.Id;
    line.PlayerName = member.Name;
  }
  return talk;
}

void AddResidents(World& world) {
  static const auto authored = Authored<TListPlayerAllianceResponse>("alliances");
  for (const TPlayerAlliance& facts : authored.PlayerAllianceList) {
    Alliance& alliance = world.Of<Alliances>().ById[facts.AllianceId];
    alliance.Facts = facts;
    std::vector<TAlliancePlayer>& members = alliance.Facts.Players;
    for (TAlliancePlayer& member : members) {
      ServerPlayer& player = Add(world, member.Name, member.Level, member.ActiveTitle, member.Trophies);
      player.Of<Membership>() = {facts.AllianceId, facts.AllianceId, TEStateInAlliance::JOINED, 1};
      member.Id = player.Id;
    }
    world.Of<ChatHistories>().ByChannel[ChannelOf(facts.AllianceId)].History = SmallTalk(members);
  }
  for (const TJoinRequest& one : Wanderers()) {
    Add(world, one.PlayerName, one.PlayerLevel, one.PlayerTitle, one.PlayerTrophies);
  }
}

// ---- Their actions

void SendJoinRequests(ServerCall& call, Alliance& alliance) {
  if (alliance.Facts.Policy != TEAlliancePolicy::INVITE_ONLY) return;
  for (TJoinRequest request : Wanderers()) {
    request.PlayerId = "resident_" + request.PlayerName;
    request.CreatedOn = request.CreatedOn + call.Time;
    const bool hasRequested =
        std::ranges::any_of(alliance.Requests, [&](const auto& one) { return one.PlayerId == request.PlayerId; });
    const bool isFree = call.World.Players.at(request.PlayerId).Of<Membership>().AllianceId.empty();
    if (isFree && !hasRequested && !alliance.Facts.BannedPlayers.contains(request.PlayerId)) {
      alliance.Requests.push_back(request);
    }
  }
}

static std::vector<TAlliancePlayer> ResidentsIn(ServerCall& call, const std::string& channel) {
  const std::string& allianceId = call.Player().Of<Membership>().AllianceId;
  const auto& alliances = call.World.Of<Alliances>().ById;
  const auto alliance = alliances.find(allianceId);
  if (alliance == alliances.end() || channel != ChannelOf(allianceId)) return {};
  std::vector<TAlliancePlayer> members = alliance->second.Facts.Players;
  std::erase_if(members, [&](const TAlliancePlayer& member) {
    const auto player = call.World.Players.find(member.Id);
    return player == call.World.Players.end() || !IsResident(player->second);
  });
  return members;
}

static bool IsAwake(const TAlliancePlayer& member) { return member.LastLogin <= 0 && member.LastLogin > -_awake; }

void ShowPresentResidents(ServerCall& call, const std::string& channel) {
  std::set<std::string> present;
  for (const TAlliancePlayer& member : ResidentsIn(call, channel)) {
    if (IsAwake(member)) present.insert(member.Id);
  }
  call.Channel.ShowPresent(channel, std::move(present));
}

void Reply(ServerCall& call, const std::string& channel) {
  static constexpr const char* words[] = {"Hello {0}!",
                                          "I think so too.",
                                          "Let's ask the others, {0}.",
                                          "Ha! That's what I said yesterday.",
                                          "Has anyone seen my crate?",
                                          "{0}, you should tell everyone that before the next war starts."};
  std::vector<TAlliancePlayer> residents = ResidentsIn(call, channel);
  if (residents.empty()) return;
  if (std::ranges::any_of(residents, IsAwake)) std::erase_if(residents, std::not_fn(IsAwake));
  ChatHistory& history = call.World.Of<ChatHistories>().ByChannel[channel];
  const size_t number = ++history.Replies;
  const TAlliancePlayer& speaker = residents[number % residents.size()];
  TChannelMessage& line = history.History.ChannelMessages.emplace_back();
  line.PlayerIdentifier = speaker.Id;
  line.PlayerName = speaker.Name;
  line.Timestamp = call.Time + 1;
  line.Message = Engine::Format(words[number % std::size(words)], call.Player().Name);
  call.Channel.Push(channel, "client-send-message",
                    Engine::Json::Write(Engine::ValueMap{{"playerId", std::string(line.PlayerIdentifier)},
                                                         {"playerName", std::string(line.PlayerName)},
                                                         {"message", std::string(line.Message)},
                                                         {"timestamp", int64_t(line.Timestamp)}}),
                    line.PlayerIdentifier);
}

}  // namespace Quib::Samples
