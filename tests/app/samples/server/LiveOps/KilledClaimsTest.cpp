// The game is killed while it claims the day's rewards: from the calendars, and the daily ticket.
#include "app/samples/server/LoginCalendars.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/KilledGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

Engine::Ref<LoginCalendarFacade> Calendars() { return PlayedGame::Locator().Resolve<LoginCalendarFacade>(); }
void ClaimDay() {
  for (const auto& calendar : Calendars()->GetCalendars()) Calendars()->RequestClaimDrop(calendar);
}

void Play(const std::string& folder, const std::string& server) {
  PlayedGame game;
  game.Start(folder, server);
  game.GoHome();
  for (;; game.App->Frame()) ClaimDay();
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

struct KilledClaimsTest : ClockedGame {
  void Rest() {
    Play(2);
    WaitForResponses();
  }
};

TEST_F(KilledClaimsTest, AfterKillsEachDayIsRewardedOnce) {
  static constexpr const char* path = "/loginCalendar/claim";
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  const int32_t kills = getenv("LONG_RUNS") ? 29 : 3;  // a calendar has 30 days
  int32_t gold = ServersAmounts(Server).at("gold");
  for (int32_t kill = 0; kill < kills; ++kill) {
    const int64_t day = Midnight + kill * Day;
    Server.SetTime(day + Hour);
    const int32_t requestCount = Server.Count(path);
    KilledGame::PlayAndKill(Folder.Path, Server, useconds_t(20'000 / kills * kill),
                            [&] { return Server.Count(path) > requestCount; });
    ASSERT_TRUE(Begin(day + 2 * Hour));
    Rest();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << kill;
    ClaimDay();  // claims the remaining rewards
    Rest();
    EXPECT_FALSE(Calendars()->HasCalendarsWithClaimableRewards()) << kill;
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << kill;
    // The gold comes from two calendars.
    gold += std::array{100, 200, 0, 0, 300, 0, 0}[size_t(kill % 7)] + (kill == 2 ? 1250 : kill == 8 ? 12'500 : 0);
    EXPECT_EQ(ServersAmounts(Server).at("gold"), gold) << kill;
    App.reset();
  }
}

}  // namespace
}  // namespace Quib
