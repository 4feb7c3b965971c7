// A war from its enlistment to its rewards, by taps.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/WarWalk.h"
#include "protocol/war_config.h"
#include "source/Features/AllianceWars/Enlistment/AllianceWarsMapsPreviewItemViewModel.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

struct WarRoadTest : PlayedWar {
  using Controller = AllianceWarsStateController;

  bool ComesTo(const std::string& screen) {
    return WaitInRealTime([&] { return CanSee(screen); });
  }
  bool Enter(const std::string& screen) {
    Wars()->OpenScene({});
    return ComesTo(screen);
  }
  bool Celebrate() {  // starting from the first invasion
    for (int32_t invasion = 1; invasion <= 3; ++invasion) BeginNextPhase();
    for (auto flag : {EStateFlags::SkipInvasionResult1, EStateFlags::SkipInvasionResult2})
      Controller::SetFlagActive(flag);
    if (!WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Celebration; })) return false;
    if (!ComesTo("ALLIANCE_WARS_INVASION_RESULT")) return false;
    Controller::ShowCurrentPhase();
    return ComesTo("ALLIANCE_WARS_CELEBRATION") && WaitInRealTime([] { return CanRead("Foxes"); });
  }
};

TEST_F(WarRoadTest, AWholeWarCanBePlayedByTaps) {
  std::ostringstream reported;
  std::string texts;
  Samples::WalkThroughWar(Server, [&texts] { texts += Texts(); }, reported);
  EXPECT_TRUE(reported.str().find("Won") != std::string::npos) << reported.str();
  EXPECT_EQ(Server.Count("/alliancewar/reorderTeams") + Server.Count("/alliancewar/assignTeamOnNode"), 1);
  EXPECT_TRUE(texts.find("Nobody could stand up to your alliance!") != std::string::npos) << texts;
}

TEST_F(WarRoadTest, AMemberSeesWhyTheyCannotEnlistTheAlliance) {
  for (auto& member : Server.World()->Of<Samples::Alliances>().ById["Foxes"].Facts.Players) {
    if (member.Role != 0) member.Level = 2;
  }
  Owls()->JoinAlliance("Foxes", {}, {});
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Enlistment; }));
  ASSERT_TRUE(Enter("ALLIANCE_WARS_ENLIST"));
  EXPECT_TRUE(CanRead("Not enlisted yet") && !CanTap("To war!")) << Texts();
  Tap("Ready to fight");
  Wait(2);
  EXPECT_FALSE(CanTap("Manage members"));
  for (int32_t i = 0; i < 10 && !CanRead("These members can't fight right now"); ++i) Swipe({640, 500}, {640, 250});
  EXPECT_TRUE(CanRead("These members can't fight right now")) << Texts();
  Wait(1);
}

TEST_F(WarRoadTest, ARefusedEnlistmentCanBeTriedAgain) {
  ASSERT_TRUE(Join());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_ENLIST"));
  Server.InjectFault("/alliancewar/enlist", Samples::Fault::Refused, 1);
  Tap("To war!");
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("To war!"); })) << Texts();
  Tap("To war!");
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Enlisted; }));
  EXPECT_TRUE(CanRead("You're in!"));
}

// An older response without the enlistment may arrive in between.
TEST_F(WarRoadTest, AnAllianceIsEnlistedOnceHoweverLongItTakes) {
  ASSERT_TRUE(Join());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_ENLIST"));
  Server.DelayResponses("/alliancewar/enlist", 300);
  Tap("To war!");
  Wars()->OnEvaluateReturned.Raise();
  App->Frames(2);
  EXPECT_FALSE(CanTap("To war!"));
  EXPECT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Enlisted; }));
}

TEST_F(WarRoadTest, AnEnlistmentAlsoAppliesToDataLoadedMeanwhile) {
  ASSERT_TRUE(Join());
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  Server.AlterResponses([](Client::TBase& record) {
    auto* war = dynamic_cast<Client::TEvaluateAllianceWarResponse*>(&record);
    if (war) war->EvaluationResult[0].IsAllianceEnlisted = false;
  });
  Server.DelayResponses("/alliancewar/enlist", 1'000'000);
  bool isRead = false, isDone = false;
  Wars()->Enlist(
      [&isDone] {
        isDone = true;
        EXPECT_TRUE(Wars()->isAllianceEnlisted());
      },
      {});
  Wars()->Evaluate([&isRead](const auto&) { isRead = true; }, {}, true);
  EXPECT_TRUE(WaitInRealTime([&isRead] { return isRead; }));
  Server.DelayResponses("/alliancewar/enlist", 0);
  EXPECT_TRUE(WaitInRealTime([&isDone] { return isDone; }));
}

TEST_F(WarRoadTest, UnavailableRewardsShowNoLoadingAnimation) {
  const auto isLoading = [] {
    const auto maps = Engine::Scenes::FindAll<AllianceWarsMapsPreviewItemViewModel>();
    return std::ranges::any_of(maps, [](const auto* map) { return map->IsLoadingRewards.Value(); });
  };
  ASSERT_TRUE(Join());
  Server.InjectFault("/infobutton/", Samples::Fault::Refused, 100);
  Wars()->OpenScene({});
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_ENLIST")) << Texts();
  EXPECT_TRUE(WaitInRealTime([&] { return !isLoading(); }));
  const int32_t requestCount = Server.Count("/infobutton/listHashInfo"), read = Server.Count("/alliancewar/evaluate");
  Wars()->Evaluate({}, {}, true);  // the game does this regularly
  ASSERT_TRUE(WaitInRealTime([&] { return Server.Count("/alliancewar/evaluate") > read; }));
  Wait(1);
  // The rewards aren't requested again, so there is no second message.
  EXPECT_EQ(Server.Count("/infobutton/listHashInfo"), requestCount);
  EXPECT_FALSE(CanTap("OK")) << Texts();
  Server.ClearFaults();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_ENLIST"));
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("150"); })) << Texts();
  Tap("Ready to fight");
  Wait(1);
  Tap("Manage members");
  Wait(1);
  PressBackKey();
  Wait(1);
  EXPECT_TRUE(CanSee("ALLIANCE_WARS_ENLIST") && CanRead("150")) << Texts();
}

TEST_F(WarRoadTest, AMissedEnlistmentShowsAMessageAndLeadsHome) {
  ASSERT_TRUE(Join());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_ENLIST"));
  {
    auto world = Server.World();
    Samples::EnlistOthers(*world);
    world->Of<Samples::War>().Alliances.push_back("Storm Lamps");
  }
  BeginNextPhase();
  ASSERT_TRUE(WaitInRealTime([] { return CanRead("Enlistment ended without your alliance."); })) << Texts();
  Wait();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }, 3000)) << Texts();
}

TEST_F(WarRoadTest, RewardsAreClaimedOnceDespiteConnectionErrors) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_INVASION"));
  ASSERT_TRUE(Celebrate());
  Server.InjectFault("/alliancewar/claim", Samples::Fault::Refused, 1);
  Tap("War rewards");
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("OK"); })) << Texts();
  Tap("OK");
  Wait(1);
  const int32_t before = Has(Wars()->GetCurrencyId());
  Tap("War rewards");
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_CELEBRATION_REWARDS")) << Texts();
  EXPECT_TRUE(WaitInRealTime([] { return CanSee("REWARD_SYSTEM_POPUP"); })) << Texts();  // also opens without a tap
  EXPECT_GT(Has(Wars()->GetCurrencyId()), before);
  ASSERT_TRUE(WaitInRealTime([] { return CanTap("Continue"); }));
  Tap("Continue");
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_CELEBRATION")) << Texts();
  Wait();
  EXPECT_TRUE(CanRead("You've claimed your rewards. Make your heroes stronger for the next war!") &&
              !CanTap("War rewards"))
      << Texts();
  BeginNextPhase();
  Wars()->Evaluate({}, {}, true);  // the game does this at the end of a phase
  EXPECT_TRUE(WaitInRealTime([] { return IsHome(); })) << Texts();
}

// The player receives something while the response to the claim is lost: either the rewards, or gold from elsewhere.
// Only the server knows which.
TEST_F(WarRoadTest, AClaimWhoseResponseIsLostStillGivesTheRewards) {
  for (const bool isGiven : {true, false}) {
    SCOPED_TRACE(isGiven);
    Server.Player()->Of<Samples::Warrior>() = {};
    ASSERT_TRUE(GoToWar());
    ASSERT_TRUE(Enter("ALLIANCE_WARS_INVASION"));
    ASSERT_TRUE(Celebrate());
    const int32_t before = Has(Wars()->GetCurrencyId());
    Server.InjectFault("/alliancewar/claim", isGiven ? Samples::Fault::Broken : Samples::Fault::Fails);
    if (!isGiven) Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gold", 1); });
    Tap("War rewards");
    ASSERT_TRUE(WaitInRealTime([] { return CanTap("Continue"); })) << Texts();
    EXPECT_EQ(Has(Wars()->GetCurrencyId()) > before, isGiven);
    Tap("Continue");
    ASSERT_TRUE(WaitInRealTime([] { return CanTap("War rewards"); })) << Texts();
    Wait(1);
    Tap("War rewards");
    const char* button = isGiven ? "OK" : "Continue";
    ASSERT_TRUE(WaitInRealTime([&] { return CanTap(button); })) << Texts();
    EXPECT_GT(Has(Wars()->GetCurrencyId()), before);
    Tap(button);
    EXPECT_TRUE(WaitInRealTime([] {
      return CanRead("You've claimed your rewards. Make your heroes stronger for the next war!");
    })) << Texts();
    EXPECT_FALSE(CanTap("War rewards"));
    ASSERT_TRUE(GoHome());
  }
}

// The war continues meanwhile, and the connection is unreliable.
TEST_F(WarRoadTest, RandomTapsDuringAWarBlockNothing) {
  ForEachLife(3, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    if (!Owls()->IsPlayerInAlliance()) ASSERT_TRUE(Join());
    for (int32_t step = 0; step < 80; ++step) {
      if (State() == GameState::Home) {
        Server.ClearFaults();
        ASSERT_TRUE(GoHome()) << story << ": " << Texts();
        bool isOut = false;  // the player's alliance isn't in this war
        Wars()->OpenScene([&isOut] { isOut = true; });
        App->FramesUntil([&] { return isOut || (State() == GameState::AllianceWars && Controller::GetInstance()); });
      }
      story +=
          TapAnything(random, {"To war!", "Ready to fight", "Manage members", "Rules", "Prepare", "Rivals", "Defend",
                               "Attack", "War rewards", "Tap for your rewards", "Continue", "Close", "OK"});
      if (random() % 12 == 0) {
        BeginNextPhase(), Wars()->Evaluate({}, {}, true);
        story += ", " + Engine::EnumName(Server.World()->Of<Samples::War>().Phase);
      }
      if (random() % 12 == 0) Server.InjectFault("/alliancewar/", Samples::Fault(random() % 3)), story += ", fault";
      Wait(float(random() % 8) / 10);
    }
    Server.ClearFaults();
    ASSERT_TRUE(GoHome()) << story << ": " << Texts();
  });
}

TEST_F(WarRoadTest, CloudsCoverTheChangeOfMaps) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_INVASION"));
  for (const char* side : {"Defend", "Attack"}) {
    Tap(side);
    Wait(0.3f);
    EXPECT_TRUE(Shows("LOADING_ALLIANCE_WARS"));
    Wait(0.4f);
    EXPECT_EQ(Controller::GetInstance()->IsWarMapPlayerView(), side == std::string("Defend"));
    Wait(1);
    EXPECT_FALSE(Shows("LOADING_ALLIANCE_WARS"));
  }
}

TEST_F(WarRoadTest, ClosingTheChatRestoresTheScreenBelow) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter("ALLIANCE_WARS_INVASION"));
  for (const char* popup : {"ALLIANCE_WARS_WAR_LOG", ""}) {
    if (*popup) Morvent::UIManager::Instance().ChangeState(popup);
    Wait();
    Owls()->OpenAllianceUI();
    Wait();
    ASSERT_TRUE(CanSee("ALLIANCE_WARS_CHAT_POPUP"));
    Tap("Close");
    Wait();
    EXPECT_TRUE(CanSee(*popup ? popup : "ALLIANCE_WARS_INVASION")) << Texts();
    Morvent::UIManager::Instance().DisableLayer(1);
  }
}

}  // namespace
}  // namespace Quib
