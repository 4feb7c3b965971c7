#pragma once

#include <array>

#include "engine/core/Callback.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"

namespace Quib {

ENUM(ViewItemType, Ribbon = 0, BonusQuest = 1, NormalQuest = 2, CompletedQuest = 3);

// A card on a page of event quests: the head of an event, one of its quests, or that all of them are done.
struct EventQuestItemViewModelData {
  ViewItemType ItemType;
  std::shared_ptr<Quib::EventQuestInfo> EventQuestInfo;
  std::shared_ptr<DailyGoalOrQuestInfo> Quest;  // none: the card shows no quest
  Engine::Callback<void()> OnQuestUpdate;       // of a ribbon: the event has ended, or only lets claim from now on
};

// A tab of the goals' screen, and the page behind it.
struct EventQuestTabViewModelData {
  int32_t Index = 0;                                         // among the UI states of its kind
  std::shared_ptr<GIEventQuestTabInfo> giEventQuestTabInfo;  // none: nobody has this tab now
  std::vector<std::shared_ptr<EventQuestInfo>> EventQuestInfos;
  std::vector<std::shared_ptr<EventQuestItemViewModelData>> EventQuestItems;

  bool IsOfBattlePass() const;
};

// Which tabs there are, and what stands on their pages: up to five with the quests of events, then the two of the battle
// pass.
struct EventQuestTabs {
  using Tab = std::shared_ptr<EventQuestTabViewModelData>;
  using List = std::array<Tab, 7>;
  static constexpr size_t BATTLE_PASS_TAB_INDEX = 5, BATTLE_PASS_QUESTS_TAB_INDEX = 6;

  static List Make(const std::vector<EventQuestServiceOnline::Tab>& infos,
                   const EventQuestServiceOnline::Events& events, int64_t serverTime, Engine::Callback<void()> reload);

  // From one tab to another; the way back leads out of the screen.
  static void Open(const std::string& uiState);
};

}  // namespace Quib
