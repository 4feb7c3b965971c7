#pragma once

#include <array>

#include "engine/core/Callback.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"

namespace Quib {

ENUM(ViewItemType, Ribbon = 0, BonusQuest = 1, NormalQuest = 2, CompletedQuest = 3);

// A card on a page of event quests: the ribbon of an event, a quest, or the notice that all are done.
struct EventQuestItemViewModelData {
  ViewItemType ItemType;
  std::shared_ptr<Quib::EventQuestInfo> EventQuestInfo;
  std::shared_ptr<DailyGoalOrQuestInfo> Quest;  // null: the card shows no quest
  Engine::Callback<void()> OnQuestUpdate;       // only for a ribbon: the event has ended, or its claim period has begun
};

// A tab of the goals' screen, and the page behind it.
struct EventQuestTabViewModelData {
  int32_t Index = 0;                                         // its index among the UI states of its kind
  std::shared_ptr<GIEventQuestTabInfo> giEventQuestTabInfo;  // null: this tab isn't used now
  std::vector<std::shared_ptr<EventQuestInfo>> EventQuestInfos;
  std::vector<std::shared_ptr<EventQuestItemViewModelData>> EventQuestItems;

  bool IsOfBattlePass() const;
};

struct EventQuestTabsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestTabViewModelData>> EventQuestsTabDatas;
};
struct BattlePassTabsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestTabViewModelData>> BattlePassTabDatas;
};
struct QuestTabClickedMessage {};

// The tabs and the content of their pages: up to five for the quests of events, then the two of the battle pass.
struct EventQuestTabs {
  using Tab = std::shared_ptr<EventQuestTabViewModelData>;
  using List = std::array<Tab, 7>;
  static constexpr size_t BATTLE_PASS_TAB_INDEX = 5, BATTLE_PASS_QUESTS_TAB_INDEX = 6;

  static List Make(const std::vector<EventQuestServiceOnline::Tab>& infos,
                   const EventQuestServiceOnline::Events& events, int64_t serverTime, Engine::Callback<void()> reload);

  // Opens a tab. The back button leaves the screen, without going through the former tabs.
  static void Open(const std::string& uiState);
};

}  // namespace Quib
