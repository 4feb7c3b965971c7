// Battles of the running game, in which the player chooses the skills.
#include <random>

#include "source/Features/BattleView/Hud/VadovActionsItemViewModel.h"
#include "source/Features/BattleView/StatusBarMessages.h"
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

TEST_F(PlayerTurnTest, ThePlayerCanWinByChoosingSkills) {
  ModePlayer::Begin("campaign");
  int32_t turns = 0;
  while (App->FramesUntil([] { return !Skills().empty() || End()->WaitingFinishedRequest; }, 5000) &&
         !End()->WaitingFinishedRequest) {
    Wait(1.5f);
    const auto skills = Skills();
    if (skills.empty()) continue;
    const auto* skill = skills[size_t(++turns) % skills.size()];
    const Engine::Vector3 position = skill->Owner().Position();
    if (turns == 1) {  // a long tap explains the skill, and doesn't use it
      Engine::Input::Press({position.X, position.Y});
      Wait(1);
      EXPECT_TRUE(CanRead(skill->SkillDescription)) << Texts();
      Engine::Input::Release();
      Wait(1);
      EXPECT_FALSE(Skills().empty());
    }
    TapAt({position.X, position.Y});
    ASSERT_TRUE(App->FramesUntil([] { return Skills().empty(); })) << "turn " << turns;
  }
  EXPECT_GT(turns, 2);
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Leave());
}

TEST_F(PlayerTurnTest, AFightersSkillsAreExplainedOneByOne) {
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return !Skills().empty(); }, 5000));
  Wait();
  std::vector<VadovActionsItemViewModel*> passives = Engine::Scenes::FindAll<VadovActionsItemViewModel>();
  std::erase_if(passives, [](const auto* skill) { return !skill->Owner().Name.starts_with("Passive"); });
  ASSERT_GT(passives.size(), 1u);
  const auto touch = [&](size_t index) {
    TapAt({passives[index]->Owner().Position().X, passives[index]->Owner().Position().Y});
    Wait(0.2f);
    return passives[0]->ShouldDisplayTooltip.Value() + passives[1]->ShouldDisplayTooltip.Value() * 2;
  };
  EXPECT_EQ(touch(0), 1);
  EXPECT_EQ(touch(1), 2);
  EXPECT_EQ(touch(1), 0);
}

TEST_F(PlayerTurnTest, EachFighterHasItsOwnCard) {
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return !Skills().empty(); }, 5000));
  Wait();
  EXPECT_TRUE(CanRead("Turn 1") && CanRead("Ash"));
  const auto aim = [](const std::string& who, int32_t health) {  // shows the card of one of two ogres
    Morvent::MessageRouter::RaiseMessage(DefenderAvatarUpdateMessage{
        {{.UniqueId = who, .CharacterId = "ogre", .Level = 9, .CurrentHealth = health, .MaxHealth = 80}}});
    Wait();
  };
  aim("first", 50);
  EXPECT_TRUE(CanRead("Ogre") && CanRead("50 / 80"));
  aim("second", 70);
  EXPECT_TRUE(CanRead("70 / 80"));
  Morvent::MessageRouter::RaiseMessage(HideAvatarMessage());
  Wait();
  EXPECT_FALSE(CanRead("Ogre"));
}

TEST_F(PlayerTurnTest, RandomTapsNeverBlockTheBattle) {
  std::mt19937 random(29);
  const auto any = [&](int32_t count) { return int32_t(random() % uint32_t(count)); };
  const bool isLong = std::getenv("LONG_RUNS");
  for (int32_t battle = 0; battle < (isLong ? 30 : 1); ++battle) {
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([] { return !Skills().empty(); }, 5000)) << "battle " << battle << ": " << Texts();
    for (int32_t i = 0; i < (isLong ? 5000 : 120) && Shows("VADOV"); ++i) {
      Engine::Input::Press({float(any(1280)), float(any(600))});  // the buttons that may end the battle are higher up
      App->Frames(any(3) == 0 ? 30 : 2);
      if (any(9) == 0) Engine::Input::Move({float(any(1280)), float(any(600))});
      Engine::Input::Release();
      App->Frames(any(30));
      if (CanTap("Close")) Tap("Close");
    }
    EXPECT_TRUE(App->FramesUntil([] { return !Skills().empty() || !Shows("VADOV"); }, 5000)) << Texts();
    if (isLong) EXPECT_TRUE(Leave()) << Texts();
  }
}

}  // namespace
}  // namespace Quib
