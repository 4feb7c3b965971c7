// The houses that lead to battles, and the bank with the won crates.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Home/Houses/EventCampaignController.h"
#include "source/Features/Home/Houses/HomeScreenBattleItem.h"
#include "source/Features/Home/Houses/HomeScreenEventCampaignItem.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tutorial/ContextualTutorialQueueCommand.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "tests/app/samples/server/Crates/CrateActions.h"
#include "tests/support/RandomLives.h"
#include "tests/support/TownGame.h"

namespace Quib {
namespace {

struct FightHousesTest : TownGame {
  static bool IsLampAt(const char* state) {
    return Engine::Scenes::FindObject("Lamp1")->Find<Engine::Animator>()->State().IsNamed(state);
  }
};

TEST_F(FightHousesTest, EachHouseOpensItsScreenAndReturns) {
  StartAtHome();
  ExpectSignLeadsTo("Bank", "BANKS", "BANK_MANAGER_POPUP", "Close");
  ExpectSignLeadsTo("Battle", "RAIDS", "PRIZE_BATTLE");
  ExpectSignLeadsTo("EventCampaign", "THE GREAT SNOWBALL FIGHT", "GAME_MODES");
  ExpectSignLeadsTo("DailyChallenges", "CHALLENGES", "CHAPTERS");  // opens the list, because there are two today
  ExpectSignLeadsTo("EventCarousel", "NEWS", "SHOP_GENERIC");
}

TEST_F(FightHousesTest, ALockedHouseSaysWhy) {
  Server.World()->Of<Samples::LockedFeatures>().insert({"banks", "raids"});
  Server.World()->Of<Samples::Campaigns>().Models.ListCampaignsResponse->CampaignV2List[1].IsAvailable =
      false;  // today's challenges
  StartAtHome();
  static constexpr const char* reasons[][3] = {
      {"Bank", "LOCKED", "Win your first crate to unlock the banks."},
      {"Battle", "LOCKED", "Play more adventures to unlock raids."},
      {"DailyChallenges", "NOT TODAY", "No challenges for you today. Come back tomorrow!"}};
  for (const auto& [house, sign, reason] : reasons) {
    Town::GoTo(house);
    ASSERT_TRUE(CanTap(sign)) << house << Texts();
    EXPECT_FALSE(Town::House(house).NotificationBadgeActive) << house;
    Tap(sign);
    Wait(1);
    EXPECT_TRUE(CanRead(reason)) << Texts();
    Tap("OK");
    Wait(1);
  }
}

// ---- Changes while the player watches

TEST_F(FightHousesTest, ACrateAppearsInTheBankAndShinesWhenReady) {
  StartAtHome();
  Town::GoTo("Bank");
  EXPECT_TRUE(IsLampAt("Free"));
  PutInBank(Find<CrateFacade>()->GetAllCrates().at(0));
  EXPECT_TRUE(App->FramesUntil([] { return IsLampAt("Busy"); }));
  Wait(2);
  EXPECT_TRUE(Engine::Scenes::FindObject("crash_crate"));
  Sleep(2 * Hour);
  EXPECT_TRUE(App->FramesUntil([] { return IsLampAt("Ready"); }));
  Wait(1);
}

TEST_F(FightHousesTest, AnEndedEventIsReplacedByTheTowers) {
  StartAtHome();
  Town::GoTo("EventCampaign");
  EXPECT_TRUE(CanRead("THE GREAT SNOWBALL FIGHT") && CanRead("0/9")) << Texts();
  Sleep(2 * Day);
  EXPECT_TRUE(App->FramesUntil([] { return !CanRead("THE GREAT SNOWBALL FIGHT"); })) << Texts();
  Wait(1);
  ASSERT_TRUE(GoHome());
  Town::GoTo("EventCampaign");
  EXPECT_TRUE(CanRead("4d 23h"));
  Tap("EVENTS");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ENDURANCE_TOWER_HUB"); })) << Texts();
}

struct HidingLessonTest : FightHousesTest, testing::WithParamInterface<const char*> {
  static std::string NameOf(const testing::TestParamInfo<const char*>& info) { return info.param; }
};

// While a tutorial step is shown, the town hides events and leagues.
TEST_P(HidingLessonTest, EventsAndLeaguesReturnAfterTheTutorialStep) {
  const std::string route = GetParam();
  StartAtHome();
  const auto lessons = The<TutorialFacade>()->GetContextualTutorialSteps();
  const auto lesson = std::ranges::find(lessons, "gadgets", &TutorialStepEntry::TutorialStep);
  ASSERT_NE(lesson, lessons.end());
  if (route == "WaitsElsewhere") {  // until the player gives a potion to a hero
    const_cast<TutorialStepEntry&>(**lesson).StepData.Configurations.push_back(
        {.UIState = "COLLECTION",
         .StepBehaviour = EStepBehaviour::MessageBasedAdvanceStep,
         .MessageType = "OnCharacterXpPotUsed"});
  }
  ContextualTutorialQueueCommand(*lesson).Execute();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Gadgets! Each of your heroes can wear a few of them."); }))
      << Texts();
  Wait(1);
  ASSERT_TRUE(WaitForResponses());  // the campaigns are reloaded when a tutorial step begins
  route == "IsSkipped" ? TutorialManagerV2::CompleteAllSubsteps() : TapAt({640, 400});
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Heroes"); })) << Texts();
  if (route == "WaitsElsewhere") {  // the player opens the screen, and goes home without the action
    Tap("Heroes");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Home"); })) << Texts();
    Wait(1);
    Tap("Home");
  }
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("Leagues"); }, 500)) << Texts();
  Town::GoTo("EventCampaign");
  EXPECT_TRUE(CanRead("THE GREAT SNOWBALL FIGHT")) << Texts();
  EXPECT_FALSE(Town::House("EventCampaign").Owner().FindBelow<HomeScreenEventCampaignItem>()->HasBanner)
      << "the tower's picture must be gone";
}
INSTANTIATE_TEST_SUITE_P(Reasons, HidingLessonTest, testing::Values("IsOver", "IsSkipped", "WaitsElsewhere"),
                         &HidingLessonTest::NameOf);

TEST_F(FightHousesTest, ALeaguePromotionIsShownOnTheHouse) {
  StartAtHome();
  Town::GoTo("Battle");
  const auto item = Town::House("Battle").Owner().FindBelow<HomeScreenBattleItem>();
  const auto bronze = item->Shield.Value();
  ASSERT_TRUE(bronze);
  LeaguePromotionMessage message;
  message.Info = The<LeaderboardFacade>()->GetLeague("raid_league", "silver");
  Morvent::MessageRouter::RaiseMessage(message);
  EXPECT_TRUE(App->FramesUntil([&] { return item->Shield.Value() != bronze; }));
  Wait(1);
}

TEST_F(FightHousesTest, TheNextDaysBannerAppearsAtMidnight) {
  ASSERT_TRUE(Begin(Midnight - 20 * Second));
  Town::GoTo("EventCarousel");
  const std::string before = Texts();
  const char* today = CanRead("A DAY OF MUSIC") ? "A DAY OF MUSIC" : "MARKET DAY";
  ASSERT_TRUE(CanRead(today)) << before;
  Play(40);
  EXPECT_FALSE(CanRead(today)) << Texts();
}

// ---- Random taps and errors: at home everything must match the services

TEST_F(FightHousesTest, AfterRandomTapsTheHousesMatchTheServices) {
  static constexpr const char* houses[] = {"Bank", "Battle", "EventCampaign", "DailyChallenges", "EventCarousel"};
  static constexpr const char* targets[] = {"Put it here", "Open now", "Battle", "Back", "Close", "OK", "Defence log"};
  static constexpr const char* calls[] = {"/enduranceTower/evaluate", "/campaign/v2/listCoreCampaigns",
                                          "/crateinjection/getEvents"};
  StartAtHome();
  ForEachLife(1, 30, [&](uint32_t seed) {
    std::mt19937 random(seed);
    for (int32_t visit = 0; visit < 6 && !HasFailure(); ++visit) {
      SCOPED_TRACE(visit);
      if (random() % 4 == 0)
        Server.InjectFault(calls[random() % 3], random() % 2 ? Samples::Fault::Garbled : Samples::Fault::Refused);
      const std::string house = houses[random() % 5];
      // Sometimes the game sends requests of its own. If one is refused, it reports that at once; the player closes the
      // message and continues.
      for (Town::GoTo(house); !IsHome(); Town::GoTo(house)) ASSERT_TRUE(GoHome()) << Texts();
      Tap(Town::House(house).LabelString);
      for (int32_t tap = 0; tap < 6; ++tap) {
        App->Frames(int32_t(random() % 60));
        const char* target = targets[random() % 7];
        if (CanTap(target)) Tap(target);
      }
      if (random() % 3 == 0) Sleep(int64_t(random() % 600) * Minute);
      for (int32_t step = 0; step < 8 && !IsHome(); ++step) {
        CanTap("Back") ? Tap("Back") : PressBackKey();
        Wait();
      }
      ASSERT_TRUE(GoHome()) << Texts();
      Wait(2.5f);
      const BankDataInfo& bank = *The<BankFacade>()->GetBankById("bank_1");
      const bool isReady = bank.GetCrate() && bank.GetCrate()->TimeToOpenInSeconds() == 0;
      EXPECT_TRUE(IsLampAt(isReady ? "Ready" : bank.GetCrate() ? "Busy" : "Free"));
      const bool isEventOn = The<EventCampaignController>()->GetMainEventCampaign() ||
                             The<EnduranceTowerFacade>()->GetMainEnduranceTowerEvent();
      EXPECT_TRUE(isEventOn || !Town::House("EventCampaign").TimerActive);
    }
    Server.ClearFaults();
  });
}

}  // namespace
}  // namespace Quib
