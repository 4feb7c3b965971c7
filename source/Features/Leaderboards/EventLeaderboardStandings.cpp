// The standings of events, which the server sends page by page.

#include "engine/core/Time.h"
#include "protocol/endpoints/competition.h"
#include "protocol/event_leaderboards.h"
#include "source/Features/Leaderboards/EventLeaderboardServiceOnline.h"

namespace Quib {

using namespace Client;
using Competitors = EventLeaderboardServiceOnline::Competitors;

static constexpr CallRules _rules{.Group = EServiceErrorGroup::EventLeaderboard};

static bool IsSame(const EventLeaderboardCompetitor& one, const EventLeaderboardCompetitor& other) {
  if (one.IsAlliance != other.IsAlliance) return false;
  return one.IsAlliance ? one.AllianceInfo && other.AllianceInfo && one.AllianceInfo->Id == other.AllianceInfo->Id
                        : one.Id == other.Id;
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

void EventLeaderboardServiceOnline::AskForView(Id instanceId, int32_t start, int32_t size,
                                               Engine::Callback<void(const View&)> known, Done failed) {
  TGetLeaderboardViewRequest request;
  request.LeaderboardInstanceId = instanceId;
  request.League = 0;
  request.StartPoint = start;
  request.Size = size;
  Call<GetLeaderboardView>(request, _rules, std::move(known), std::move(failed));
}

void EventLeaderboardServiceOnline::GetTopThreeCompetitors(Id instanceId,
                                                           Engine::Callback<void(const Competitors&)> known) {
  auto take = [this, known, id = instanceId](const View& view) {
    if (const Info info = GetLeaderboardInfoFromCache(id)) {
      info->SetOutdated();
      info->Competitor = EventLeaderboardCompetitor(*view.CompetitorInformation);
    }
    known(Read(view));
  };
  AskForView(instanceId, 0, 3, Engine::Bind(this, take), [known] { known({}); });
}

// ---- A tier: first its top places, then the page around the player

int32_t EventLeaderboardServiceOnline::GetExpectedTopCompetitorsCountForTier(const EventLeaderboardTier& tier) {
  return tier.TierIndex == 0 ? 3 : std::clamp(tier.UpperBound - tier.LowerBound, 1, 2);
}

void EventLeaderboardServiceOnline::GetLeaderboardTierCompetitors(Id instanceId, int32_t tierIndex,
                                                                  bool isGettingPlayerTier, Standing known) {
  const Info info = GetLeaderboardInfoFromCache(instanceId);
  const auto* tier = info && info->Config ? info->Config->FindTier(tierIndex) : nullptr;
  if (!tier) return known({}, tierIndex);
  if (const Competitors* standing = info->FindStanding(tierIndex)) return known(*standing, tierIndex);
  auto take = [this, info, tierIndex, isGettingPlayerTier, known](const View& view) {
    TakeTop(info, tierIndex, isGettingPlayerTier, view, known);
  };
  AskForView(instanceId, tier->LowerBound, GetExpectedTopCompetitorsCountForTier(*tier), Engine::Bind(this, take),
             [known, tierIndex] { known({}, tierIndex); });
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

void EventLeaderboardServiceOnline::TakeTop(const Info& info, int32_t tierIndex, bool isGettingPlayerTier,
                                            const View& view, const Standing& known) {
  const EventLeaderboardTier& tier = *info->Config->FindTier(tierIndex);
  const EventLeaderboardCompetitor player(*view.CompetitorInformation);
  if (isGettingPlayerTier && player.Tier != tier.TierPriority && player.Tier - 1 != tierIndex) {
    info->Competitor = player;
    info->SetOutdated();
    return GetLeaderboardTierCompetitors(info->InstanceId, player.Tier - 1, true, known);
  }
  Competitors top = Read(view);
  std::ranges::stable_sort(top, {}, &EventLeaderboardCompetitor::Position);
  const int32_t count = int32_t(top.size()), expected = GetExpectedTopCompetitorsCountForTier(tier);
  const int32_t start = tier.LowerBound + expected, length = info->Config->ViewSize - 1;
  if (count < expected || tier.UpperBound - tier.LowerBound < count || length < 1) {
    info->TakeStanding(tierIndex, player, top);
    return known(top, tierIndex);
  }
  const int32_t pageStart = StartOfPage(tier, start, length, top, player);
  auto take = [info, tierIndex, top, known](const View& page) {
    Competitors standing = top;
    for (const EventLeaderboardCompetitor& competitor : Read(page)) standing.push_back(competitor);
    std::ranges::stable_sort(standing, {}, &EventLeaderboardCompetitor::Position);
    info->TakeStanding(tierIndex, EventLeaderboardCompetitor(*page.CompetitorInformation), standing);
    known(standing, tierIndex);
  };
  AskForView(info->InstanceId, pageStart, std::min(length, tier.UpperBound + 1 - pageStart), take,
             [known, tierIndex] { known({}, tierIndex); });
}

void EventLeaderboardServiceOnline::GetRangeBoundScores(Id instanceId, Done known) {
  const Info info = GetLeaderboardInfoFromCache(instanceId);
  if (!info) return;
  if (!info->RangeBoundScores.empty()) return known();
  TGetRangeBoundScoresRequest request;
  request.InstanceId = instanceId;
  request.League = 0;
  Call<Client::GetRangeBoundScores>(request, {}, [info, known](const TGetRangeBoundScoresResponse& answer) {
    info->RangeBoundScores.clear();
    if (!answer.Leagues.empty()) {
      for (const TTierMinScore& tier : answer.Leagues[0].Tiers) info->RangeBoundScores.push_back(tier.Scores);
    }
    known();
  });
}

// ---- Within an alliance

bool EventLeaderboardServiceOnline::GetAllianceIndividualContribution(const ContributionParams& asked,
                                                                      Contributions known, Done failed) {
  const std::string key = asked.AllianceId + "|" + asked.LeaderboardInstanceId;
  AllianceStanding& standing = _allianceStandings[key];
  if (!asked.Force && standing.UpToDateUntil > Engine::Time::Now()) {
    known(standing.Members, standing.Player);
    return false;
  }
  standing.Waiting.emplace_back(std::move(known), std::move(failed));
  if (standing.Waiting.size() > 1) return true;
  TGetAllianceInternalLeaderboardViewRequest request;
  request.LeaderboardInstanceId = asked.LeaderboardInstanceId;
  request.AllianceId = asked.AllianceId;
  request.StartPoint = asked.StartPointLeaderBoard;
  request.Size = asked.SizeLeaderboard;
  auto take = [this, key, id = asked.LeaderboardInstanceId](const View& view) {
    AllianceStanding& told = _allianceStandings[key];
    const Info info = GetLeaderboardInfoFromCache(id);
    told.Members = Read(view);
    told.Player.reset();
    if (view.CompetitorInformation.IsSet()) told.Player.emplace(*view.CompetitorInformation);
    told.UpToDateUntil = Engine::Time::Now() + (info && info->IsPlayerParticipating() ? 60 : 90);
    const auto [members, player] = std::pair(told.Members, told.Player);
    for (const auto& waiting : std::exchange(told.Waiting, {})) waiting.first(members, player);
  };
  auto fail = [this, key] {
    for (const auto& waiting : std::exchange(_allianceStandings[key].Waiting, {})) waiting.second();
  };
  Call<GetAllianceInternalLeaderboardView>(request, _rules, Engine::Bind(this, take), Engine::Bind(this, fail));
  return true;
}

}  // namespace Quib
