#pragma once

#include "protocol/quest_tabs.h"
#include "source/Game/Services/IClientSubService.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

namespace Client {
struct TBattlePassGetPlayerStatusResponse;
struct TGetQuestsResponse;
struct TRequestItemDrop;
}  // namespace Client
class DailyGoalOrQuestInfo;
class EventQuestInfo;
class GameItemService;
class GIEventQuestTabInfo;
class InventoryService;

// Quests of events, and the battle pass.
class EventQuestServiceOnline : public IClientSubService {
 public:
  using Event = std::shared_ptr<EventQuestInfo>;
  using Events = std::vector<Event>;
  using Quests = std::vector<std::shared_ptr<DailyGoalOrQuestInfo>>;
  using Tab = std::shared_ptr<GIEventQuestTabInfo>;
  using Drops = std::vector<Client::TRequestItemDrop>;

  EventQuestServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                          Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }
  void Dispose() override;

  bool IsFirstTimeRunningGetList = true;  // the server has not told of them yet
  bool IsPremiumBattlePass = false, IsFirstGetPlayerBattlePassStatus = true;
  Engine::Event<bool> OnIsPremiumBattlePassUpdated;
  Engine::Event<const Events&> OnEventQuestsUpdated;
  Event BattlePass;  // its milestones; none: there is no season
  Events BattlePassQuests;

  void OnGetEventQuestResponse(const Client::TGetQuestsResponse& response);  // all that is known, not only the news
  void ClearCache() { _quests.clear(); }
  // A claimed one, if it is one of these, gives way to the one that follows it.
  void ReplaceQuest(const std::string& questId, const std::shared_ptr<DailyGoalOrQuestInfo>& nextQuest);

  Quests GetQuestsCached(bool shouldOrder);
  Events GetEventQuestsCached(bool shouldOrder);
  bool IsBattlePassQuest(const DailyGoalOrQuestInfo& quest) const;
  Quests GetBadgeEventQuests() const;
  Quests GetBadgeBattlePassQuests() const;

  std::vector<Tab> GetEventQuestsTabInfoCached() const;  // in the order in which they are shown
  Tab GetTabInfo(const std::string& tabId) const;        // none: unknown
  std::vector<Tab> GetTabsOfType(const std::vector<Client::TEQuestEventType>& types) const;

  void GetPlayerBattlePassStatus();
  void ClaimAllBattlePassQuests(Engine::Callback<void(const Drops&)> claimed, FailureListener failed);

 private:
  bool IsOnTab(const std::string& tabId, Client::TEQuestEventType type) const;
  void TakeEvents(const Client::TGetQuestsResponse& response);
  void TakeQuests(const Client::TGetQuestsResponse& response);
  void TakeBattlePassStatus(const Client::TBattlePassGetPlayerStatusResponse& answer);
  void Reload();
  Engine::Routine ReloadAfterTutorial();

  Events _events;  // that run, in the order in which they are shown
  Quests _quests;  // of all events
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
  ServerAlarm _firstEnd;
};

}  // namespace Quib
