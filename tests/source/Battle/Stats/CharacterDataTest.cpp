// From the designers' files to a fighter's stats.

#include "source/Battle/DataImport/CharacterData.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/DataImport/GlobalVariables.h"
#include "source/Battle/DataImport/JsonProviders.h"
#include "tests/support/OneAgainstOne.h"
#include "tests/support/TestFolder.h"

using namespace Quib::Battle;
using Skills = std::vector<std::string>;

// Turns single quotes into double quotes, so JSON can be written without escapes; the text can't
// hold an apostrophe of its own.
static std::string Json(std::string text) {
  std::ranges::replace(text, '\'', '"');
  return text;
}

struct JsonCharacterDataProviderTest : testing::Test {
  JsonCharacterDataProviderTest() {
    std::string flat =
        "{'BaseValue':'100','QualityMultiplier':['cf(1,0)'],'LevelMultiplier':['cf(1,0)'],"
        "'EvolutionMultiplier':['cf(1,0)'],'EvolutionBonus':['cf(0,0)']}";
    // Left open after 'Critical', so that each file below can close it with a different stat: a
    // full one, or one that has only a base value and must be refused.
    std::string ember =
        "{'CharacterId':'ember','StartingSkillIds':['ember_1_strike','ember_1_flare'],"
        "'EvoSkillIdUnlocks':[' None ','ember_1_rage','ember_2_strike'],"
        "'Attack':{'BaseValue':'120','QualityMultiplier':['cf(1,0)','cf(11,-1)','cf(125,-2)'],"
        "'LevelMultiplier':['cf(1,0)','cf(1035,-3)'],'EvolutionMultiplier':['cf(1,0)','cf(115,-2)'],"
        "'EvolutionBonus':['cf(0,0)','cf(75,-1)'],'PromotionMultiplier':['cf(1,0)','cf(102,-2)']},"
        "'Defense':" +
        flat + ",'Health':" + flat + ",'Speed':" + flat + ",'Critical':";
    Folder.Write("stats/stats_ember.json", Json(ember + flat + "}"));
    Folder.Write("stats/stats_torn.json", Json(ember + "{'BaseValue':'1.5'}}"));
    // Lies beside the stats folder, not in it. The id that climbs out with "/../.." points here,
    // and its lookup must end in FileError although the file exists.
    Folder.Write("stats_secret.json", Json(ember + flat + "}"));
  }
  // Must stay above Provider, whose initialiser reads Folder.Path, because members are initialised
  // in declaration order. Both exist before the constructor body writes the files, so Provider
  // can't read them until a test asks.
  TestFolder Folder;
  JsonCharacterDataProvider Provider{"7", Folder.Path + "/stats/", EngineJsonParserWrapper::Instance()};
};

TEST_F(JsonCharacterDataProviderTest, StatsGrowAndRoundUp) {
  auto ember = Provider.GetCharacterData("ember");
  // The factors 120 * 1.25 * 1.035 * 1.15 * 1.02 * 1.08 make about 196.68; the evolution bonus of
  // 7.5 lifts this above 204, and rounding up gives 205. Level 5 lies past the two entries, so the
  // last one, 1.035, counts.
  EXPECT_EQ(ember->Attack.GetStatValue(2, 5, 1, 1, CustomFloat(8, -2)), CustomFloat(205));
  EXPECT_EQ(ember->Attack.GetIntegerValue(2, 5, 1, 1, CustomFloat(1, -1), CustomFloat(8, -2)), 226);
  // Defense has no PromotionMultiplier, which then counts as one, so 100 * 1.1 gives 110. Indexes
  // past the end are accepted, a negative one throws.
  EXPECT_EQ(ember->Defense.GetIntegerValue(9, 9, 9, 9, CustomFloat(1, -1), CustomFloat::Zero), 110);
  EXPECT_THROW(ember->Defense.GetStatValue(-1, 1, 1, 1, CustomFloat::Zero), Engine::OutOfRangeError);
}

TEST_F(JsonCharacterDataProviderTest, AnUpgradedSkillReplacesTheOriginal) {
  Support::TestBattleData data;
  for (auto [id, dependency] : {std::pair("ember_1_rage", ""), std::pair("ember_2_strike", "Ember_1_Strike")}) {
    data.AddSkill(std::make_shared<ISkill>(id, id, "", "", dependency, "", 0, 0, "1", ESkillType::Active,
                                           std::vector<Trigger>()));
  }
  auto getSkills = [&](int32_t evolution) {
    std::vector<std::string_view> skills = {"given"};
    Provider.GetCharacterData("ember")->GetSkillsAtEvolution(evolution, *data.GetSkillDataProvider(), skills);
    return Skills(skills.begin(), skills.end());
  };
  EXPECT_EQ(getSkills(0), (Skills{"given", "ember_1_strike", "ember_1_flare"}));
  // Evolution 9 lies past the three unlocks, so all are applied: " None " adds nothing, rage goes
  // to the end, and ember_2_strike takes the slot of the skill it depends on, which is found in
  // spite of its capitals.
  EXPECT_EQ(getSkills(9), (Skills{"given", "ember_2_strike", "ember_1_flare", "ember_1_rage"}));
  Skills all;
  Provider.GetCharacterData("ember")->GetAllUnlockableSkills(all);
  EXPECT_EQ(all, (Skills{"ember_1_strike", "ember_1_flare", "ember_1_rage", "ember_2_strike"}));
}

TEST_F(JsonCharacterDataProviderTest, FilesAreReadOnceAndErrorsNameThem) {
  auto ember = Provider.GetCharacterData("ember");
  // Compares the pointers, so the second lookup must return the same object, whatever the case of
  // the id.
  EXPECT_EQ(Provider.GetCharacterData("Ember"), ember);
  EXPECT_THROW(Provider.GetCharacterData("ash"), Engine::FileError);
  EXPECT_THROW(Provider.GetCharacterData("/../../stats_secret"), Engine::FileError);
  try {
    Provider.GetCharacterData("torn");
    ADD_FAILURE() << "A broken file was read.";
  } catch (const Engine::FormatError& error) { EXPECT_EQ(error.Subject, Folder.Path + "/stats/stats_torn.json"); }
}

TEST(JsonGlobalVadovDataProviderTest, NamesAreReadInAnyCaseAndTheLastValueCounts) {
  TestFolder folder;
  auto read = [&](const std::string& variables) {
    std::string path = folder.Write("_global_data.json", Json("{'GlobalData':[" + variables + "]}"));
    return JsonGlobalVadovDataProvider("7", path, *EngineJsonParserWrapper::Instance());
  };
  Engine::Log::Clear();
  // The number 1 and the name speedmultiplier mean the same variable, so 0.02 replaces 0.01 and
  // the overwriting is logged.
  auto globals = read("{'Variable':'speedmultiplier','Value':'cf(1,-2)'},{'Variable':'1','Value':'cf(2,-2)'}");
  EXPECT_EQ(globals[EGlobalVadovVariable::SpeedMultiplier], CustomFloat(2, -2));
  EXPECT_EQ(globals[EGlobalVadovVariable::RPSDamageUp], CustomFloat::Zero);
  std::vector<std::string> lines;
  for (const auto& line : Engine::Log::Lines()) lines.push_back(line.Text);
  EXPECT_EQ(lines, (std::vector<std::string>{"[JsonGlobalVadovDataFileParser::ParseFile] Overwriting global variable 1",
                                             "Could not find a value for variable 'RPSDamageUp', returning 0f."}));
  // An unknown name and a number without a variable are argument errors, while a value not written
  // as cf(...) is a format error.
  EXPECT_THROW(read("{'Variable':'Sped','Value':'cf(1,0)'}"), Engine::ArgumentError);
  EXPECT_THROW(read("{'Variable':'104','Value':'cf(1,0)'}"), Engine::ArgumentError);
  EXPECT_THROW(read("{'Variable':'SpeedMultiplier','Value':'0.01'}"), Engine::FormatError);
}

static BattleValidationCharacter WithGadgets() {
  BattleValidationCharacter character;
  character.Identifier = "ember";
  // Boosts are added by the key of each pair, not by the gadget's own type: 1500 + 500 from the
  // gadgets and 1000 from the wolf set make 3000 under key 0, which is 0.3 for Attack.
  character.Gadgets = {{"rare", "wolf", 1, EStatBoostType::Attack, {{0, 1500}, {4, 100}}},
                       {"rare", "wolf", 1, EStatBoostType::Speed, {{0, 500}}}};
  character.GadgetSetBonuses = {{"wolf", 2, {"howl"}, {{0, 1000}}}, {"bear", 2, {"roar", "howl"}, {}}};
  return character;
}

TEST(BattleUtilsTest, GadgetsOfATeamAreAddedUp) {
  auto team = BattleUtils::BuildBattleTeam({WithGadgets()}, nullptr);
  EXPECT_EQ(team->GadgetsTotalBoostsMap[0].at(EStatBoostType::Attack), CustomFloat(3, -1));
  EXPECT_EQ(BattleUtils::ParseBoostDictionary(team->GadgetsTotalBoostsMap[0]),
            (BattleUtils::BoostNumbers{{0, 3000}, {4, 100}}));
  // The skills of the set bonuses are joined in order, and howl stays in twice. The bear bonus
  // counts although the character has no bear gadget.
  EXPECT_EQ(team->GadgetsInjectableSkills[0], (Skills{"howl", "roar", "howl"}));
  EXPECT_EQ(team->CharacterNames[0], "ember");
}

TEST(BattleUtilsTest, StatsForScreensAreWholeNumbersAndTenThousandths) {
  Support::TestBattleData data;
  CustomFloatArray one({1}, {0}), zero({0}, {0});
  AttributeData stat(100, one, one, one, one, zero);
  data.AddCharacter(
      "ember", std::make_shared<CharacterData>("ember", "", "Ember", Skills(), Skills(), Skills(), Skills(), Skills(),
                                               Skills(), 0, stat, stat, stat, stat, stat));
  // Attack is 100 * 1.1. The two boosts under key 4 add up to 250 ten-thousandths, the unit in
  // which Piercing is returned; health has no boost and stays at 100.
  auto stats = BattleUtils::GetCharacterStats(data, "ember", 1, 1, 1, 0, {{0, 1000}, {4, 200}}, {{4, 50}});
  EXPECT_EQ(stats[ECharacterStat::Attack], 110);
  EXPECT_EQ(stats[ECharacterStat::CurrentHealth], 100);
  EXPECT_EQ(stats[ECharacterStat::Piercing], 250);
  EXPECT_EQ(BattleUtils::GetCharacterName("ember", &data), "Ember");
  EXPECT_EQ(BattleUtils::GetCharacterName("nobody", &data), "nobody");
}
