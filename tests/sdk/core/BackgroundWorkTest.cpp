/*
 * Runs jobs on the worker of a BackgroundWork service and checks their order, their time limits
 * and what happens to them when the application ends. Jobs run on the worker thread, while their
 * completions arrive on the main thread during frames, so the tests advance frames until the
 * expected completions are counted. Resetting the application ends the service, which first gives
 * queued jobs the shutdown time passed to the fixture.
 */
#include <gtest/gtest.h>

#include <future>

#include "engine/Application.h"
#include "sdk/Sdk.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/KestrixPlatform.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {
namespace {

struct BackgroundWorkTest : testing::Test {
  // The application has to exist before the platform and the service are made. Adding the service
  // to the register ties it to the application's frames and end.
  explicit BackgroundWorkTest(std::chrono::milliseconds shutdownTime = std::chrono::seconds(15)) {
    AddSdk();
    App.emplace();  // not started, so there is no other worker, and no package adds jobs
    KestrixPlatform::Instance();
    Work = KestrixServiceFactory::Make<BackgroundWork>(shutdownTime);
    ServiceBehaviourRegister::Add(*Work);
  }
  std::optional<Engine::Application> App;
  // Doesn't keep the service alive: it becomes empty once the application has ended, which the
  // tests use as proof that the service is gone.
  Engine::Ref<BackgroundWork> Work;
};
// 300 milliseconds instead of 15 seconds, so tests whose jobs never finish by themselves end soon.
struct HastyEndTest : BackgroundWorkTest {
  HastyEndTest() : BackgroundWorkTest(std::chrono::milliseconds(300)) {}
};

TEST_F(BackgroundWorkTest, JobsRunInOrderAndReportOnTheMainThread) {
  std::string done, reported;  // `done` is written by the worker, `reported` by the main thread
  for (char name : std::string("abcde")) {
    Work->ScheduleBackgroundWork(
        [&done, name] {
          EXPECT_FALSE(Engine::IsMainThread());
          done += name;
          // The letter is added before the throw, so "b" appears in both strings: a failed job
          // still reports completion and doesn't stop those behind it.
          if (name == 'b') throw Engine::Error("b breaks");
        },
        [&reported, name] {
          EXPECT_TRUE(Engine::IsMainThread());
          reported += name;
        });
  }
  EXPECT_TRUE(App->FramesUntil([&] { return reported.size() == 5; }));
  EXPECT_EQ(done, "abcde");
  EXPECT_EQ(reported, "abcde");
}

TEST_F(BackgroundWorkTest, AJobOverItsTimeLimitIsCancelledBeforeTheNextOneStarts) {
  std::atomic<bool> isBusy = false;
  int32_t exceeded = 0, completed = 0;
  bool wasAlone = false;
  Work->ScheduleBackgroundWork({.Identifier = "slow",
                                .Work =
                                    [&](std::stop_token isCancelled) {
                                      isBusy = true;
                                      while (!isCancelled.stop_requested()) std::this_thread::yield();
                                      // Keeps the job busy for 5 milliseconds after its
                                      // cancellation. A next job that started at the moment of
                                      // cancelling would find `isBusy` still true.
                                      std::this_thread::sleep_for(std::chrono::milliseconds(5));
                                      isBusy = false;
                                    },
                                .OnComplete = [&] { ++completed; },
                                .OnTimeExceeded = [&] { ++exceeded; },
                                .MaxTimeMilliseconds = 1});
  Work->ScheduleBackgroundWork([&] { wasAlone = !isBusy; }, [&] { ++completed; });
  // The cancelled job counts as completed too, in addition to its call of OnTimeExceeded, so two
  // jobs give 2.
  EXPECT_TRUE(App->FramesUntil([&] { return completed == 2; }));
  EXPECT_EQ(exceeded, 1);
  EXPECT_TRUE(wasAlone);
}

TEST_F(BackgroundWorkTest, QueuedJobsRunBeforeTheApplicationEnds) {
  std::atomic<int> done = 0;
  Work->ScheduleBackgroundWork([&, work = Work] {
    ++done;
    // Queued by a running job, possibly when the application is already ending. It still has to
    // run, which makes the count 2.
    work->ScheduleBackgroundWork([&] { ++done; });
  });
  App.reset();
  EXPECT_EQ(done, 2);
  EXPECT_FALSE(Work);
}

// The queue is never empty, because each run adds the next one after a millisecond. Waiting for an
// empty queue would take forever, so the shutdown time has to end it.
TEST_F(HastyEndTest, AJobThatKeepsSchedulingItselfDoesNotPreventTheEnd) {
  std::function<void()> scheduleAgain = [&, work = Work] {
    usleep(1000);
    work->ScheduleBackgroundWork(scheduleAgain);
  };
  Work->ScheduleBackgroundWork(scheduleAgain);
  App.reset();
  EXPECT_FALSE(Work);
}

TEST_F(HastyEndTest, AHangingJobIsAbandonedAtTheEnd) {
  // Static because the abandoned thread still uses them after the application and its service have
  // gone.
  static std::promise<void> release, hasEnded;
  Work->ScheduleBackgroundWork([] {
    release.get_future().wait();
    // Becomes ready when the thread has really ended, not just the job, so the wait below keeps
    // the thread from running on past this test.
    hasEnded.set_value_at_thread_exit();
  });
  App.reset();
  EXPECT_FALSE(Work);
  release.set_value();  // everything it uses still exists
  hasEnded.get_future().wait();
}

TEST_F(BackgroundWorkTest, AJobWithoutATimeLimitHasTheDefaultOne) {
  int32_t exceeded = 0, completed = 0;
  // A limit of 0 taken literally would be exceeded at once by this job of 20 milliseconds.
  Work->ScheduleBackgroundWork({.Work = [](std::stop_token) { usleep(20'000); },
                                .OnComplete = [&] { ++completed; },
                                .OnTimeExceeded = [&] { ++exceeded; },
                                .MaxTimeMilliseconds = 0});
  EXPECT_TRUE(App->FramesUntil([&] { return completed == 1; }));
  EXPECT_EQ(exceeded, 0);
}

}  // namespace
}  // namespace Kestrix
