// The leaderboards of events. The players and their alliances compete with sixty others, whose scores never change.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Mail.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/Residents.h"
#include "protocol/envelope.h"
#include "protocol/event_leaderboard_config.h"

namespace Quib::Samples {

using namespace Client;
using Record = TLeaderboardEventCompetitorInformation;

struct Events {  // their dates are relative to `Opened`
  TGetLeaderboardsResponse Offered = Authored<TGetLeaderboardsResponse>("events");
  int64_t Opened = 0;
};

static int64_t Opened(ServerCall& call) {
  int64_t& opened = call.World.Of<Events>().Opened;
  if (opened == 0) opened = call.Time;
  return opened;
}
static const TLeaderboardEventInfo& Find(ServerCall& call, const std::string& instanceId) {
  for (const TLeaderboardEventInfo& event : call.World.Of<Events>().Offered.LeaderboardEvents) {
    if (event.InstanceId == instanceId) return event;
  }
  ServerCall::Refuse(TECustomErrorType::ERROR_EVENT_LEADERBOARD, instanceId);
}

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  const int64_t now = call.Time - Opened(call);
  for (TLeaderboardEventInfo& event : call.World.Of<Events>().Offered.LeaderboardEvents)
    EventEnds::Move(event, now, by);
});

static bool IsMember(ServerCall& call) { return call.Player().Of<Membership>().State == TEStateInAlliance::JOINED; }

// ---- Rankings

// Returns a member's points. Residents have some in all events except those with bosses.
static int32_t PointsOf(ServerCall& call, const std::string& playerId, const TLeaderboardEventInfo& event) {
  const auto player = call.World.Players.find(playerId);
  if (player == call.World.Players.end()) return 0;
  if (IsResident(player->second)) {
    return event.RelatedZaphAllianceEventId.IsSet() ? 0 : 10 + 10 * int32_t(playerId.size() % 3);
  }
  const auto& points = player->second.Of<EventPoints>().ByEvent;
  const auto found = points.find(event.InstanceId);
  return found == points.end() ? 0 : found->second;
}

static int32_t TierAt(ServerCall& call, const TLeaderboardEventInfo& event, int32_t position) {
  for (const TLeaderboardEventConfig& config : call.World.Of<Events>().Offered.LeaderboardEventConfigs) {
    if (config.Id != event.EventId) continue;
    for (const TTier& tier : config.Leagues.at(0).Tiers) {
      if (position < tier.UpperBound) return tier.TierPriority;
    }
  }
  return 1;
}

static Record Player(const std::string& id, const std::string& name, int32_t level, int32_t score) {
  Record record;
  TLeaderboardEventPlayerInformation& player = *record.PlayerInformation;
  player.PlayerId = id;
  player.PlayerName = name;
  player.PlayerLevel = level;
  player.Score = score;
  return record;
}
static Record Crew(const std::string& id, const std::string& name, const std::string& flag, const std::string& palette,
                   int32_t score) {
  Record record;
  TLeaderboardEventAllianceInformation& crew = *record.AllianceInformation;
  crew.AllianceInfo->Id = id;
  crew.AllianceInfo->Name = name;
  crew.AllianceInfo->Source = flag;
  crew.AllianceInfo->Palette = palette;
  crew.Score = score;
  return record;
}
// Calls `use` with the alliance's or the player's data. Both have a score and a position.
template <class R, class F>
static auto With(R& record, F use) {
  return record.AllianceInformation.IsSet() ? use(*record.AllianceInformation) : use(*record.PlayerInformation);
}

static int32_t ScoreOf(const Record& record) {
  return With(record, [](const auto& one) { return int32_t(one.Score); });
}
static std::string IdOf(const Record& record) {
  return record.AllianceInformation.IsSet() ? record.AllianceInformation->AllianceInfo->Id
                                            : record.PlayerInformation->PlayerId;
}

static Record Of(ServerCall& call, const TLeaderboardEventInfo& event, const ServerPlayer& player) {
  return Player(player.Id, player.Name, player.Level, PointsOf(call, player.Id, event));
}
static Record Of(ServerCall& call, const TLeaderboardEventInfo& event, const TPlayerAlliance& alliance) {
  int32_t score = 0;
  for (const TAlliancePlayer& member : alliance.Players) score += PointsOf(call, member.Id, event);
  return Crew(alliance.AllianceId, alliance.Name, alliance.Source, alliance.Palette, score);
}
static Record Own(ServerCall& call, const TLeaderboardEventInfo& event) {
  return event.AllianceBased && IsMember(call) ? Of(call, event, OwnAlliance(call).Facts)
                                               : Of(call, event, call.Player());
}
static Record Other(World& world, const TLeaderboardEventInfo& event, int32_t i) {
  static constexpr const char* flags[] = {"flag_owl", "flag_wave", "flag_anchor"};
  static constexpr const char* palettes[] = {"palette_red", "palette_blue"};
  const std::string number = std::to_string(i);
  if (!event.AllianceBased) {
    TPlayerProfile& profile = ListedProfile(world, "runner_" + number);
    profile.Name = "Runner " + number;
    profile.Level = 1 + i / 10;
    return Player(profile.Id, profile.Name, profile.Level, 10 * i);
  }
  return Crew("crew_" + number, "Crew " + number, flags[i % 3], palettes[i % 2], 10 * i);
}

// Returns the record of the player or the player's alliance, and the list of all records with points.
static std::pair<Record, std::vector<Record>> Standing(ServerCall& call, const TLeaderboardEventInfo& event) {
  Record own = Own(call, event);
  const bool isClaimed = call.Player().Of<EventPoints>().Claimed.contains(event.InstanceId);
  With(own, [&](auto& one) { one.Claimed = isClaimed; });
  std::vector<Record> all;
  for (int32_t i = 60; i > 0; --i) all.push_back(Other(call.World, event, i));
  if (event.AllianceBased) {
    for (const auto& [id, alliance] : call.World.Of<Alliances>().ById) {
      all.push_back(Of(call, event, alliance.Facts));
    }
  } else {
    for (auto& [id, player] : call.World.Players) {
      if (!IsResident(player)) all.push_back(Of(call, event, player));
    }
  }
  std::erase_if(all, [](const Record& one) { return ScoreOf(one) == 0; });
  std::ranges::stable_sort(all, std::greater(), ScoreOf);
  for (int32_t place = 0; place < int32_t(all.size()); ++place) {
    Record& record = all[size_t(place)];
    const bool isOwn = IdOf(record) == IdOf(own);
    With(record, [&](auto& one) {
      one.Position = place;
      one.Tier = TierAt(call, event, place);
      if (isOwn) one.Claimed = isClaimed;
    });
    if (isOwn) own = record;
  }
  return {own, all};
}

static void GetView(const TGetLeaderboardViewRequest& request, TGetLeaderboardViewResponse& response,
                    ServerCall& call) {
  const auto [own, all] = Standing(call, Find(call, request.LeaderboardInstanceId));
  response.CompetitorInformation = own;
  const int64_t count = int64_t(all.size()), start = std::clamp<int64_t>(request.StartPoint, 0, count);
  const int64_t end = std::clamp<int64_t>(int64_t(request.StartPoint) + request.Size, start, count);
  response.LeaderboardView = std::vector<Record>(all.begin() + start, all.begin() + end);
}
static const Endpoint _view("/leaderboards/event/getLeaderboardView", &GetView);

static bool IsForMembersAlone(const TLeaderboardEventInfo& event) {
  return event.AllianceBased && !event.RelatedZaphAllianceEventId.IsSet();
}

static void GetEvents(const TGetLeaderboardsRequest& request, TGetLeaderboardsResponse& response, ServerCall& call) {
  response = call.World.Of<Events>().Offered;
  std::vector<TLeaderboardEventInfo> open = response.LeaderboardEvents;
  if (!IsMember(call)) std::erase_if(open, IsForMembersAlone);
  response.LeaderboardEvents = std::move(open);
  for (TLeaderboardEventInfo& event : response.LeaderboardEvents) {
    event.CompetitorInformation = Standing(call, event).first;
    event.Claimed = call.Player().Of<EventPoints>().Claimed.contains(event.InstanceId);
    for (auto* date : {&event.StartDate, &event.ClaimDate, &event.EndDate}) *date = *date + Opened(call);
    event.EventClaimedEndTimestamp = event.EndDate;
  }
  if (!request.RetrieveConfigs) response.LeaderboardEventConfigs = Field<std::vector<TLeaderboardEventConfig>>();
}
static const Endpoint _events("/leaderboards/event/getLeaderboards", &GetEvents);

static void GetBounds(const TGetRangeBoundScoresRequest& request, TGetRangeBoundScoresResponse& response,
                      ServerCall& call) {
  const TLeaderboardEventInfo& event = Find(call, request.InstanceId);
  auto all = Standing(call, event).second;
  for (const TLeaderboardEventConfig& config : call.World.Of<Events>().Offered.LeaderboardEventConfigs) {
    if (config.Id != event.EventId) continue;
    TLeagueMinScore& league = response.Leagues.emplace_back();
    for (const TTier& tier : config.Leagues.at(0).Tiers) {
      std::vector<int32_t>& scores = league.Tiers.emplace_back().Scores;
      for (const TLeaderboardRewardsRange& range : tier.RewardInfoMap) {
        const size_t last = std::min(size_t(range.FinalBound < 0 ? tier.UpperBound : range.FinalBound), all.size());
        scores.push_back(ScoreOf(all[last - 1]));
      }
    }
  }
}
static const Endpoint _bounds("/leaderboards/event/getRangeBoundScores", &GetBounds);

// Responds with the members who have points, the best first.
static void GetContributions(const TGetAllianceInternalLeaderboardViewRequest& request,
                             TGetLeaderboardViewResponse& response, ServerCall& call) {
  const TLeaderboardEventInfo& event = Find(call, request.LeaderboardInstanceId);
  std::vector<Record> members;
  for (const TAlliancePlayer& member : OwnAlliance(call).Facts.Players) {
    members.push_back(Player(member.Id, member.Name, member.Level, PointsOf(call, member.Id, event)));
  }
  const auto score = [](const Record& member) { return int32_t(member.PlayerInformation->Score); };
  std::erase_if(members, [&](const Record& member) { return score(member) == 0; });
  std::ranges::stable_sort(members, std::greater(), score);
  for (size_t i = 0; i < members.size(); ++i) {
    members[i].PlayerInformation->Position = int32_t(i);
    members[i].PlayerInformation->Tier = 1;
    if (members[i].PlayerInformation->PlayerId == call.Player().Id) response.CompetitorInformation = members[i];
  }
  response.LeaderboardView = std::move(members);
}
static const Endpoint _contributions("/leaderboards/event/getAllianceInternalLeaderboardView", &GetContributions);

// ---- Points and rewards

// Returns the players who get the reward of a milestone: in an event of alliances, all members except residents.
static std::vector<ServerPlayer*> Competitors(ServerCall& call, const TLeaderboardEventInfo& event) {
  if (!event.AllianceBased || !IsMember(call)) return {&call.Player()};
  std::vector<ServerPlayer*> members;
  for (const TAlliancePlayer& member : OwnAlliance(call).Facts.Players) {
    const auto player = call.World.Players.find(member.Id);
    if (player != call.World.Players.end() && !IsResident(player->second)) members.push_back(&player->second);
  }
  return members;
}

// Sends the rewards of the reached milestones by mail.
static void SendMilestones(ServerCall& call, const TLeaderboardEventInfo& event) {
  const int32_t score = ScoreOf(Own(call, event));
  for (const TLeaderboardEventConfig& config : call.World.Of<Events>().Offered.LeaderboardEventConfigs) {
    if (config.Id != event.EventId) continue;
    for (const TMilestone& milestone : config.Milestones) {
      if (milestone.MilestoneScore > score) continue;
      TInboxMessage letter;
      letter.Id = event.InstanceId + " " + std::to_string(milestone.MilestoneScore);
      letter.ReceiveDate = call.Time;
      letter.TitleLocKey = config.LocalizationKeyMap.at("TITLE");
      letter.BodyLocKey = "mail_milestone_body";
      for (ServerPlayer* player : Competitors(call, event)) SendReward(*player, letter, *milestone.MilestoneReward);
    }
  }
}

static void Add(ServerCall& call, const TLeaderboardEventInfo& event, int32_t points) {
  const int64_t time = call.Time - Opened(call);
  if (IsForMembersAlone(event) && !IsMember(call)) return;
  if (points <= 0 || time < event.StartDate || time >= event.ClaimDate) return;
  call.Player().Of<EventPoints>().ByEvent[event.InstanceId] += points;
  call.Changes.EventLeaderboardsDeltas[event.InstanceId].push_back(points);
  SendMilestones(call, event);
}

void AddEventPoints(ServerCall& call, int32_t points, const std::string& zaphEventId) {
  for (const TLeaderboardEventInfo& event : call.World.Of<Events>().Offered.LeaderboardEvents) {
    if (event.RelatedZaphAllianceEventId == zaphEventId) Add(call, event, points);
  }
}

void AddPointsOfReward(ServerCall& call, const std::string& rewardId) {
  const TGetLeaderboardsResponse& all = call.World.Of<Events>().Offered;
  for (const TLeaderboardEventInfo& event : all.LeaderboardEvents) {
    for (const TLeaderboardEventConfig& config : all.LeaderboardEventConfigs) {
      const auto points = config.RewardScoreMap.find(rewardId);
      if (config.Id == event.EventId && points != config.RewardScoreMap.end()) Add(call, event, points->second);
    }
  }
}

// Returns the reward for the player's position.
static TReward RewardOf(ServerCall& call, const TLeaderboardEventInfo& event) {
  Record own = Standing(call, event).first;
  const int32_t place = With(own, [](const auto& one) { return int32_t(one.Position); }) + 1;
  for (const TLeaderboardEventConfig& config : call.World.Of<Events>().Offered.LeaderboardEventConfigs) {
    if (config.Id != event.EventId) continue;
    for (const TTier& tier : config.Leagues.at(0).Tiers) {
      if (const TReward* reward = RewardAt(tier.RewardInfoMap, place)) return *reward;
    }
  }
  return {};
}

static void Claim(const TClaimLeaderboardRewardRequest& request, TClaimLeaderboardRewardResponse& response,
                  ServerCall& call) {
  const TLeaderboardEventInfo& event = Find(call, request.LeaderboardInstanceId);
  std::set<std::string>& claimed = call.Player().Of<EventPoints>().Claimed;
  const bool isOver = call.Time - Opened(call) >= event.ClaimDate;
  if (!isOver || ScoreOf(Own(call, event)) == 0 || !claimed.insert(event.InstanceId).second) {
    ServerCall::Refuse(TECustomErrorType::ERROR_EVENT_LEADERBOARD, event.InstanceId);
  }
  for (const TRewardDrop& drop : RewardOf(call, event).GuaranteedItems) Drop(call, drop.ItemId, drop.MinAmount);
  response.EventClaimedEndTimestamp = Opened(call) + event.EndDate;
}
static const Endpoint _claim("/leaderboards/event/claimLeaderboardReward", &Claim);

}  // namespace Quib::Samples
