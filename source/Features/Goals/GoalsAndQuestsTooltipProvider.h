#pragma once

#include <unordered_map>

#include "source/Features/Goals/DailyGoalOrQuestInfo.h"

namespace Quib {

struct TooltipItemMessage;

// Chooses tooltips for one kind of news about goals: unclaimed rewards, or progress. Of several goals with news the
// best gets the tooltip; the others count as seen until they progress again.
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
  void View(const Quests& quests);                                               // marks their current progress as seen
  Quest Choose(const Quests& quests, const Quest& mainHudQuest);                 // null: no new tooltip
  bool IsQueued(const Quest& quest) const { return quest && _queued == quest; }  // with just this progress
  void Forget() { _queued = nullptr; }                                           // the tooltip was shown
  void Withdraw(const std::string& questId);  // forgets its tooltip, if queued, because it is outdated

 private:
  bool IsUnknown(const DailyGoalOrQuestInfo& quest) const;
  bool HasMoved(const DailyGoalOrQuestInfo& quest) const;
  bool ReplacesQuest(const Quest& quest, const Quest& mainHudQuest) const;

  const Rules& _rules;
  Quest _queued;                                     // the goal whose tooltip is queued; null if there is none
  std::unordered_map<std::string, int64_t> _viewed;  // the progress that counts as seen, by quest
};

// Shows a tooltip on the home screen for a goal that has progressed.
class GoalsAndQuestsTooltipProvider : public Engine::Object {
 public:
  using Quest = GoalTooltips::Quest;
  using Quests = GoalTooltips::Quests;

  GoalsAndQuestsTooltipProvider();
  void Update(const Quests& quests, const Quest& mainHudQuest);  // called for each list that the server has sent
  void OnItemClaimed(const std::string& questId);

 private:
  bool HasQueuedItem(const Quest& quest) const;
  void HandleShown(const TooltipItemMessage&);

  GoalTooltips _claimable, _inProgress;
};

}  // namespace Quib
