// Days of random taps on goals and the battle pass, while some responses fail.
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

struct RandomClaimsTest : QuestsTest {
  bool LeadHome() {  // also from the reward screens
    for (int32_t screen = 0; screen < 30 && CanTap("Continue"); ++screen) {
      Tap("Continue");
      Wait();
    }
    return GoHome();
  }
};

TEST_F(RandomClaimsTest, AfterRandomTapsTheItemsMatchAndHomeCanBeReached) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  BeginAtNoon();
  std::mt19937 random(5);
  const int32_t days = getenv("LONG_RUNS") ? 100 : 2;
  for (int32_t day = 0; day < days; ++day) {
    std::string story = "day " + std::to_string(day);
    for (int32_t tap = 0; tap < 60; ++tap) {
      if (IsHome()) Tap(random() % 2 && CanTap("Season") ? "Season" : "Goals");
      if (random() % 15 == 0) {
        const auto fault = Fault(random() % 6);
        const char* path = random() % 2 ? "/quests2/claim" : "/battlePass/claimAllQuests";
        Server.InjectFault(path, fault);
        story += std::string(", ") + path + " " + Engine::EnumName(fault);
      }
      story += TapAnything(random, {"Claim", "Claim", "Claim", "Claim all", "Today", "Achievements", "Events",
                                    "Rewards", "Goals", "Unlock", "Close", "Continue", "OK"});
      Play(double(random() % 10) / 10);
    }
    Server.ClearFaults();
    ASSERT_TRUE(LeadHome()) << story << Texts();
    WaitForClaims();
    ASSERT_TRUE(LeadHome()) << story << Texts();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
    Sleep(Day);
    ASSERT_TRUE(LeadHome() && Load()) << story;
  }
}

}  // namespace
}  // namespace Quib
