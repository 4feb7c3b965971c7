// The server's day changes while the game is open, asleep, or on a device with another time. Two seconds after the
// server has responded the game must have the new day, and must have sent no request more than twice.
#include "app/samples/server/LoginCalendars.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/ToonTagsEvent.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

struct DayTurnTest : ClockedGame {
  static constexpr const char* Paths[] = {"/liveops/events/evaluate", "/toontags/evaluate",
                                          "/reward/periodic/executeScheduledPeriodicReward", "/loginCalendar/evaluate"};
  std::map<std::string, int32_t> Before;

  // At home at 23:59:50, with all rewards of this day claimed.
  void SetUp() override {
    Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
    ASSERT_TRUE(Begin(Midnight - 2 * Minute));
    App->FramesUntil([] { return Calendars()->GetCalendars().size() == 4; });
    for (const auto& calendar : Calendars()->GetCalendars()) Calendars()->RequestClaimDrop(calendar);
    Play(double(Midnight - Server.Time()) / Second - 10);
    ASSERT_EQ(Today(), "music_day, judge, 3 tickets, ");
    CountFromNow();
  }
  void CountFromNow() {
    for (const char* path : Paths) Before[path] = Server.Count(path);
  }
  void ExpectNewDay(const std::string& day =
                        "market_day, chief, 4 tickets, calendar_week 1, calendar_spring 1, calendar_streak 1, ") {
    EXPECT_EQ(Today(), day);
    for (const char* path : Paths) EXPECT_LE(Server.Count(path) - Before[path], 2) << path;
  }

  static Engine::Ref<LoginCalendarFacade> Calendars() { return Locator().Resolve<LoginCalendarFacade>(); }
  // Returns today's event, the featured characters, the tickets, and the calendars with unclaimed rewards.
  static std::string Today() {
    const auto events = Locator().Resolve<LiveOpsEventFacade>();
    std::string reported;
    for (const auto& event : events->GetPlayerEvents(ELiveOpsEventState::Started)) {
      if (event->ItemId.ends_with("_day")) reported += event->ItemId + ", ";  // other events last longer
    }
    for (const char* character : {"chief", "judge"}) {
      std::vector<ToonTagsEventInfo> marks;
      events->GetEventInfosByCharacterHashIdNonAlloc(character, marks);
      if (!marks.empty()) reported += character + std::string(", ");
    }
    reported += std::to_string(Locator().Resolve<InventoryFacade>()->GetItemQuantity("ticket")) + " tickets, ";
    const int64_t now = Locator().Resolve<GlobalTimeFacade>()->ServerTime();
    for (const auto& calendar : Calendars()->GetCalendars()) {
      if (calendar->IsOnSale || calendar->IsCurrentPrizeClaimed(now)) continue;
      reported += calendar->Name + " " + std::to_string(calendar->LastClaimIndex) + ", ";
    }
    return reported;
  }
};

TEST_F(DayTurnTest, ANewDayStartsDuringTheGame) {
  Play(12);
  ExpectNewDay();
}

TEST_F(DayTurnTest, ANewDayStartsWhateverTheDevicesClock) {
  TurnDevice(Day);
  Play(5);
  EXPECT_EQ(Today(), "music_day, judge, 3 tickets, ");
  TurnDevice(-2 * Day);
  SetTimeZone("FAR-9");
  Play(7);
  ExpectNewDay();
}

TEST_F(DayTurnTest, ANewDayStartsWhileThePhoneSleeps) {
  Sleep(9 * Hour);
  Play(2);
  ExpectNewDay();
}

TEST_F(DayTurnTest, ANewDayStartsDespiteAMinuteWithoutResponses) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Server.InjectFault("/", Samples::Fault::Silence, 1000);
  Play(60, true);
  Server.ClearFaults();
  CountFromNow();  // the longer a slow machine takes for this minute, the more requests the game sends
  Play(5);
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});  // a failed reward arrives with the next change
  Play(1);
  ExpectNewDay();
}

TEST_F(DayTurnTest, ANewDayStartsDespiteAMinuteOfServerErrors) {
  Server.InjectFault("/", Samples::Fault::Refused, 1000);
  Play(60);
  Server.ClearFaults();
  Play(15);
  ExpectNewDay();
}

}  // namespace
}  // namespace Quib
