// An interrupted battle is resumed on its stage, with everything that the player needs to finish and leave it.
#include "tests/support/KilledFighter.h"

namespace Quib {
namespace {

struct KilledOnStageTest : PlayedModes {
  KilledOnStageTest() { UnseenBattle::IsStageSeen = true; }
  ~KilledOnStageTest() override { UnseenBattle::IsStageSeen = false; }
};

TEST_F(KilledOnStageTest, AResumedBattleHasItsWholeInterface) {
  App.reset();
  KilledFighter::FightAndKill(*this, "arena", "/arena/v2/startBattle");
  Start();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Yes"); }, 3000));
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Auto"); }, 3000));
  Tap("Auto");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_ARENA"); }, 40'000));
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); }) && WaitForResponses());
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return State() == GameState::Home && !Shows("LOADING_01"); }));
}

}  // namespace
}  // namespace Quib
