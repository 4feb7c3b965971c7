#pragma once

#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Goals/GoalsAndQuestsTooltipProvider.h"

namespace Quib {

class CampaignBattleModeFacade;
class EndMatchSystem;
class GlobalTimeFacade;
class IGacha;
class MobileFacade;
struct InventoryItemsMessage;

// The player's goals, quests and battle pass, for screens. What he does in the game moves them, so the server is asked
// again: at home at once, elsewhere when the next screen wants to know.
class DailyGoalsAndQuestsFacade : public Engine::Object {
 public:
  using Quest = DailyGoalsAndQuestsService::Quest;
  using Quests = DailyGoalsAndQuestsService::Quests;
  using Event = EventQuestServiceOnline::Event;
  using Events = EventQuestServiceOnline::Events;
  using Tab = EventQuestServiceOnline::Tab;
  using Done = Engine::Callback<void()>;

  DailyGoalsAndQuestsFacade(Engine::Ref<DailyGoalsAndQuestsService> questService,
                            Engine::Ref<EventQuestServiceOnline> eventQuestService, Engine::Ref<IGacha> gachaService,
                            Engine::Ref<EndMatchSystem> endMatchSystem,
                            Engine::Ref<CampaignBattleModeFacade> campaignFacade,
                            Engine::Ref<GlobalTimeFacade> globalTimeFacade, Engine::Ref<MobileFacade> mobileFacade);

  // ---- What there is. Quests that are none are null
  const Quests& QuestsCached() const { return _questService->CachedQuests; }
  const Quests& AllDailyGoalsCached() const { return _questService->CachedDailyGoals; }  // but for the header
  Quest HeaderDailyGoal() const { return _questService->HeaderDailyGoal; }               // done with all others
  Quest GetMainHudQuest() const { return _questService->GetMainHudQuest(); }
  Quest ReloadQuest(const std::string& questId, EGoalQuestType questType) const {  // as the server has told it last
    return _questService->ReloadQuest(questId, questType);
  }
  Events GetEventQuestsCached(bool shouldOrder) const { return _eventQuestService->GetEventQuestsCached(shouldOrder); }
  Quests BadgeEventQuests() const { return _eventQuestService->GetBadgeEventQuests(); }
  Quest GetLastBattlePassCompletedMilestone() const;
  float TimeToResetDailyQuestsInSeconds() const;
  int64_t NextReset() const { return _questService->NextResetDailyGoalsTimestamp; }  // of the daily goals
  // Seconds until one of the events goes into its time of claims, or out of it with a reward that waits. 0: none does.
  float GetEventQuestNextExpirationTime(const Events& events, bool ignoreBattlePassEvents = false) const;
  // The server has told of no goals and quests yet: one answer tells of them all.
  bool IsFirstTimeRunningGetQuests() const { return !_questService->KnowsQuests; }

  // ---- Tabs
  std::vector<Tab> GetEventQuestTabsCached(bool includeBattlePass = true) const;
  Tab GetTabInfo(const std::string& tabId) const { return _eventQuestService->GetTabInfo(tabId); }  // null: unknown
  std::vector<bool> CheckBadgeForEventQuestTab() const;            // of each tab without the battle pass
  std::vector<bool> CheckBadgeForBattlePassEventQuestTab() const;  // its milestones, its quests
  std::string GetTabUIStateForDailyGoalOrQuestInfo(const DailyGoalOrQuestInfo& quest) const;  // "": none shows it

  // ---- Rewards that wait
  bool HasAnyClaimableQuests() const;
  bool HasClaimableDailyGoals() const;
  bool HasClaimableRegularQuests() const;
  bool HasClaimableEventQuests() const;

  // ---- Asking the server
  void LoadQuestsRequest(int32_t timeToWaitBetweenRequestsSeconds, Done loaded, FailureListener failed);
  void LoadQuestsAsSoonAsPossible(Done onReady);  // called in any case
  void ForceGetAllQuestsRequestNextTime();
  void ClearAllQuestsCache() { _questService->ClearCachedQuests(); }
  void Claim(const Quest& quest, Engine::Callback<void(const Quest& next)> callback);  // null: nothing follows it
  void BackendExecuteClaim() { _questService->ExecuteClaim(); }                        // what waits to be sent

 private:
  void HandleInventory(const InventoryItemsMessage& message);
  void HandleQuests();
  void HandleClaimed(const DailyGoalOrQuestInfo& claimed, bool isClaimed);
  void ScheduleDailyMissionsNotification();

  Engine::Ref<DailyGoalsAndQuestsService> _questService;
  Engine::Ref<EventQuestServiceOnline> _eventQuestService;
  Engine::Ref<GlobalTimeFacade> _globalTimeFacade;
  Engine::Ref<MobileFacade> _mobileFacade;
  GoalsAndQuestsTooltipProvider _tooltipProvider;
  bool _forceLoadQuestsRequest = false;  // the next load waits for nothing
  int64_t _announcedReset = 0;           // of the daily goals: the player will be told of it
  int32_t _notificationDelay;            // seconds, so that not all players come at once
};

}  // namespace Quib
