#include "source/Features/Leaderboards/EventLeaderboardInfo.h"

#include "engine/core/Time.h"
#include "protocol/event_leaderboard_config.h"
#include "source/Common/Util/TimeDiffHelper.h"

namespace Quib {

using enum EEventLeaderboardState;

EventLeaderboardInfo::EventLeaderboardInfo(const Client::TLeaderboardEventInfo& record)
    : InstanceId(record.InstanceId),
      EventId(record.EventId),
      Priority(record.Priority),
      IsAllianceEvent(record.AllianceBased),
      Claimed(record.Claimed),
      StartDate(record.StartDate),
      ClaimDate(record.ClaimDate),
      EndDate(record.EndDate),
      RemovalAfterClaimDate(record.EventClaimedEndTimestamp),
      RelatedZaphAllianceEventId(record.RelatedZaphAllianceEventId),
      Competitor(*record.CompetitorInformation) {}

// ---- Its state

void EventLeaderboardInfo::Enter(EEventLeaderboardState state) {
  const auto isAfterEnd = [](EEventLeaderboardState other) { return other == Claim || other == DidNotParticipate; };
  if (state != State && state != EEventLeaderboardState::Claimed && !(isAfterEnd(state) && isAfterEnd(State))) {
    SetOutdated();
  }
  State = state;
}

float EventLeaderboardInfo::GetRemainingTimeAndRefreshState(int64_t serverTime) {
  if (IsCompetitive()) return 0;
  const auto until = [serverTime](int64_t date) { return TimeDiffHelper::GetDifferenceInSeconds(date, serverTime); };
  if (until(StartDate) > 0) return Enter(Preview), until(StartDate);
  if (until(ClaimDate) > 0) return Enter(Started), until(ClaimDate);
  if (until(EndDate) == 0) return Enter(Ended), 0.0f;
  if (Claimed) {
    State = until(RemovalAfterClaimDate) > 0 ? EEventLeaderboardState::Claimed : Ended;
    return until(RemovalAfterClaimDate);
  }
  Enter(IsPlayerParticipating() ? Claim : DidNotParticipate);
  return until(EndDate);
}

// ---- Points

const EventLeaderboardMilestone* EventLeaderboardInfo::NextMilestone() const {
  return Config ? Config->GetCurrentMilestone(Competitor.Score) : nullptr;
}

bool EventLeaderboardInfo::AddCompetitorScore(int32_t points) {
  const auto* before = NextMilestone();
  Competitor.Score += points;
  MoveUp();
  return NextMilestone() != before;
}

void EventLeaderboardInfo::MoveUp() {
  if (!IsPlayerParticipating() || Competitor.Position == EventLeaderboardCompetitor::NoPosition) return SetOutdated();
  if (!FindStanding(Competitor.Tier - 1)) return;
  Competitors& standing = _standings[Competitor.Tier - 1];
  auto own = std::ranges::find(standing, Competitor.Position, &EventLeaderboardCompetitor::Position);
  if (own == standing.end()) {
    _standings.erase(Competitor.Tier - 1);
    return;
  }
  for (; own != standing.begin() && std::prev(own)->Score < Competitor.Score; --own) {
    const auto passed = std::prev(own);
    Competitor.Position = passed->Position++;
    std::iter_swap(passed, own);
  }
  *own = Competitor;
  own->IsCurrentPlayer = true;
}

// ---- The other competitors

void EventLeaderboardInfo::SetOutdated() {
  _upToDateUntil = 0;
  RangeBoundScores.clear();
}

const EventLeaderboardInfo::Competitors* EventLeaderboardInfo::FindStanding(int32_t tierIndex) {
  if (_upToDateUntil <= Engine::Time::Now()) _standings.clear();
  const auto standing = _standings.find(tierIndex);
  return standing == _standings.end() ? nullptr : &standing->second;
}

void EventLeaderboardInfo::ApplyStanding(int32_t tierIndex, const EventLeaderboardCompetitor& player,
                                         Competitors competitors) {
  const double now = Engine::Time::Now();
  if (player.Tier != Competitor.Tier) SetOutdated();
  Competitor = player;
  if (_upToDateUntil <= now) {
    _standings.clear();
    _upToDateUntil = now + (IsPlayerParticipating() ? 60 : 90);
  }
  _standings[tierIndex] = std::move(competitors);
}

int32_t EventLeaderboardInfo::GetRangeBoundScore(int32_t tierIndex, int32_t rewardRangeIndex) const {
  if (size_t(tierIndex) >= RangeBoundScores.size()) return 0;
  const std::vector<int32_t>& scores = RangeBoundScores[size_t(tierIndex)];
  return size_t(rewardRangeIndex) < scores.size() ? scores[size_t(rewardRangeIndex)] : 0;
}

}  // namespace Quib
