// Random taps in the whole game, with an unreliable connection, and with games that are killed: there must always be a
// way to continue.
//   LIFE=7 ./test WalkTest        # only the seventh walk
// A walk that fails is saved as a recording. Copied to Assets/Samples/tours it can be watched with ./run tour NAME.
#include <filesystem>

#include "app/samples/game/UnseenBattle.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Tours/Walker.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

struct WalkTest : Walker, testing::WithParamInterface<uint32_t> {
  bool Set(uint32_t life) {
    Random.seed(life);
    UnseenBattle::IsStageSeen = true;
    const bool isHome = Begin(Midnight + 10 * Hour);
    Walk = PandrelTest::Instantiate();
    return isHome;
  }
  // One time out of ten: lets the next response fail, or starts or ends a delay.
  void InjectFault() {
    if (Any(10) != 0) return;
    const auto faults = Engine::EnumValues<Samples::Fault>();
    const uint32_t kind = Any(uint32_t(faults.size()) + 3);
    if (kind < faults.size()) return Server.InjectFault("/", faults[kind]);
    Server.DelayResponses("/", kind < faults.size() + 2 ? 300 : 0);
  }

  void Keep(uint32_t life) {
    Kestrix::Pandrel::CommandKind::TakeScreenshot("walk" + std::to_string(life));
    const std::string folder = std::exchange(PandrelTest::Folder, "build/walks");
    std::filesystem::create_directories(PandrelTest::Folder);
    Walk->Save("walk" + std::to_string(life));
    PandrelTest::Folder = folder;
  }
};

TEST_P(WalkTest, RandomTapsNeverGetStuck) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ForEachLife(
      1, 50,
      [&](uint32_t life) {
        ASSERT_TRUE(Set(life)) << Texts();
        for (int32_t tap = 1; tap <= 500 && !HasFailure(); ++tap) {
          InjectFault();
          Act();
          if (tap % 50 == 0) EXPECT_TRUE(FindsHome()) << "after " << tap << " taps: " << Place() << Texts();
          if (tap % 200 == 0) ASSERT_TRUE(Set(life + uint32_t(tap))) << Texts();
        }
        if (HasFailure()) Keep(life);
      },
      GetParam());
}
INSTANTIATE_TEST_SUITE_P(From, WalkTest, testing::Values(1, 1001, 2001, 3001), testing::PrintToStringParamName());

}  // namespace
}  // namespace Quib
