#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

// In all cases the first random number is 0.7872.
static OneAgainstOne Fight(std::vector<std::string> attackerTags, std::vector<std::string> defenderTags) {
  return OneAgainstOne({.Id = "attacker", .Tags = std::move(attackerTags)},
                       {.Id = "defender", .Tags = std::move(defenderTags)}, 12345);
}

TEST(HitsTest, TheNewerOfTwoTagsDecides) {
  const std::string sure = "status_sure_dodge", deny = "status_deny_dodge";
  struct Case {
    std::vector<std::string> Tags;
    CustomFloat Chance, Ignored;
    bool IsDodged;
    int32_t Steps = 2;
  };
  for (const Case& each : {
           Case{{}, {78, -2}, {}, false},
           Case{{}, {79, -2}, {}, true},
           Case{{sure}, {}, {}, true},
           Case{{sure}, {}, {3, -1}, false},  // an attacker who ignores dodges may hit nevertheless
           Case{{deny}, {1, 0}, {}, false},
           Case{{sure, deny}, {}, {}, false},
           Case{{sure, deny, sure}, {}, {}, true},
           Case{{sure, "is_disabled"}, {}, {}, false, 0},
       }) {
    OneAgainstOne battle = Fight({}, each.Tags);
    battle.Defender.Stats.DodgeChance.AddFlatBonus(each.Chance);
    battle.Attacker.Stats.IgnoreDodge.AddFlatBonus(each.Ignored);
    EXPECT_EQ(battle.Model->Validator().WasDodged(battle.Attacker, battle.Defender), each.IsDodged);
    EXPECT_EQ(CountSteps(*battle.Model), each.Steps);
  }
}

TEST(HitsTest, HitsOnFrozenFightersAreCriticalWithoutADraw) {
  auto hit = [](bool canBeCritical, std::vector<std::string> attackerTags, std::vector<std::string> defenderTags) {
    OneAgainstOne battle = Fight(std::move(attackerTags), std::move(defenderTags));
    DamageEffect effect;
    effect.CanDealCriticalDamage = canBeCritical;
    bool isCritical = battle.Model->Validator().IsCritical(effect, battle.Attacker, battle.Defender);
    return std::pair(isCritical, CountSteps(*battle.Model));
  };
  EXPECT_EQ(hit(false, {"status_deny_critical"}, {"status_frozen"}), std::pair(true, 0));
  EXPECT_EQ(hit(false, {"status_sure_critical"}, {}), std::pair(false, 0));
  EXPECT_EQ(hit(true, {"status_sure_critical"}, {}), std::pair(true, 2));
  EXPECT_EQ(hit(true, {}, {}), std::pair(false, 2));
}

TEST(HitsTest, OnlyStandingUnstunnedFightersCounterattack) {
  auto hit = [](std::string tag, int32_t damage) {
    OneAgainstOne battle = Fight({}, {"status_sure_counter", std::move(tag)});
    battle.Defender.Damage(damage);
    bool isCountered = battle.Model->Validator().WasCountered(battle.Attacker, battle.Defender);
    return std::pair(isCountered, CountSteps(*battle.Model));
  };
  EXPECT_EQ(hit("", 0), std::pair(true, 2));
  EXPECT_EQ(hit("status_stun", 0), std::pair(false, 0));
  EXPECT_EQ(hit("", 1000), std::pair(false, 0));
}

TEST(HitsTest, DebuffStatsCountOnlyAgainstDebuffs) {
  using enum DebuffResultType;
  struct Case {
    EStatusEffectType Type;
    bool IgnoresStats;
    CustomFloat Own, Resistance, Accuracy;
    DebuffResultType Result;
  };
  for (const Case& each : {
           Case{EStatusEffectType::Stun, false, {5, -1}, {28, -2}, {}, NONE},
           Case{EStatusEffectType::Stun, false, {5, -1}, {3, -1}, {}, RESISTANCE},
           Case{EStatusEffectType::Stun, false, {5, -1}, {3, -1}, {2, -2}, ACCURACY},
           Case{EStatusEffectType::Stun, false, {9, -1}, {9, -1}, {1, -1}, RESISTANCE},  // together 1 at most
           Case{EStatusEffectType::Stun, true, {5, -1}, {1, 0}, {}, NONE},
           Case{EStatusEffectType::Taunt, false, {5, -1}, {1, 0}, {}, NONE},
           Case{EStatusEffectType::Taunt, false, {8, -1}, {}, {1, 0}, RESISTANCE},
       }) {
    OneAgainstOne battle = Fight({}, {});
    battle.Defender.Resistances[each.Type].AddFlatBonus(each.Own);
    battle.Defender.Stats.DebuffResistance.AddFlatBonus(each.Resistance);
    battle.Attacker.Stats.DebuffAccuracy.AddFlatBonus(each.Accuracy);
    VadovValidator& validator = battle.Model->Validator();
    EXPECT_EQ(validator.HasResisted(battle.Attacker, battle.Defender, each.IgnoresStats, each.Type), each.Result);
  }
  OneAgainstOne battle = Fight({}, {});
  battle.Defender.AbsoluteResistances[EVadovEffectResist::CriticalHit].AddFlatBonus(CustomFloat::One);
  VadovValidator& validator = battle.Model->Validator();
  EXPECT_EQ(validator.HasResisted(battle.Attacker, battle.Defender, EVadovEffectResist::CriticalHit),
            ABSOLUTE_RESISTANCE);
  EXPECT_EQ(CountSteps(*battle.Model), 0);
}

TEST(HitsTest, EachCounterAndAssistHappensOnce) {
  const std::vector<std::string> stun = {"status_stun", "status_negative", "is_disarmed", "is_disabled"};
  std::vector<std::shared_ptr<const ISkill>> skills = {MakeSkill("first", ESkillType::Active, {}),
                                                       MakeSkill("second", ESkillType::Active, {})};
  auto model = MakeModel({{.Id = "a", .Skills = skills}, {.Id = "b"}},
                         {{.Id = "c", .Skills = skills}, {.Id = "stunned", .Tags = stun, .Skills = skills}});
  VadovCharacter &a = *model->Team1[0], &unarmed = *model->Team1[1];
  VadovCharacter &c = *model->Team2[0], &stunned = *model->Team2[1];
  const AssistEffect effect;
  VadovStateContext context(*model);
  context.AddOutcome<CounterOutcome>(c, a);
  context.AddOutcome<CounterOutcome>(stunned, a);
  context.AddOutcome<CounterOutcome>(c, a);
  context.AddOutcome<CounterOutcome>(unarmed, c);
  for (VadovCharacter* assistant : {&a, &a, &stunned, &unarmed}) {
    context.AddOutcome<AssistOutcome>(effect, c, *assistant).Power = CustomFloat(2);
  }
  auto& forAll = context.AddOutcome<AssistOutcome>(effect, c, a);
  forAll.AssistantTargetType = ETargetType::AllEnemies;
  forAll.Power = CustomFloat(3);

  auto counters = model->Validator().GetCounterSkillsAndFlagAsExecuted(context.NewOutcomes);
  ASSERT_EQ(counters.size(), 1u);
  EXPECT_EQ(std::tuple(counters[0].Owner, counters[0].Target, counters[0].Skill->Id), std::tuple(&c, &a, "first"));
  ASSERT_EQ(context.NewOutcomes.size(), 7u);
  for (size_t i : {0, 1}) EXPECT_TRUE(context.NewOutcomes[i]->As<CounterOutcome>()->ExecutedCounter);

  auto assists = model->Validator().GetAssistSkill(context.NewOutcomes);
  ASSERT_EQ(assists.size(), 2u);
  EXPECT_EQ(std::tuple(assists[0].Source, assists[0].Assistant, assists[0].AssistantTarget),
            std::tuple(&c, &a, ETargetType::SelectedTarget));
  EXPECT_EQ(assists[1].DamageMultiplier, CustomFloat(3));

  context.AddOutcome<CounterOutcome>(c, a);
  a.Damage(1000);
  EXPECT_TRUE(model->Validator().GetCounterSkillsAndFlagAsExecuted(context.NewOutcomes).empty());
  EXPECT_EQ(context.NewOutcomes.size(), 5u);
}
