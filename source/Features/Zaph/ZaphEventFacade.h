#pragma once

#include <set>

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Zaph/ZaphEventServiceOnline.h"

namespace Quib {

namespace Battle {
struct IBattleAchievement;
}
class AllianceFacade;
class EventLeaderboardFacade;
class EventLeaderboardInfo;
class GameItemFacade;
class GlobalTimeFacade;
class ResourceSearchZaphAchievements;
class ResourceSearchZaphStages;
class TimedExecution;
enum class EZaphEventState : int32_t;

// The Zaph events of the player's alliance, as screens show them. Events and stages stay the same objects as long as an
// event runs.
class ZaphEventFacade : public Engine::Object {
 public:
  using Service = ZaphEventServiceOnline;
  using Id = Service::Id;
  using Ids = Service::Ids;
  using Done = Service::Done;
  using Drops = Service::Drops;
  using Event = Service::Event;
  using Events = std::vector<Event>;
  using Stages = Service::Stages;
  using Stage = std::shared_ptr<ZaphEventStageInfo>;

  ZaphEventFacade(Engine::Ref<ZaphEventServiceOnline> zaphEventService, Engine::Ref<GlobalTimeFacade> globalTimeFacade,
                  Engine::Ref<AllianceFacade> allianceFacade,
                  Engine::Ref<EventLeaderboardFacade> eventLeaderboardFacade,
                  Engine::Ref<GameItemFacade> gameItemFacade);
  ~ZaphEventFacade() override;

  // ---- Which there are

  Engine::Event<const Events&> OnZaphEventListUpdated;  // there is another one
  Engine::Event<const Event&> OnZaphEventStateUpdated;  // an event has begun, or ended
  // Called at once if they are known and the cache may answer, else with the next list that comes.
  void GetZaphEvents(Engine::Callback<void(const Events&)> found, bool ignoreCache);
  void ForceUpdateZaphEvents();
  const Events& GetCachedEvents() const { return _events; }  // also events that have ended
  Event GetEventById(Id eventId) const;                      // null: not known
  EZaphEventState GetState(const ZaphEventInfo& event) const;
  Event SelectActiveEventByPriority(const Events& events) const;  // that home shows; null: all have ended

  // ---- Their stages, the easiest first

  Engine::Event<const Event&> OnZaphStagesCacheUpdated, OnZaphStagesFailed;  // failed: they can't be had now
  Engine::Event<const Stage&> OnZaphStageStatusUpdated;  // the stage has been beaten, perhaps by more than before
  const Stages& GetCachedStages(const Event& event);     // none: the stages are on their way
  void GetZaphEventStages(const Event& event, bool forceRequest);
  static int64_t GetHighestScoreFromEvent(const ZaphEventInfo& event);
  int64_t GetHighestScoreFromEvent(const EventLeaderboardInfo& leaderboard) const;
  static bool IsHighestScoreStage(const ZaphEventStageInfo& stage);
  // Answered by what was told some minutes ago; with nothing after a failure.
  using Scores = std::vector<ZaphStageMemberScore>;
  void GetMembersScores(const Event& event, const Stage& stage, Engine::Callback<void(const Scores&)> found);
  void GetTrendingToons(const Event& event, Engine::Callback<void(const Service::ToonsByStage&)> found);

  // ---- Achievements

  Engine::Event<Id> OnAchievementClaimed, OnZaphBattleAchievementsStatusUpdated,  // of that event
      OnZaphBattleAchievementsStatusFailed;                                       // it stays outdated
  void TryRefreshBattleAchievementStatus(const Event& event);                     // if the status is outdated
  void TryRefreshAllEventsAchievementsStatus();
  void ClaimBattleAchievement(const Event& event, Id achievementId, Engine::Callback<void(const Drops&)> claimed,
                              Done failed);
  Stages GetSortedAchievementStagesRewardsForEvent(const Event& event, const Battle::IBattleAchievement& achievement);
  static std::string GetFormattedAchievementDescription(const Battle::IBattleAchievement& achievement);
  bool ShouldRedirectToAchievementsTab() { return std::exchange(_redirectsToAchievements, false); }  // once

  // The stage was won. What it brought the player shows at once; the server has counted it.
  void TakeVictory(const Event& event, const Stage& stage, const Ids& completedAchievements, int64_t score);

  // ---- Screens

  void OpenZaphHub();
  void OpenZaphEvent(const Event& event);  // or the hub, if it hasn't begun
  void OpenZaphEvent(Id eventId);
  void OpenZaphEventOnAchievement(const Event& event);
  bool CheckIfPlayerIsInAlliance() const;  // tells him if he isn't
  void OpenRelatedLeaderboardPopup(const ZaphEventInfo& event) const;
  void OpenRelatedLeaderboardPopup(const std::shared_ptr<EventLeaderboardInfo>& leaderboard) const;
  bool ShouldShowEventAnimation(Id eventId) { return _animatedEvents.insert(eventId).second; }  // once for each event

  // Where an item is to be had.
  Engine::Owned<Quib::ResourceSearchZaphStages> ResourceSearchZaphStages;
  Engine::Owned<Quib::ResourceSearchZaphAchievements> ResourceSearchZaphAchievements;

 private:
  template <class T>
  struct Told {
    T Value;
    double Until = 0;  // game time
  };

  void Update(const Events& events);
  void UpdateStanding(const ZaphEventInfo& event);
  void CheckClaimableLeaderboards() const;

  Engine::Ref<ZaphEventServiceOnline> _zaphEventService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<EventLeaderboardFacade> _eventLeaderboardFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  std::shared_ptr<TimedExecution> _nextUpdate;
  Events _events;
  bool _areEventsKnown = false;
  std::vector<Engine::Callback<void(const Events&)>> _waiting;                 // for the list
  PendingCalls _listCall, _stageCalls, _achievementCalls;                      // by event
  std::map<std::pair<std::string, std::string>, Told<Scores>> _membersScores;  // by event and stage
  std::map<std::string, Told<Service::ToonsByStage>> _trendingToons;           // by event
  std::set<std::string> _animatedEvents;
  bool _redirectsToAchievements = false;  // the next event's screen opens there
};

}  // namespace Quib
