// The texts above the stage during a battle: damage, points, and the remaining time.
#include "engine/animation/Clip.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Features/Arena/ArenaBattleModeFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleModes/BattleAchievementFeedbackContext.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/VadovMaestro.h"
#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"
#include "source/Features/BattleView/Hud/VadovTextFeedback.h"
#include "source/Features/BattleView/IVadovView.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct ScoredBattlesTest : PlayedWar {
  ScoredBattlesTest() { UnseenBattle::IsStageSeen = true; }
  ~ScoredBattlesTest() override { UnseenBattle::IsStageSeen = false; }

  bool BeginBattle(const std::string& mode) {
    ModePlayer::Begin(mode);
    return App->FramesUntil([] { return CanTap("Auto"); }, 5000);
  }
  static bool CountsDown() {
    for (int32_t left = 1; left < 12; ++left) {
      if (CanRead(std::to_string(left) + "s")) return true;
    }
    return false;
  }
  static bool ShowsArchetypes() {
    return std::ranges::any_of(Engine::Scenes::FindAll<CharacterStatusBarViewModel>(),
                               [](const auto* bar) { return !bar->ArchetypeElementTag->empty(); });
  }
  static void FightBySelf() { Morvent::MessageRouter::RaiseMessage(OnAutoBattleButtonClick{true}); }
  static void Score(Battle::ScoreType type, int32_t points, const std::string& rule) {
    Morvent::MessageRouter::RaiseMessage(ScoreFeedbackMessage{type, points, "scoring_rule_" + rule});
  }
};

TEST_F(ScoredBattlesTest, DamageIsShownAboveTheStage) {
  ASSERT_TRUE(BeginBattle("campaign"));
  EXPECT_FALSE(CanRead("0"));
  FightBySelf();
  EXPECT_TRUE(App->FramesUntil([] { return !Engine::Scenes::FindAll<VadovTextFeedback>().empty(); }, 3000));
}

TEST_F(ScoredBattlesTest, ATowersStageHasFog) {
  ASSERT_TRUE(BeginBattle("tower"));
  const auto isFog = [](const auto* player) { return player->Owner().Name == "fog"; };
  EXPECT_TRUE(
      App->FramesUntil([&] { return std::ranges::any_of(Engine::Scenes::FindAll<Engine::ClipPlayer>(), isFog); }));
  EXPECT_TRUE(ShowsArchetypes());
}

TEST_F(ScoredBattlesTest, PointsAreShownForASecondBeforeTheyAreAdded) {
  using enum Battle::ScoreType;
  ASSERT_TRUE(BeginBattle("zaph"));
  Wait(3);
  EXPECT_TRUE(CanRead("0"));
  Score(Damage, 1200, "default_damage");
  Wait(0.3f);
  Score(Knockout, 80, "default_knockout");
  Score(Survivor, -5, "default_survivor");
  Wait(0.3f);
  Score(Damage, 34, "default_damage");
  Wait(0.3f);
  EXPECT_TRUE(CanRead("+1234 Damage ") && CanRead("+80 Knockout ") && CanRead("-5 Survivor ") && CanRead("0"))
      << Texts();
  Wait(0.75f);
  EXPECT_TRUE(CanRead("75")) << Texts();
  Wait(0.3f);
  EXPECT_TRUE(CanRead("1,309")) << Texts();
}

TEST_F(ScoredBattlesTest, AchievementRibbonsAreShownOneByOne) {
  ASSERT_TRUE(BeginBattle("zaph"));
  for (const char* title : {"crew_points_title", "crew_court_title"}) {
    Morvent::MessageRouter::RaiseMessage(BattleAchievementFeedbackMessage{
        std::make_shared<const BattleAchievementFeedbackContext>(title, "", "#8C55E0")});
  }
  Wait(1);
  EXPECT_TRUE(CanRead("A hundred points") && !CanRead("In the name of the law")) << Texts();
  Wait(4);
  EXPECT_TRUE(CanRead("In the name of the law") && !CanRead("A hundred points")) << Texts();
  Wait(4);
  EXPECT_FALSE(CanRead("In the name of the law"));
}

TEST_F(ScoredBattlesTest, ATournamentBattleEndsWhenItsTimeIsUp) {
  ModePlayer::Begin("arena");
  const auto battles = Locator().Resolve<ArenaBattleModeFacade>();
  ASSERT_TRUE(App->FramesUntil([&] { return battles->IsArenaBattleInProgress(); }, 2000));
  battles->GetCurrentTournamentInfo()->BattleDuration = 12 * Second;
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Auto"); }, 5000));
  EXPECT_TRUE(App->FramesUntil([] { return CountsDown(); })) << Texts();
  EXPECT_FALSE(ShowsArchetypes());  // a rival's are secret
  Tap("Menu");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Time is up"); }, 1000)) << Texts();
  Wait();
  PressBackKey();  // there is no way back into the battle
  Wait();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return State() == GameState::Home && !Shows("LOADING_01"); }, 3000));
  Wait(2);
  EXPECT_TRUE(Shows("ARENA_TOURNAMENT_LOBBY") || Shows("ARENA_TOURNAMENT_HUB"));
}

TEST_F(ScoredBattlesTest, ABattleDecidedInTimeIsWonEvenIfItsLastAttackEndsLater) {
  ModePlayer::Begin("arena");
  const auto battles = Locator().Resolve<ArenaBattleModeFacade>();
  ASSERT_TRUE(App->FramesUntil([&] { return battles->IsArenaBattleInProgress(); }, 2000));
  battles->GetCurrentTournamentInfo()->BattleDuration = 2 * Minute;
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Auto"); }, 5000));
  FightBySelf();
  const auto battle = Locator().Resolve<NewVadovFacade>();
  const auto isDecided = [&] {
    return battle->VadovMaestro->BattleInstance->GetWinnerTeam() != Battle::EVadovTeam::Undefined;
  };
  ASSERT_TRUE(App->FramesUntil(isDecided, 20'000));
  SharedGuard blow = battle->VadovView->Busy.Begin();
  Play(2 * 60);
  EXPECT_FALSE(CanRead("Time is up"));
  blow = nullptr;
  EXPECT_TRUE(UntilEnd());
  EXPECT_TRUE(End()->IsVictory);
}

TEST_F(ScoredBattlesTest, ABattleLeftWhileLoadingDoesNotAffectTheNextOne) {
  ASSERT_TRUE(GoToWar());
  for (const char* mode : {"arena", "war", "zaph", "raid"}) {
    SCOPED_TRACE(mode);
    ModePlayer::Begin(mode);
    ASSERT_TRUE(App->FramesUntil([] { return State() == GameState::Pranking; }, 2000));
    ASSERT_TRUE(Leave());
  }
  Locator().Resolve<ArenaBattleModeFacade>()->GetCurrentTournamentInfo()->BattleDuration = 12 * Second;
  Wars()->GetWarMapConfig()->BattleTimeoutInMillis = 12 * Second;
  EXPECT_FALSE(Service<MatchmakingServiceOnline>()->IsInRaid());  // else the player's crates are no longer requested
  ASSERT_TRUE(BeginBattle("campaign"));
  Wait(15);
  EXPECT_FALSE(CanRead("Time is up") || CanRead("0")) << Texts();
}

TEST_F(ScoredBattlesTest, AWarBattleEndsWhenItsTimeIsUp) {
  ASSERT_TRUE(Begin(Midnight) && GoToWar());
  ModePlayer::Begin("war");
  ASSERT_TRUE(App->FramesUntil([] { return Wars()->IsAllianceWarsBattle(); }, 2000));
  Wars()->GetWarMapConfig()->BattleTimeoutInMillis = 12 * Second;
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Auto"); }, 5000));
  EXPECT_TRUE(App->FramesUntil([] { return CountsDown(); })) << Texts();
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Time is up"); }, 1000)) << Texts();
  Wait();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return State() == GameState::AllianceWars; })) << Texts();
}

}  // namespace
}  // namespace Quib
