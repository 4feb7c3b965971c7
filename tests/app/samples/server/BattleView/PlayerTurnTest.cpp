// A whole battle of the running game, won by the player's own taps.
#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct PlayerTurnTest : PlayedModes {
  PlayerTurnTest() { UnseenBattle::IsStageSeen = true; }
  ~PlayerTurnTest() override { UnseenBattle::IsStageSeen = false; }

  static std::vector<VadovActionsItemViewModel*> Skills() {
    auto skills = Engine::Scenes::FindAll<VadovActionsItemViewModel>();
    std::erase_if(skills, [](const auto* skill) { return !skill->IsActive; });
    return skills;
  }
};

TEST_F(PlayerTurnTest, HePlaysHisSkillsUntilHeHasWon) {
  ModePlayer::Begin("campaign");
  int32_t turns = 0;
  while (App->FramesUntil([] { return !Skills().empty() || End()->WaitingFinishedRequest; }, 5000) &&
         !End()->WaitingFinishedRequest) {
    Wait(1.5f);
    const auto skills = Skills();
    if (skills.empty()) continue;
    const auto* skill = skills[size_t(++turns) % skills.size()];
    const Engine::Vector3 place = skill->Owner().Position();
    if (turns == 1) {  // a long tap tells what it does, and plays nothing
      Engine::Input::Press({place.X, place.Y});
      Wait(1);
      EXPECT_TRUE(Reads(skill->SkillName));
      Engine::Input::Release();
      Wait(1);
      EXPECT_FALSE(Skills().empty());
    }
    TapAt({place.X, place.Y});
    ASSERT_TRUE(App->FramesUntil([] { return Skills().empty(); })) << "turn " << turns;
  }
  EXPECT_GT(turns, 2);
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Leave());
}

}  // namespace
}  // namespace Quib
