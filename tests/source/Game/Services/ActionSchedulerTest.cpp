/*
 * Runs an ActionScheduler inside a started application. Schedule adds actions that append their id
 * and tag to Rung, and After advances the application in frames of 0.2 seconds and returns what
 * ran, in order. The scheduler is an optional so that it can be created after App.Start.
 */
#include "source/Game/Services/ActionScheduler.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"

namespace Quib {

struct ActionSchedulerTest : testing::Test {
  Engine::Application App;
  std::optional<ActionScheduler> Scheduler;
  std::string Rung;

  ActionSchedulerTest() {
    Morvent::AddFramework();
    App.Start();
    Scheduler.emplace();
  }
  bool Schedule(const std::string& id, const std::string& tag, double seconds, bool cyclic = false) {
    return Scheduler->ScheduleAction(id, tag, seconds, [this, id, tag] { Rung += id + tag + " "; }, cyclic);
  }
  std::string After(float seconds) {  // the actions that have run by then
    Rung.clear();
    // The 0.01 absorbs float rounding: 0.6 gives frames at 0, 0.2 and 0.4, but no fourth.
    for (float passed = 0; passed + 0.01f < seconds; passed += 0.2f) App.Frames(1, 0.2f);
    return Rung;
  }
};

TEST_F(ActionSchedulerTest, ActionsRunOnceOrRepeatedly) {
  EXPECT_FALSE(Schedule("a", "1", 0));
  EXPECT_FALSE(Schedule("", "1", 1));
  EXPECT_FALSE(Schedule("a", "", 1));
  EXPECT_TRUE(Schedule("a", "1", 0.9));
  EXPECT_TRUE(Schedule("b", "1", 0.5, true));
  EXPECT_EQ(After(0.6f), "b1 ");
  EXPECT_EQ(After(0.4f), "a1 b1 ");  // b was late the last time, which shortens this wait
  EXPECT_FALSE(Scheduler->HasScheduledAction("a", "1"));
  EXPECT_EQ(After(0.6f), "b1 ");
}

TEST_F(ActionSchedulerTest, ReschedulingRestartsTheDelay) {
  Schedule("a", "1", 0.5);
  After(0.4f);
  Schedule("a", "1", 0.5);
  EXPECT_EQ(After(0.4f), "");
  EXPECT_EQ(After(0.2f), "a1 ");
  Scheduler->ScheduleAction("again", "1", 0.2, [this] {
    // The running action schedules its own id and tag, and this successor must survive the end of
    // the running one.
    if (Rung.size() < 4) Schedule("again", "1", 0.2);
    Rung += "! ";
  });
  EXPECT_EQ(After(0.8f), "! again1 ");
}

TEST_F(ActionSchedulerTest, ActionsAreCancelledByNameOrTag) {
  for (const char* id : {"a", "b", "c"}) {
    Schedule(id, "1", 0.3);
    Schedule(id, "2", 0.3);
  }
  // Due in the first frame, before the others' 0.3 seconds are over, so everything with tag 2 is
  // gone in time.
  Scheduler->ScheduleAction("first", "3", 0.1, [this] { Scheduler->CancelScheduledActionsByTag("2"); });
  Scheduler->CancelScheduledActions("b", "1");
  EXPECT_EQ(After(1), "a1 c1 ");
  Schedule("a", "1", 0.3);
  Scheduler->Dispose();
  EXPECT_EQ(After(1), "");
}

}  // namespace Quib
