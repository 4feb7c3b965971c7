// A day with missions, by taps: the vault at home, the curtain, the places of the characters, and back.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Expeditions.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/characters.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionMessages.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct MissionScreensTest : ClockedGame {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight)); }
  static std::shared_ptr<IdleMission> Mission() { return Locator().Resolve<MissionsFacade>()->GetIdleMission(); }
  bool Arrives(const char* state) {
    return App->FramesUntil([&] { return CanSee(state) && !Shows("IDLE_MISSION_TRANSITION"); });
  }
  void Enter() {
    Tap("Vault");
    ASSERT_TRUE(Arrives("IDLE_MISSION"));
  }
  void Choose(std::initializer_list<const char*> powers) {
    for (const char* power : powers) {
      Tap(power);
      Wait();
    }
  }
  void SendThree() {
    Tap("Slot1");
    Wait();
    Choose({"1,922", "1,893", "1,737"});
    EXPECT_TRUE(CanRead("What they can find")) << Texts();
    Tap("Close");
    Wait();
  }
  void TakeRewards(const char* title) {
    Wait(3);
    EXPECT_TRUE(CanRead(title)) << Texts();
    Tap("Continue");
    Wait();
    WaitForResponses();
    EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
  }
};

TEST_F(MissionScreensTest, AMissionCanBePlayedForADay) {
  Enter();
  SendThree();
  const int32_t gold = OwnAmounts(Server).at("gold");
  Sleep(5 * Hour);
  Wait(2);
  Tap("Collect now");
  TakeRewards("Your expedition found");
  EXPECT_GT(OwnAmounts(Server).at("gold"), gold);
  EXPECT_FALSE(CanTap("Collect now"));

  Tap("Instant rewards");
  Wait();
  EXPECT_TRUE(CanRead("Your heroes instantly bring you what they'd find in 8h.")) << Texts();
  Tap("Collect");  // the first time is free
  TakeRewards("Found in an instant");
  Tap("Instant rewards");
  Wait();
  Tap("Yes");
  TakeRewards("Found in an instant");
  EXPECT_EQ(OwnAmounts(Server).at("gems"), 90);

  Tap("Home");  // all places are filled, so the game doesn't ask for confirmation
  ASSERT_TRUE(Arrives("HOME"));
  Sleep(9 * Hour);
  Wait(2);
  Tap("Full!");
  TakeRewards("Your expedition found");
  EXPECT_TRUE(IsHome());
}

TEST_F(MissionScreensTest, UnavailableCharactersSaySo) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    auto& catalogue = call.World.Of<Samples::Catalogue>();
    for (auto& character : catalogue.Models.CharacterListResponse->CharacterList) {
      if (character.Id == "judge") character.SourceableTimestamp = call.Time + Day;
    }
    catalogue.Publish();
  });
  ASSERT_TRUE(Begin(Midnight));
  Enter();
  Tap("Slot1");
  Wait(1);
  Tap("1,922");
  Wait();
  EXPECT_TRUE(CanRead("Judge can't go on expeditions.")) << Texts();
  EXPECT_EQ(Mission()->GetSelectedCharactersCount(), 0u);
}

// The screens of missions and of teams have separate filters.
TEST_F(MissionScreensTest, MissionAndTeamSelectionsDoNotAffectEachOther) {
  for (int32_t round = 0; round < 2; ++round) {
    Enter();
    Tap("Slot1");
    Wait(1);
    EXPECT_TRUE(CanRead("1,922")) << Texts();
    ASSERT_TRUE(GoHome());
    const auto campaigns = The<CampaignBattleModeFacade>();
    campaigns->SelectStage(campaigns->GetStageById("stage_pier"));
    ASSERT_TRUE(Arrives("SET_ATTACKERS"));
    Tap("Add a hero");
    Wait(1);
    EXPECT_TRUE(CanTap("Filter") && CanRead("1,922")) << Texts();
    Locator().Resolve<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome());
  }
}

// The game asks on each way out.
TEST_F(MissionScreensTest, LeavingAPlaceEmptyNeedsConfirmation) {
  Enter();
  Tap("Slot4");
  Wait();
  EXPECT_TRUE(CanRead("Unlocks at level 8"));
  Tap("Slot6");
  Wait();
  EXPECT_TRUE(CanRead("Unlocks at level 10") && !CanRead("Unlocks at level 8"));

  Tap("Home");
  Wait();
  Tap("Choose heroes");
  Wait();
  Choose({"1,893"});
  EXPECT_TRUE(CanRead("Who's going? 1 of 3"));
  PressBackKey();
  Wait();
  EXPECT_EQ(Mission()->GetSelectedCharactersCount(), 0u);  // the selected character wasn't sent
  Tap("Not now");
  Wait();
  EXPECT_TRUE(CanSee("IDLE_MISSION"));

  PressBackKey();
  Wait();
  Tap("Not now");
  EXPECT_TRUE(Arrives("HOME"));
  Enter();
  Tap("Back");
  Wait();
  Tap("Not now");
  EXPECT_TRUE(Arrives("HOME"));
}

TEST_F(MissionScreensTest, ACharacterCanBeReplaced) {
  Enter();
  SendThree();
  Tap("Slot2");
  Wait();
  Choose({"1,746"});  // fills the last place, so the three are sent
  EXPECT_TRUE(CanRead("What they can find")) << Texts();
  EXPECT_EQ(Mission()->GetCharacterAtIndex(1)->Power(), 1746);
  Tap("Close");
  Wait();
  const int32_t sent = Server.Count("/missions/assignToons");
  Tap("Slot3");
  Wait();
  Tap("Remove all");
  Wait();
  EXPECT_TRUE(CanRead("Who's going? 0 of 3"));
  Choose({"1,922", "1,746", "1,737"});  // the same three as before: the server needs no request
  EXPECT_TRUE(CanRead("What they can find")) << Texts();
  EXPECT_EQ(Server.Count("/missions/assignToons"), sent);
}

TEST_F(MissionScreensTest, WithoutEnoughGemsThePlayerIsLedToThem) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 95); });
  ASSERT_TRUE(Begin(Midnight));
  Enter();
  SendThree();
  Tap("Instant rewards");
  Wait();
  Tap("Collect");
  TakeRewards("Found in an instant");
  Tap("Instant rewards");
  Wait();
  Tap("Yes");
  Wait(2);
  EXPECT_TRUE(CanRead("Where to find: Gems")) << Texts();
  EXPECT_EQ(OwnAmounts(Server).at("gems"), 5);
}

// The event ends while the mission's screen is open. A question that is still open then no longer applies.
TEST_F(MissionScreensTest, QuestionsCloseWhenTheEventEnds) {
  Enter();
  SendThree();
  Tap("Instant rewards");
  Wait();
  Sleep(Mission()->GetEventRemainingTime() - 2 * Second);
  Play(5);
  EXPECT_FALSE(CanTap("Collect"));
  Tap("Instant rewards");  // belongs to the new event
  Wait();
  EXPECT_TRUE(CanTap("Collect")) << Texts();
}

TEST_F(MissionScreensTest, TheCurtainOpensOnceTheSceneIsLoaded) {
  struct Stage : Engine::Object {
    std::string Reported;
    void Receive(const CurtainTransitionMessage& message) {
      Reported += Engine::Format("{0} at {1}, ", Engine::EnumName(message.State),
                                 Morvent::UIManager::Instance().OrderedStates()[0]);
      if (message.State == CurtainTransitionMessage::ETransitionState::Ended)
        Reported += CanTap("Slot1") ? "seen " : "";
    }
  } stage;
  Morvent::MessageRouter::AddListener<CurtainTransitionMessage>(Engine::Bind<&Stage::Receive>(&stage));
  Enter();
  EXPECT_EQ(stage.Reported, "Started at HOME, Ended at IDLE_MISSION, seen ");
  stage.Reported = "";
  Tap("Back");
  Wait();
  Tap("Not now");
  Wait(0.2f);
  UIManagerUtils::MessageBox({.Title = "News", .Message = "Something more important"});
  Wait();
  EXPECT_EQ(stage.Reported, "Started at IDLE_MISSION, Ended at IDLE_MISSION, seen ");  // the button works again
  EXPECT_TRUE(CanRead("Something more important"));
}

TEST_F(MissionScreensTest, RewardsOfHigherTiersCanBeViewed) {
  Enter();
  SendThree();
  Tap("Your heroes' power");
  Wait();
  EXPECT_TRUE(CanRead("Your power") && CanRead("8.9k / 10k")) << Texts();
  Tap("Higher");
  Wait();
  EXPECT_TRUE(CanRead("Tier 3 rewards") && CanRead("8.9k / 20k")) << Texts();
  Tap("Higher");
  Wait();
  Tap("Higher");  // there is no higher tier
  Wait();
  EXPECT_TRUE(CanRead("Best rewards") && CanRead("8.9k / Max")) << Texts();
  Tap("42k-63k");
  Wait();
  EXPECT_TRUE(CanRead("Gold")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanRead("What they can find")) << Texts();
}

TEST_F(MissionScreensTest, TheTierBarFillsWhenThePlayerGetsStronger) {
  Mission()->TierConfig.UpdateHighestCollectionPower(4000);
  Locator().Resolve<MissionsFacade>()->TryShowRewardTierPopup(0.1f);
  Wait(0.6f);
  EXPECT_TRUE(CanRead("+4,956") && CanRead("2")) << Texts();
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("5k / 5k"); }, 200));  // then the bar of the next tier begins
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("8.9k / 10k"); }, 200));
  Play(1);
  EXPECT_FALSE(CanRead("+4,956"));
}

TEST_F(MissionScreensTest, WithoutAMissionTheVaultSaysSo) {
  Server.InjectFault("/missions/evaluate", Samples::Fault::Refused, 100);
  ASSERT_TRUE(Begin(Midnight));
  Tap("Vault");
  Wait();
  EXPECT_TRUE(CanRead("No expedition")) << Texts();
  Tap("OK");
  Wait();
  Server.ClearFaults();
  Play(10);
  Enter();  // by now the mission has arrived
  EXPECT_TRUE(CanTap("Your heroes' power"));
}

TEST_F(MissionScreensTest, AnEndedEventShowsAMessage) {
  Enter();
  SendThree();
  Tap("Home");
  ASSERT_TRUE(Arrives("HOME"));
  Server.World()->Of<Samples::ExpeditionPause>().IsOn = true;
  Sleep(Mission()->GetEventRemainingTime() + Hour);
  Play(3);
  for (int32_t attempt = 0; attempt < 2; ++attempt) {
    Tap("Full!");
    Wait();
    EXPECT_TRUE(CanRead("No expedition")) << Texts();
    Tap("OK");
    Wait();
  }
  Server.World()->Of<Samples::ExpeditionPause>().IsOn = false;
  Tap("Full!");  // the next event has begun
  TakeRewards("Your expedition found");
}

// Random taps with failing connections. Ten seconds after the server works again, the vault must work, too.
TEST_F(MissionScreensTest, RandomTapsAndErrorsNeverBlockTheVault) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  const std::vector<std::string> buttons{"Vault",    "Slot1",       "Slot3",  "1,922",           "1,893",
                                         "1,737",    "1,746",       "1,658",  "1,922",           "1,893",
                                         "1,737",    "1,746",       "1,658",  "Collect now",     "Collect",
                                         "Full!",    "Collect now", "Full!",  "Instant rewards", "Yes",
                                         "Continue", "Close",       "No",     "Retry",           "OK",
                                         "Not now",  "Home",        "Higher", "Remove all",      "Choose heroes"};
  int32_t sent = 0;
  ForEachLife(2, 100, [&](uint32_t seed) {
    std::mt19937 random(seed);
    ASSERT_TRUE(Begin(Server.Time() + Hour));
    if (seed % 2 != 0 && !Mission()->HasCharacterSelected()) {
      Enter();
      SendThree();
    }
    std::string story;
    for (int32_t round = 0; round < 2 && !HasFailure(); ++round) {
      const auto fault = Samples::Fault(random() % 6);
      story += Engine::Format(" [{0}]", Engine::EnumName(fault));
      for (int32_t tap = 0; tap < 50; ++tap) {
        if (tap % 15 == 10) Server.InjectFault("/missions/", fault, 1 + int32_t(random() % 3));
        if (random() % 10 == 0) Sleep(int64_t(random() % 10) * Hour);
        if (IsHome() && CanTap("Vault")) Tap("Vault");  // otherwise too few taps would reach the mission
        std::string done;
        for (int32_t attempt = 0; attempt < 30 && done.empty(); ++attempt) done = TapAnything(random, buttons);
        story += done;
        Play(0.5, true);
        if (random() % 70 == 0) {  // kills the game at any moment
          Server.ClearFaults();
          ASSERT_TRUE(Begin(Server.Time())) << story;
          story += " [killed]";
        }
      }
      Server.ClearFaults();
      Play(10);
      ASSERT_TRUE(GoHome()) << story << Texts();
      WaitForResponses();
      EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
      EXPECT_TRUE(Mission()->HasUpdatedSeed || !Mission()->HasCharacterSelected()) << story;
    }
    sent += Server.Count("/missions/assignToons") + Server.Count("/missions/claimRewards");
  });
  EXPECT_GT(sent, 1);
}

}  // namespace
}  // namespace Quib
