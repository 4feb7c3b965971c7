// Goals and events end while the player plays or the phone sleeps, and the next ones begin.
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "tests/app/samples/server/Goals/QuestsTest.h"

namespace Quib {
namespace {

struct QuestsAtMidnightTest : QuestsTest {};

struct Night {
  const char* Name;
  void (*Pass)(QuestsTest& test);  // lets the time pass, starting 20 s before midnight
};
void PrintTo(const Night& night, std::ostream* out) { *out << night.Name; }
constexpr Night _nights[] = {
    {"InPlay", [](QuestsTest& test) { test.Play(22); }},
    {"Asleep",
     [](QuestsTest& test) {
       test.Sleep(9 * ClockedGame::Hour);
       test.Play(10);
     }},
    {"DeviceADayAhead",
     [](QuestsTest& test) {
       test.TurnDevice(ClockedGame::Day);
       test.Play(22);
     }},
    {"DeviceADayBehind",
     [](QuestsTest& test) {
       test.TurnDevice(-ClockedGame::Day);
       test.Play(22);
     }},
    {"InAnotherTimeZone",
     [](QuestsTest& test) {
       test.SetTimeZone("EAST-9");
       test.Play(22);
     }},
    {"SilentServer",
     [](QuestsTest& test) {
       test.Server.InjectFault("/quests2/get", Fault::Silence);
       test.Play(30);
     }},
    {"FirstCallRefused",
     [](QuestsTest& test) {
       test.Server.InjectFault("/quests2/get", Fault::Refused);
       test.Play(90);
     }},
};

struct NightTest : QuestsTest, testing::WithParamInterface<Night> {};

TEST_P(NightTest, TheNewDaysEventsAppear) {
  EngineRequestExecutor::TransferTimeoutSeconds = 2;
  ASSERT_TRUE(Begin(Midnight - 20 * Second));
  ASSERT_TRUE(Load());
  EXPECT_EQ(Find("harvest_wood")->UniqueId, "harvest_wood@19999");
  const int32_t requestCount = Server.Count("/quests2/get");
  GetParam().Pass(*this);
  ASSERT_NE(Find("harvest_wood"), nullptr);
  EXPECT_EQ(Find("harvest_wood")->UniqueId, "harvest_wood@20000");
  EXPECT_LE(Server.Count("/quests2/get"), requestCount + 2);
}
INSTANTIATE_TEST_SUITE_P(Nights, NightTest, testing::ValuesIn(_nights),
                         [](const auto& info) { return info.param.Name; });

TEST_F(QuestsAtMidnightTest, AClaimInTheLastSecondCounts) {
  for (const auto& [name, item, amount] : {std::tuple("goal_battles", "gold", 100), {"harvest_wood", "wood", 10}}) {
    ASSERT_TRUE(Begin(Midnight - 20 * Second));
    ASSERT_TRUE(Load());
    if (Find(name)->GoalQuestType == EGoalQuestType::EventQuestItem) {
      Service<Quests>()->NextResetDailyGoalsTimestamp += Hour;  // only the event ends
    }
    const double left = double(Midnight - Service<GlobalTimeService>()->ServerTime()) / Second;
    Play(left - 1);
    const int32_t before = ServersAmounts(Server).at(item);
    Service<Quests>()->ClaimQuest(Find(name), {});
    WaitForClaims();
    EXPECT_EQ(ServersAmounts(Server).at(item), before + amount) << name;
  }
}

TEST_F(QuestsAtMidnightTest, AClaimBeforeThePhoneSleepsCounts) {
  BeginAtNoon();
  WaitForClaims();  // until no other request is pending
  const int32_t before = ServersAmounts(Server).at("gold");
  Service<Quests>()->ClaimQuest(Find("goal_battles"), {});
  Engine::Application::SetPause(true);
  App->Frames(5);  // the system allows a paused game to run for this long
  for (int32_t i = 0; i < 10'000 && ServersAmounts(Server).at("gold") == before; ++i) usleep(1000);
  Sleep(Day);
  WaitForClaims();
  EXPECT_EQ(ServersAmounts(Server).at("gold"), before + 100);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

}  // namespace
}  // namespace Quib
