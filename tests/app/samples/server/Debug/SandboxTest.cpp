// A battle against any team. Afterwards the menu opens again with the same selection.
#include "app/samples/game/ModePlayer.h"
#include "engine/files/Files.h"
#include "engine/ui/Controls.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Program/BattleFile.h"
#include "source/Battle/Program/BattleProgram.h"
#include "source/Battle/Program/BattleStory.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/Debug/Sandbox/BattleSandboxDropdownHackViewModel.h"
#include "source/Features/Debug/Sandbox/BattleSandboxViewModel.h"
#include "source/Features/Debug/Sandbox/CharacterBattleSandboxViewModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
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

TEST_F(SandboxTest, AnyTeamCanBeFoughtAndTheSelectionIsKept) {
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
  The<BattleFacade>()->ReadyForBattleStart = false;  // as after a refused battle
  Tap("Attack");
  ModePlayer::ChooseTeam();
  ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_BATTLE_SANDBOX"); }, 8000));
  Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Attack"); })) << Texts();
  Wait();
  EXPECT_EQ(Has("gold"), gold);
  EXPECT_EQ(Engine::Scenes::FindAll<BattleSandboxViewModel>().at(0)->TotalPower, power);
  EXPECT_TRUE(CanRead("Ogre") && CanRead("Frost"));
}

TEST_F(SandboxTest, ACharacterCanOnlyTakeOnePlace) {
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

TEST_F(SandboxTest, AnyInputLeadsToAValidBattle) {
  Type("SearchEnemy1", "ogre");
  Type("SearchEnemy2", "frost");
  for (const char* value : {"Level", "Quality", "Evolution", "ActivePromotionLevel"}) {
    Type(value, "999", "Enemy1");
    Type(value, "-9", "Enemy2");
  }
  EXPECT_GT(Engine::Scenes::FindAll<BattleSandboxViewModel>().at(0)->TotalPower, 0);
  Tap("Attack");
  ModePlayer::ChooseTeam();
  EXPECT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_BATTLE_SANDBOX"); }, 8000)) << Texts();
}

// Returns a player who repeats the recorded decisions.
UnseenBattle::Player Again(std::vector<Battle::BattleValidationInput> inputs) {
  if (inputs.empty()) return {};
  return [inputs, next = size_t()](const Battle::WaitForInputVadovFlowEvent& inputRequest) mutable {
    std::optional<UnseenBattle::Decision> decision;
    if (next == inputs.size()) return decision;
    const auto& input = inputs[next++];
    for (auto* target : inputRequest.ValidTargets) {
      if (target->GameItemId() == input.CharacterId) decision = {target, input.SkillId};
    }
    return decision;
  };
}

TEST_F(SandboxTest, BattlesFromFilesMatchTheTextProgram) {
  const auto documents = BattleSandbox::Documents();
  EXPECT_GE(documents.size(), 4u);
  for (const std::string& name : documents) {
    SCOPED_TRACE(name);
    const std::string file = BattleSandbox::Folder + "/" + name + ".json";
    std::ostringstream reported, errors;
    Battle::BattleProgram("Assets/Samples/battle", reported, errors, false).Run({"play", file});
    UnseenBattle::Decide = Again(Battle::BattleFile::Parse(Engine::Files::ReadText(file)).Battle.BattleInputs);
    Engine::Owned<Battle::BattleStory> story;
    UnseenBattle::Begins.Clear();
    UnseenBattle::Begins.Add(
        [&story](Battle::BattleInstance& battle) { story = Engine::MakeOwned<Battle::BattleStory>(battle, false); });
    Tap("Battle of a file");
    Wait();
    Tap(name);
    ASSERT_TRUE(App->FramesUntil([] { return Shows("END_MATCH_BATTLE_SANDBOX"); }, 8000));
    EXPECT_GT(story->Text().size(), 100u);
    EXPECT_EQ(story->Text(), reported.str().substr(0, story->Text().size()));
    Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
    ASSERT_TRUE(App->FramesUntil([] { return CanTap("Attack"); })) << Texts();
    Wait();
  }
}

TEST_F(SandboxTest, ABattleFromAnInvalidFileDoesNotBegin) {
  for (
      const char* document : {
          "{",
          R"({"leftTeam": [{"identifier": "chief"}]})",
          R"({"leftTeam": [{"identifier": "chief"}], "rightTeam": [{"identifier": "nobody"}]})",
          R"({"leftTeam": [{"identifier": "chief", "boostMap": {"attack": 1}}], "rightTeam": [{"identifier": "ogre"}]})",
      }) {
    SCOPED_TRACE(document);
    EXPECT_THROW(The<BattleSandbox>()->Fight(document), Engine::FormatError);
    Wait();
    EXPECT_TRUE(CanTap("Attack"));
  }
}

}  // namespace
}  // namespace Quib
