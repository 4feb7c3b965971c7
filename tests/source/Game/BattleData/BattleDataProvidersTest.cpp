// The battle data as the game gets it: as data assets in two bundles.

#include <gtest/gtest.h>

#include <future>

#include "engine/Application.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/Framework.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Game/BattleData/PromotionDataProvider.h"
#include "source/Game/BattleData/SpecialBuffVfxDependenciesAsset.h"
#include "source/Game/BattleData/TuneUpStatsData.h"
#include "source/Game/BattleData/TuneUpStatsDataProvider.h"
#include "source/Game/BattleData/VadovDataProvider.h"
#include "source/Game/BattleData/VadovSkillDataProvider.h"
#include "tests/support/BattleContent.h"

namespace Quib {
namespace {

using namespace Battle;

struct BattleDataProvidersTest : testing::Test {
  BattleContent Content;
  Engine::Application App{{.Data = Content.Folder.Path + "/data"}};

  BattleDataProvidersTest() {
    Morvent::AddFramework();
    App.Start();
    Engine::Device().ShippedFolder = Content.Package();
  }
  std::string Add(const std::string& name, const std::string& json) const {
    return Content.Folder.Write("more/" + name, json);
  }
  static size_t CountErrors(std::string_view text) {
    return size_t(std::ranges::count_if(Engine::Log::Lines(), [&](const Engine::LogLine& line) {
      return line.Level == Engine::Severity::Error && line.Text.find(text) != std::string::npos;
    }));
  }
};

std::string Describe(const CharacterData& character) {
  std::vector<std::string> texts{character.CharacterId, character.OverrideCharacterId, character.CharacterName,
                                 std::to_string(character.MaxPower)};
  for (const auto* tags : {&character.CombatTags, &character.StatsScreenTags, &character.NemesisTags}) {
    texts.insert(texts.end(), tags->begin(), tags->end());
  }
  character.GetAllUnlockableSkills(texts);
  character.GetEvolutionSkillUnlocks(texts);
  character.GetAllTuneUpStatsIds(texts);
  for (const AttributeData* stat :
       {&character.Attack, &character.Defense, &character.Health, &character.Speed, &character.CriticalChance}) {
    for (int32_t i = 0; i < 12; ++i) {
      texts.push_back(stat->GetStatValue(i, 11 - i, i / 2, i % 5, CustomFloat(7, -2)).ToParseableString());
    }
  }
  return Engine::Json::Write(texts);
}

std::string DescribeEnd(const BattleData& battle) {
  const BattleGenerationResult result = BattleUtils::GenerateBattle({battle}, false);
  VadovModel& model = *result.finalBattleInstance->VadovModel;
  std::string text = result.ScoringRulesResult->ToString() + std::to_string(model.TurnCount);
  for (const VadovCharacter* character : model.AllCharacters) {
    text += " " + std::to_string(character->Stats.Health.CurrentValue());
  }
  for (const BattleInput& input : result.AttackerInputsGenerated) text += "\n" + input.ToString();
  return text + "\n" + std::to_string(model.Validator().GetRandomInt(0, INT32_MAX));
}

TEST_F(BattleDataProvidersTest, PromotionsHaveMultipliers) {
  EXPECT_EQ(PromotionDataProvider().GetPromotionMultipliers()[1].ToFloat(), 1.02f);
}

TEST_F(BattleDataProvidersTest, DataAssetsMatchTheDesignersFiles) {
  const BattleDataFolder files("Assets/Samples/battle");
  const auto assets = std::make_shared<VadovDataProvider>();
  for (EGlobalVadovVariable variable : Engine::EnumValues<EGlobalVadovVariable>()) {
    const CustomFloat value = (*assets->GetGlobalDataProvider())[variable];
    EXPECT_EQ(value.ToParseableString(), (*files.Provider->GetGlobalDataProvider())[variable].ToParseableString());
  }
  for (const std::string& id : files.GetCharacters()) {
    EXPECT_EQ(Describe(*assets->GetCharacterDataProvider()->GetCharacterData(id)),
              Describe(*files.Provider->GetCharacterDataProvider()->GetCharacterData(id)));
    const auto behavior = assets->GetAIBehaviorDataProvider()->GetBehaviorData(id + "_ai");
    const auto sameBehavior = files.Provider->GetAIBehaviorDataProvider()->GetBehaviorData(id + "_ai");
    ASSERT_EQ(behavior->Conditions.size(), sameBehavior->Conditions.size()) << id;
    for (size_t i = 0; i < behavior->Conditions.size(); ++i) {
      EXPECT_EQ(Engine::Json::Write(behavior->Conditions[i]._aiSkills),
                Engine::Json::Write(sameBehavior->Conditions[i]._aiSkills));
    }
  }
  auto skills = std::dynamic_pointer_cast<VadovSkillDataProvider>(assets->GetSkillDataProvider());
  const std::vector<std::string> ids = skills->GetAllSkills();
  EXPECT_GT(ids.size(), 120u);
  for (const std::string& id : ids) {
    EXPECT_EQ(skills->GetSkill(id)->ToString(), files.Provider->GetSkillDataProvider()->GetSkill(id)->ToString());
  }

  BattleData battle = SampleBattles(files).Make(7);
  const std::string end = DescribeEnd(battle);
  battle.VadovDataProvider = assets;
  EXPECT_EQ(DescribeEnd(battle), end);
}

TEST_F(BattleDataProvidersTest, SkillsAreReadInGroupsAndCached) {
  VadovSkillDataProvider provider("1");
  std::vector<std::string> reported;
  provider.OnErrorSkillFileNotFound().Add([&](const std::string& error) { reported.push_back(error); });
  EXPECT_EQ(provider.GetSkill("EMBER_1_STRIKE"), nullptr);  // the mapper is case-sensitive
  ASSERT_EQ(reported.size(), 1u);
  EXPECT_TRUE(reported[0].starts_with("[VadovSkillDataProvider.cpp] [GetSkill()] [L ")) << reported[0];
  EXPECT_TRUE(reported[0].ends_with("] Skill not found in mapper. skillId = 'EMBER_1_STRIKE'")) << reported[0];

  std::vector<std::shared_ptr<const ISkill>> skills;
  provider.GetSkills({"ember_1_strike", "nobody_1", "ember_1_flare"}, skills);
  ASSERT_EQ(skills.size(), 3u);
  EXPECT_EQ(skills[0]->Id, "ember_1_strike");
  EXPECT_EQ(skills[1], nullptr);
  EXPECT_EQ(provider.GetSkill("EMBER_1_STRIKE"), skills[0]);
  provider.ClearCache();
  EXPECT_NE(provider.GetSkill("ember_1_strike"), skills[0]);
}

TEST_F(BattleDataProvidersTest, MissingBundleDataIsReportedAndTolerated) {
  Content.Assets.Skills = {
      Add("_skill_mapper.asset", R"({"type": "SkillMapperAsset", "SkillMap": {
        "_serializedKeys": ["lost_1", "moved_1", "moved_2", "lost_1"], "_serializedValues": ["ac_lost", "ac_moved", "ac_moved"]}})"),
      Add("ac_moved.asset", R"({"type": "SkillDataAsset", "SkillList": [{"SkillId": "moved_2"}, {"SkillId": ""}]})")};
  Content.Assets.Stats = {};
  Content.Pack();
  const VadovDataProvider data;
  EXPECT_EQ((*data.GetGlobalDataProvider())[EGlobalVadovVariable::SpeedMultiplier], CustomFloat::Zero);
  EXPECT_EQ(data.GetCharacterDataProvider()->GetCharacterData("ember")->CharacterId, "");
  EXPECT_EQ(data.GetAIBehaviorDataProvider()->GetBehaviorData("ember_ai"), nullptr);
  EXPECT_EQ(data.GetAIBehaviorDataProvider()->GetBehaviorData("ember_ai"), nullptr);
  EXPECT_EQ(CountErrors("Unknown AI behaviour: 'ember_ai'"), 1u);

  IVadovSkillDataProvider& skills = *data.GetSkillDataProvider();
  EXPECT_EQ(skills.GetSkill("lost_1"), nullptr);
  EXPECT_EQ(CountErrors("Skill not found in bundle. lost_1 -> ac_lost"), 1u);
  auto moved = skills.GetSkill("moved_2");
  EXPECT_EQ(skills.GetSkill("moved_1"), nullptr);
  EXPECT_EQ(skills.GetSkill("moved_2"), moved);
}

TEST_F(BattleDataProvidersTest, OtherThreadsCanRequestUnreadData) {
  const VadovDataProvider data;
  auto ids = std::async(std::launch::async, [&] {
    return data.GetSkillDataProvider()->GetSkill("gale_1_gust")->Id +
           data.GetCharacterDataProvider()->GetCharacterData("gale")->CharacterId;
  });
  App.FramesUntil([&] { return ids.wait_for(std::chrono::milliseconds(1)) == std::future_status::ready; }, 10'000);
  EXPECT_EQ(ids.get(), "gale_1_gustgale");
}

TEST_F(BattleDataProvidersTest, TuneUpsHaveTheBonusesOfTheirFiles) {
  Content.Assets.Stats = {
      Add("tuneup_stats_swift.asset",
          R"-({"type": "TuneUpStatsAsset", "TuneUpStatsData": {"Name": "Swift", "Speed": "cf(5,-2)"}})-"),
      Add("tuneup_stats_odd.asset", R"({"type": "TuneUpStatsAsset", "TuneUpStatsData": {"Attack": "much"}})")};
  Content.Pack();
  TuneUpStatsDataProvider provider;
  auto swift = provider.GetTuneUpStatsData("swift");
  EXPECT_EQ(swift->Name, "Swift");
  EXPECT_EQ(swift->SpeedBonus, TuneUpStatsData::AttributeBonus(CustomFloat(5, -2), CustomFloat::Zero));
  EXPECT_EQ(swift->AttackBonus, TuneUpStatsData::AttributeBonus::Zero);
  EXPECT_EQ(provider.GetTuneUpStatsData("swift"), swift);
  EXPECT_NE(provider.GetTuneUpStatsData("Swift"), swift);
  EXPECT_EQ(provider.GetTuneUpStatsData("slow"), nullptr);
  EXPECT_THROW(provider.GetTuneUpStatsData("odd"), Engine::FormatError);
  EXPECT_THROW(provider.GetTuneUpStatsData("odd"), Engine::FormatError);
}

TEST_F(BattleDataProvidersTest, UnusedDependenciesOfSpecialBuffsAreReleased) {
  Content.Assets.Skills.push_back(
      Add("_SpecialBuffVFXDependenciesSO.asset", R"({"type": "SpecialBuffVfxDependenciesAsset",
    "Dependencies": [{"SkillId": "flag_1_colours", "VfxNames": ["banner"]}]})"));
  Content.Pack();
  VadovSkillDataProvider provider("1");
  auto first = provider.LoadSpecialBuffVfxDependencies();
  EXPECT_EQ(first->Dependencies.at(0).VfxNames, std::vector<std::string>{"banner"});
  EXPECT_EQ(provider.LoadSpecialBuffVfxDependencies(), first);
  first->Dependencies.clear();
  first = nullptr;
  provider.UnloadSpecialBuffVfxDependencies();
  App.Frames(2);
  EXPECT_EQ(provider.LoadSpecialBuffVfxDependencies()->Dependencies.size(), 1u);
}

}  // namespace
}  // namespace Quib
