/*
 * Checks which characters set off or benefit from a synergy, how game modes convert, and how
 * synergies are read and logged. A character matches by its id and by a flag that tells its side.
 * The last test compares the sample synergies with the raw rows for the same skills, then checks
 * the log text, which takes character names from a small catalogue registered with the service
 * locator.
 */
#include "protocol/characters.h"
#include "source/Game/BattleData/SynergyData.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Game/BattleData/SynergyCharacter.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"

namespace Quib {
namespace {

using Battle::EVadovGameMode;

// Passed as the fourth value of a synergy character, these tell the owner, a member of the owner's
// team and an enemy apart.
constexpr int32_t _teamMember = 44, _owner = 40, _enemy = 48;

TEST(SynergyDataTest, TriggersAndTargetsIncludeTheRightCharacters) {
  struct Case {
    SynergyTrigger Trigger;
    int32_t Flag;
    bool IsTrigger;
  };
  // Allies leaves out the owner, while Team includes it. A combination isn't tested flag by flag:
  // Allies | Enemies doesn't accept an enemy, although Enemies alone does.
  for (const Case& wanted : std::vector<Case>{{SynergyTrigger::Allies, _teamMember, true},
                                              {SynergyTrigger::Allies, _owner, false},
                                              {SynergyTrigger::Team, _owner, true},
                                              {SynergyTrigger::Team, _enemy, false},
                                              {SynergyTrigger::Enemies, _enemy, true},
                                              {SynergyTrigger::AllCharacter, _enemy, true},
                                              {SynergyTrigger::Allies | SynergyTrigger::Enemies, _enemy, false}}) {
    SynergyData synergy;
    synergy.TriggerType = wanted.Trigger;
    synergy.TriggerCharacters["frost"] = {"north"};
    EXPECT_EQ(synergy.IsTrigger({"frost", 0, 0, wanted.Flag}), wanted.IsTrigger)
        << Engine::EnumName(wanted.Trigger) << wanted.Flag;
    // The id has to be listed as well: ember isn't among the trigger characters, so no flag in the
    // table makes it a trigger.
    EXPECT_FALSE(synergy.IsTrigger({"ember", 0, 0, wanted.Flag}));
  }
  SynergyData synergy;
  synergy.TriggerType = SynergyTrigger::AllCharacter;
  EXPECT_TRUE(synergy.IsEnemyTrigger() && synergy.IsAllyTrigger());
  synergy.TargetType = SynergyTarget::Team;
  // With no target characters listed, the flag alone decides and any id will do. Once frost is
  // listed, "anybody" is refused even with the owner's flag.
  EXPECT_TRUE(synergy.IsTarget({"anybody", 0, 0, _owner}));
  EXPECT_FALSE(synergy.IsTarget({"anybody", 0, 0, _enemy}));
  synergy.TargetCharacters["frost"] = {};
  EXPECT_FALSE(synergy.IsTarget({"anybody", 0, 0, _owner}));
  // A synergy without a game mode isn't set off by a game mode, not even when None is asked for.
  EXPECT_FALSE(synergy.IsGameModeTrigger({"frost"}, EVadovGameMode::None));
  synergy.GameMode = EVadovGameMode::Arena;
  // TriggerCharacters is still empty here, so frost passes and ember fails because of the entry in
  // TargetCharacters.
  EXPECT_TRUE(synergy.IsGameModeTrigger({"frost"}, EVadovGameMode::Arena));
  EXPECT_FALSE(synergy.IsGameModeTrigger({"frost"}, EVadovGameMode::Zaph));
  EXPECT_FALSE(synergy.IsGameModeTrigger({"ember"}, EVadovGameMode::Arena));
}

TEST(SynergyDataTest, EveryGameModeKeepsItsNameAndTag) {
  // Goes around the whole conversion: mode to battle mode, battle mode to tag name, and tag name
  // back to the mode. A new mode has to be added to each of these steps.
  for (SynergyGameMode mode : Engine::EnumValues<SynergyGameMode>()) {
    SynergyData synergy;
    synergy.GameMode = SynergyData::FromSynergyGameMode(mode);
    EXPECT_EQ(Engine::EnumName(synergy.GameMode), Engine::EnumName(mode));
    EXPECT_EQ(JsonSynergyData::ToSynergyGameMode(synergy.GetGameModeTagName()), mode);
  }
  Engine::Application app;
  // The value 9 has no enumerator. The conversion falls back to None and logs an error instead of
  // throwing.
  EXPECT_EQ(SynergyData::FromSynergyGameMode(SynergyGameMode(9)), EVadovGameMode::None);
  const std::string error = Engine::Log::Lines().back().Text;
  // The line number after "[L " is left out of the comparison, so edits to SynergyData.cpp don't
  // break the test.
  EXPECT_TRUE(error.starts_with("[SynergyData.cpp] [FromSynergyGameMode()] [L ")) << error;
  EXPECT_TRUE(error.ends_with("] Unexpected value: 9")) << error;
}

// Knows just frost, which lets the log text show both a character with a name and one the
// catalogue can't find.
struct Catalogue : GameItemFacade {
  Catalogue() : GameItemFacade(nullptr) {}
  std::shared_ptr<GIModel> GetModelById(const std::string& id, GameItemType) const override {
    if (id != "frost") return nullptr;
    Client::TCharacter frosty;
    frosty.Name = "Frosty";
    return MakeItem<CatalogueItem<Client::TCharacter, GameItemType::Character>>(frosty);
  }
};

TEST(SynergyDataTest, TheSamplesCanBeReadAndLogged) {
  Engine::Application app;
  Morvent::AddFramework();
  app.Start();
  Glidan::ServiceFactory::Instance().RegisterSingleton<GameItemFacade, Catalogue>();
  const std::string json = Engine::Files::ReadText("Assets/Samples/battle/_synergies.json");
  const auto synergies = Engine::Json::Read<std::map<std::string, std::vector<SynergyData>>>(json);
  const auto rows =
      Engine::Json::Read<RawJsonSynergyFile>(Engine::Files::ReadText("Assets/Samples/battle/synergies.json"));
  // Rows are matched by skill id, and at() throws if the skill has no synergies. The text tags of
  // the row must convert to the enum values stored in the other sample.
  for (const RawJsonSynergyData& row : rows.SynergyDataList) {
    const SynergyData& synergy = synergies.at(row.skillId).at(0);
    EXPECT_EQ(synergy.TriggerType, JsonSynergyData::ToSynergyTrigger(row.lookForTagsToTriggerAt)) << row.skillId;
    EXPECT_EQ(synergy.TargetType, JsonSynergyData::ToSynergyTarget(row.benefitedGroup)) << row.skillId;
  }

  SynergyData synergy;
  synergy.SkillId = "s";
  synergy.SynergyId = "y";
  synergy.TriggerType = SynergyTrigger::Allies | SynergyTrigger::Enemies;
  synergy.TargetType = SynergyTarget::Owner;
  synergy.TriggerCharacters = {{"frost", {"north", "cold"}}, {"ember", {}}};
  // The text is compared exactly, so the spaces at the line ends, the tabs and the commas after
  // the last entries matter. An editor that trims whitespace would break this test. Ember isn't in
  // the catalogue and gets an empty name.
  EXPECT_EQ(synergy.ToString(), R"(
                 - SynergyId = 'y' 
                 - SkillId = 's' 
                 - TriggerType = 'Allies, Enemies' 
                 - TargetType = 'Owner' 
                 - IsStackable = 'False' 
                 - GameMode = 'None' 
                 - TriggerCharacters = [
					{'frost' ('Frosty'): ['north','cold',]},
					{'ember' (''): []},] 
                 - TargetCharacters = [] )");
}

}  // namespace
}  // namespace Quib
