// Opening the war's scene, its phases, and leaving it.
#include "engine/audio/Audio.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Nodes/TrackedNode.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/LoggedFaults.h"

namespace Quib {
namespace {

struct WarSceneTest : PlayedWar {
  using Controller = AllianceWarsStateController;

  bool Enter() {
    Wars()->OpenScene({});
    return App->FramesUntil([] { return State() == GameState::AllianceWars && Controller::GetInstance(); }, 3000);
  }
  bool ComesTo(const std::string& screen) {
    return WaitInRealTime([&] { return CanSee(screen); });
  }
};

TEST_F(WarSceneTest, EachPhaseHasItsScreenAndEachResultIsShownOnce) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  EXPECT_TRUE(ComesTo("ALLIANCE_WARS_INVASION")) << Texts();
  Wars()->StartNodeAttack("Foxes", "gate");
  ModePlayer::Team = {"wall", "mend"};
  ModePlayer::ChooseTeam();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("CONFIRMATION_POPUP"); }));
  ModePlayer::GiveUp();  // leaves the confirmation popup open
  BeginNextPhase();
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_INVASION_RESULT")) << Texts();
  const auto announcesTheResult = [](const Engine::AudioSource* source) {
    return source->IsPlaying() && (source->Clip->Name == "won" || source->Clip->Name == "lost");
  };
  EXPECT_TRUE(
      App->FramesUntil([&] { return std::ranges::any_of(Engine::AudioSource::All(), announcesTheResult); }, 50));
  Controller::ShowCurrentPhase();
  EXPECT_TRUE(ComesTo("ALLIANCE_WARS_INVASION"));
  BeginNextPhase();
  EXPECT_TRUE(ComesTo("ALLIANCE_WARS_INVASION_RESULT"));
  BeginNextPhase();
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Celebration; }));
  EXPECT_TRUE(ComesTo("ALLIANCE_WARS_INVASION_RESULT"));
  Controller::ShowCurrentPhase();
  EXPECT_TRUE(ComesTo("ALLIANCE_WARS_CELEBRATION"));
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }, 3000)) << Texts();
  EXPECT_EQ(State(), GameState::Home);
  EXPECT_FALSE(Controller::GetInstance());
}

// An invasion ends during the player's battle. The end screen must still show its node, and the next map must show the
// node's current state.
TEST_F(WarSceneTest, ABattleCanEndAfterItsInvasion) {
  ASSERT_TRUE(GoToWar());
  Server.DelayResponses("/battle/finish", 300);
  ModePlayer::Stage = "gate";
  ModePlayer::Begin("war");
  ASSERT_TRUE(App->FramesUntil([this] { return Server.Count("/alliancewar/startNodeAttack") > 0; }));
  BeginNextPhase();
  Wars()->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion2; }));
  Engine::Log::Clear();
  ASSERT_TRUE(UntilEnd());
  EXPECT_TRUE(CanRead("The gate")) << Texts();
  Wars()->LeaveBattleToAllianceWars();
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_INVASION_RESULT")) << Texts();
  Controller::ShowCurrentPhase();
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_INVASION")) << Texts();
  EXPECT_EQ(LoggedFaults(), "");
}

TEST_F(WarSceneTest, TheWarHasItsOwnMusicAndTheTownsReturnsAfterwards) {
  const auto plays = [](std::string_view music) {
    std::string received;
    for (const auto* source : Engine::AudioSource::All()) {
      if (source->OutputGroup == "Music" && source->IsPlaying()) received += source->Clip->Name;
    }
    return received == music;
  };
  ASSERT_TRUE(Join());
  ASSERT_TRUE(Enter());
  EXPECT_TRUE(App->FramesUntil([&] { return plays("music_war_bg_loop"); }));
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([&] { return plays("music_town_bg_loop"); }));
}

TEST_F(WarSceneTest, WithoutAWarAMessageLeadsHome) {
  for (const char* button : {"OK", "Close", ""}) {
    SCOPED_TRACE(button);
    Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);  // the player is in no alliance
    ASSERT_TRUE(
        App->FramesUntil([] { return CanRead("The war isn't available right now.") && !Shows("LOADING_01"); }, 3000));
    *button ? Tap(button) : PressBackKey();
    EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }, 3000)) << Texts();
    EXPECT_EQ(State(), GameState::Home);
  }
}

TEST_F(WarSceneTest, AWarThatFailsToLoadLeadsHome) {
  ASSERT_TRUE(GoToWar());
  Server.InjectFault("/alliancewar/getstate", Samples::Fault::Refused);
  ASSERT_TRUE(Enter());
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); })) << Texts();
  EXPECT_TRUE(GoHome()) << Texts();
  EXPECT_EQ(State(), GameState::Home);
}

TEST_F(WarSceneTest, ALostConnectionBlocksOnlyUntilTheWarIsReloaded) {
  ASSERT_TRUE(Join());  // the enlistment isn't over yet
  ASSERT_TRUE(Enter());
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_ENLIST"));
  for (const bool isRefused : {false, true}) {
    if (isRefused) Server.InjectFault("/alliancewar/evaluate", Samples::Fault::Refused);
    Wars()->OnRefreshConnection.Raise();
    App->Frame();
    EXPECT_TRUE(Shows("ALLIANCE_WARS_LOADING_ZIPPLET"));
    EXPECT_TRUE(WaitInRealTime([] { return !Shows("ALLIANCE_WARS_LOADING_ZIPPLET"); }));
  }
}

TEST_F(WarSceneTest, ANewWarStartsWithItsFirstScreen) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_INVASION"));
  Controller::SetFlagActive(EStateFlags::EndWarRewardsClaimed);
  Controller::SetFlagActive(EStateFlags::SkipMatchup);
  EXPECT_TRUE(Controller::IsFlagActive(EStateFlags::EndWarRewardsClaimed));
  // Simulates flags that were stored for another war.
  PlayerPrefsPersistenceService::SetInt(EPersistentDataKey::AllianceWarsEventHash, 1);
  BeginNextPhase();
  ASSERT_TRUE(ComesTo("ALLIANCE_WARS_INVASION_RESULT"));
  EXPECT_FALSE(Controller::IsFlagActive(EStateFlags::EndWarRewardsClaimed));
  EXPECT_TRUE(Controller::IsFlagActive(EStateFlags::SkipInvasionResult1));
}

struct Follower : Engine::Object {
  int32_t Changes = 0;
  TrackedNode Node{Engine::Bind(this, [this] { ++Changes; })};
};

TEST_F(WarSceneTest, AScreenKeepsItsNodeWhenTheWarIsReloaded) {
  ASSERT_TRUE(GoToWar());
  Follower screen;
  EXPECT_FALSE(screen.Node);
  screen.Node.Follow(Enemy("gate"));
  const auto before = Enemy("gate");
  Wars()->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return screen.Changes > 0; }));
  EXPECT_NE(Enemy("gate"), before);
  EXPECT_EQ(screen.Node->Id, "gate");

  screen.Changes = 0;
  Enemy("gate")->OnChanged.Raise(*Enemy("gate"));
  EXPECT_EQ(screen.Changes, 1);
  screen.Node.Leave();
  Enemy("gate")->OnChanged.Raise(*Enemy("gate"));
  EXPECT_EQ(screen.Changes, 1);
  screen.Node.Follow({});  // the popup returns without a context
  EXPECT_EQ(&*screen.Node, Enemy("gate").Get());

  Owls()->LeaveDisbandAlliance({});
  ASSERT_TRUE(WaitInRealTime([&] { return !screen.Node; }));
  EXPECT_TRUE(WaitInRealTime([&] { return screen.Changes > 1; }));
  EXPECT_THROW(screen.Node->IsLocked(), Engine::Error);
}

}  // namespace
}  // namespace Quib
