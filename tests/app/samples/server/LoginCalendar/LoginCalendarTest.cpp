// A calendar's reward is given before the server responds. Whatever happens to the call, the game must match the server
// at the end.
#include "app/samples/server/Inventory.h"
#include "app/samples/server/LoginCalendars.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/game_models.h"
#include "protocol/player_login_calendar.h"
#include "source/Common/Storage/AccountDataProvider.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "source/Features/LoginCalendar/LoginCalendarCache.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

// The fixture plays the game's calendar facade against the sample server and then compares what
// the game holds with what the server stores. A test usually brings the player home, claims
// through RequestClaimDrop, checks what the game shows at once, lets the responses arrive with
// WaitForResponses and compares again. Faults, refusals and delays are set on the server before
// the call they should hit.
struct LoginCalendarTest : ClockedGame {
  static constexpr const char* Path = "/loginCalendar/claim";

  // The calendars are opened on the server before the game starts, so that its first request can
  // already return them. Waiting for four of them is what makes Week() and the other lookups by
  // position valid.
  bool ComeHome(int64_t time = Midnight + Hour) {
    Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
    return Begin(time) && App->FramesUntil([] { return Calendars()->GetCalendars().size() == 4; }) &&
           WaitForResponses();
  }
  static Engine::Ref<LoginCalendarFacade> Calendars() { return Locator().Resolve<LoginCalendarFacade>(); }
  // Looked up anew on each call, so that a test sees the calendar as it is after a response or a
  // restart. Before ComeHome has succeeded the list may be too short, and at() throws.
  static LoginCalendarFacade::Calendar Week() { return Calendars()->GetCalendars().at(1); }
  static int32_t Gold() { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); }
  // Reads the first player of the world, so it suits tests with a single player. Without a gold
  // entry it returns -1, which makes a comparison with a normal quantity fail instead of passing
  // by chance.
  int32_t GoldAtServer() {
    auto world = Server.World();
    const auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    for (const auto& held : items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (held.ItemId == "gold") return held.Quantity;
    }
    return -1;
  }
};

TEST_F(LoginCalendarTest, ASecondTapClaimsNothing) {
  ASSERT_TRUE(ComeHome());
  const int32_t gold = Gold();
  // Both taps come before a response, so the second can only be stopped by what the game has
  // already noted itself. The third tap, further down, is stopped by the confirmed state. All
  // three together may cause one call and 100 gold.
  for (int32_t tap = 0; tap < 2; ++tap) Calendars()->RequestClaimDrop(Week());
  EXPECT_EQ(Gold(), gold + 100) << "before the response";
  EXPECT_EQ(Week()->LastClaimIndex, 1);
  EXPECT_TRUE(WaitForResponses());
  Calendars()->RequestClaimDrop(Week());
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(Server.Count(Path), 1);
  EXPECT_EQ(Gold(), gold + 100);
  EXPECT_EQ(Gold(), GoldAtServer());
}

TEST_F(LoginCalendarTest, AnOldResponseDoesNotOfferAClaimedDayAgain) {
  ASSERT_TRUE(ComeHome());
  // Only the claim's response is held back. The calendars requested next can therefore arrive
  // while the claim is still open, with data from before it.
  Server.DelayResponses(Path, 50);
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());  // lets the game request the calendars
  Calendars()->RequestClaimDrop(Week());
  // The flag gathers the state at each update, because a day that is offered for a moment and then
  // corrected would go unnoticed in a check at the end.
  bool isOffered = false;
  Calendars()->OnCalendarInfoUpdated().Add(
      [&](const auto&) { isOffered |= !Week()->IsCurrentPrizeClaimed(Server.Time()); });
  EXPECT_TRUE(WaitForResponses());
  EXPECT_FALSE(isOffered);
  EXPECT_EQ(Week()->LastClaimIndex, 1);
}

TEST_F(LoginCalendarTest, AfterAnyErrorTheClaimedDaysMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(ComeHome());
  // Each round needs a day that hasn't been claimed, whatever the round before left behind. The
  // first round runs on the starting day, and the ones after it start 1, 2, 3 and more days later.
  int64_t day = 0;
  for (Fault fault : Engine::EnumValues<Fault>()) {
    for (int32_t times : {1, 3}) {  // after three failures the game gives up
      Server.InjectFault(Path, fault, times);
      Calendars()->RequestClaimDrop(Week());
      EXPECT_TRUE(WaitForResponses());
      // The game may differ from the server until it is home again and has loaded the calendars.
      // The faults must end first, or this loading could fail too, and only then is the gold
      // compared.
      Server.ClearFaults();
      ASSERT_TRUE(GoHome());
      ASSERT_TRUE(App->FramesUntil([] { return Calendars()->GetCalendars().size() == 4; }) && WaitForResponses());
      EXPECT_EQ(Gold(), GoldAtServer()) << Engine::EnumName(fault) << times;
      ASSERT_TRUE(ComeHome(Midnight + ++day * Day + Hour));
    }
  }
}

TEST_F(LoginCalendarTest, AnExpiredCalendarIsRemovedWithAMessage) {
  ASSERT_TRUE(ComeHome());
  const int32_t gold = Gold();
  Server.Refuse(Path, TECustomErrorType::LOGIN_CALENDAR_EVENT_EXPIRED);
  Calendars()->RequestClaimDrop(Week());
  EXPECT_TRUE(WaitForResponses());
  // The 100 gold given in advance has been taken back.
  EXPECT_EQ(Gold(), gold);
  EXPECT_FALSE(Calendars()->HasEventKey("my_week"));
  EXPECT_TRUE(Shows("CALENDAR_EXPIRED_POPUP"));
}

TEST_F(LoginCalendarTest, ACalendarThatEndsWhileShownLeavesAMessage) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  // The calendar ends once with no claim under way and once with a claim that gets no answer.
  for (const bool isClaiming : {false, true}) {
    SCOPED_TRACE(isClaiming);
    ASSERT_TRUE(ComeHome());
    Calendars()->SelectCalendar("my_week");
    Server.InjectFault(Path, Fault::Silence);
    // With these requests refused, no response can tell the game that the calendar is over: it has
    // to notice the end by its own clock.
    Server.InjectFault("/loginCalendar/evaluate", Fault::Refused, 100);
    if (isClaiming) Calendars()->RequestClaimDrop(Week());
    // Two frames let the claim start before the time jumps past the end of the calendar.
    App->Frames(2);
    Sleep(30 * Day);
    EXPECT_TRUE(App->FramesUntil([] { return Shows("CALENDAR_EXPIRED_POPUP"); }));
    EXPECT_FALSE(Calendars()->HasEventKey("my_week"));
    Server.ClearFaults();
    ASSERT_TRUE(GoHome() && WaitForResponses());
    EXPECT_EQ(Gold(), GoldAtServer());
  }
}

TEST_F(LoginCalendarTest, ARefusedDayCanBeClaimedAgain) {
  ASSERT_TRUE(ComeHome());
  Server.Refuse(Path, TECustomErrorType::LOGIN_CALENDAR_FAILED_CLAIM);
  // Without this refusal, freshly loaded calendars could restore the day. Here it must become free
  // through the refused claim itself: LastClaimIndex goes from 0 to 1 and back to 0.
  Server.InjectFault("/loginCalendar/evaluate", Fault::Refused, 100);
  Calendars()->RequestClaimDrop(Week());
  EXPECT_TRUE(Week()->IsCurrentPrizeClaimed(Server.Time()));
  EXPECT_TRUE(WaitForResponses());
  EXPECT_FALSE(Week()->IsCurrentPrizeClaimed(Server.Time()));
  EXPECT_EQ(Week()->LastClaimIndex, 0);
}

TEST_F(LoginCalendarTest, TheDeviceStoresThePlayersCalendars) {
  ASSERT_TRUE(ComeHome());
  Calendars()->RequestClaimDrop(Week());
  EXPECT_TRUE(WaitForResponses());
  // From here on the server gives no calendars, so the four found after the restart come from the
  // device. They must contain the claim as well as the rewards.
  Server.InjectFault("/loginCalendar/evaluate", Fault::Refused, 1000);
  ASSERT_TRUE(Begin(Midnight + 2 * Hour));
  ASSERT_EQ(Calendars()->GetCalendars().size(), 4u);
  EXPECT_EQ(Week()->LastClaimIndex, 1);
  EXPECT_EQ(Week()->Drops.at(2).ItemId, "piece_frost");
}

TEST_F(LoginCalendarTest, CalendarsStoredByAnotherVersionAreReloaded) {
  ASSERT_TRUE(ComeHome());
  LoginCalendarCache::CalendarsRecord stored;
  ASSERT_TRUE(QuibDiskPersistenceService::TryLoadBinaryData("calendars", stored, true));
  // A different hash marks the record as stored with another layout. If the game used it all the
  // same, the emptied rewards would make at(2) throw below.
  --stored.ClassHashCode;
  for (LoginCalendarInfo& calendar : stored.Calendars) calendar.Drops.clear();  // that version didn't store rewards
  ASSERT_TRUE(QuibDiskPersistenceService::TrySaveBinaryData("calendars", Engine::Any(stored), true));
  ASSERT_TRUE(ComeHome());
  EXPECT_EQ(Week()->Drops.at(2).ItemId, "piece_frost");
}

// The game ends before the server has executed the claim, which the device remembers.
TEST_F(LoginCalendarTest, ADayThatTheServerHasNotGivenCanBeClaimedAgain) {
  ASSERT_TRUE(ComeHome());
  Server.InjectFault(Path, Fault::Silence);
  Calendars()->RequestClaimDrop(Week());
  App->Frames(5);
  // The new game can't load the calendars at first and begins with the stored ones, in which the
  // day is already claimed.
  Server.InjectFault("/loginCalendar/evaluate", Fault::Refused);
  ASSERT_TRUE(Begin(Midnight + 2 * Hour));
  Play(70);
  Server.ClearFaults();
  // Read after the game has had 70 seconds to learn the server's state, so that the 100 gold below
  // belong to the second claim alone.
  const int32_t gold = Gold();
  Calendars()->RequestClaimDrop(Week());
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(Gold(), gold + 100);
  EXPECT_EQ(Gold(), GoldAtServer());
}

TEST_F(LoginCalendarTest, AnotherPlayerOnTheDeviceHasNoStoredCalendars) {
  ASSERT_TRUE(ComeHome());
  AccountDataProvider().DeleteAccount();
  // As the server refuses, any calendar shown could only be one stored for the previous player.
  Server.InjectFault("/loginCalendar/evaluate", Fault::Refused, 1000);
  ASSERT_TRUE(Begin(Midnight + 2 * Hour)) << "the error message restarts the game once";
  EXPECT_TRUE(WaitForResponses());
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_TRUE(Calendars()->GetCalendars().empty());
}

TEST_F(LoginCalendarTest, ABoughtCalendarStartsAtOnceAndNeverEnds) {
  ASSERT_TRUE(ComeHome());
  const auto gems = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"); };
  const int32_t before = gems(), gold = Gold();
  // The same object is kept through the purchase and the late response, so both must change it in
  // place for the checks of IsOnSale to hold.
  const auto club = Calendars()->GetCalendars().at(0);
  EXPECT_TRUE(club->IsOnSale);
  Calendars()->RequestClaimDrop(club);
  EXPECT_EQ(Server.Count(Path), 0) << "the player doesn't own this calendar";
  Calendars()->PurchaseCalendar(club->StoreProductId);
  ASSERT_TRUE(App->FramesUntil([&] { return !club->IsOnSale; }) && WaitForResponses());
  Calendars()->PurchaseCalendar("offer_club");  // as if the screen didn't know yet that the player owns it
  EXPECT_TRUE(WaitForResponses());
  // The price is paid once: a second purchase would have made it 2000.
  EXPECT_EQ(Gold(), gold - 1000);
  // The purchase itself brings 5 gems, and the claim that follows another 5.
  EXPECT_EQ(gems(), before + 5);
  Calendars()->RequestClaimDrop(club);
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(gems(), before + 10);

  Server.AlterResponses([](Client::TBase& record) {  // a response from before the purchase
    auto* response = dynamic_cast<Client::TEvaluateLoginCalendarResponse*>(&record);
    if (!response || !response->Calendars.contains("my_club")) return;
    // Puts the calendar back among those on sale and takes it from the player's own.
    response->CalendarsOnSell["my_club"].StoreOfferLiveOpsEventId = "offer_wood";
    response->Calendars.erase("my_club");
  });
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());  // lets the game request the calendars
  EXPECT_TRUE(WaitForResponses());
  EXPECT_FALSE(club->IsOnSale);
  Server.AlterResponses({});

  int64_t day = 400;                                    // all others have ended
  // With the gift claimed on the day of the purchase these make six gifts of 5, then the seventh
  // of 10 and its repetition.
  for (const int32_t gift : {5, 5, 5, 5, 5, 10, 10}) {  // the last one is repeated each day
    ASSERT_TRUE(Begin(Midnight + ++day * Day) && WaitForResponses());
    ASSERT_EQ(Calendars()->GetCalendars().size(), 1u);
    const int32_t had = gems();
    // Taken from the list again, because each Begin starts a new game and the object held in club
    // belongs to an earlier one.
    Calendars()->RequestClaimDrop(Calendars()->GetCalendars()[0]);
    EXPECT_TRUE(WaitForResponses());
    EXPECT_EQ(gems(), had + gift);
  }
}

TEST_F(LoginCalendarTest, CalendarsOpenAtTheTimeAnnouncedToEachPlayer) {
  Server.World()->Of<Samples::LoginCalendars>().OpenAfter = 5 * Minute;
  static std::atomic<int64_t> announced = 0;  // static: the server outlives the test
  Server.AlterResponses([](Client::TBase& record) {
    const auto* response = dynamic_cast<Client::TEvaluateLoginCalendarResponse*>(&record);
    if (response && response->NextEventStartTime > 0) announced = response->NextEventStartTime;
  });
  for (const int64_t firstVisit : {Midnight + Hour, Midnight + 2 * Hour}) {
    ASSERT_TRUE(Begin(firstVisit) && WaitForResponses());
    // Stops two seconds before the announced time, when nothing may be open yet. The four seconds
    // played afterwards end two seconds behind it.
    Play(double(announced - Server.Time()) / Second - 2);
    EXPECT_TRUE(Calendars()->GetCalendars().empty());
    // The five minutes count from this player's own first visit: 4:58 have passed here, for the
    // second player too.
    EXPECT_GT(Server.Time(), firstVisit + 4 * Minute);
    Play(4);
    EXPECT_EQ(Calendars()->GetCalendars().size(), 4u);
    AccountDataProvider().DeleteAccount();  // the next one is a different player
  }
}

TEST_F(LoginCalendarTest, ACalendarThatStartsDuringItsAnnouncementAppears) {
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Server.AlterResponses([this, start = int64_t(0)](Client::TBase& record) mutable {
    auto* response = dynamic_cast<Client::TEvaluateLoginCalendarResponse*>(&record);
    // For the first half minute each response is replaced by one without calendars that names a
    // start already reached. The request a minute later falls outside this span and gets the real
    // calendars, for which 65 seconds are enough.
    if (!response || Server.Time() > Midnight + Hour + Minute / 2) return;
    if (start == 0) start = Server.Time();  // constant: the game sends a request at once for each new time
    *response = {};
    response->NextEventStartTime = start;
  });
  ASSERT_TRUE(Begin(Midnight + Hour) && WaitForResponses());
  EXPECT_TRUE(Calendars()->GetCalendars().empty());
  Play(65);  // the server opens it late: the game asks again after a minute
  EXPECT_EQ(Calendars()->GetCalendars().size(), 4u);
}

TEST_F(LoginCalendarTest, ANewCalendarOpensAtHome) {
  // The game starts while the calendars are closed, so the one that opens later is new to a player
  // who is already at home.
  ASSERT_TRUE(Begin(Midnight + Hour));
  Morvent::UIManager::Instance().DisableLayer(1);  // closes popups at home
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());  // after a new level the game requests the calendars again
  EXPECT_TRUE(App->FramesUntil([] { return Shows("LOGIN_CALENDAR"); }));
}

}  // namespace
}  // namespace Quib
