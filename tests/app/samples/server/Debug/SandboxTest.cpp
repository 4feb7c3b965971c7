// A fight against whomever somebody wants; he comes back to the menu and all is still chosen.
#include "app/samples/game/ModePlayer.h"
#include "engine/ui/Controls.h"
#include "source/Features/Debug/Sandbox/BattleSandboxDropdownHackViewModel.h"
#include "source/Features/Debug/Sandbox/BattleSandboxViewModel.h"
#include "source/Features/Debug/Sandbox/CharacterBattleSandboxViewModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/Collaborator.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct SandboxTest : PlayedModes {
  void SetUp() override {
    PlayedModes::SetUp();
    Engine::Input::PressKey("[");
    App->FramesUntil([] { return CanTap("Sandbox"); });
    Tap("Sandbox");
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Attack"); }));
    Wait();
  }
  static void Type(const std::string& input, const std::string& text, const std::string& below = "") {
    for (auto* found : Engine::Scenes::FindAll<Engine::TextInput>()) {
      if (found->Owner().Name != input || (!below.empty() && found->Owner().Parent()->Name != below)) continue;
      found->SetText("", true);
      found->Type(text);
    }
    Wait();
  }
};

TEST_F(SandboxTest, HeFightsWhomHeWantsAndAllStaysChosen) {
  Type("SearchEnemy1", "ogre");
  Type("SearchEnemy2", "frost");
  Type("Level", "7", "Enemy2");
  Type("SearchEnemy3", "ember");
  Type("SearchEnemy4", "sage");
  const auto& enemies = The<BattleSandbox>()->Enemies;
  EXPECT_EQ(enemies[0].CharacterId, "ogre");
  EXPECT_EQ(enemies[1].Level, 7);
  const int32_t power = Engine::Scenes::FindAll<BattleSandboxViewModel>().at(0)->TotalPower;
  EXPECT_GT(power, 0);

  Tap("Skills: None selected");
  Wait();
  for (int32_t i = 0; i < 2; ++i) {
    const auto rows = Engine::Scenes::FindAll<BattleSandboxInjectableSkillViewModel>();
    TapAt(Engine::EventSystem::MiddleOf(*rows.at(size_t(i))->Owner().Find<Engine::UiRect>()));
    Wait();
  }
  ASSERT_EQ(The<BattleSandbox>()->InjectableSkills.size(), 2u);
  TapAt({20, 360});
  Wait();

  const int32_t gold = Has("gold");
  Tap("Attack");
  ModePlayer::ChooseTeam();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_BATTLE_SANDBOX"); }, 8000));
  Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Attack"); })) << Texts();
  Wait();
  EXPECT_EQ(Has("gold"), gold);
  EXPECT_EQ(Engine::Scenes::FindAll<BattleSandboxViewModel>().at(0)->TotalPower, power);
  EXPECT_TRUE(Reads("Ogre") && Reads("Frost"));
}

TEST_F(SandboxTest, NobodyStandsInTwoPlaces) {
  Type("SearchEnemy1", "ogre");
  Type("SearchEnemy2", "ogre");
  const auto& enemies = The<BattleSandbox>()->Enemies;
  EXPECT_EQ(enemies[0].CharacterId, "");
  EXPECT_EQ(enemies[1].CharacterId, "ogre");
  Tap("WhoEnemy4");
  Wait();
  Tap("Chief");
  Wait();
  EXPECT_EQ(enemies[3].CharacterId, "chief");
}

}  // namespace
}  // namespace Quib
