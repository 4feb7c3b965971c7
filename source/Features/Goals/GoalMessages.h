#pragma once

#include <memory>
#include <vector>

namespace Quib {

namespace Client {
struct TRequestItemDrop;
}
class DailyGoalOrQuestInfo;
class EventQuestInfo;
struct EventQuestTabViewModelData;

// The animation of a claimed goal, quest or achievement. Each start is followed by a finish.
struct ClaimGoalOrAchivementStartTransitionMessage {};
struct ClaimGoalOrAchivementFinishTransitionMessage {};
// The lists after an answer of the server.
struct DailyGoalsUpdatedMessage {
  std::vector<std::shared_ptr<DailyGoalOrQuestInfo>> DailyGoalsList;
};
struct QuestsUpdatedMessage {
  std::vector<std::shared_ptr<DailyGoalOrQuestInfo>> QuestsList;
};
struct EventQuestsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestInfo>> EventQuestsList;
};
struct GoalOrQuestClaimCompletedMessage {};
struct GadgetRewardsMessage {  // the claimed quests have given gadgets
  std::vector<Client::TRequestItemDrop> items;
};

// The tabs of the goals' screen.
struct EventQuestTabsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestTabViewModelData>> EventQuestsTabDatas;
};
struct BattlePassTabsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestTabViewModelData>> BattlePassTabDatas;
};
struct QuestTabClickedMessage {};

struct TooltipItemMessage {  // the tooltip for this goal has been shown
  std::shared_ptr<DailyGoalOrQuestInfo> Item;
};

}  // namespace Quib
