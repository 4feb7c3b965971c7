#pragma once

#include "engine/core/Object.h"
#include "engine/core/Type.h"
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"

namespace Quib {

namespace Client {
struct TLeaderboardEventInfo;
}

ENUM(EEventLeaderboardState, Preview = 0, Started = 1, Claim = 2, DidNotParticipate = 3, Claimed = 4, Ended = 5);

// One run of an event, as the player stands in it; or a leaderboard with leagues, listed among them. Dates are the
// server's, in milliseconds.
class EventLeaderboardInfo : public Engine::Object {
 public:
  using Competitors = std::vector<EventLeaderboardCompetitor>;

  std::string InstanceId, EventId;
  int32_t Priority = 0;  // lower first
  bool IsAllianceEvent = false, Claimed = false;
  int64_t StartDate = 0, ClaimDate = 0, EndDate = 0;
  int64_t RemovalAfterClaimDate = 0;       // the event stays listed until then
  bool BadgeActive = true;                 // the player hasn't looked at it yet
  std::string RelatedZaphAllianceEventId;  // "": it stands alone
  std::string CompetitiveLeaderboardId;    // "": it is an event
  EEventLeaderboardState State = EEventLeaderboardState::Ended;
  std::shared_ptr<EventLeaderboardConfig> Config;  // none: not there yet

  EventLeaderboardInfo() = default;
  explicit EventLeaderboardInfo(const Client::TLeaderboardEventInfo& record);

  bool IsCompetitive() const { return !CompetitiveLeaderboardId.empty(); }
  bool IsZaphRelated() const { return !RelatedZaphAllianceEventId.empty(); }
  float GetRemainingTimeAndRefreshState(int64_t serverTime);  // seconds of the state in which it is now

  // ---- The player, or his alliance

  EventLeaderboardCompetitor Competitor;
  bool IsPlayerParticipating() const { return Competitor.Score > 0; }
  bool AddCompetitorScore(int32_t points);  // whether that was a milestone. He passes whoever has less now

  // ---- What the server has told of others. It holds for a minute or so

  const Competitors* FindStanding(int32_t tierIndex);  // by position; none: ask
  void TakeStanding(int32_t tierIndex, const EventLeaderboardCompetitor& player, Competitors competitors);
  std::vector<std::vector<int32_t>> RangeBoundScores;  // the lowest score of each reward, by tier; none: ask
  int32_t GetRangeBoundScore(int32_t tierIndex, int32_t rewardRangeIndex) const;  // 0: unknown
  void SetOutdated();

 private:
  void Enter(EEventLeaderboardState state);
  void MoveUp();

  std::map<int32_t, Competitors> _standings;  // by tier index
  double _upToDateUntil = 0;                  // game time
};

}  // namespace Quib
