#include <gtest/gtest.h>

#include <cmath>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "source/Common/Util/DateTimeUtils.h"
#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Common/Util/TimedExecution.h"

using namespace Quib;

namespace {
struct TimedExecutionTest : testing::Test {
  TimedExecutionTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
  }
  void Frames(std::initializer_list<float> lengths) {
    for (float seconds : lengths) App->Frame(seconds);
  }
  // Writes down how much time each firing was told of.
  TimedExecution::DeltaCallback Note() {
    return [this](float elapsed) { Fired.push_back(elapsed); };
  }
  std::optional<Engine::Application> App;
  std::vector<float> Fired;
};
}  // namespace

TEST_F(TimedExecutionTest, FiresOnceAFrameAndCarriesOnWhatItIsLate) {
  auto timer = TimedExecution::StartNew(Note(), 1);
  Frames({0.5f, 0.5f});
  EXPECT_EQ(Fired, std::vector<float>());  // exactly the delay is not enough
  Frames({0.25f, 0.25f, 0.5f, 0.25f});
  EXPECT_EQ(Fired, (std::vector<float>{1.25f, 1.25f}));
  Fired.clear();
  timer->Restart();
  Engine::Time::SetScale(0);
  Frames({3, 0.25f, 0.25f, 0.25f});
  EXPECT_EQ(Fired, (std::vector<float>{3, 2.25f, 1.5f}));
}

TEST_F(TimedExecutionTest, WaitsAsLongAsItIsTold) {
  EXPECT_EQ(TimedExecution::StartNew(Note(), 0), nullptr);
  EXPECT_EQ(TimedExecution::StartNew(Note(), NAN), nullptr);
  auto timer = TimedExecution::StartNew(Note(), 10);
  timer->SetRemainingTime(0.5f);
  Frames({0.75f});
  EXPECT_EQ(Fired, std::vector<float>{10.25f});
  timer->SetDelay(1);
  timer->Stop();
  Frames({5});
  timer->Start();
  Frames({0.75f, 0.5f});
  EXPECT_EQ(Fired, (std::vector<float>{10.25f, 1.25f}));
}

TEST_F(TimedExecutionTest, RunsOnWithoutItsOwnerUntilItIsStopped) {
  TimedExecution::StartNew(Note(), 1);
  auto kept = TimedExecution::StartNew(Note(), 1);
  std::weak_ptr<TimedExecution> gone = kept;
  TimedExecution::Clear(kept);
  EXPECT_EQ(kept, nullptr);
  EXPECT_TRUE(gone.expired());
  Frames({2});
  EXPECT_EQ(Fired, std::vector<float>{2});
}

struct CountingScreen : Engine::Object {
  void HandleTime() { ++Count; }
  int Count = 0;
};
TEST_F(TimedExecutionTest, EndsWithTheObjectThatItCalls) {
  auto screen = Engine::MakeOwned<CountingScreen>();
  std::weak_ptr<TimedExecution> timer =
      TimedExecution::StartNew(Engine::Bind<&CountingScreen::HandleTime>(screen.get()), 1);
  Frames({2});
  EXPECT_EQ(screen->Count, 1);
  EXPECT_FALSE(timer.expired());
  screen.reset();
  Frames({2});
  EXPECT_TRUE(timer.expired());
}

TEST_F(TimedExecutionTest, MayBeChangedFromItsOwnCallback) {
  std::shared_ptr<TimedExecution> timer = TimedExecution::Create([&](float elapsed) {
    Fired.push_back(elapsed);
    if (Fired.size() > 1) return TimedExecution::Clear(timer);
    timer->Stop();
    timer->Start();
  });
  timer->SetDelay(1);
  timer->Start();
  Frames({2});
  EXPECT_TRUE(timer->IsRunning());
  Frames({2, 2, 2});
  EXPECT_EQ(Fired.size(), 2u);
  EXPECT_EQ(timer, nullptr);
}

TEST(TimeDiffHelperTest, GivesSecondsOfMilliseconds) {
  EXPECT_EQ(TimeDiffHelper::GetDifferenceInSeconds(1700000001500, 1700000000000), 1.5f);
  EXPECT_EQ(TimeDiffHelper::GetDifferenceInSeconds(1700000000000, 1700000001500), 0);
  EXPECT_EQ(TimeDiffHelper::GetDifferenceInSecondsUnclamped(1700000000000, 1700000001500), -1.5f);
}

TEST(DateTimeUtilsTest, CountsFrom1970) {
  EXPECT_EQ(DateTimeUtils::FromUnixTime(1000).Text(), "1970-01-01T00:00:01.0000000Z");
  EXPECT_EQ(DateTimeUtils::TotalSecondsSinceUnixEpoch(DateTimeUtils::FromUnixTime(1700000000999)), 1700000000);
  EXPECT_EQ(DateTimeUtils::TotalSecondsSinceUnixEpoch(DateTimeUtils::FromUnixTime(-1500)), -1);
}
