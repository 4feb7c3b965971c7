#pragma once

#include "source/Features/Leaderboards/EventLeaderboardServiceOnline.h"

namespace Quib {

class AllianceFacade;
class GlobalTimeFacade;
class LeaderboardFacade;
class LeaderboardLeaguePalleteLoader;
class TimedExecution;
enum class EAllianceChangeType : int32_t;
enum class PlayerFeatureType : int32_t;
struct LeaderboardLeagueAssets;

// What the screen of a finished event shows: the first three, and the player if not among them.
struct EventLeaderboardClaimRewardsContext {
  std::shared_ptr<EventLeaderboardInfo> EventInfo;
  EventLeaderboardInfo::Competitors Finalists;
};

// The standings of events, and the leaderboards with leagues that are listed among them.
class EventLeaderboardFacade : public Engine::Object {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Info = std::shared_ptr<EventLeaderboardInfo>;
  using Leaderboards = std::vector<Info>;
  using Competitors = EventLeaderboardInfo::Competitors;
  using Service = EventLeaderboardServiceOnline;

  EventLeaderboardFacade(Engine::Ref<Service> eventLeaderboardService, Engine::Ref<AllianceFacade> allianceFacade,
                         Engine::Ref<LeaderboardFacade> leaderboardFacade,
                         Engine::Ref<GlobalTimeFacade> globalTimeFacade);
  ~EventLeaderboardFacade() override;

  // ---- The list of leaderboards

  Engine::Event<>& OnEventListHasChanged() { return _eventLeaderboardService->OnEventListHasChanged; }
  Info GetEventLeaderboardInfo(Id instanceId) const;  // null if unknown
  // Replaces the list's content, in the order in which it is shown. Returns how many leaderboards with leagues come
  // first.
  virtual int32_t GetEventLeaderboards(Leaderboards& leaderboards, bool includeCompetitiveLeaderboards,
                                       bool includeZaphRelatedLeaderboard) const;
  void ForceUpdateLeaderboards();
  // Returns whether the fight against the bosses has ended. The feature that knows these events sets it.
  Engine::Callback<bool(Id zaphEventId)> IsBossEventOver;
  Info GetCompetitiveLeaderboard(Id leaderboardId) const;  // null: the leaderboard isn't open to the player
  void GoToCompetitiveLeaderboard(PlayerFeatureType feature) const;

  // ---- Standings

  Engine::Event<const Competitors&> OnCompetitorsUpdated;
  Engine::Event<> OnRangeBoundScoresUpdated;
  // Each event has one pending request at a time. Of the requests that are made meanwhile, only the last one with a
  // callback is sent.
  void GetLeaderboardTierCompetitors(
      Id instanceId, int32_t tierIndex, bool isGettingPlayerTier,
      Engine::Callback<void(Id instanceId, int32_t tierIndex, const Competitors&)> callback);
  void GetTopThreeCompetitors(Id instanceId, Engine::Callback<void(const Competitors&)> callback);
  bool GetAllianceIndividualContribution(const Service::ContributionParams& params, Service::Contributions callback,
                                         Done failed);
  void CheckUpdateRangeBoundScores(Id instanceId);
  static float GetPlayerMilestoneProgression(int32_t playerScore, int32_t milestoneScore);  // 0 to 1
  static std::string GetMilestoneTitle(const EventLeaderboardInfo& info);                   // the next to reach
  static std::string GetFormattedRankRange(const EventLeaderboardRewardRange& range);       // "1", "4-10", "51+"

  static void LoadEventLeaderboardLeagueAssets(
      LeaderboardLeaguePalleteLoader& loader, const std::string& assetPath,
      Engine::Callback<void(const LeaderboardLeagueAssets&, const std::string& leagueAssetId)> loaded);

  // ---- The end of an event

  Engine::Event<> OnAfterEventClaimed;
  void StartClaim(const Info& info);  // shows the winners; their screen claims the rewards
  void ClaimRewards(Id instanceId, Engine::Callback<void(const Service::Drops&)> claimed);

 protected:
  EventLeaderboardFacade();

 private:
  void MakeCompetitiveLeaderboards();
  void HandleAlliance(EAllianceChangeType change);

  Engine::Ref<Service> _eventLeaderboardService;
  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<LeaderboardFacade> _leaderboardFacade;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::OrderedMap<std::string, Info> _competitiveLeaderboards;  // by leaderboard, as the server lists them
  std::shared_ptr<TimedExecution> _nextUpdate;
  PendingCalls _tierCalls;
  std::map<std::string, Done> _nextTierCalls;  // the request to send after the pending one, by event
};

}  // namespace Quib
