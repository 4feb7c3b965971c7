#include "source/Features/Goals/Screen/EventQuestTabs.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum Client::TEQuestEventType;
using Event = EventQuestServiceOnline::Event;
using Card = EventQuestItemViewModelData;
using Cards = std::vector<std::shared_ptr<Card>>;

bool EventQuestTabViewModelData::IsOfBattlePass() const {
  return giEventQuestTabInfo && giEventQuestTabInfo->TabType() != REGULAR;
}

// ---- The cards of an event

static bool IsShown(const DailyGoalOrQuestInfo& quest, bool isRunning) {
  using enum EGoalQuestState;
  return quest.State == Claiming || quest.State == Claimable || (isRunning && quest.State == Available);
}

// In the claim period after an event only its unclaimed rewards are listed.
static Cards CardsOf(const Event& event, int64_t serverTime, const Engine::Callback<void()>& reload) {
  if (serverTime >= event->EndDate) return {};
  const bool isRunning = serverTime < event->ClaimDate;
  Cards cards{std::make_shared<Card>(ViewItemType::Ribbon, event, nullptr, reload)};
  const auto add = [&](ViewItemType type, const std::shared_ptr<DailyGoalOrQuestInfo>& quest) {
    if (quest && IsShown(*quest, isRunning)) cards.push_back(std::make_shared<Card>(type, event, quest));
  };
  add(ViewItemType::BonusQuest, event->BonusQuest);
  for (const auto& quest : event->RelatedQuests) add(ViewItemType::NormalQuest, quest);
  if (cards.size() > 1) return cards;
  if (!isRunning) return {};
  cards.push_back(std::make_shared<Card>(ViewItemType::CompletedQuest, event));
  return cards;
}

// ---- The tabs

EventQuestTabs::List EventQuestTabs::Make(const std::vector<EventQuestServiceOnline::Tab>& infos,
                                          const EventQuestServiceOnline::Events& events, int64_t serverTime,
                                          Engine::Callback<void()> reload) {
  List tabs;
  for (size_t i = 0; i < tabs.size(); ++i) {
    tabs[i] = std::make_shared<EventQuestTabViewModelData>();
    tabs[i]->Index = int32_t(i < BATTLE_PASS_TAB_INDEX ? i : i - BATTLE_PASS_TAB_INDEX);
  }
  std::unordered_map<std::string, Tab> tabOf;
  size_t next = 0;
  for (const auto& info : infos) {
    const bool isRegular = info->TabType() == REGULAR;
    if (isRegular && next == BATTLE_PASS_TAB_INDEX) continue;  // only five tabs fit
    const Tab& tab = tabs[isRegular                        ? next++
                          : info->TabType() == BATTLE_PASS ? BATTLE_PASS_TAB_INDEX
                                                           : BATTLE_PASS_QUESTS_TAB_INDEX];
    tab->giEventQuestTabInfo = info;
    tabOf[info->Id()] = tab;
  }
  for (const Event& event : events) {
    const auto found = tabOf.find(event->TabId);
    const Tab& tab = found == tabOf.end() ? tabs[0] : found->second;
    if (tab == tabs[BATTLE_PASS_TAB_INDEX]) continue;  // the battle pass shows its milestones on a screen of its own
    tab->EventQuestInfos.push_back(event);
    std::ranges::move(CardsOf(event, serverTime, reload), std::back_inserter(tab->EventQuestItems));
  }
  return tabs;
}

void EventQuestTabs::Open(const std::string& uiState) {
  if (UIManagerUtils::IsAtUIState(uiState)) return;
  The<BackButtonFacade>()->RemoveLastStateEntry();
  Morvent::UIManager::Instance().ChangeState(uiState);
}

}  // namespace Quib
