// The screen of the calendars, by taps.
#include "app/samples/server/AppStore.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/LoginCalendars.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/player_login_calendar.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarQueueCommand.h"
#include "source/Features/LoginCalendar/Screen/LoginCalendarHubViewModel.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct CalendarScreenTest : ClockedGame {
  static Engine::Ref<LoginCalendarFacade> Calendars() { return Locator().Resolve<LoginCalendarFacade>(); }
  template <class F>
  bool Until(F holds) {
    return App->FramesUntil(holds, 1500);
  }
  void Open(int64_t time = Midnight + Hour) {
    Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
    ASSERT_TRUE(Begin(time));
    ASSERT_TRUE(Until([] { return Calendars()->GetCalendars().size() == 4; }) && WaitForResponses());
    Morvent::UIManager::Instance().ChangeState("LOGIN_CALENDAR");
    ASSERT_TRUE(Until([] { return CanSee("LOGIN_CALENDAR") && CanTap("Claim"); })) << Texts();
    Wait(1);
  }
  void Show(const char* tab, const char* description) {
    Tap(tab);
    ASSERT_TRUE(Until([&] { return CanRead(description); })) << Texts();
    Wait(1);
  }
};

TEST_F(CalendarScreenTest, AllRewardsOfTheDayCanBeClaimedOneByOne) {
  Open();
  EXPECT_TRUE(CanRead("How long can you keep it up?")) << Texts();  // the calendar of the lowest priority comes first
  for (const char* next : {"Twelve days, twelve gifts.", "Come every day and win Frost pieces!"}) {
    Tap("Claim");
    Wait(0.3f);
    EXPECT_TRUE(CanRead("It's yours!")) << Texts();
    ASSERT_TRUE(Until([&] { return CanRead(next); })) << Texts();
    Wait(1);
  }
  Tap("Claim");
  ASSERT_TRUE(Until([] { return CanRead("Gems for everyone who joins."); }))
      << Texts();  // only the calendar that has to be bought is left
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(Server.Count("/loginCalendar/claim"), 3);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(CalendarScreenTest, ACalendarSelectedDuringARewardStaysSelected) {
  Open();
  Tap("Claim");
  Wait(0.3f);
  ASSERT_TRUE(CanRead("It's yours!")) << Texts();
  Tap("A week of gifts");
  Wait(2);
  EXPECT_TRUE(CanRead("Come every day and win Frost pieces!") && CanTap("Claim")) << Texts();
  Tap("Claim");
  ASSERT_TRUE(Until([] { return CanRead("Twelve days, twelve gifts."); })) << Texts();  // switches to the remaining one
}

TEST_F(CalendarScreenTest, TheScreenShowsTheRewardsOfTheLastTappedCalendar) {
  Open();
  Show("A week of gifts", "Come every day and win Frost pieces!");
  EXPECT_TRUE(CanRead("Frost") && CanRead("Miss a day and it restarts") && CanRead("Gifts: 7")) << Texts();
  Tap("Spring");
  Tap("The gem club");
  ASSERT_TRUE(Until([] { return CanRead("Gems for everyone who joins."); })) << Texts();
  Wait(1);
  EXPECT_FALSE(CanTap("Claim"));
  Show("Spring", "Twelve days, twelve gifts.");
  EXPECT_TRUE(CanRead("12.5k") && CanRead("Gifts: 12")) << Texts();
}

TEST_F(CalendarScreenTest, ABoughtCalendarStaysSelectedAndCanBeClaimed) {
  Open();
  Show("The gem club", "Gems for everyone who joins.");
  Tap("Buy");
  ASSERT_TRUE(Until([frame = 0, calmFrames = 0]() mutable {
    if (++frame % 10 == 0 && CanTap("Continue")) Touch("Continue");
    calmFrames = CanSee("LOGIN_CALENDAR") && CanTap("Claim") ? calmFrames + 1 : 0;
    return calmFrames > 50;
  })) << Texts();
  EXPECT_TRUE(CanRead("Gems for everyone who joins.")) << Texts();
  Wait(1);
  Tap("Claim");
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(CalendarScreenTest, ACalendarCanBeSoldForMoney) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    std::erase_if(catalogue->Models.ConversionProductListResponse->ConversionProductList,
                  [](const auto& product) { return product.Id == "product_club"; });
    auto& products = catalogue->Models.TransactionProductListResponse->TransactionProductList;
    auto& club = products.emplace_back(products.at(0));
    club.Id = club.Name = "product_club";
    club.PriceReference = "price_10";
  }
  Open();
  Show("The gem club", "Gems for everyone who joins.");
  Samples::AppStore store(Folder.Path + "/app_store.txt");
  Locator().Resolve<StoreFacade>()->CheckPurchaseServiceInitialization();
  ASSERT_TRUE(Until([] { return CanTap("$9.99"); })) << Texts();  // the price appears once the app store is available
  Tap("$9.99");
  ASSERT_TRUE(Until([] { return CanTap("Continue"); })) << Texts();
  Wait(1);
  Tap("Continue");
  EXPECT_TRUE(Until([] { return CanRead("Gems for everyone who joins.") && CanTap("Claim"); })) << Texts();
  EXPECT_TRUE(store.CountPayments() == 1 && store.CountUnconfirmed() == 0);
}

TEST_F(CalendarScreenTest, AStreakContinuesBeyondItsLastDay) {
  Open();
  for (int32_t day = 1; day <= 4; ++day) {
    ASSERT_TRUE(Until([] { return CanRead("How long can you keep it up?") && CanTap("Claim"); })) << day << Texts();
    Tap("Claim");
    ASSERT_TRUE(Until([] { return CanRead("Twelve days, twelve gifts."); })) << day << Texts();
    Wait(1);
    EXPECT_TRUE(WaitForResponses());
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << day;
    ASSERT_TRUE(GoHome());
    if (day < 4) Open(Midnight + day * Day + Hour);
  }
  const auto all = Calendars()->GetCalendars();
  EXPECT_EQ(all.back()->StreakDays(), 3);
}

TEST_F(CalendarScreenTest, TheNextRewardAppearsWhileTheScreenIsOpen) {
  Open(Midnight + Day - 40 * Second);
  Show("Spring", "Twelve days, twelve gifts.");
  Tap("Claim");
  ASSERT_TRUE(Until([] { return !CanRead("Twelve days, twelve gifts."); })) << Texts();
  Wait(1);
  Show("Spring", "Twelve days, twelve gifts.");
  EXPECT_FALSE(CanTap("Claim")) << Texts();
  Play(40);
  ASSERT_TRUE(CanTap("Claim")) << Texts();
  Tap("Claim");
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(Server.Count("/loginCalendar/claim"), 2);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(CalendarScreenTest, ACompletedCalendarIsNotRedrawnUntilOthersHaveRewards) {
  Open(Midnight + Day - 40 * Second);
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::SetDay(call, "spring", 12); });
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());  // lets the game request the calendars
  EXPECT_TRUE(WaitForResponses());
  for (const char* next : {"Come every day and win Frost pieces!", "Gems for everyone who joins."}) {
    Tap("Claim");
    ASSERT_TRUE(Until([&] { return CanRead(next); })) << Texts();
    Wait(1);
  }
  Show("Spring", "You've got all the gifts!");
  int32_t drawn = 0;
  Engine::Scenes::FindAll<LoginCalendarHubViewModel>().at(0)->DropsGridContext.OnPropertyChanged.Add(
      [&](const auto&) { ++drawn; });
  Play(5);
  EXPECT_EQ(drawn, 0);
  EXPECT_FALSE(CanRead("!")) << Texts();
  Play(40);
  EXPECT_EQ(drawn, 1);
  EXPECT_TRUE(CanRead("!")) << Texts();
}

TEST_F(CalendarScreenTest, CalendarsThatEndWhileShownAreNamed) {
  Open();
  Show("A week of gifts", "Come every day and win Frost pieces!");
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = false;
  Sleep(30 * Day);
  ASSERT_TRUE(Until([] { return Shows("CALENDAR_EXPIRED_POPUP"); })) << Texts();
  Wait(1);
  EXPECT_TRUE(CanRead("\"A week of gifts\" is over")) << Texts();
  EXPECT_TRUE(WaitForResponses());
  Tap("OK");
  EXPECT_TRUE(Until([] { return !Shows("CALENDAR_EXPIRED_POPUP"); }));
  EXPECT_FALSE(Shows("CALENDAR_COMING_SOON_POPUP")) << Texts();
  Tap("Back");
  EXPECT_TRUE(Until([] { return IsHome(); })) << Texts();
}

// The game converts the id in a link to lower case; the server may write ids in any way.
TEST_F(CalendarScreenTest, ALinkOpensItsCalendarOnceCalendarsAreLoaded) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* all = dynamic_cast<Client::TEvaluateLoginCalendarResponse*>(&record);
    if (all && all->Calendars.contains("my_week")) all->Calendars["my_week"].LoginCalendarLiveOpsEventId = "Week";
  });
  ASSERT_TRUE(Begin(Midnight + Hour));
  DeepLinkManager::Instance().OpenInternalLink("fablorn://calendar?event_id=Week");
  Morvent::UIManager::Instance().DisableLayer(1);  // closes popups at home
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());  // after a new level the game requests the calendars again
  EXPECT_TRUE(Until([] { return CanRead("Come every day and win Frost pieces!"); })) << Texts();
}

TEST_F(CalendarScreenTest, ALinkOpensItsCalendarOnceFromAnyScreen) {
  Server.World()->Of<Samples::LoginCalendars>().AreOpen = true;
  ASSERT_TRUE(Begin(Midnight + Hour));
  ASSERT_TRUE(Until([] { return Calendars()->GetCalendars().size() == 4; }) && WaitForResponses());
  for (const char* screen : {"DAILY_GOALS", "BANK_MANAGER_POPUP"}) Morvent::UIManager::Instance().ChangeState(screen);
  Locator().Resolve<QueueService>()->Enqueue(std::make_shared<LoginCalendarQueueCommand>(
      true, Service<LoginCalendarService>(), EQueuePriority::UIState_LoginCalendar));  // waits for the home screen
  DeepLinkManager::Instance().OpenInternalLink("fablorn://calendar?event_id=Spring");
  EXPECT_TRUE(Until([] { return CanSee("LOGIN_CALENDAR") && CanRead("Twelve days, twelve gifts."); })) << Texts();
  Wait(1);
  for (int32_t screen = 0; screen < 2; ++screen) {  // via the goals, the previous screen
    Tap("Back");
    Wait(1);
  }
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(CalendarScreenTest, ALinkSwitchesTheOpenScreenToItsCalendar) {
  Open();
  DeepLinkManager::Instance().OpenInternalLink("fablorn://calendar?event_id=Spring");
  EXPECT_TRUE(Until([] { return CanRead("Twelve days, twelve gifts."); })) << Texts();
}

TEST_F(CalendarScreenTest, TheShownCalendarIsSoldByTheCurrentOffer) {
  Open();
  Show("The gem club", "Gems for everyone who joins.");
  ASSERT_TRUE(CanRead("1,000")) << Texts();
  const auto offer = [this](const std::string& id) {
    Server.AlterResponses([id](Client::TBase& record) {
      auto* all = dynamic_cast<Client::TEvaluateLoginCalendarResponse*>(&record);
      if (all && all->CalendarsOnSell.contains("my_club"))
        all->CalendarsOnSell["my_club"].StoreOfferLiveOpsEventId = id;
    });
    Morvent::MessageRouter::RaiseMessage(LevelUpMessage());  // lets the game request the calendars
    EXPECT_TRUE(WaitForResponses());
    Wait(1);
  };
  for (const char* id : {"offer_potion_small", ""}) {  // a response without an offer changes nothing
    offer(id);
    EXPECT_EQ(Calendars()->GetCalendars().at(0)->StoreProductId, "offer_potion_small");
    EXPECT_TRUE(CanRead("Gems for everyone who joins.") && CanRead("400")) << Texts();
  }
  offer("nobodys");  // the store doesn't have this one
  EXPECT_TRUE(!CanRead("The gem club") && CanTap("Claim")) << Texts();
}

TEST_F(CalendarScreenTest, WithoutACalendarTheScreenLeadsBack) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Morvent::UIManager::Instance().ChangeState("LOGIN_CALENDAR");
  ASSERT_TRUE(Until([] { return Shows("CALENDAR_COMING_SOON_POPUP") && CanTap("OK"); })) << Texts();
  Wait(1);
  Tap("OK");
  EXPECT_TRUE(Until([] { return IsHome(); })) << Texts();
}

TEST_F(CalendarScreenTest, AfterRandomTapsCalendarsAndMailMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  static constexpr const char* calls[] = {"/loginCalendar/claim", "/loginCalendar/evaluate",
                                          "/inbox/claimPlayerInboxMessage", "/inbox/getPlayerInbox"};
  static const std::vector<std::string> buttons{
      "Claim",  "Claim", "Spring", "A week of gifts", "Day by day", "The gem club",    "Buy",        "Find", "Back",
      "OK",     "Close", "Go",     "Daily gifts",     "A gift",     "A crate for you", "No, thanks", "Yes",  "Continue",
      "Collect"};
  Open();
  std::mt19937 random(7);
  const int32_t days = getenv("LONG_RUNS") ? 60 : 2;
  for (int32_t day = 0; day < days; ++day) {
    std::string story = "day " + std::to_string(day);
    for (int32_t tap = 0; tap < 80; ++tap) {
      if (IsHome()) Morvent::UIManager::Instance().ChangeState(random() % 3 ? "LOGIN_CALENDAR" : "INBOX");
      if (random() % 15 == 0) {
        const char* path = calls[random() % std::size(calls)];
        Server.InjectFault(path, Samples::Fault(random() % 6));
        story += std::string(", fault at ") + path;
      }
      story += TapAnything(random, buttons);
      App->Frames(int32_t(random() % 60));
    }
    Server.ClearFaults();
    for (int32_t screen = 0; screen < 30 && (CanTap("Continue") || CanTap("Collect")); ++screen) {
      Tap(CanTap("Continue") ? "Continue" : "Collect");
      Wait();
    }
    ASSERT_TRUE(GoHome()) << story << "\n" << Texts();
    EXPECT_TRUE(WaitForResponses());
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
    Sleep(Day);
  }
}

}  // namespace
}  // namespace Quib
