#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Goals/Screen/EventQuestTabs.h"
#include "source/Game/Badges/InGameNotificationUtils.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class DailyGoalsAndQuestsFacade;
struct ClaimGoalOrAchivementFinishTransitionMessage;
struct ClaimGoalOrAchivementStartTransitionMessage;
struct EventQuestsUpdatedMessage;
struct GoalOrQuestClaimCompletedMessage;
struct QuestTabClickedMessage;

// The goals' screen: daily goals, achievements, the quests of events and those of the battle pass, each list with a
// tab. The UI state says which list is shown. The context may be the id of a quest to scroll to.
class GoalsViewModel : public InitializableViewModel {
 public:
  using Badge = InGameNotificationUtils::Badge;

  PropertyBinding<std::string> Title, DailyGoalsResetTime;
  PropertyBinding<bool> IsBattlePassScreen;           // the battle pass is shown instead of goals
  PropertyBinding<bool> IsGoalHeaderVisible;          // shows HeaderDailyGoal
  PropertyBinding<bool> IsTutorialGoalHeaderVisible;  // shown while there is no HeaderDailyGoal
  PropertyBinding<bool> IsLoadingFirstTimeData, IsListEmpty;
  PropertyBinding<int32_t> AutoScrollQuestIndex;  // -1: the quest isn't on the page
  PropertyBinding<bool> TransitionAnim;

  // ---- For each page: whether it is shown, its content, and whether it has an unclaimed reward
  PropertyBinding<bool> IsDailyGoals, IsAchievements, IsEventQuests, IsEventQuests_1, IsEventQuests_2, IsEventQuests_3,
      IsEventQuests_4, IsBattlePass_Quests;
  PropertyBinding<RecyclerContext> GoalsList, AchievementsList, EventQuestsList, EventQuestsList_1, EventQuestsList_2,
      EventQuestsList_3, EventQuestsList_4, BattlePassList_Quests;
  PropertyBinding<Badge> GoalsNotificationBinding, AchievementsNotificationBinding,
      DynamicEventQuests1NotificationBinding, DynamicEventQuests2NotificationBinding,
      DynamicEventQuests3NotificationBinding, DynamicEventQuests4NotificationBinding,
      DynamicEventQuests5NotificationBinding, BattlePassNotificationBinding, BattlePassQuestsNotificationBinding;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnTabClicked();
  void OnDailyGoalsClicked();
  void OnAchievementsClicked();

 private:
  struct Page;
  static const Page _pages[];

  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleQuests(const EventQuestsUpdatedMessage& message);
  void HandleClaimStarted(const ClaimGoalOrAchivementStartTransitionMessage& message);
  void HandleClaimShown(const ClaimGoalOrAchivementFinishTransitionMessage& message);
  void HandleClaimed(const GoalOrQuestClaimCompletedMessage&) { UpdateBadges(); }
  void HandleTab(const QuestTabClickedMessage&) { TransitionAnim = true; }

  Engine::Routine RefreshRegularly();
  void Load(int32_t secondsSinceLastTime);
  void LoadNow() { Load(0); }
  void ShowPage(bool shouldOrder);
  void SendTabs() const;
  template <class Cards>
  void Fill(const Page& page, const Cards& cards);
  void ScrollToQuest(const EventQuestTabViewModelData& tab);
  void UpdateHeader();
  void UpdateBadges();

  Engine::Ref<DailyGoalsAndQuestsFacade> _goals;
  EventQuestTabs::List _tabs;
  std::string _linkedQuestId;  // the quest to scroll to, until the quests are loaded; empty if there is none
  int32_t _pendingClaims = 0;  // claims whose cards still move
  bool _isOutdated = false;    // the lists have changed while cards moved
  Engine::RoutineHandle _refreshing;
  ServerCountdown _reset{DailyGoalsResetTime, Engine::Bind<&GoalsViewModel::LoadNow>(this)};
  DESCRIBED(GoalsViewModel)
};

}  // namespace Quib
