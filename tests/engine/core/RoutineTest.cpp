#include "engine/core/Routine.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/core/Log.h"

namespace {

using Engine::Routine;

struct Timer : Engine::Object {
  std::string Log;
  Routine Wait(double seconds) {
    Log += "a";
    co_await Engine::Seconds(seconds);
    Log += "b";
  }
  Routine Outer(Engine::Ref<Timer> other) {
    co_await other->Wait(1);
    Log += "o";
    co_await Engine::NextFrame();
    Log += "n";
  }
  Routine Fail() {
    co_await Engine::NextFrame();
    throw Engine::ArgumentError("broken");
  }
  Routine Survive() {
    try {
      co_await Fail();
    } catch (const Engine::ArgumentError& error) { Log += error.what(); }
  }
};

struct RoutineTest : testing::Test {
  RoutineTest() { Engine::FrameClock::Start(true); }
  ~RoutineTest() override {
    Engine::Routines::StopAll();
    Frame(0);
  }
  void Frame(float seconds = 0.02f) {
    Engine::FrameClock::Advance(seconds);
    Engine::FrameClock::RunPosted();
    Engine::FrameClock::ReportEnded();
    Engine::Routines::StepAll();
    Engine::Routines::EndFrame();
  }
};

TEST_F(RoutineTest, ARoutineWaitsInScaledTime) {
  Timer timer;
  Engine::Time::SetScale(0.5f);
  auto handle = Engine::Routines::Start(timer.Wait(2));
  for (int i = 0; i < 199; ++i) Frame();
  EXPECT_EQ(timer.Log, "a");
  Frame();  // four seconds
  EXPECT_EQ(timer.Log, "ab");
  EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, ARoutineEndsWithItsObject) {
  Timer outer;
  auto inner = Engine::MakeOwned<Timer>();
  auto own = Engine::Routines::Start(inner->Wait(1));
  Engine::Routines::Start(outer.Outer(*inner));
  inner.reset();
  Frame();
  EXPECT_FALSE(own.IsRunning());
  EXPECT_EQ(outer.Log, "o");  // the nested routine counts as finished, so the outer one continues immediately
  Frame();
  EXPECT_EQ(outer.Log, "on");
}

TEST_F(RoutineTest, ARoutineThatStopsItselfCleansUp) {
  struct Probe {
    std::string& Text;
    ~Probe() { Text += "clean"; }
  };
  static Engine::RoutineHandle handle;
  static std::string text;
  struct Free {
    static Routine Run() {
      Probe probe{text};
      co_await Engine::NextFrame();
      Engine::Routines::Stop(handle);
      text += "rest ";  // the current step is still completed
      co_await Engine::NextFrame();
      text += "never";
    }
  };
  handle = Engine::Routines::Start(Free::Run());
  Frame();
  Frame();
  EXPECT_EQ(text, "rest clean");
}

TEST_F(RoutineTest, ARoutineMayBeStoppedByItsOwnCondition) {
  static Engine::RoutineHandle handle;
  static std::string text;
  struct Free {
    static Routine Run() {
      co_await Engine::Until([kept = std::string(100, 'x')] {
        Engine::Routines::Stop(handle);
        text += kept.substr(0, 1);
        return handle.Running != nullptr;  // at the first call, the routine isn't running yet
      });
      text += " never";
    }
  };
  handle = Engine::Routines::Start(Free::Run());
  Frame();
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_EQ(text, "xx");
}

TEST_F(RoutineTest, AFailureReachesTheOuterRoutineOrTheLog) {
  Engine::Log::Clear();
  Timer timer;
  Engine::Routines::Start(timer.Survive());
  auto failing = Engine::Routines::Start(timer.Fail());
  Frame();
  EXPECT_EQ(timer.Log, "broken");
  EXPECT_FALSE(failing.IsRunning());
  ASSERT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_TRUE(Engine::Log::Lines()[0].Text.ends_with("::Timer::Fail() failed: ArgumentError: broken"));
}

TEST_F(RoutineTest, TheLogNamesTheNestedRoutineThatFailed) {
  Engine::Log::Clear();
  static Timer timer;
  struct Free {
    static Routine PassOn() { co_await timer.Fail(); }
    static Routine Outermost() { co_await PassOn(); }
    static Routine FailItself() {
      try {
        co_await timer.Fail();
      } catch (const Engine::ArgumentError&) {}
      throw Engine::ArgumentError("broken");
    }
  };
  Engine::Routines::Start(Free::Outermost());
  Engine::Routines::Start(Free::FailItself());
  Frame();
  ASSERT_EQ(Engine::Log::Lines().size(), 2u);
  EXPECT_TRUE(Engine::Log::Lines()[0].Text.ends_with("::Timer::Fail() failed: ArgumentError: broken"));
  EXPECT_TRUE(Engine::Log::Lines()[1].Text.ends_with("::Free::FailItself() failed: ArgumentError: broken"));
}

TEST_F(RoutineTest, AFailingConditionEndsTheWaitAndTheLogNamesItsRoutine) {
  Engine::Log::Clear();
  struct Free {
    static Routine Outer() { co_await Inner(); }
    static Routine Inner() {
      co_await Engine::Until([wasCalled = false]() mutable {
        return std::exchange(wasCalled, true) ? throw Engine::ArgumentError("broken") : false;
      });
    }
  };
  const auto outer = Engine::Routines::Start(Free::Outer());
  Frame();
  EXPECT_FALSE(outer.IsRunning());
  ASSERT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_TRUE(Engine::Log::Lines()[0].Text.ends_with("::Free::Inner() failed: ArgumentError: broken"));
}

TEST_F(RoutineTest, ARoutineContinuesInTheFrameInWhichTheAwaitedOneEnds) {
  struct Free {
    static Routine For(Engine::RoutineHandle other, int* frame) {
      co_await other;
      *frame = Engine::Time::Frame();
    }
    static Routine Later(int* frame, Engine::Operation<int> operation) { *frame = co_await operation; }
  };
  Timer timer;
  int frame = 0;
  int result = 0;
  static Engine::RoutineHandle later;  // started after the one that waits for it
  Engine::Operation<int> operation;
  auto waiting = Engine::Routines::Start(Free::Later(&result, operation));
  later = Engine::Routines::Start(timer.Wait(0.04));
  Engine::Routines::Start(Free::For(later, &frame));
  std::thread([operation]() mutable { operation.Finish(9); }).join();
  EXPECT_FALSE(operation.IsDone());  // reported in the next frame
  Frame();
  EXPECT_EQ(result, 9);
  EXPECT_FALSE(waiting.IsRunning());
  EXPECT_EQ(frame, 0);
  Frame();
  EXPECT_EQ(frame, 2);
}

TEST_F(RoutineTest, ARoutineCanWaitForTheEndOfEachFrame) {
  struct Free {
    static Routine Count(int* count) {
      while (true) {
        co_await Engine::EndOfFrame();
        ++*count;
      }
    }
  };
  int count = 0;
  Engine::Routines::Start(Free::Count(&count));
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_EQ(count, 3);
}

TEST_F(RoutineTest, ARoutineCanBeAdvancedManually) {
  Timer timer;
  Routine routine = timer.Wait(1000);
  EXPECT_TRUE(routine.Advance());
  EXPECT_EQ(routine.Current().Kind, Engine::WaitKind::Seconds);
  EXPECT_FALSE(routine.Advance());
  EXPECT_EQ(timer.Log, "ab");
}

TEST_F(RoutineTest, BackgroundWorkReturnsItsResultOnTheMainThread) {
  auto operation = Engine::RunInBackground([] { return 3; });
  auto failing = Engine::RunInBackground([]() -> int { throw Engine::ArgumentError("x"); });
  while (!operation.IsDone() || !failing.IsDone()) Frame(0);
  EXPECT_EQ(operation.Result(), 3);
  EXPECT_EQ(failing.Result(), 0);
}

}  // namespace
