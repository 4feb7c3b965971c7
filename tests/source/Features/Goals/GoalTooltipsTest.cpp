// Tests for which goal a tooltip appears after each load.
#include "source/Features/Goals/GoalsAndQuestsTooltipProvider.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

using Goal = GoalTooltips::Quest;
using Type = EGoalQuestType;

Goal Make(const std::string& id, Type type, int64_t progress, bool isClaimable = false) {
  auto quest = std::make_shared<DailyGoalOrQuestInfo>(type);
  quest->UniqueId = id;
  quest->CurrentProgress = progress;
  quest->State = isClaimable ? EGoalQuestState::Claimable : EGoalQuestState::Available;
  return quest;
}

struct Step {
  GoalTooltips::Quests Loaded;
  std::string Chosen;  // "": no tooltip
};
void Play(GoalTooltips& tooltips, const std::vector<Step>& steps, const Goal& mainHudQuest = nullptr) {
  for (size_t i = 0; i < steps.size(); ++i) {
    const Goal chosen = tooltips.Choose(steps[i].Loaded, mainHudQuest);
    EXPECT_EQ(chosen ? chosen->UniqueId : "", steps[i].Chosen) << "step " << i;
  }
}

TEST(GoalTooltipsTest, ProgressIsShownOnceAndDailyGoalsFirst) {
  GoalTooltips tooltips(GoalTooltips::Progress);
  // The first load only shows where the goals stand.
  Play(tooltips, {{{Make("win", Type::DailyGoal, 1), Make("spin", Type::EventQuestItem, 3)}, ""},
                  {{Make("win", Type::DailyGoal, 1), Make("spin", Type::EventQuestItem, 5)}, "spin"},
                  {{Make("spin", Type::EventQuestItem, 5)}, ""},
                  {{Make("win", Type::DailyGoal, 2)}, "win"},
                  {{Make("spin", Type::EventQuestItem, 5)}, ""},
                  {{Make("spin", Type::EventQuestItem, 6)}, "spin"}});
  tooltips.Forget();  // the tooltip was shown
  Play(tooltips, {{{Make("spin", Type::EventQuestItem, 6), Make("win", Type::DailyGoal, 2)}, ""},
                  // A finished goal counts as a reward, no longer as progress.
                  {{Make("win", Type::DailyGoal, 5, true)}, ""}});
}

TEST(GoalTooltipsTest, TheHomeScreensGoalComesFirstThenEventRewards) {
  GoalTooltips tooltips(GoalTooltips::Rewards);
  tooltips.View(
      {Make("win", Type::DailyGoal, 0), Make("level", Type::Quest, 0), Make("spin", Type::EventQuestItem, 0)});
  Play(tooltips, {{{Make("level", Type::Quest, 3, true)}, "level"},
                  {{Make("win", Type::DailyGoal, 3, true)}, ""},
                  {{Make("spin", Type::EventQuestItem, 3, true)}, "spin"}});
  const Goal main = Make("win", Type::DailyGoal, 4, true);
  Play(tooltips, {{{main}, "win"}, {{Make("spin", Type::EventQuestItem, 4, true)}, ""}}, main);
  EXPECT_TRUE(tooltips.IsQueued(main));
  tooltips.Withdraw("win");
  EXPECT_FALSE(tooltips.IsQueued(main));
}

TEST(GoalTooltipsTest, NewerProgressReplacesAWaitingTooltip) {
  GoalTooltips tooltips(GoalTooltips::Progress);
  const Goal early = Make("win", Type::Quest, 2), late = Make("win", Type::Quest, 3);
  Play(tooltips, {{{Make("win", Type::Quest, 1)}, ""}, {{early}, "win"}, {{late}, "win"}});
  EXPECT_TRUE(!tooltips.IsQueued(early) && tooltips.IsQueued(late));
  // The tooltip of a finished quest no longer prevents others.
  Play(tooltips, {{{Make("win", Type::Quest, 5, true)}, ""},
                  {{Make("spin", Type::Quest, 1)}, ""},
                  {{Make("spin", Type::Quest, 2)}, "spin"}});
}

}  // namespace
}  // namespace Quib
