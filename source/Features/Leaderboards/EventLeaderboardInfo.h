#pragma once

#include "engine/core/Object.h"
#include "engine/core/Type.h"
#include "source/Features/Leaderboards/EventLeaderboardConfig.h"

namespace Quib {

namespace Client {
struct TLeaderboardEventInfo;
}

ENUM(EEventLeaderboardState, Preview = 0, Started = 1, Claim = 2, DidNotParticipate = 3, Claimed = 4, Ended = 5);

// One run of an event, with the player's place in it; or a leaderboard with leagues, which is listed among the events.
// Dates are the server's, in milliseconds.
class EventLeaderboardInfo : public Engine::Object {
 public:
  using Competitors = std::vector<EventLeaderboardCompetitor>;

  std::string InstanceId, EventId;
  int32_t Priority = 0;  // lower first
  bool IsAllianceEvent = false, Claimed = false;
  int64_t StartDate = 0, ClaimDate = 0, EndDate = 0;
  int64_t RemovalAfterClaimDate = 0;       // the event stays listed until then
  bool BadgeActive = true;                 // the player hasn't looked at it yet, or has a reward to claim
  std::string RelatedZaphAllianceEventId;  // "": the event has nothing to do with bosses
  std::string CompetitiveLeaderboardId;    // "": this is an event, without leagues
  EEventLeaderboardState State = EEventLeaderboardState::Ended;
  std::shared_ptr<EventLeaderboardConfig> Config;  // null if not loaded yet

  EventLeaderboardInfo() = default;
  explicit EventLeaderboardInfo(const Client::TLeaderboardEventInfo& record);

  bool IsCompetitive() const { return !CompetitiveLeaderboardId.empty(); }
  bool IsZaphRelated() const { return !RelatedZaphAllianceEventId.empty(); }
  float GetRemainingTimeAndRefreshState(int64_t serverTime);  // seconds until the current state ends

  // ---- The player, or in an alliance event the player's alliance

  EventLeaderboardCompetitor Competitor;
  bool IsPlayerParticipating() const { return Competitor.Score > 0; }
  const EventLeaderboardMilestone* NextMilestone() const;  // the next to reach; null: none
  // Adds the points. If the tier's standing is known, also moves the competitor past those who now have less. Returns
  // whether a milestone has been reached.
  bool AddCompetitorScore(int32_t points);

  // ---- The other competitors, as the server has sent them. They are dropped after about a minute

  const Competitors* FindStanding(int32_t tierIndex);  // by position; null: they have to be requested
  void ApplyStanding(int32_t tierIndex, const EventLeaderboardCompetitor& player, Competitors competitors);
  // The lowest score for each reward, by tier; empty: they have to be requested.
  std::vector<std::vector<int32_t>> RangeBoundScores;
  int32_t GetRangeBoundScore(int32_t tierIndex, int32_t rewardRangeIndex) const;  // 0 if unknown
  void SetOutdated();

 private:
  void Enter(EEventLeaderboardState state);
  void MoveUp();

  std::map<int32_t, Competitors> _standings;  // by tier index
  double _upToDateUntil = 0;                  // game time
};

}  // namespace Quib
