#pragma once

#include "protocol/quest_tabs.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetQuestsResponse;
struct TRequestItemDrop;
}  // namespace Client
class DailyGoalOrQuestInfo;
class EventQuestInfo;
class GIEventQuestTabInfo;

// Quests of events, and the battle pass.
class EventQuestServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Event = std::shared_ptr<EventQuestInfo>;
  using Events = std::vector<Event>;
  using Quests = std::vector<std::shared_ptr<DailyGoalOrQuestInfo>>;
  using Tab = std::shared_ptr<GIEventQuestTabInfo>;
  using Drops = std::vector<Client::TRequestItemDrop>;
  void Initialize() override { Engine::NotBuilt("EventQuestServiceOnline::Initialize"); }

  bool IsPremiumBattlePass = false, IsFirstGetPlayerBattlePassStatus = true;
  Engine::Event<bool> OnIsPremiumBattlePassUpdated;
  Engine::Event<const Events&> OnEventQuestsUpdated;
  Event BattlePass;  // its milestones; none: there is no season
  Events BattlePassQuests;

  void OnGetEventQuestResponse(const Client::TGetQuestsResponse& /*answer*/) {
    Engine::NotBuilt("EventQuestServiceOnline::OnGetEventQuestResponse");
  }
  void ClearCache() { Engine::NotBuilt("EventQuestServiceOnline::ClearCache"); }

  Quests GetQuestsCached(bool /*shouldOrder*/) { Engine::NotBuilt("EventQuestServiceOnline::GetQuestsCached"); }
  Events GetEventQuestsCached(bool /*shouldOrder*/) {
    Engine::NotBuilt("EventQuestServiceOnline::GetEventQuestsCached");
  }
  bool IsBattlePassQuest(const DailyGoalOrQuestInfo& /*quest*/) const {
    Engine::NotBuilt("EventQuestServiceOnline::IsBattlePassQuest");
  }
  Quests GetBadgeEventQuests() const { Engine::NotBuilt("EventQuestServiceOnline::GetBadgeEventQuests"); }
  Quests GetBadgeBattlePassQuests() const { Engine::NotBuilt("EventQuestServiceOnline::GetBadgeBattlePassQuests"); }

  std::vector<Tab> GetEventQuestsTabInfoCached() const {
    Engine::NotBuilt("EventQuestServiceOnline::GetEventQuestsTabInfoCached");
  }
  Tab GetTabInfo(const std::string& /*tabId*/) const { Engine::NotBuilt("EventQuestServiceOnline::GetTabInfo"); }
  std::vector<Tab> GetTabsOfType(const std::vector<Client::TEQuestEventType>& /*types*/) const {
    Engine::NotBuilt("EventQuestServiceOnline::GetTabsOfType");
  }

  void GetPlayerBattlePassStatus() { Engine::NotBuilt("EventQuestServiceOnline::GetPlayerBattlePassStatus"); }
  void ClaimAllBattlePassQuests(Engine::Callback<void(const Drops&)> /*claimed*/, FailureListener /*failed*/) {
    Engine::NotBuilt("EventQuestServiceOnline::ClaimAllBattlePassQuests");
  }
};

}  // namespace Quib
