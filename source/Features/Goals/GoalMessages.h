#pragma once

#include <memory>
#include <vector>

namespace Quib {

namespace Client {
struct TRequestItemDrop;
}
class DailyGoalOrQuestInfo;
class EventQuestInfo;

// The animation of a claimed goal, quest or achievement. Each start is followed by a finish.
struct ClaimGoalOrAchivementStartTransitionMessage {};
struct ClaimGoalOrAchivementFinishTransitionMessage {};
// The lists after a response of the server.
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

struct TooltipItemMessage {  // the tooltip for this goal has been shown
  std::shared_ptr<DailyGoalOrQuestInfo> Item;
};

}  // namespace Quib
