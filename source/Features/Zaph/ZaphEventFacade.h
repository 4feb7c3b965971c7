#pragma once

#include <set>

#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Zaph/ZaphEventServiceOnline.h"
#include "source/Game/Services/ServerAlarm.h"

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

// The Zaph events of the player's alliance, for screens. An event stays the same object while it runs, but its stages
// are replaced when they are loaded again.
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

  // ---- The events

  Engine::Event<const Events&> OnZaphEventListUpdated;  // there is a new event, or the end of one has changed
  Engine::Event<const Event&> OnZaphEventStateUpdated;  // an event has begun, or ended
  // `found` is called at once if the events are known and the cache may be used, otherwise when the next list arrives.
  void GetZaphEvents(Engine::Callback<void(const Events&)> found, bool ignoreCache);
  void ForceUpdateZaphEvents();
  const Events& GetCachedEvents() const { return _events; }  // contains events that have ended, too
  Event GetEventById(Id eventId) const;                      // null if unknown
  EZaphEventState GetState(const ZaphEventInfo& event) const;
  // Returns the most important one, which the home screen shows; null if all have ended.
  Event SelectActiveEventByPriority(const Events& events) const;

  // ---- The stages of an event, the easiest first

  // OnZaphStagesFailed: they couldn't be loaded.
  Engine::Event<const Event&> OnZaphStagesCacheUpdated, OnZaphStagesFailed;
  Engine::Event<const Stage&> OnZaphStageStatusUpdated;  // the stage was won; the best score may have changed
  const Stages& GetCachedStages(const Event& event);     // empty: the stages are loading
  void GetZaphEventStages(const Event& event, bool forceRequest);
  static int64_t GetHighestScoreFromEvent(const ZaphEventInfo& event);
  int64_t GetHighestScoreFromEvent(const EventLeaderboardInfo& leaderboard) const;
  static bool IsHighestScoreStage(const ZaphEventStageInfo& stage);
  // Responses are kept for some minutes. After a failure `found` gets an empty one.
  using Scores = std::vector<ZaphStageMemberScore>;
  void GetMembersScores(const Event& event, const Stage& stage, Engine::Callback<void(const Scores&)> found);
  void GetTrendingToons(const Event& event, Engine::Callback<void(const Service::ToonsByStage&)> found);

  // ---- Achievements

  Engine::Event<Id> OnAchievementClaimed, OnZaphBattleAchievementsStatusUpdated,  // the argument is the id of the event
      OnZaphBattleAchievementsStatusFailed;                    // the achievements' status stays outdated
  void TryRefreshBattleAchievementStatus(const Event& event);  // loads the status again if it is outdated
  void TryRefreshAllEventsAchievementsStatus();
  void ClaimBattleAchievement(const Event& event, Id achievementId, Engine::Callback<void(const Drops&)> claimed,
                              Done failed);
  Stages GetSortedAchievementStagesRewardsForEvent(const Event& event, const Battle::IBattleAchievement& achievement);
  static std::string GetFormattedAchievementDescription(const Battle::IBattleAchievement& achievement);
  bool ShouldRedirectToAchievementsTab() { return std::exchange(_redirectsToAchievements, false); }  // true only once

  // Called after a won battle. The server has counted it already; this updates what the game knows.
  void ApplyVictory(const Event& event, const Stage& stage, const Ids& completedAchievements, int64_t score);

  // ---- Screens

  void OpenZaphHub();
  // If the event hasn't begun, opens the hub instead. If it is over, only calls CheckClaimableLeaderboards.
  void OpenZaphEvent(const Event& event);
  void OpenZaphEvent(Id eventId);
  void OpenZaphEventOnAchievement(const Event& event);
  bool CheckClaimableLeaderboards() const;  // gives the reward of an event that is over; false: there is none
  bool CheckIfPlayerIsInAlliance() const;   // if not, the player sees a message
  void OpenRelatedLeaderboardPopup(const ZaphEventInfo& event) const;
  void OpenRelatedLeaderboardPopup(const std::shared_ptr<EventLeaderboardInfo>& leaderboard) const;
  // True only once for each event.
  bool ShouldShowEventAnimation(Id eventId) { return _animatedEvents.insert(eventId).second; }

  // Find the places in these events where the player can get an item.
  Engine::Owned<Quib::ResourceSearchZaphStages> ResourceSearchZaphStages;
  Engine::Owned<Quib::ResourceSearchZaphAchievements> ResourceSearchZaphAchievements;

 private:
  template <class T>
  struct Cached {
    T Value;
    double Until = 0;  // game time from which on the value is loaded again
  };

  void Update(const Events& events);
  void AwaitNextEnd();
  void HandleEnd();
  void UpdateStanding(const ZaphEventInfo& event);

  Engine::Ref<ZaphEventServiceOnline> _zaphEventService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<AllianceFacade> _allianceFacade;
  Engine::Ref<EventLeaderboardFacade> _eventLeaderboardFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  std::shared_ptr<TimedExecution> _nextUpdate;
  ServerAlarm _nextEnd{Engine::Bind<&ZaphEventFacade::HandleEnd>(this)};
  Events _events;
  bool _areEventsKnown = false;
  std::vector<Engine::Callback<void(const Events&)>> _waiting;  // callers that wait for the list of events
  PendingCalls _listCall, _stageCalls, _achievementCalls;       // the last two by event
  std::map<std::pair<std::string, std::string>, Cached<Scores>> _membersScores;  // by event and stage
  std::map<std::string, Cached<Service::ToonsByStage>> _trendingToons;           // by event
  std::set<std::string> _animatedEvents;
  bool _redirectsToAchievements = false;  // the next screen of an event opens at its achievements
};

}  // namespace Quib
