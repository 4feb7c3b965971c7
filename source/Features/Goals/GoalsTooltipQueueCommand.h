#pragma once

#include "source/Features/Goals/GoalMessages.h"
#include "source/Game/Queue/ExecutionConstraints.h"

namespace Quib {

// Shows the tooltip for a goal, unless the player has claimed it meanwhile.
class GoalsTooltipQueueCommand : public BaseQueueCommand {
 public:
  using Item = std::shared_ptr<DailyGoalOrQuestInfo>;

  GoalsTooltipQueueCommand(Item item, EQueuePriority priority, Engine::Callback<bool(const Item&)> checkQueuedItemFunc);
  bool IsValid() override { return BaseQueueCommand::IsValid() && _checkQueuedItemFunc(_item); }
  void Execute() override;

 private:
  Item _item;
  Engine::Callback<bool(const Item&)> _checkQueuedItemFunc;
};

}  // namespace Quib
