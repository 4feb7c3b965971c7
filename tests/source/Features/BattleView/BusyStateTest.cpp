/*
 * Counts how often the busy state reports idle as guards are taken and dropped. Busy lasts as long
 * as one guard is held and ends at once with the last, but OnIdle follows in the next frame, so an
 * action begun in between can still prevent it.
 */
#include "source/Features/BattleView/BusyState.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

namespace Quib {

struct BusyStateTest : testing::Test, TestScene {
  BusyState Busy;
  int Idles = 0;
  BusyStateTest() {
    Load("");
    App->Frames(2);
    Busy.OnIdle.Add([this] { ++Idles; });
  }
  int IdlesAfter(int frames) {
    App->Frames(frames);
    // Resets the count, so that a call reports only what came since the last one.
    return std::exchange(Idles, 0);
  }
};

TEST_F(BusyStateTest, IdleIsReportedOnceInTheNextFrame) {
  SharedGuard first = Busy.Begin(), second = Busy.Begin();
  first = nullptr;
  EXPECT_TRUE(Busy.IsBusy());
  EXPECT_EQ(IdlesAfter(3), 0);
  second = nullptr;
  EXPECT_FALSE(Busy.IsBusy());
  EXPECT_EQ(Idles, 0);
  EXPECT_EQ(IdlesAfter(1), 1);
  EXPECT_EQ(IdlesAfter(3), 0);
}

TEST_F(BusyStateTest, AnActionStartedInTheSameFrameKeepsItBusy) {
  // The guard is a temporary and is dropped at once, which makes this a complete action within the
  // frame.
  Busy.Begin() = nullptr;
  SharedGuard next = Busy.Begin();
  EXPECT_EQ(IdlesAfter(3), 0);
  next = nullptr;
  Busy.Begin() = nullptr;  // begins and ends within the frame: OnIdle is raised only once
  EXPECT_EQ(IdlesAfter(3), 1);
}

TEST_F(BusyStateTest, AHandleMayOutliveTheView) {
  auto shortLived = std::make_unique<BusyState>();
  shortLived->OnIdle.Add([this] { ++Idles; });
  SharedGuard hold = shortLived->Begin();
  shortLived->Begin() = nullptr;
  shortLived = nullptr;
  // Neither the idle report still due from the line before nor this late guard may reach the
  // destroyed object.
  hold = nullptr;
  EXPECT_EQ(IdlesAfter(3), 0);
  EXPECT_EQ(Problems(), "");
}

}  // namespace Quib
