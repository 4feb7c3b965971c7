// Services of the server that have failed permanently, for a player who taps OK every two seconds.
#include <set>

#include "sdk/qa/TargetFinder.h"
#include "source/Common/Content/IStaticContentManager.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Start/CallsOfAStart.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Fault;
using Paths = std::set<std::string>;

struct DeadServicesTest : StartedGame {
  struct Minute {
    int32_t SecondsHome = 0, Calls = 0;
  };

  void StartAsNewPlayer() {
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    Start();
  }
  static bool IsInPlay() { return The<QuibStateManager>()->CurrentState() == GameState::Home; }
  Paths RequestedSince(size_t count) const {  // without the bundles, which are downloaded in another way
    const auto requestedPaths = Server.RequestedPaths();
    Paths paths(requestedPaths.begin() + ptrdiff_t(count), requestedPaths.end());
    std::erase_if(paths, [](const std::string& path) { return path.starts_with("/bundles/"); });
    return paths;
  }
  Paths CallsOfAStart() {
    StartAsNewPlayer();
    EXPECT_TRUE(GoHome());
    return RequestedSince(0);
  }

  static void GoBack() { The<BackButtonFacade>()->GoHome(); }
  std::map<std::string, Engine::Vector2> CallsBehindButtonsOfHome() {  // also returns where to tap
    StartAsNewPlayer();
    EXPECT_TRUE(GoHome());
    std::map<std::string, Engine::Vector2> calls;
    for (const auto& button : Kestrix::Pandrel::TargetFinder::Buttons()) {
      const size_t before = Server.RequestedPaths().size();
      TapAt(button.Place);
      Wait(3);
      for (const std::string& path : RequestedSince(before)) calls.emplace(path, button.Place);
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
      static constexpr const char* responses[] = {"OK", "Agree", "Accept", "Retry", "No", "Close", "Continue"};
      const auto choice = std::ranges::find_if(responses, &CanTap);
      if (choice != std::end(responses)) {
        Tap(*choice);
      } else if (button && IsInPlay()) {
        IsHome() ? TapAt(*button) : GoBack();
      }
    }
    minute.Calls = Server.Count() - before;
    return minute;
  }
  void Kill(const std::string& path, Fault way = Fault::Fails) { Server.InjectFault(path, way, 1'000'000); }
  static bool IsLongRun() { return std::getenv("LONG_RUNS") != nullptr; }
};

TEST_F(DeadServicesTest, TheGameStartsWithoutAllOptionalServices) {
  for (const std::string& path : CallsOfAStart()) {
    // The game uses "/version" to check whether the server is available.
    if (!CallOfAStart::IsNeededAt(path) && path != "/version") Kill(path);
  }
  StartAsNewPlayer();
  PlayAMinute();
  PlayAMinute();
  const Minute third = PlayAMinute();
  EXPECT_EQ(third.SecondsHome, 60) << Texts();
  EXPECT_LE(third.Calls, 80);  // usually 53, and about twelve more if a round of regular requests falls into it
}

// The game requests these every ten minutes.
TEST_F(DeadServicesTest, FailedRareRequestsRestartTheGameOnce) {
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

// Each call is tested in a game of its own, in eight groups that run in parallel. A short run only tests one call in
// each of two groups.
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
      Server.ClearFaults();
      if (!IsLongRun()) return;
    }
  }
};

TEST_P(DeadCallTest, AFailedStartCallIsSkippedOrRetriedLessAndLessOften) {
  ForEachOfMyShare(CallsOfAStart(), [this](const std::string& path) {
    SCOPED_TRACE(path);
    Kill(path);
    StartAsNewPlayer();
    const Minute first = PlayAMinute(), second = PlayAMinute();
    if (CallOfAStart::IsNeededAt(path)) {
      EXPECT_EQ(second.SecondsHome, 0);
      EXPECT_LE(second.Calls, first.Calls / 2);
      Server.ClearFaults();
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
    StartAsNewPlayer();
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
struct WayToFailTest : DeadServicesTest, testing::WithParamInterface<Fault> {};

TEST_P(WayToFailTest, AStartCallThatFailsInAnyWayStillLeadsHome) {
  if (!IsLongRun() && GetParam() != Fault::Garbled) GTEST_SKIP();
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  int32_t number = 0;
  for (const std::string& path : CallsOfAStart()) {
    const bool isLeftOut = GetParam() == Fault::Silence && number++ % 5 != 0;  // runs in real time
    if (CallOfAStart::IsNeededAt(path) || isLeftOut) continue;
    SCOPED_TRACE(path);
    Kill(path, GetParam());
    StartAsNewPlayer();
    PlayAMinute();
    const Minute second = PlayAMinute();
    EXPECT_GE(second.SecondsHome, 58) << Texts();
    EXPECT_LE(second.Calls, 60);
    Server.ClearFaults();
    if (!IsLongRun()) return;
  }
}

INSTANTIATE_TEST_SUITE_P(By, WayToFailTest,
                         testing::Values(Fault::Silence, Fault::Broken, Fault::Swallowed, Fault::Garbled),
                         [](const auto& way) { return Engine::EnumName(way.param); });

}  // namespace
}  // namespace Quib
