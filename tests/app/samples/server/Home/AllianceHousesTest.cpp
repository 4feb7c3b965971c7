// The houses for the arena, the alliance, its wars, and the bosses.
#include "app/samples/game/AnalyticsLog.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Wars.h"
#include "app/samples/server/Zaph.h"
#include "engine/animation/Animator.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/BattleView/Totem/StageTotemLoader.h"
#include "source/Features/Home/Houses/HomeScreenAllianceSlot.h"
#include "source/Features/Home/Houses/HomeScreenAllianceWarsSlot.h"
#include "source/Features/Home/Houses/HomeScreenZaphEventItem.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/TownGame.h"

namespace Quib {
namespace {

struct AllianceHousesTest : TownGame {
  void GoToWar() {
    auto world = Server.World();
    Samples::BeginWarWithFoxes(*world.operator->(), Server.Channel, Server.Time(), world->Players.begin()->second);
  }
  template <class T>
  static T& Shown(const char* house) {  // a part of the house's model
    return *Town::House(house).Owner().FindBelow<T>();
  }
};

TEST_F(AllianceHousesTest, EachHouseOpensItsScreenAndReturns) {
  StartAtHome();
  ExpectSignLeadsTo("Arena", "ARENA", "ARENA_TOURNAMENT_HUB");
  ExpectSignLeadsTo("Alliance", "ALLIANCE", "ALLIANCES_CONTENT");
  EXPECT_FALSE(Town::House("Arena").NotificationBadgeActive);  // the player has seen all tournaments
  static constexpr const char* alone[][3] = {
      {"AllianceWars", "ALLIANCE WARS", "Only alliances go to war. Join one first!"},
      {"ZaphEvent", "BOSSES", "Only alliances fight bosses. Join one, or create your own."}};
  for (const auto& [house, sign, reason] : alone) {
    Town::GoTo(house);
    Tap(sign);
    Wait(1);
    EXPECT_TRUE(CanRead(reason)) << Texts();
    Tap("OK");
    Wait(1);
  }
}

TEST_F(AllianceHousesTest, ALockedHouseSaysWhy) {
  Server.World()->Of<Samples::LockedFeatures>().insert({"arena", "alliances", "alliance_wars", "zaph_alliances"});
  StartAtHome();
  for (const char* house : {"Arena", "Alliance", "AllianceWars", "ZaphEvent"}) {
    Town::GoTo(house);
    BaseHomeScreenSlot& slot = Town::House(house);
    EXPECT_EQ(slot.LabelString, "LOCKED") << house;
    EXPECT_FALSE(slot.NotificationBadgeActive || slot.TimerActive) << house;
    slot.NotifyClick();
    Wait(1);
    EXPECT_TRUE(CanTap("OK")) << house << Texts();
    Tap("OK");
    Wait(1);
  }
}

TEST_F(AllianceHousesTest, DuringAWarTheHouseShowsTheFlagsAndWhoIsWinning) {
  GoToWar();
  StartAtHome();
  EXPECT_TRUE(Shown<HomeScreenAllianceItem>("Alliance").HasAlliance);
  Town::GoTo("AllianceWars");
  Wait(1);
  EXPECT_TRUE(CanRead("Invasion 1") && Town::House("AllianceWars").TimerActive) << Texts();
  Tap("ALLIANCE WARS");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_WARS_INVASION"); })) << Texts();
  const std::string file = Folder.Path + "/events.txt";
  {
    const AnalyticsLog events(file);
    ASSERT_TRUE(GoHome());
  }
  EXPECT_NE(Engine::Files::ReadText(file).find(R"([type: \"alliance_war_badge\", value: \"0vs0\"])"),
            std::string::npos);
}

TEST_F(AllianceHousesTest, TheWarsScoreIsUpToDate) {
  GoToWar();
  StartAtHome();
  Town::GoTo("AllianceWars");
  const auto wars = The<AllianceWarsFacade>();
  const auto win = [&] {
    const auto war = wars->GetWarGroupStateInfo();
    ++war->Invasion->PlayerScore.Wins;
    war->OnScoreChanged.Raise();
    Wait();
  };
  EXPECT_TRUE(CanRead("0 VS 0")) << Texts();
  win();
  EXPECT_TRUE(CanRead("1 VS 0")) << Texts();
  Server.World()->Of<Samples::War>().Invasions.back().ScoreA->Wins = 7;
  wars->EvaluatePhaseChanged();  // as after a night with the phone asleep
  WaitForResponses();
  Wait();
  EXPECT_TRUE(CanRead("7 VS 0")) << Texts();
  win();
  EXPECT_TRUE(CanRead("8 VS 0")) << Texts();
}

TEST_F(AllianceHousesTest, ThePlayerCanCheckInAgainAtMidnight) {
  GoToWar();
  ASSERT_TRUE(Begin(Midnight - Minute));
  Wait(1);
  The<AllianceCheckInFacade>()->ClaimOrCheckIn("check_in", {});
  const auto& house = dynamic_cast<const HomeScreenAllianceSlot&>(Town::House("Alliance"));
  EXPECT_FALSE(house.NotificationBadgeReady);
  Play(double(Midnight - Server.Time()) / Second + 0.1);
  Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Alliance});  // one event also ends
  Play(3);
  EXPECT_TRUE(house.NotificationBadgeReady);  // yesterday's reward can be claimed
}

TEST_F(AllianceHousesTest, WithoutParticipantsTheNextEnlistmentIsOpen) {
  GoToWar();
  {
    const auto world = Server.World();
    world->Of<Samples::War>() = {};
    Samples::HurryWar(*world);
  }
  StartAtHome();
  Play(70);
  EXPECT_TRUE(Town::House("AllianceWars").TimerActive);
  ExpectSignLeadsTo("AllianceWars", "ALLIANCE WARS", "ALLIANCE_WARS_ENLIST");
}

TEST_F(AllianceHousesTest, AnEndedEnlistmentIsNotShownWhileTheWarIsUnknown) {
  GoToWar();
  {
    const auto world = Server.World();
    world->Of<Samples::War>() = {};
    world->Of<Samples::War>().Alliances = {"Owls"};
    Samples::HurryWar(*world);
  }
  StartAtHome();
  const auto& house = dynamic_cast<const HomeScreenAllianceWarsSlot&>(Town::House("AllianceWars"));
  EXPECT_TRUE(house.HasOngoingEvent && house.TimerActive);
  Server.InjectFault("/alliancewar/getstate", Samples::Fault::Refused, 100);
  Play(70);
  EXPECT_FALSE(house.HasOngoingEvent) << house.PhaseLabel.Value();
}

// The camera moves to the event when it begins, and the boss appears.
TEST_F(AllianceHousesTest, ABossIsSeenArrivingAndLeavesInTime) {
  StartAtHome();
  const auto isBossAt = [](const char* state) {
    const auto boss = Engine::Scenes::FindObject("Boss");
    return boss && boss->Find<Engine::Animator>()->State().IsNamed(state);
  };
  ASSERT_TRUE(App->FramesUntil([&] { return isBossAt("Comes"); }));
  Wait(1.2f);
  EXPECT_TRUE(isBossAt("There"));
  EXPECT_TRUE(CanRead("BOSSES") && Town::House("ZaphEvent").TimerActive);
  Wait(1);
  Sleep(5 * Day);
  ASSERT_TRUE(GoHome());
  Wait(3);
  Town::GoTo("ZaphEvent");
  auto& cave = Shown<HomeScreenZaphEventItem>("ZaphEvent");
  EXPECT_NE(cave.Owner().Name, "zaph_crew");

  // An event without a boss shows a totem.
  cave.UpdateEventState(The<ZaphEventFacade>()->GetEventById("zaph_ice"), EZaphEventState::Preview);
  EXPECT_TRUE(App->FramesUntil([&] { return !cave.IsLoading && Shown<StageTotemLoader>("ZaphEvent").LoadedTotem(); }));
  Wait(1);
}

TEST_F(AllianceHousesTest, ABossStaysIfItsEventIsExtended) {
  GoToWar();
  StartAtHome();
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::MoveEndsOfEvents(call, 7 * Day); });
  Sleep(5 * Day - Minute);
  ASSERT_TRUE(GoHome());
  Play(90);  // past the end that the game knows about
  WaitForResponses();
  Wait(1);
  EXPECT_EQ(Shown<HomeScreenZaphEventItem>("ZaphEvent").Owner().Name, "zaph_crew");
  EXPECT_EQ(Town::House("ZaphEvent").Timer.Value(), "6d 23h");
}

TEST_F(AllianceHousesTest, ABossWhoHasLeftOffersNoAchievements) {
  GoToWar();
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::BeatBossStage(call, "crew_shallows", 900, {"crew_points"}); });
  StartAtHome();
  Sleep(5 * Day - Minute);
  ASSERT_TRUE(GoHome());
  const auto& cave = Town::House("ZaphEvent");
  EXPECT_TRUE(App->FramesUntil([&] { return cave.CheckmarkBadgeActive.Value(); }));
  Play(70);
  WaitForResponses();
  Wait(1);
  EXPECT_FALSE(cave.CheckmarkBadgeActive);
}

TEST_F(AllianceHousesTest, AfterTheLastBossTheHouseGivesTheRewardAndCloses) {
  GoToWar();
  StartAtHome();
  Server.Player().Of<Samples::EventPoints>()->ByEvent["crew_race"] = 5000;  // as if others had won them meanwhile
  Play(95);
  Sleep(6 * Day + Hour);
  ASSERT_TRUE(GoHome());
  Town::GoTo("ZaphEvent");
  const auto gold = [] { return The<InventoryFacade>()->GetItemQuantity("gold"); };
  const int32_t before = gold();
  Tap("BOSSES");
  EXPECT_TRUE(App->FramesUntil([&] { return gold() == before + 3000; })) << Texts();
  ASSERT_TRUE(GoHome());
  Town::GoTo("ZaphEvent");
  Tap("BOSSES");
  Wait(1);
  EXPECT_TRUE(CanRead("The sea is calm. Come back soon.")) << Texts();
}

TEST_F(AllianceHousesTest, ThePriceOfBattlesIsShownOnceEnergiesAreLoaded) {
  GoToWar();
  {
    auto world = Server.World();
    Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());  // the second invasion
  }
  Server.InjectFault("/energy/listGame", Samples::Fault::Refused, 10);
  StartAtHome();
  const auto& tower = dynamic_cast<const HomeScreenAllianceWarsSlot&>(Town::House("AllianceWars"));
  ASSERT_TRUE(App->FramesUntil([&] { return tower.IsInvasionPhase.Value(); }));
  Town::GoTo("ZaphEvent");
  EXPECT_TRUE(CanRead("BOSSES") && !CanRead("5/5")) << Texts();
  Server.ClearFaults();
  The<GameItemService>()->ListGameEnergies();
  WaitForResponses();
  Wait(1);
  EXPECT_TRUE(CanRead("5/5")) << Texts();
  EXPECT_EQ(tower.InvasionEnergyLabel, "15/15");
}

TEST_F(AllianceHousesTest, TheBossesHouseShowsTheLeaderOnceTheRankingIsLoaded) {
  Server.InjectFault("/leaderboards/event/getLeaderboards", Samples::Fault::Refused, 10);
  GoToWar();
  StartAtHome();
  Town::GoTo("ZaphEvent");
  EXPECT_TRUE(CanRead("BOSSES") && !CanRead("Crew 60")) << Texts();
  Server.ClearFaults();
  The<EventLeaderboardFacade>()->ForceUpdateLeaderboards();
  WaitForResponses();
  Wait(1);
  EXPECT_TRUE(CanRead("Crew 60")) << Texts();
}

TEST_F(AllianceHousesTest, AfterAnotherSceneTheHousesStillShowTheLeader) {
  GoToWar();
  StartAtHome();
  const auto hasCave = [] { return bool(Engine::Scenes::FindObject("ZaphEvent")); };
  const auto game = Locator().Resolve<QuibStateManager>();
  game->RequestStateChange(GameState::GiftGrab);
  ASSERT_TRUE(App->FramesUntil([&] { return !hasCave(); }));
  game->RequestStateChange(GameState::Home);
  ASSERT_TRUE(App->FramesUntil(hasCave));
  App->Frames(2);
  const auto leaders = Engine::Scenes::FindObject("Leaders");
  ASSERT_TRUE(leaders);
  Wait(1);
  EXPECT_EQ(leaders->Child("Board")->LocalScale().Y, 1);
}

// Whatever the player taps, and whatever fails, no sign may show something that has ended.
TEST_F(AllianceHousesTest, AfterRandomTapsTheHousesMatchTheServices) {
  static constexpr const char* houses[] = {"Arena", "Alliance", "AllianceWars", "ZaphEvent",
                                           "Store", "Wheel",    "StatBoost"};
  static constexpr const char* calls[] = {"/alliancewar/evaluate", "/zaph/alliance/getZaphAllianceEvents",
                                          "/arena/evaluate"};
  GoToWar();
  StartAtHome();
  ForEachLife(1, 30, [&](uint32_t seed) {
    std::mt19937 random(seed);
    std::string done;
    for (int32_t visit = 0; visit < 7 && !HasFailure(); ++visit) {
      if (random() % 3 == 0) {
        Server.InjectFault(calls[random() % 3], random() % 2 ? Samples::Fault::Garbled : Samples::Fault::Refused);
      }
      BaseHomeScreenSlot& house = Town::House(houses[random() % 7]);
      done += "; " + house.Owner().Name;
      Town::GoTo(house.Owner().Name);
      house.NotifyClick();
      for (int32_t tap = 0; tap < 6; ++tap) {
        App->Frames(int32_t(random() % 60));
        done += TapAnything(random, {"Back", "Close", "OK"});
      }
      if (random() % 3 == 0) Sleep(int64_t(random() % 1200) * Minute);
      SCOPED_TRACE(done);
      ASSERT_TRUE(GoHome()) << Texts();
      Wait(2.5f);
      const auto war = The<AllianceWarsFacade>()->GetCurrentEventData();
      const bool isInvasion = war && war->IsInvasionPhase();
      const auto& wars = dynamic_cast<const HomeScreenAllianceWarsSlot&>(Town::House("AllianceWars"));
      EXPECT_TRUE(isInvasion || !wars.IsInvasionPhase) << Texts();
    }
    Server.ClearFaults();
  });
}

TEST(HomeScreenAllianceWarsSlotTest, ALeadOfTenPointsCountsAsATie) {
  using enum EWarInvasionStatus;
  EXPECT_EQ(HomeScreenAllianceWarsSlot::GetInvasionStatus(25, 14), Winning);
  EXPECT_EQ(HomeScreenAllianceWarsSlot::GetInvasionStatus(24, 14), Tie);
  EXPECT_EQ(HomeScreenAllianceWarsSlot::GetInvasionStatus(14, 24), Tie);
  EXPECT_EQ(HomeScreenAllianceWarsSlot::GetInvasionStatus(14, 25), Losing);
}

}  // namespace
}  // namespace Quib
