// A tournament's totem during a battle.
#include "engine/physics/Physics.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "source/Features/BattleView/Totem/BattleStageTotemLoader.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

struct ArenaTotemTest : TournamentPlayer {
  ArenaTotemTest() { UnseenBattle::IsStageSeen = true; }
  ~ArenaTotemTest() override { UnseenBattle::IsStageSeen = false; }

  static bool IsOwnTurn() {
    const auto skills = Engine::Scenes::FindAll<VadovActionsItemViewModel>();
    return std::ranges::any_of(skills, [](const auto* skill) { return skill->IsActive.Value(); });
  }
};

TEST_F(ArenaTotemTest, TheTotemExplainsItsEffectsDuringTheBattle) {
  ASSERT_TRUE(Defend({"chief", "judge", "mend", "wall"}) && WaitForState(ETournamentState::WaitingForBattleReady));
  Pass(Minute);
  ASSERT_TRUE(WaitInRealTime([] { return Island()->IsMatchmakingReady() && Island()->HasLeaderboard(); }));
  ModePlayer::Stage = "arena_island";
  ModePlayer::Team = {"ogre", "storm", "ember", "drum"};
  ModePlayer::Begin("arena");
  ASSERT_TRUE(App->FramesUntil(&IsOwnTurn, 5000));
  const auto loader = Engine::Scenes::FindAll<BattleStageTotemLoader>().at(0);
  ASSERT_TRUE(App->FramesUntil([&] { return loader->LoadedTotem() != nullptr; }));
  Wait(1);
  Island()->BattleInfo->SprintStartTimestamp = 1;  // the battle takes longer than the tournament
  const auto eye = MaestroCameraComponent::Instance()->CurrentCamera();
  TapAt(eye->ToScreen(loader->Owner().Require<Engine::BoxCollider>().WorldCenter()));
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_BATTLE_POPUP"); }));
  Wait(2);
  EXPECT_TRUE(CanRead("The island") && CanRead("Overture")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("VADOV") && IsOwnTurn(); }));
}

}  // namespace
}  // namespace Quib
