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

// The player's goals, quests and battle pass, for screens. Their progress changes with what the player does in the
// game, so they are requested again: on the home screen at once, elsewhere when the next screen loads them.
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

  // ---- Goals and quests. Null: there is none
  const Quests& QuestsCached() const { return _questService->CachedQuests; }
  const Quests& AllDailyGoalsCached() const { return _questService->CachedDailyGoals; }  // without HeaderDailyGoal
  Quest HeaderDailyGoal() const { return _questService->HeaderDailyGoal; }  // reached by completing all others
  Quest GetMainHudQuest() const { return _questService->GetMainHudQuest(); }
  Quest ReloadQuest(const std::string& questId, EGoalQuestType questType) const {  // as the server has last sent it
    return _questService->ReloadQuest(questId, questType);
  }
  Events GetEventQuestsCached(bool shouldOrder) const { return _eventQuestService->GetEventQuestsCached(shouldOrder); }
  Quests BadgeEventQuests() const { return _eventQuestService->GetBadgeEventQuests(); }
  Quest GetLastBattlePassCompletedMilestone() const;
  float TimeToResetDailyQuestsInSeconds() const;
  int64_t NextReset() const { return _questService->NextResetDailyGoalsTimestamp; }  // of the daily goals
  // Seconds until the claim period of an event begins, or until it ends while a reward is unclaimed. 0 if neither will
  // happen.
  float GetEventQuestNextExpirationTime(const Events& events, bool ignoreBattlePassEvents = false) const;
  // True until the first response with goals and quests, which contains all of them.
  bool IsFirstTimeRunningGetQuests() const { return !_questService->KnowsQuests; }

  // ---- Tabs
  std::vector<Tab> GetEventQuestTabsCached(bool includeBattlePass = true) const;
  Tab GetTabInfo(const std::string& tabId) const { return _eventQuestService->GetTabInfo(tabId); }  // null: no such tab
  std::vector<bool> CheckBadgeForEventQuestTab() const;            // one for each tab, without those of the battle pass
  std::vector<bool> CheckBadgeForBattlePassEventQuestTab() const;  // for the milestones and for the quests
  std::string GetTabUIStateForDailyGoalOrQuestInfo(const DailyGoalOrQuestInfo& quest) const;  // empty: no tab shows it

  // ---- Unclaimed rewards
  bool HasAnyClaimableQuests() const;
  bool HasClaimableDailyGoals() const;
  bool HasClaimableRegularQuests() const;
  bool HasClaimableEventQuests() const;

  // ---- Requests to the server
  void LoadQuestsRequest(int32_t timeToWaitBetweenRequestsSeconds, Done loaded, FailureListener failed);
  void LoadQuestsAsSoonAsPossible(Done onReady);  // the callback is always called
  void ForceGetAllQuestsRequestNextTime();
  void ClearAllQuestsCache() { _questService->ClearCachedQuests(); }
  void Claim(const Quest& quest, Engine::Callback<void(const Quest& next)> callback);  // null: no quest follows
  void BackendExecuteClaim() { _questService->ExecuteClaim(); }                        // sends the waiting claims now
  auto& OnClaimSuccess() const { return _questService->OnClaimSuccess; }
  auto& OnClaimFailure() const { return _questService->OnClaimFailure; }  // the quests whose claims have failed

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
  bool _forceLoadQuestsRequest = false;  // the next load isn't delayed
  int64_t _announcedReset = 0;           // the reset of the daily goals for which a notification is scheduled
  int32_t _notificationDelay;            // seconds; random, so that not all players come at once
};

}  // namespace Quib
