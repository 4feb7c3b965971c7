/*
 * Checks how a fighter is built from character data, skills and the team's boosts. The fixture
 * registers a character with its skills and keeps the creation parameters in Ctor, which Create
 * hands to the factory together with the data and the arena. Tests change Ctor, the globals or the
 * tags first and call Create afterwards, so that the new fighter reflects them.
 */
#include "source/Battle/Model/VadovCharacterFactory.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Battle/Skills/Trigger.h"
#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using Texts = std::vector<std::string>;

// Ember, whose attack of 100 gains a tenth with each promotion.
struct VadovCharacterFactoryTest : testing::Test {
  VadovCharacterFactoryTest() {
    Data.AddSkill(MakeSkill("hit", ESkillType::Active, {}));
    Data.AddSkill(MakeSkill("howl", ESkillType::Gadget, {}));
    Data.AddSkill(MakeSkill("score", ESkillType::Injectable, {}));
    Data.AddSkill(std::make_shared<ToggleSkill>("rage", "rage", "", "", "", "", 0, 0, "1", ESkillType::Passive,
                                                Condition(), std::vector<Trigger>()));
    Describe({"region_north", "tag_archetype_support", "tag_archetype_attacker"});
  }
  // Can be called again: the new data has to take the place of the earlier ember, which the boss
  // test relies on.
  void Describe(Texts tags) {
    // The growing table runs from 1.0 to 1.6, one entry for each promotion from 0 to 6.
    CustomFloatArray one({1}, {0}), zero({0}, {0}), growing({10, 11, 12, 13, 14, 15, 16}, std::vector<int8_t>(7, -1));
    AttributeData stat(100, one, one, growing, one, zero), critical(15, one, one, {}, one, zero);
    // The skill "lost" is listed here but not registered, so that creating the fighter meets a
    // missing skill.
    Data.AddCharacter("ember", std::make_shared<CharacterData>("ember", "", "Ember", tags, Texts(),
                                                               Texts{"region_south"}, Texts{"hit", "rage", "lost"},
                                                               Texts(), Texts(), 0, stat, stat, stat, stat, critical));
  }
  VadovCharacter* Create(EVadovGameMode gameMode = EVadovGameMode::Arena) {
    return &VadovCharacterFactory::CreateCharacter(Ctor, Data, gameMode, Arena);
  }
  TestBattleData Data;
  BattleArena Arena;
  VadovCharacterCtorData Ctor = {.Team = EVadovTeam::Team2, .CharacterId = "ember", .Quality = 9, .PromotionLevel = 6};
};

TEST_F(VadovCharacterFactoryTest, PromotionsCountUpToTheRanksStars) {
  Ctor.BoostsMap = {{EStatBoostType::Attack, CustomFloat(1, -1)}, {EStatBoostType::Piercing, CustomFloat(2, -1)}};
  Ctor.TotalGadgetBoostsMap = {{EStatBoostType::Attack, CustomFloat(5, -1)},
                               {EStatBoostType::Piercing, CustomFloat(1, -1)}};
  auto ember = Create();
  EXPECT_EQ(ember->Promotion, 6);
  // Only four of the six promotions count at quality 9, so the factor is 1.4, not 1.6. Attack is
  // 100 * 1.4 * 1.1 * 1.5 = 231, as the two boosts multiply; for Piercing they add up to 0.3.
  EXPECT_EQ(ember->PromotionBuffing(), 4);
  EXPECT_EQ(ember->Stats.Defense.CurrentValue(), CustomFloat(140));
  EXPECT_EQ(ember->Stats.Attack.CurrentValue(), CustomFloat(231));
  EXPECT_EQ(ember->Stats.Piercing.CurrentValue(), CustomFloat(3, -1));
  // The data gives 15 as a percentage and the stat holds 0.15; the empty promotion table leaves it
  // unchanged.
  EXPECT_EQ(ember->Stats.CriticalChance.CurrentValue(), CustomFloat(15, -2));
  EXPECT_EQ(ember->Archetype, ECharacterArchetype::Attacker);
  EXPECT_EQ(ember->UniqueId, "ember_r");
  EXPECT_TRUE(ember->Tags.HasTag("tag_team_right") && ember->Tags.HasTag("game_mode_arena"));
  EXPECT_THROW(Create(EVadovGameMode::None), Engine::OutOfRangeError);
}

TEST_F(VadovCharacterFactoryTest, BossesHaveTheirOwnLimits) {
  Data.SetGlobal(EGlobalVadovVariable::BossAttackMaxPercentage, CustomFloat(2));
  Data.SetGlobal(EGlobalVadovVariable::BossMaxHealthMaxPercentage, CustomFloat::Zero);
  // Adding 99 below makes the factor 100. An ordinary fighter stops at five times 140, which is
  // 700; the boss stops at twice 140 for attack, and its zero limit leaves health uncapped at
  // 14000.
  for (auto [tag, attack, health] : {std::tuple("region_north", 700, 700), {"group_boss", 280, 14000}}) {
    Describe({tag});
    auto ember = Create();
    ember->Stats.Attack.AddTotalMultiplierBonus(CustomFloat(99));
    ember->Stats.Health.AddTotalMultiplierBonus(CustomFloat(99));
    EXPECT_EQ(ember->Stats.Attack.CurrentValue(), CustomFloat(attack)) << tag;
    EXPECT_EQ(ember->Stats.Health.BaseValue(), health) << tag;
  }
}

TEST_F(VadovCharacterFactoryTest, GadgetSkillsComeFirstAndMissingOnesAreSkipped) {
  Ctor.InjectedSkills = {"howl"};
  auto ember = Create();
  EXPECT_EQ(Engine::Log::Lines().back().Text, "Could not find skill with skillId = 'lost'");
  ASSERT_EQ(ember->ActiveSkills().size(), 1u);
  ASSERT_EQ(ember->PassiveSkills().size(), 2u);
  // The injected howl goes before rage, which comes from the character's own list.
  EXPECT_EQ(ember->PassiveSkills()[0]->Id, "howl");
  EXPECT_FALSE(ember->PassiveSkills()[0]->AsToggle());
  EXPECT_TRUE(ember->PassiveSkills()[1]->AsToggle());
}

TEST_F(VadovCharacterFactoryTest, AScoringSkillAppliesToAllOrToTheFirst) {
  for (bool isForFirst : {false, true}) {
    const std::vector<VadovCharacter*> team = {Create(), Create()};
    auto rule = std::make_shared<InjectableScoringRule>("id", "key", "", 5, "score", isForFirst, std::nullopt);
    // Each fighter already has rage, so a second passive skill shows that the rule reached it. The
    // null rule has to be skipped.
    VadovCharacterFactory::InjectScoringRulesSkills(team, {nullptr, rule}, Data, Arena);
    ASSERT_EQ(team[0]->PassiveSkills().size(), 2u);
    EXPECT_EQ(team[1]->PassiveSkills().size(), isForFirst ? 1u : 2u);
    // Otherwise one fighter's condition would switch the skill for everybody.
    if (!isForFirst) { EXPECT_NE(team[0]->PassiveSkills()[1], team[1]->PassiveSkills()[1]); }
  }
}
