// The standings of events. Each player runs against sixty others, who never move.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"
#include "protocol/envelope.h"
#include "protocol/event_leaderboard_config.h"

namespace Quib::Samples {

using namespace Client;
using Record = TLeaderboardEventCompetitorInformation;

struct Events {  // their dates count from when somebody first asked
  TGetLeaderboardsResponse Told = Authored<TGetLeaderboardsResponse>("events");
  int64_t Opened = 0;
};
struct EventPoints {  // of a player
  std::map<std::string, int32_t> ByEvent;
  std::set<std::string> Claimed;
};

static int64_t Opened(Visit& visit) {
  int64_t& opened = visit.World.Of<Events>().Opened;
  if (opened == 0) opened = visit.Time;
  return opened;
}
static const TLeaderboardEventInfo& Find(Visit& visit, const std::string& instanceId) {
  for (const TLeaderboardEventInfo& event : visit.World.Of<Events>().Told.LeaderboardEvents) {
    if (event.InstanceId == instanceId) return event;
  }
  Visit::Refuse(TECustomErrorType::ERROR_EVENT_LEADERBOARD, instanceId);
}

// ---- Who stands where

static int32_t TierAt(Visit& visit, const TLeaderboardEventInfo& event, int32_t position) {
  for (const TLeaderboardEventConfig& config : visit.World.Of<Events>().Told.LeaderboardEventConfigs) {
    if (config.Id != event.EventId) continue;
    for (const TTier& tier : config.Leagues.at(0).Tiers) {
      if (position < tier.UpperBound) return tier.TierPriority;
    }
  }
  return 1;
}

// The player's own one, and all who have points.
static std::pair<Record, std::vector<Record>> Standing(Visit& visit, const TLeaderboardEventInfo& event) {
  const EventPoints& points = visit.Player().Of<EventPoints>();
  const auto found = points.ByEvent.find(event.InstanceId);
  Record own;
  TLeaderboardEventPlayerInformation& player = *own.PlayerInformation;
  player.PlayerId = visit.Player().Id;
  player.PlayerName = visit.Player().Name;
  player.PlayerLevel = visit.Player().Level;
  player.Score = found == points.ByEvent.end() ? 0 : found->second;
  player.Claimed = points.Claimed.contains(event.InstanceId);
  std::vector<Record> all;
  auto add = [&](Record& record) {
    record.PlayerInformation->Position = int32_t(all.size());
    record.PlayerInformation->Tier = TierAt(visit, event, int32_t(all.size()));
    all.push_back(record);
  };
  bool isPlaced = player.Score == 0;
  for (int32_t i = 60; i > 0; --i) {
    if (!isPlaced && player.Score > 10 * i) add(own), isPlaced = true;
    Record other;
    other.PlayerInformation->PlayerId = "runner_" + std::to_string(i);
    other.PlayerInformation->PlayerName = "Runner " + std::to_string(i);
    other.PlayerInformation->PlayerLevel = 1 + i / 10;
    other.PlayerInformation->Score = 10 * i;
    add(other);
  }
  if (!isPlaced) add(own);
  return {own, all};
}

static void TellView(const TGetLeaderboardViewRequest& asked, TGetLeaderboardViewResponse& told, Visit& visit) {
  const auto [own, all] = Standing(visit, Find(visit, asked.LeaderboardInstanceId));
  told.CompetitorInformation = own;
  const int64_t count = int64_t(all.size()), start = std::clamp<int64_t>(asked.StartPoint, 0, count);
  const int64_t end = std::clamp<int64_t>(int64_t(asked.StartPoint) + asked.Size, start, count);
  told.LeaderboardView = std::vector<Record>(all.begin() + start, all.begin() + end);
}
static const Answer _view("/leaderboards/event/getLeaderboardView", &TellView);

static void TellEvents(const TGetLeaderboardsRequest& asked, TGetLeaderboardsResponse& told, Visit& visit) {
  told = visit.World.Of<Events>().Told;
  for (TLeaderboardEventInfo& event : told.LeaderboardEvents) {
    event.CompetitorInformation = Standing(visit, event).first;
    event.Claimed = event.CompetitorInformation->PlayerInformation->Claimed;
    for (auto* date : {&event.StartDate, &event.ClaimDate, &event.EndDate}) *date = *date + Opened(visit);
    event.EventClaimedEndTimestamp = event.EndDate;
  }
  if (!asked.RetrieveConfigs) told.LeaderboardEventConfigs = Field<std::vector<TLeaderboardEventConfig>>();
}
static const Answer _events("/leaderboards/event/getLeaderboards", &TellEvents);

static void TellBounds(const TGetRangeBoundScoresRequest& asked, TGetRangeBoundScoresResponse& told, Visit& visit) {
  const TLeaderboardEventInfo& event = Find(visit, asked.InstanceId);
  const auto all = Standing(visit, event).second;
  for (const TLeaderboardEventConfig& config : visit.World.Of<Events>().Told.LeaderboardEventConfigs) {
    if (config.Id != event.EventId) continue;
    TLeagueMinScore& league = told.Leagues.emplace_back();
    for (const TTier& tier : config.Leagues.at(0).Tiers) {
      std::vector<int32_t>& scores = league.Tiers.emplace_back().Scores;
      for (const TLeaderboardRewardsRange& range : tier.RewardInfoMap) {
        const size_t last = std::min(size_t(range.FinalBound < 0 ? tier.UpperBound : range.FinalBound), all.size());
        scores.push_back(all[last - 1].PlayerInformation->Score);
      }
    }
  }
}
static const Answer _bounds("/leaderboards/event/getRangeBoundScores", &TellBounds);

// All members have done the same.
static void TellContributions(const TGetAllianceInternalLeaderboardViewRequest& asked,
                              TGetLeaderboardViewResponse& told, Visit& visit) {
  Find(visit, asked.LeaderboardInstanceId);
  for (const TAlliancePlayer& member : AllianceOf(visit).Facts.Players) {
    Record& record = told.LeaderboardView.emplace_back();
    record.PlayerInformation->PlayerId = member.Id;
    record.PlayerInformation->PlayerName = member.Name;
    record.PlayerInformation->Score = 10;
    record.PlayerInformation->Tier = 1;
    record.PlayerInformation->Position = int32_t(told.LeaderboardView.size()) - 1;
    if (member.Id == visit.Player().Id) told.CompetitorInformation = record;
  }
}
static const Answer _contributions("/leaderboards/event/getAllianceInternalLeaderboardView", &TellContributions);

// ---- Points and rewards

void AddEventPoints(Visit& visit, int32_t points, const std::string& zaphEventId) {
  for (const TLeaderboardEventInfo& event : visit.World.Of<Events>().Told.LeaderboardEvents) {
    const int64_t time = visit.Time - Opened(visit);
    if (event.RelatedZaphAllianceEventId != zaphEventId) continue;
    if (points <= 0 || time < event.StartDate || time >= event.ClaimDate) continue;
    visit.Player().Of<EventPoints>().ByEvent[event.InstanceId] += points;
    visit.Changes.EventLeaderboardsDeltas[event.InstanceId] = {points};
  }
}

static void Claim(const TClaimLeaderboardRewardRequest& asked, TClaimLeaderboardRewardResponse& told, Visit& visit) {
  const TLeaderboardEventInfo& event = Find(visit, asked.LeaderboardInstanceId);
  EventPoints& points = visit.Player().Of<EventPoints>();
  const bool isOver = visit.Time - Opened(visit) >= event.ClaimDate;
  if (!isOver || !points.ByEvent.contains(event.InstanceId) || !points.Claimed.insert(event.InstanceId).second) {
    Visit::Refuse(TECustomErrorType::ERROR_EVENT_LEADERBOARD, event.InstanceId);
  }
  Drop(visit, "gold", 300);
  told.EventClaimedEndTimestamp = Opened(visit) + event.EndDate;
}
static const Answer _claim("/leaderboards/event/claimLeaderboardReward", &Claim);

}  // namespace Quib::Samples
