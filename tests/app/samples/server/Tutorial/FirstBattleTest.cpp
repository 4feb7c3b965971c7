// A new player's first battle on its stage, by taps on the skills.
#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "tests/support/Newcomer.h"

namespace Quib {
namespace {

struct FirstBattleTest : Newcomer {
  FirstBattleTest() { UnseenBattle::IsStageSeen = true; }
  ~FirstBattleTest() override { UnseenBattle::IsStageSeen = false; }

  static VadovActionsItemViewModel* Skill() {  // one that can be used now
    const auto skills = Engine::Scenes::FindAll<VadovActionsItemViewModel>();
    const auto ready = std::ranges::find_if(skills, [](const auto* skill) { return skill->IsActive.Value(); });
    return ready == skills.end() ? nullptr : *ready;
  }
};

TEST_F(FirstBattleTest, NothingCoversTheSkills) {
  const auto isOver = [] { return Shows("END_MATCH_CAMPAIGN"); };
  ASSERT_TRUE(PlayTo("first_battle 10")) << Story;
  while (App->FramesUntil([&] { return Skill() || isOver(); }, 5000) && !isOver()) {
    Wait(1.5f);
    const auto* skill = Skill();
    if (!skill) continue;
    EXPECT_TRUE(CanRead(skill->SkillName)) << Texts();
    TapAt({skill->Owner().Position().X, skill->Owner().Position().Y});
    ASSERT_TRUE(App->FramesUntil([] { return !Skill(); })) << Texts();
  }
  EXPECT_TRUE(PlayTo("first_crate 0")) << Story;
}

}  // namespace
}  // namespace Quib
