#pragma once

#include <unordered_map>

#include "source/Features/Goals/DailyGoalOrQuestInfo.h"

namespace Quib {

struct TooltipItemMessage;

// One kind of news about goals: rewards that wait, or progress. Of all that have some, the best one gets a tooltip; the
// others are let pass until they have more.
class GoalTooltips {
 public:
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;
  using Quests = std::vector<Quest>;
  struct Rules {
    bool (*IsNews)(const DailyGoalOrQuestInfo& quest);
    bool (*IsBetter)(EGoalQuestType quest, EGoalQuestType queued);
  };

  static const Rules Rewards, Progress;

  explicit GoalTooltips(const Rules& rules) : _rules(rules) {}
  void View(const Quests& quests);                                // the player has seen them as they are
  Quest Choose(const Quests& quests, const Quest& mainHudQuest);  // none: nobody new is to be shown
  bool IsQueued(const DailyGoalOrQuestInfo& quest) const;
  void Forget();  // the tooltip that is queued: it was shown, or gives way
  void HandleClaimed(const std::string& questId);

 private:
  bool IsUnknown(const DailyGoalOrQuestInfo& quest) const;
  bool HasMoved(const DailyGoalOrQuestInfo& quest) const;
  bool TakesOver(const Quest& quest, const Quest& mainHudQuest) const;

  const Rules& _rules;
  Quest _queued;  // none: no tooltip waits
  int64_t _queuedProgress = 0;
  std::unordered_map<std::string, int64_t> _viewed;  // how far the quests were then
};

// Points the player at home to the goal that has moved on.
class GoalsAndQuestsTooltipProvider : public Engine::Object {
 public:
  using Quest = GoalTooltips::Quest;
  using Quests = GoalTooltips::Quests;

  GoalsAndQuestsTooltipProvider();
  void Update(const Quests& quests, const Quest& mainHudQuest);  // the quests as they are now
  void OnItemClaimed(const std::string& questId);

 private:
  bool HasQueuedItem(const Quest& quest) const;
  void HandleShown(const TooltipItemMessage&);

  GoalTooltips _claimable, _inProgress;
};

}  // namespace Quib
