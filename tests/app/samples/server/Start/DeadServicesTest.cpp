// Services of the server that have failed permanently, for a player who taps OK every two seconds.
#include <set>

#include "sdk/qa/TargetFinder.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/app/samples/server/Start/CallsOfAStart.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Mishap;
using Paths = std::set<std::string>;

struct DeadServicesTest : StartedGame {
  struct Minute {
    int32_t SecondsHome = 0, Calls = 0;
  };

  void StartAsSomebodyNew() {
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    Start();
  }
  static bool IsInPlay() { return The<QuibStateManager>()->CurrentState() == GameState::Home; }
  Paths AskedSince(size_t count) const {  // without the bundles, which are downloaded in another way
    const auto asked = Server.Asked();
    Paths paths(asked.begin() + ptrdiff_t(count), asked.end());
    std::erase_if(paths, [](const std::string& path) { return path.starts_with("/bundles/"); });
    return paths;
  }
  Paths CallsOfAStart() {
    StartAsSomebodyNew();
    EXPECT_TRUE(GoHome());
    return AskedSince(0);
  }

  static void GoBack() { The<BackButtonFacade>()->GoHome(); }
  std::map<std::string, Engine::Vector2> CallsBehindButtonsOfHome() {  // also returns where to tap
    StartAsSomebodyNew();
    EXPECT_TRUE(GoHome());
    std::map<std::string, Engine::Vector2> calls;
    for (const auto& button : Kestrix::Pandrel::TargetFinder::Buttons()) {
      const size_t before = Server.Asked().size();
      TapAt(button.Place);
      Wait(3);
      for (const std::string& path : AskedSince(before)) calls.emplace(path, button.Place);
      GoBack();
      EXPECT_TRUE(GoHome());
    }
    return calls;
  }

  // If there is nothing to confirm, taps that button at home, or goes back there.
  Minute PlayAMinute(std::optional<Engine::Vector2> button = {}) {
    const int32_t before = Server.Count();
    Minute minute;
    for (int32_t second = 0; second < 60; second += 2) {
      Play(2);
      if (IsInPlay()) minute.SecondsHome += 2;
      static constexpr const char* answers[] = {"OK", "Agree", "Accept", "Retry", "No", "Close", "Continue"};
      const auto answer = std::ranges::find_if(answers, &CanTap);
      if (answer != std::end(answers)) {
        Tap(*answer);
      } else if (button && IsInPlay()) {
        IsHome() ? TapAt(*button) : GoBack();
      }
    }
    minute.Calls = Server.Count() - before;
    return minute;
  }
  void Kill(const std::string& path, Mishap way = Mishap::Fails) { Server.Spoil(path, way, 1'000'000); }
  static bool IsLongRun() { return std::getenv("LONG_RUNS") != nullptr; }
};

TEST_F(DeadServicesTest, TheGameStartsWithoutAllOptionalServices) {
  for (const std::string& path : CallsOfAStart()) {
    // The game uses "/version" to check whether the server is available.
    if (!CallOfAStart::IsNeededAt(path) && path != "/version") Kill(path);
  }
  StartAsSomebodyNew();
  PlayAMinute();
  PlayAMinute();
  const Minute third = PlayAMinute();
  EXPECT_EQ(third.SecondsHome, 60) << Texts();
  EXPECT_LE(third.Calls, 80);  // usually 53, and about twelve more if a round of regular requests falls into it
}

// The game requests these every ten minutes.
TEST_F(DeadServicesTest, FailedRareRequestsCauseAtMostOneRestart) {
  Start();
  ASSERT_TRUE(GoHome());
  for (const char* path : {"/giftGrab/getConfig", "/team/evaluate", "/zaph/alliance/getZaphAllianceEvents"}) Kill(path);
  const int32_t starts = Server.Count("/feature/list");
  for (int32_t minute = 0; minute < 45; ++minute) {
    App->FramesUntil([] { return false; }, 60, 1);
    ASSERT_TRUE(GoHome()) << Texts();
  }
  EXPECT_EQ(Server.Count("/feature/list"), starts + 1);
}

// Each call is tested in a game of its own, in eight groups that run in parallel. A short run only tests one call of
// two groups.
struct DeadCallTest : DeadServicesTest, testing::WithParamInterface<int32_t> {
  void SetUp() override {
    if (!IsLongRun() && GetParam() % 4 != 0) GTEST_SKIP();
  }
  template <class Calls, class F>
  void ForEachOfMyShare(const Calls& calls, F test) {
    int32_t number = 0;
    for (const auto& call : calls) {
      if (number++ % 8 != GetParam()) continue;
      test(call);
      Server.Heal();
      if (!IsLongRun()) return;
    }
  }
};

TEST_P(DeadCallTest, AFailedStartCallIsSkippedOrRetriedLessAndLessOften) {
  ForEachOfMyShare(CallsOfAStart(), [this](const std::string& path) {
    SCOPED_TRACE(path);
    Kill(path);
    StartAsSomebodyNew();
    const Minute first = PlayAMinute(), second = PlayAMinute();
    if (CallOfAStart::IsNeededAt(path)) {
      EXPECT_EQ(second.SecondsHome, 0);
      EXPECT_LE(second.Calls, first.Calls / 2);
      Server.Heal();
      EXPECT_TRUE(GoHome(6000)) << Texts();
    } else {
      EXPECT_GE(first.SecondsHome, 30) << Texts();
      EXPECT_GE(second.SecondsHome, 58) << Texts();
      EXPECT_LE(second.Calls, 30);
    }
  });
}

TEST_P(DeadCallTest, AFailedCallOfAHomeButtonDoesNotStopTheGame) {
  ForEachOfMyShare(CallsBehindButtonsOfHome(), [this](const auto& call) {
    const auto& [path, button] = call;
    SCOPED_TRACE(path);
    StartAsSomebodyNew();
    ASSERT_TRUE(GoHome());
    Kill(path);
    EXPECT_GE(PlayAMinute(button).SecondsHome, 40) << Texts();
    const Minute second = PlayAMinute(button);
    EXPECT_GE(second.SecondsHome, 58) << Texts();
    EXPECT_LE(second.Calls, 120);
  });
}

INSTANTIATE_TEST_SUITE_P(Share, DeadCallTest, testing::Range(0, 8));

// Most failed services don't respond at all. A short run only tests one call in one way.
struct WayToFailTest : DeadServicesTest, testing::WithParamInterface<Mishap> {};

TEST_P(WayToFailTest, AStartCallThatFailsInAnyWayStillLeadsHome) {
  if (!IsLongRun() && GetParam() != Mishap::Garbled) GTEST_SKIP();
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  int32_t number = 0;
  for (const std::string& path : CallsOfAStart()) {
    const bool isLeftOut = GetParam() == Mishap::Silence && number++ % 5 != 0;  // runs in real time
    if (CallOfAStart::IsNeededAt(path) || isLeftOut) continue;
    SCOPED_TRACE(path);
    Kill(path, GetParam());
    StartAsSomebodyNew();
    PlayAMinute();
    const Minute second = PlayAMinute();
    EXPECT_GE(second.SecondsHome, 58) << Texts();
    EXPECT_LE(second.Calls, 60);
    Server.Heal();
    if (!IsLongRun()) return;
  }
}

INSTANTIATE_TEST_SUITE_P(By, WayToFailTest,
                         testing::Values(Mishap::Silence, Mishap::Broken, Mishap::Swallowed, Mishap::Garbled),
                         [](const auto& way) { return Engine::EnumName(way.param); });

}  // namespace
}  // namespace Quib
