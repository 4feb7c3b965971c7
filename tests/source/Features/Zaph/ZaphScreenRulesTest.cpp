// Tests the rules of the bosses' screens: on which stages an achievement counts, and which event comes first.
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "protocol/zaph_alliance_events.h"
#include "source/Features/Zaph/Achievements/ZaphAchievementLadder.h"
#include "source/Features/Zaph/Event/ZaphEventHubViewModel.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

TEST(ZaphScreenRulesTest, AnAchievementAlsoCountsForEasierStages) {
  struct Case {
    std::map<std::string, bool> IsClaimed;
    std::string States;  // from the easiest stage on: (u)navailable, (a)vailable, (c)laimed
    int32_t Top;
  };
  const Case cases[] = {
      {{}, "uuuuu", -1},
      {{{"3", false}}, "aaauu", 2},
      {{{"5", true}}, "ccccc", 4},
      {{{"4", true}, {"2", false}}, "caccu", 3},  // what was claimed above counts for those below
      {{{"4", false}, {"2", true}}, "ccaau", 3},
      {{{"elsewhere", false}}, "uuuuu", -1},
  };
  for (const Case& one : cases) {
    const auto ladder = LadderOf({"1", "2", "3", "4", "5"}, one.IsClaimed);
    std::string states;
    for (const auto state : ladder.States) states += "uac"[int32_t(state)];
    EXPECT_EQ(states, one.States);
    EXPECT_EQ(ladder.Top, one.Top) << states;
  }
}

TEST(ZaphScreenRulesTest, TheHubListsClaimableThenRunningThenComingEvents) {
  using enum Client::TELiveOpsEventState;
  const TestFolder folder;
  const Engine::Application app({.Data = folder.Path});  // the device remembers which event was the last
  const auto make = [](const std::string& id, Client::TELiveOpsEventState state, int64_t start, bool isComingSoon) {
    Client::TZaphAllianceEvent record;
    record.Id = id;
    record.State = state;
    record.StartDate = start;
    record.EndDate = 1000;
    record.IsComingSoon = isComingSoon;
    return std::make_shared<ZaphEventInfo>(record);
  };
  const auto events = ZaphEventHubViewModel::InOrder(
      {make("far", PREVIEW, 500, true), make("later", PREVIEW, 700, false), make("soon", PREVIEW, 600, false),
       make("runs", STARTED, 100, false), make("over", ENDED, 100, false), make("runs too", STARTED, 100, false)},
      200);
  std::string order;
  for (const auto& event : events) order += event->Id + ", ";
  EXPECT_EQ(order, "runs, runs too, soon, later, far, ");
}

}  // namespace
}  // namespace Quib
