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
class StoreService;

// The quests of events, and the battle pass.
class EventQuestServiceOnline : public IClientSubService {
 public:
  using Event = std::shared_ptr<EventQuestInfo>;
  using Events = std::vector<Event>;
  using Quests = std::vector<std::shared_ptr<DailyGoalOrQuestInfo>>;
  using Tab = std::shared_ptr<GIEventQuestTabInfo>;
  using Drops = std::vector<Client::TRequestItemDrop>;

  EventQuestServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                          Engine::Ref<InventoryService> inventoryService, Engine::Ref<StoreService> storeService);
  void Initialize() override { Status = EStatus::Ready; }
  void Dispose() override;

  bool IsFirstTimeRunningGetList = true;  // the server hasn't sent the quests yet
  bool IsPremiumBattlePass = false, IsFirstGetPlayerBattlePassStatus = true;
  Engine::Event<bool> OnIsPremiumBattlePassUpdated;
  Engine::Event<const Events&> OnEventQuestsUpdated;
  Event BattlePass;  // the milestones of the season that ChooseSeason has chosen; null: there is none
  Events BattlePassQuests;

  // Takes all known quests, not only the changed ones.
  void OnGetEventQuestResponse(const Client::TGetQuestsResponse& response);
  void ClearCache() { _quests.clear(); }
  // Replaces a claimed quest with the one that follows it; ignores other quests.
  void ReplaceQuest(const std::string& questId, const std::shared_ptr<DailyGoalOrQuestInfo>& nextQuest);

  Quests GetQuestsCached(bool shouldOrder);
  Events GetEventQuestsCached(bool shouldOrder);
  bool IsBattlePassQuest(const DailyGoalOrQuestInfo& quest) const;
  Quests GetBadgeEventQuests() const;
  Quests GetBadgeBattlePassQuests() const;

  std::vector<Tab> GetEventQuestsTabInfoCached() const;  // in the order in which they are shown
  Tab GetTabInfo(const std::string& tabId) const;        // null: no such tab
  std::vector<Tab> GetTabsOfType(const std::vector<Client::TEQuestEventType>& types) const;

  void GetPlayerBattlePassStatus(Engine::Callback<void()> callback = {});
  void ClaimAllBattlePassQuests(Engine::Callback<void(const Drops&)> claimed, FailureListener failed);

 private:
  bool IsOnTab(const std::string& tabId, Client::TEQuestEventType type) const;
  void ApplyEvents(const Client::TGetQuestsResponse& response);
  Event ChooseSeason(const Events& seasons, const Client::TGetQuestsResponse& response) const;
  void ApplyQuests(const Client::TGetQuestsResponse& response);
  void ApplyBattlePassStatus(const Client::TBattlePassGetPlayerStatusResponse& response);
  void Reload();
  Engine::Routine ReloadAfterTutorial();

  Events _events;  // running events, in the order in which they are shown
  Quests _quests;  // of all events
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
  ServerAlarm _firstEnd;
  // Numbers of the newest request for the premium status, and of the newest response.
  int32_t _lastStatusRequest = 0, _lastStatusResponse = 0;
};

}  // namespace Quib
