// The standings of events, which the server sends page by page.

#include "engine/core/Time.h"
#include "protocol/endpoints/competition.h"
#include "protocol/event_leaderboards.h"
#include "source/Features/Leaderboards/EventLeaderboardServiceOnline.h"

namespace Quib {

using namespace Client;
using Competitors = EventLeaderboardServiceOnline::Competitors;

static constexpr CallRules _rules{.Group = EServiceErrorGroup::EventLeaderboard};

static bool IsSame(const EventLeaderboardCompetitor& competitor, const EventLeaderboardCompetitor& other) {
  if (competitor.IsAlliance != other.IsAlliance) return false;
  return competitor.IsAlliance
             ? competitor.AllianceInfo && other.AllianceInfo && competitor.AllianceInfo->Id == other.AllianceInfo->Id
             : competitor.Id == other.Id;
}

static Competitors Read(const TGetLeaderboardViewResponse& view) {
  const EventLeaderboardCompetitor player(*view.CompetitorInformation);
  Competitors competitors;
  for (const TLeaderboardEventCompetitorInformation& record : view.LeaderboardView) {
    EventLeaderboardCompetitor& competitor = competitors.emplace_back(record);
    competitor.IsCurrentPlayer = IsSame(competitor, player);
  }
  return competitors;
}

void EventLeaderboardServiceOnline::RequestView(Id instanceId, int32_t start, int32_t size,
                                                Engine::Callback<void(const View&)> callback, Done failed) {
  TGetLeaderboardViewRequest request;
  request.LeaderboardInstanceId = instanceId;
  request.League = 0;
  request.StartPoint = start;
  request.Size = size;
  Call<GetLeaderboardView>(request, _rules, std::move(callback), std::move(failed));
}

void EventLeaderboardServiceOnline::GetTopThreeCompetitors(Id instanceId,
                                                           Engine::Callback<void(const Competitors&)> callback) {
  auto handleView = [this, callback, id = instanceId](const View& view) {
    if (const Info info = GetLeaderboardInfoFromCache(id)) {
      info->SetOutdated();
      info->Competitor = EventLeaderboardCompetitor(*view.CompetitorInformation);
    }
    callback(Read(view));
  };
  RequestView(instanceId, 0, 3, Engine::Bind(this, handleView), [callback] { callback({}); });
}

// ---- A tier: first its top places, then the page around the player

int32_t EventLeaderboardServiceOnline::GetExpectedTopCompetitorsCountForTier(const EventLeaderboardTier& tier) {
  return tier.TierIndex == 0 ? 3 : std::clamp(tier.UpperBound - tier.LowerBound, 1, 2);
}

void EventLeaderboardServiceOnline::GetLeaderboardTierCompetitors(Id instanceId, int32_t tierIndex,
                                                                  bool isGettingPlayerTier, Standing callback) {
  const Info info = GetLeaderboardInfoFromCache(instanceId);
  const auto* tier = info && info->Config ? info->Config->FindTier(tierIndex) : nullptr;
  if (!tier) return callback({}, tierIndex);
  if (const Competitors* standing = info->FindStanding(tierIndex)) return callback(*standing, tierIndex);
  auto handleView = [this, info, tierIndex, isGettingPlayerTier, callback](const View& view) {
    ApplyTop(info, tierIndex, isGettingPlayerTier, view, callback);
  };
  RequestView(instanceId, tier->LowerBound, GetExpectedTopCompetitorsCountForTier(*tier),
              Engine::Bind(this, handleView), [callback, tierIndex] { callback({}, tierIndex); });
}

// Where the page around the player begins, or if the player is in another tier, the page at the end nearest to the
// player. `start` is the first position behind the top places.
static int32_t StartOfPage(const EventLeaderboardTier& tier, int32_t start, int32_t length, const Competitors& top,
                           const EventLeaderboardCompetitor& player) {
  const bool isAbove = player.Tier < tier.TierPriority;
  const bool isInside = player.Tier == tier.TierPriority && player.Score >= 1;
  const bool isOnTop =
      isInside && std::ranges::find(top, player.Position, &EventLeaderboardCompetitor::Position) != top.end();
  const int32_t last = std::max(start, tier.UpperBound + 1 - length);
  if (isAbove || isOnTop) return start;
  return isInside ? std::clamp(player.Position - (length + 1) / 2, start, last) : last;
}

void EventLeaderboardServiceOnline::ApplyTop(const Info& info, int32_t tierIndex, bool isGettingPlayerTier,
                                             const View& view, const Standing& callback) {
  const EventLeaderboardTier& tier = *info->Config->FindTier(tierIndex);
  const EventLeaderboardCompetitor player(*view.CompetitorInformation);
  if (isGettingPlayerTier && player.Tier != tier.TierPriority && player.Tier - 1 != tierIndex) {
    info->Competitor = player;
    info->SetOutdated();
    return GetLeaderboardTierCompetitors(info->InstanceId, player.Tier - 1, true, callback);
  }
  Competitors top = Read(view);
  std::ranges::stable_sort(top, {}, &EventLeaderboardCompetitor::Position);
  const int32_t count = int32_t(top.size()), expected = GetExpectedTopCompetitorsCountForTier(tier);
  const int32_t start = tier.LowerBound + expected, length = info->Config->ViewSize - 1;
  if (count < expected || tier.UpperBound - tier.LowerBound < count || length < 1) {
    info->ApplyStanding(tierIndex, player, top);
    return callback(top, tierIndex);
  }
  const int32_t pageStart = StartOfPage(tier, start, length, top, player);
  auto addPage = [info, tierIndex, top, callback](const View& page) {
    Competitors standing = top;
    for (const EventLeaderboardCompetitor& competitor : Read(page)) standing.push_back(competitor);
    std::ranges::stable_sort(standing, {}, &EventLeaderboardCompetitor::Position);
    info->ApplyStanding(tierIndex, EventLeaderboardCompetitor(*page.CompetitorInformation), standing);
    callback(standing, tierIndex);
  };
  RequestView(info->InstanceId, pageStart, std::min(length, tier.UpperBound + 1 - pageStart), addPage,
              [callback, tierIndex] { callback({}, tierIndex); });
}

void EventLeaderboardServiceOnline::GetRangeBoundScores(Id instanceId, Done callback) {
  const Info info = GetLeaderboardInfoFromCache(instanceId);
  if (!info) return;
  if (!info->RangeBoundScores.empty()) return callback();
  TGetRangeBoundScoresRequest request;
  request.InstanceId = instanceId;
  request.League = 0;
  Call<Client::GetRangeBoundScores>(request, {}, [info, callback](const TGetRangeBoundScoresResponse& response) {
    info->RangeBoundScores.clear();
    if (!response.Leagues.empty()) {
      for (const TTierMinScore& tier : response.Leagues[0].Tiers) info->RangeBoundScores.push_back(tier.Scores);
    }
    callback();
  });
}

// ---- Within an alliance

bool EventLeaderboardServiceOnline::GetAllianceIndividualContribution(const ContributionParams& params,
                                                                      Contributions callback, Done failed) {
  const std::string key = params.AllianceId + "|" + params.LeaderboardInstanceId;
  AllianceStanding& standing = _allianceStandings[key];
  if (!params.Force && standing.UpToDateUntil > Engine::Time::Now()) {
    callback(standing.Members, standing.Player);
    return false;
  }
  standing.Waiting.emplace_back(std::move(callback), std::move(failed));
  if (standing.Waiting.size() > 1) return true;
  TGetAllianceInternalLeaderboardViewRequest request;
  request.LeaderboardInstanceId = params.LeaderboardInstanceId;
  request.AllianceId = params.AllianceId;
  request.StartPoint = params.StartPointLeaderBoard;
  request.Size = params.SizeLeaderboard;
  auto handleView = [this, key, id = params.LeaderboardInstanceId](const View& view) {
    AllianceStanding& cached = _allianceStandings[key];
    const Info info = GetLeaderboardInfoFromCache(id);
    cached.Members = Read(view);
    cached.Player.reset();
    if (view.CompetitorInformation.IsSet()) cached.Player.emplace(*view.CompetitorInformation);
    cached.UpToDateUntil = Engine::Time::Now() + (info && info->IsPlayerParticipating() ? 60 : 90);
    const auto [members, player] = std::pair(cached.Members, cached.Player);
    for (const auto& waiting : std::exchange(cached.Waiting, {})) waiting.first(members, player);
  };
  auto handleFailure = [this, key] {
    for (const auto& waiting : std::exchange(_allianceStandings[key].Waiting, {})) waiting.second();
  };
  Call<GetAllianceInternalLeaderboardView>(request, _rules, Engine::Bind(this, handleView),
                                           Engine::Bind(this, handleFailure));
  return true;
}

}  // namespace Quib
