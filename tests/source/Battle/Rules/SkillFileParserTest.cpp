#include "source/Battle/DataImport/SkillFileParser.h"

#include <gtest/gtest.h>

#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/DataImport/JsonProviders.h"
#include "source/Battle/Skills/Trigger.h"
#include "tests/support/TestFolder.h"

using namespace Quib::Battle;

static std::vector<std::shared_ptr<const ISkill>> Parse(const std::string& skillList) {
  std::vector<std::shared_ptr<const ISkill>> skills;
  JsonSkillFileParser::ParseFile(R"({"SkillList":[)" + skillList + "]}", *EngineJsonParserWrapper::Instance(), skills);
  return skills;
}

TEST(SkillFileParserTest, ASkillWithAllFieldsIsParsed) {
  auto skills = Parse(R"j({"SkillId":"ember_1_flare","PrevUpgradeId":"ember_0_flare","NextUpgradeId":"ember_2_flare",
      "AnimationAsset":"flare","IconAsset":"ember_flare","SkillType":"on tap","CooldownTurns":" 3","WarmupTurns":"two",
      "SkillVersion":"1b","ToggleCondition":null,"Unknown":{},"TriggerList":[
        {"Moment":null,"Condition":{"Condition":"while x has tag y","Subject":"Self","Parameter":"status_taunt"},
         "EffectList":[
          {"Effect":"deal damage","Duration":"instant","Power":"cf(6,-1)","Target":"All Enemies","Chance":"cf(5,-1)",
           "FeedbackEvent":"2"},
          {"Effect":"none"},{}]},
        {}]})j");
  ASSERT_EQ(skills.size(), 1u);
  const ISkill& flare = *skills[0];
  EXPECT_TRUE(flare.Available) << flare.ExceptionMessage;
  EXPECT_EQ(flare.Name + flare.Dependency + flare.NextSkillId + flare.Animation + flare.Icon + flare.SkillVersion,
            "ember_1_flareember_0_flareember_2_flareflareember_flare1b");
  EXPECT_EQ(std::tuple(flare.SkillType, flare.Cooldown, flare.Warmup), std::tuple(ESkillType::Active, 3, 0));
  EXPECT_FALSE(dynamic_cast<const ToggleSkill*>(&flare));
  ASSERT_EQ(flare.Triggers().size(), 2u);
  const auto& effects = flare.Triggers()[0].Effects;
  ASSERT_EQ(effects.size(), 3u);
  EXPECT_TRUE(effects[0] && !effects[1] && !effects[2]);
  EXPECT_EQ(effects[0]->Kind, EEffectKind::DamageEffect);
  EXPECT_EQ(effects[0]->Target, ETargetType::AllEnemies);
  EXPECT_EQ(effects[0]->Chance, CustomFloat(5, -1));
  EXPECT_EQ(effects[0]->FeedbackStep, 2);
}

TEST(SkillFileParserTest, AToggleSkillHasItsOwnCondition) {
  auto skills = Parse(R"({"SkillId":"a","SkillType":"passive","ToggleCondition":{"Condition":"none"}},
                         {"SkillId":"b","SkillType":"injectable","ToggleCondition":{"Condition":""}})");
  ASSERT_EQ(skills.size(), 2u);
  EXPECT_TRUE(dynamic_cast<const ToggleSkill*>(skills[0].get()));
  EXPECT_FALSE(dynamic_cast<const ToggleSkill*>(skills[1].get()));
  EXPECT_EQ(std::pair(skills[1]->SkillType, skills[1]->InjectedSkill), std::pair(ESkillType::Invisible, true));
}

TEST(SkillFileParserTest, AnInvalidSkillIsReportedAndDoesNotAffectOthers) {
  const std::string tap = R"("SkillType":"on tap","WarmupTurns":"2",)";
  const std::string toggle = R"({"Condition":{"Condition":"while x has tag y","Subject":"Self","Parameter":"a"}})";
  struct Case {
    std::string Content, Message;
  };
  for (const Case& each : {
           Case{R"("SkillType":"active")", "'active'"},
           Case{tap + R"("TriggerList":[{"EffectList":[{"Effect":"dael damage"}]}])", "dael damage"},
           Case{tap + R"("TriggerList":[{"Moment":{"Moment":"some day"}}])", "some day"},
           Case{tap + R"("TriggerList":[{"Condition":{"Condition":"if it rains"}}])", "if it rains"},
           Case{tap + R"("TriggerList":[{},)" + toggle + "]", "Toggle condition not in parent trigger"},
       }) {
    auto skills =
        Parse(R"({"SkillId":"a","IconAsset":"i",)" + each.Content + R"(},{},{"SkillId":"b","SkillType":"none"})");
    ASSERT_EQ(skills.size(), 2u);
    EXPECT_FALSE(skills[0]->Available);
    EXPECT_TRUE(skills[0]->ExceptionMessage.find(each.Message) != std::string::npos) << skills[0]->ExceptionMessage;
    EXPECT_TRUE(skills[0]->ExceptionMessage.ends_with("\n-- (exception stack trace) --\n\n--"));
    EXPECT_EQ(std::tuple(skills[0]->Icon, skills[0]->Warmup, skills[0]->SkillType),
              std::tuple("i", 0, ESkillType::Active));
    EXPECT_TRUE(skills[1]->Available) << skills[1]->ExceptionMessage;
  }
}

TEST(SkillFileParserTest, SkillsThatUpgradeEachOtherAreRefused) {
  const auto skills = Parse(R"({"SkillId":"a","SkillType":"passive","PrevUpgradeId":"c"},
                               {"SkillId":"b","SkillType":"passive","PrevUpgradeId":"a"},
                               {"SkillId":"c","SkillType":"passive","PrevUpgradeId":"b"},
                               {"SkillId":"d","SkillType":"passive","PrevUpgradeId":"c"},
                               {"SkillId":"e","SkillType":"passive","PrevUpgradeId":"e"},
                               {"SkillId":"f","SkillType":"passive","PrevUpgradeId":"of another file"})");
  std::string available;
  for (const auto& skill : skills) available += skill->Available ? skill->Id : "-";
  EXPECT_EQ(available, "---d-f");
}

TEST(JsonAIBehaviorProviderTest, AFileIsReadCompletelyOrNotAtAll) {
  TestFolder folder;
  folder.Write("plan.json", R"({"Conditions":[{"AlwaysExecute":true,"Condition":"never"},
      {"Condition":"none","VadovAiTurn":[{"AISkills":[{"SkillFamilyName":"ember_1_flare","Probability":70}],
       "OverwriteSelectedTargetX":true}]}]})");
  folder.Write("broken.json", R"({"Conditions":[{"Condition":"if it rains"}]})");
  JsonAIBehaviorProvider provider("7", folder.Path + "/", EngineJsonParserWrapper::Instance());
  auto plan = provider.GetBehaviorData("plan");
  ASSERT_TRUE(plan);
  EXPECT_EQ(plan->Behavior, "plan");
  ASSERT_EQ(plan->Conditions.size(), 2u);
  EXPECT_TRUE(plan->Conditions[0].MustAlwaysExecute);
  const VadovAITurnData& turn = plan->Conditions[1].GetTurnSkills(3);
  EXPECT_TRUE(turn.OverwriteSelectedTargetX);
  EXPECT_EQ(turn.AISkills.at(0).Probability, 70);

  EXPECT_THROW(provider.GetBehaviorData("broken"), Engine::ArgumentError);
  EXPECT_EQ(provider.GetBehaviorData("Plan"), nullptr);
  folder.Write("Plan.json", "{}");
  EXPECT_EQ(provider.GetBehaviorData("Plan"), nullptr);  // remembered as missing
  EXPECT_EQ(provider.GetBehaviorData("../" + folder.Path.substr(folder.Path.rfind('/') + 1) + "/plan"), nullptr);
}
