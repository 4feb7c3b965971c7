#include <gtest/gtest.h>

#include "source/Battle/DataImport/JsonProviders.h"
#include "tests/support/TestBattle.h"
#include "tests/support/TestFolder.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

// The designers' files for a fighter: two attacks, a rage while its health is low, a passive that reacts to hits, and
// its behaviour when the computer plays it.
static void WriteEmber(const TestFolder& folder) {
  auto stat = [](int32_t value) {
    return R"j({"BaseValue":")j" + std::to_string(value) +
           R"j(","QualityMultiplier":["cf(1,0)","cf(11,-1)"],"LevelMultiplier":["cf(1,0)"],
               "EvolutionMultiplier":["cf(1,0)"],"EvolutionBonus":["cf(0,0)"],"PromotionMultiplier":[]})j";
  };
  folder.Write("stats_ember.json",
               R"({"CharacterId":"ember","CharacterName":"Ember","CombatTags":["tag_archetype_attacker"],
                   "StartingSkillIds":["ember_1_strike","ember_1_flare","ember_1_rage","ember_1_spite"],"Attack":)" +
                   stat(120) + R"(,"Defense":)" + stat(100) + R"(,"Health":)" + stat(700) + R"(,"Speed":)" + stat(104) +
                   R"(,"Critical":)" + stat(15) + "}");
  folder.Write("ac_ember.json", R"j({"SkillList":[
    {"SkillId":"ember_1_strike","AnimationAsset":"strike","SkillType":"on tap","TriggerList":[{"EffectList":[
      {"Effect":"deal basic damage","Duration":"instant","Power":"cf(1,0)","Parameter":"cf(5,-2)",
       "Target":"Target Enemy"}]}]},
    {"SkillId":"ember_1_flare","AnimationAsset":"flare","SkillType":"on tap","CooldownTurns":"3","WarmupTurns":"1",
     "TriggerList":[{"EffectList":[
      {"Effect":"deal damage","Duration":"instant","Power":"cf(6,-1)","Target":"All Enemies"},
      {"Effect":"apply status effect","Duration":"2","Power":"1","Parameter":"Damage Over Time",
       "Target":"All Enemies","Chance":"cf(5,-1)"}]}]},
    {"SkillId":"ember_1_rage","SkillType":"passive",
     "ToggleCondition":{"Condition":"while x hp is below y","Subject":"Self","Parameter":"cf(5,-1)"},
     "TriggerList":[{"EffectList":[{"Effect":"change stat percent","Duration":"toggle","Power":"cf(3,-1)",
                                    "Parameter":"Attack","Target":"Self"}]}]},
    {"SkillId":"ember_1_spite","SkillType":"invisible","TriggerList":[
      {"Moment":{"Moment":"character w is hit","Subject":"Self"},
       "Condition":{"Condition":"chance","Subject":"Self","Parameter":"cf(25,-2)"},
       "EffectList":[{"Effect":"change turn meter","Duration":"instant","Power":"cf(2,-1)","Target":"Self"}]}]}]})j");
  folder.Write("ember_ai.json", R"j({"Conditions":[
    {"Condition":"x hp is below y","ConditionSubject":"Enemy With Lowest Current HP","ConditionParameter":"cf(3,-1)",
     "VadovAiTurn":[{"AISkills":[{"SkillFamilyName":"ember_1_strike","Probability":100}],
                     "OverwriteSelectedTargetX":true}]},
    {"Condition":"none","VadovAiTurn":[{"AISkills":[{"SkillFamilyName":"ember_1_flare","Probability":70},
                                                    {"SkillFamilyName":"ember_1_strike","Probability":100}]}]}]})j");
}

static std::string WriteGlobals(const TestFolder& folder) {
  TestBattleData data;
  std::string list;
  for (EGlobalVadovVariable variable : Engine::EnumValues<EGlobalVadovVariable>()) {
    std::string value = (*data.GetGlobalDataProvider())[variable].ToParseableString();
    list += (list.empty() ? "" : ",") + (R"({"Variable":")" + Engine::EnumName(variable)) + R"(","Value":")" + value +
            R"("})";
  }
  return folder.Write("_global_data.json", R"({"GlobalData":[)" + list + "]}");
}

TEST(JsonVadovDataProviderTest, ABattleCanBeLoadedFromFiles) {
  TestFolder folder;
  WriteEmber(folder);
  std::string globals = WriteGlobals(folder);
  auto play = [&](int32_t seed) {
    const std::string place = folder.Path + "/";
    BattleInstanceData data =
        MakeBattleData({{.Id = "ember"}, {.Id = "ember"}}, {{.Id = "ember"}, {.Id = "ember"}}, seed);
    data.RightTeam.Behaviors = {"ember_ai", "ember_ai"};
    data.DataProvider = std::make_shared<JsonVadovDataProvider>("1", globals, "2", place, "3", place, "4", place,
                                                                EngineJsonParserWrapper::Instance());
    return TestBattle(std::move(data)).Play().Story();
  };
  std::string story = play(12345);
  for (const char* part :
       {"BattleBeforeEnd", "ember_1_flare", "DamageOutcome", "ChangeStat", "TurnMeter", "StatusEffectAdd"}) {
    EXPECT_TRUE(story.find(part) != std::string::npos) << part;
  }
  EXPECT_EQ(story, play(12345));
  EXPECT_NE(story, play(12346));
}
