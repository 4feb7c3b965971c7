#pragma once

#include <memory>
#include <vector>

namespace Quib {

class DailyGoalOrQuestInfo;
class EventQuestInfo;
struct EventQuestTabViewModelData;

// The claim of a goal, quest or achievement. Each start is followed by one finish.
struct ClaimGoalOrAchivementStartTransitionMessage {};
struct ClaimGoalOrAchivementFinishTransitionMessage {};
// What the server's lists hold now.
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

// The tabs of the goals' screen.
struct EventQuestTabsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestTabViewModelData>> EventQuestsTabDatas;
};
struct BattlePassTabsUpdatedMessage {
  std::vector<std::shared_ptr<EventQuestTabViewModelData>> BattlePassTabDatas;
};
struct QuestTabClickedMessage {};

struct TooltipItemMessage {  // the player has been told of this goal
  std::shared_ptr<DailyGoalOrQuestInfo> Item;
};

}  // namespace Quib
