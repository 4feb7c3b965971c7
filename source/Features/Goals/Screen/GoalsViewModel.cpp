#include "source/Features/Goals/Screen/GoalsViewModel.h"

#include "engine/core/Text.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/GoalMessages.h"
#include "source/Features/Goals/GoalsStates.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Self = GoalsViewModel;
using UI = UIStateConstants;

DESCRIBE(GoalsViewModel, InitializableViewModel, Title, DailyGoalsResetTime, IsBattlePassScreen, IsGoalHeaderVisible,
         IsTutorialGoalHeaderVisible, IsLoadingFirstTimeData, IsListEmpty, AutoScrollQuestIndex, TransitionAnim,
         IsDailyGoals, IsAchievements, IsEventQuests, IsEventQuests_1, IsEventQuests_2, IsEventQuests_3,
         IsEventQuests_4, IsBattlePass_Quests, GoalsList, AchievementsList, EventQuestsList, EventQuestsList_1,
         EventQuestsList_2, EventQuestsList_3, EventQuestsList_4, BattlePassList_Quests, GoalsNotificationBinding,
         AchievementsNotificationBinding, DynamicEventQuests1NotificationBinding,
         DynamicEventQuests2NotificationBinding, DynamicEventQuests3NotificationBinding,
         DynamicEventQuests4NotificationBinding, DynamicEventQuests5NotificationBinding, BattlePassNotificationBinding,
         BattlePassQuestsNotificationBinding, OnTabClicked, OnDailyGoalsClicked, OnAchievementsClicked);

// ---- The pages

struct GoalsViewModel::Page {
  static constexpr size_t None = SIZE_MAX;
  const char* State;
  PropertyBinding<bool> Self::* IsShown;
  PropertyBinding<RecyclerContext> Self::* List;
  size_t Tab = None;  // its place in _tabs; None: it shows no quests of events
};
const Self::Page Self::_pages[] = {{UI::DAILY_GOALS, &Self::IsDailyGoals, &Self::GoalsList},
                                   {UI::ACHIEVEMENTS, &Self::IsAchievements, &Self::AchievementsList},
                                   {UI::EVENT_QUESTS, &Self::IsEventQuests, &Self::EventQuestsList, 0},
                                   {UI::EVENT_QUESTS_1, &Self::IsEventQuests_1, &Self::EventQuestsList_1, 1},
                                   {UI::EVENT_QUESTS_2, &Self::IsEventQuests_2, &Self::EventQuestsList_2, 2},
                                   {UI::EVENT_QUESTS_3, &Self::IsEventQuests_3, &Self::EventQuestsList_3, 3},
                                   {UI::EVENT_QUESTS_4, &Self::IsEventQuests_4, &Self::EventQuestsList_4, 4},
                                   {GoalsStates::BATTLE_PASS_1, &Self::IsBattlePass_Quests,
                                    &Self::BattlePassList_Quests, EventQuestTabs::BATTLE_PASS_QUESTS_TAB_INDEX}};

// ---- Lifecycle

void GoalsViewModel::Initialize() {
  _goals = The<DailyGoalsAndQuestsFacade>();
  // Listens only to the last message of a load: goals and achievements come first, the quests of events last.
  ListenWhileShown<&Self::HandleQuests, &Self::HandleClaimStarted, &Self::HandleClaimShown, &Self::HandleClaimed,
                   &Self::HandleTab>(this);
}

void GoalsViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* questId = data.As<std::string>()) _linkedQuestId = *questId;
}

void GoalsViewModel::OnShow() {
  InitializableViewModel::OnShow();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Self::HandleState>(this));
  _pendingClaims = 0;
  ShowPage(true);
  _refreshing = StartRoutine(RefreshRegularly());
}

void GoalsViewModel::OnHide() {
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Self::HandleState>(this));
  StopRoutine(_refreshing);
  _reset.Clear();
  InitializableViewModel::OnHide();
}

void GoalsViewModel::HandleState(const std::string&, const std::string& next, int32_t layer,
                                 const Engine::Any& context) {
  const bool isOwn = next == GoalsStates::BATTLE_PASS || std::ranges::count(_pages, next, &Page::State) > 0;
  if (layer != 0 || !isOwn) return;
  if (const auto* questId = context.As<std::string>()) _linkedQuestId = *questId;
  ShowPage(true);
}

void GoalsViewModel::OnTabClicked() { MessageRouter::RaiseMessage(QuestTabClickedMessage()); }
void GoalsViewModel::OnDailyGoalsClicked() { EventQuestTabs::Open(UI::DAILY_GOALS); }
void GoalsViewModel::OnAchievementsClicked() { EventQuestTabs::Open(UI::ACHIEVEMENTS); }

// ---- Requests to the server

Engine::Routine GoalsViewModel::RefreshRegularly() {
  static constexpr double secondsBetweenRefreshes = 300, secondsToNextTry = 10;
  for (;;) {
    Load(120);
    const double requestedAt = Engine::Time::Real();
    co_await Engine::Until([this, requestedAt] {
      return Engine::Time::Real() - requestedAt >=
             (IsLoadingFirstTimeData ? secondsToNextTry : secondsBetweenRefreshes);
    });
  }
}

void GoalsViewModel::Load(int32_t secondsSinceLastTime) {
  if (!TutorialStatus::IsOnRailsCompleted()) return;
  _goals->LoadQuestsRequest(IsLoadingFirstTimeData ? 0 : secondsSinceLastTime, {}, {});
}

void GoalsViewModel::HandleQuests(const EventQuestsUpdatedMessage&) {
  _isOutdated = _pendingClaims > 0;
  if (!_isOutdated) ShowPage(false);
}

// ---- Claims. No list changes while one of its cards moves

void GoalsViewModel::HandleClaimStarted(const ClaimGoalOrAchivementStartTransitionMessage&) { ++_pendingClaims; }

void GoalsViewModel::HandleClaimShown(const ClaimGoalOrAchivementFinishTransitionMessage&) {
  if (--_pendingClaims > 0) return;
  if (!IsAchievements) {
    LoadNow();
  } else if (!_isOutdated) {
    return;  // the card already shows the next quest of its chain
  }
  ShowPage(false);
}

// ---- What is shown

void GoalsViewModel::ShowPage(bool shouldOrder) {
  _isOutdated = false;
  IsLoadingFirstTimeData = _goals->IsFirstTimeRunningGetQuests();
  _tabs = EventQuestTabs::Make(_goals->GetEventQuestTabsCached(), _goals->GetEventQuestsCached(shouldOrder),
                               The<GlobalTimeFacade>()->ServerTime(), Engine::Bind(this, [this] { ShowPage(false); }));
  IsBattlePassScreen = UIManagerUtils::IsAtOneOfTheseStates(GoalsStates::BATTLE_PASS_STATES);
  for (const Page& page : _pages) this->*page.IsShown = UIManagerUtils::IsAtUIState(page.State);
  UpdateHeader();
  UpdateBadges();
  SendTabs();
  IsListEmpty = false;  // for states that show none of the lists
  for (const Page& page : _pages) {
    if (!(this->*page.IsShown)) continue;
    if (page.Tab != Page::None) {
      Fill(page, _tabs[page.Tab]->EventQuestItems);
      ScrollToQuest(*_tabs[page.Tab]);
    } else if (IsDailyGoals) {
      auto goals = _goals->AllDailyGoalsCached();
      std::erase_if(goals, [](const auto& goal) { return goal->State == EGoalQuestState::Claimed; });
      Fill(page, goals);
    } else {
      Fill(page, _goals->QuestsCached());
    }
  }
}

template <class Cards>
void GoalsViewModel::Fill(const Page& page, const Cards& cards) {
  IsListEmpty = cards.empty() && !IsLoadingFirstTimeData;
  this->*page.List = RecyclerContext{.Elements = cards, .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
}

// A link may open the screen before the quests are loaded. Links are written in lower case.
void GoalsViewModel::ScrollToQuest(const EventQuestTabViewModelData& tab) {
  const auto& cards = tab.EventQuestItems;
  if (_linkedQuestId.empty() || cards.empty()) return;
  const auto card = std::ranges::find_if(cards, [this](const auto& one) {
    return one->Quest && Engine::ToLower(one->Quest->UniqueId) == Engine::ToLower(_linkedQuestId);
  });
  AutoScrollQuestIndex = card == cards.end() ? -1 : int32_t(card - cards.begin());
  _linkedQuestId.clear();
}

void GoalsViewModel::SendTabs() const {
  EventQuestTabsUpdatedMessage eventQuests;
  BattlePassTabsUpdatedMessage battlePass;
  // Between seasons the catalogue still lists the battle pass's tabs.
  const bool isBetweenSeasons = !The<EventQuestServiceOnline>()->BattlePass;
  for (const EventQuestTabs::Tab& tab : _tabs) {
    if (tab->IsOfBattlePass() && isBetweenSeasons) continue;
    if (!tab->giEventQuestTabInfo || tab->IsOfBattlePass() != IsBattlePassScreen) continue;
    (tab->IsOfBattlePass() ? battlePass.BattlePassTabDatas : eventQuests.EventQuestsTabDatas).push_back(tab);
  }
  MessageRouter::RaiseMessage(eventQuests);
  MessageRouter::RaiseMessage(battlePass);
}

void GoalsViewModel::UpdateHeader() {
  const bool hasHeader = DailyGoalOrQuestInfo::IsValidDailyGoalOrQuest(_goals->HeaderDailyGoal().get());
  IsGoalHeaderVisible = IsDailyGoals && hasHeader;
  IsTutorialGoalHeaderVisible = IsDailyGoals && !hasHeader;
  Title = Localized(IsAchievements ? "achievements_header" : "daily_screen_header");
  if (hasHeader) {
    _reset.Set(_goals->NextReset());
  } else {
    _reset.Clear();
    DailyGoalsResetTime = "";
  }
}

void GoalsViewModel::UpdateBadges() {
  const auto format = &InGameNotificationUtils::FormatClaimable;
  GoalsNotificationBinding = format(_goals->HasClaimableDailyGoals());
  AchievementsNotificationBinding = format(_goals->HasClaimableRegularQuests());
  const auto show = [&](const std::vector<bool>& claimable, std::initializer_list<PropertyBinding<Badge>*> badges) {
    size_t index = 0;
    for (PropertyBinding<Badge>* badge : badges) {
      *badge = format(index < claimable.size() && claimable[index]);
      ++index;
    }
  };
  show(_goals->CheckBadgeForEventQuestTab(),
       {&DynamicEventQuests1NotificationBinding, &DynamicEventQuests2NotificationBinding,
        &DynamicEventQuests3NotificationBinding, &DynamicEventQuests4NotificationBinding,
        &DynamicEventQuests5NotificationBinding});
  show(_goals->CheckBadgeForBattlePassEventQuestTab(),
       {&BattlePassNotificationBinding, &BattlePassQuestsNotificationBinding});
}

}  // namespace Quib
