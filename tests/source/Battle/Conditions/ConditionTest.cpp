#include "tests/source/Battle/Conditions/ConditionBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using enum ETargetType;

struct ConditionTest : testing::Test, ConditionBattle {};

static Condition Built(ETargetType subject, std::initializer_list<CharacterConstraint> constraints) {
  ConditionBuilder builder;
  builder.AddXConstraint(subject);
  for (const CharacterConstraint& constraint : constraints) builder.AddXConstraint(constraint);
  return builder.Build(subject);
}

TEST_F(ConditionTest, ConditionsDistinguishFightersByTheirProperties) {
  Get('c').Damage(400);
  Get('f').Damage(1000);
  Get('f').Tags.AddOrIncreaseTag(TagManager::KnockedOutTag);
  Get('e').Tags.AddOrIncreaseTag(Tag("Tag_nemesis"));
  Get('e').Tags.AddOrIncreaseTag(TagManager::NemesisTag);  // stands for the tags that a hates, of which there are none
  auto hasHealth = [](EComparisonOperator comparison) {
    return LogicalConstraint(ComparisonParameter(StatParameter(ECharacterStat::CurrentHealth, false), comparison,
                                                 ConstantFloatParameter(CustomFloat(600, -3))));
  };
  struct Case {
    CharacterConstraint Constraint;
    const char* Kept;
  };
  for (const Case& each :
       {Case{HasTagConstraint(" marked "), "ad"}, Case{DoesNotHaveTagConstraint("marked"), "bcef"},
        Case{HasTagConstraint("Marked"), ""}, Case{HasTagConstraint(" NONE "), "abcdef"},
        Case{DoesNotHaveTagConstraint(""), "abcdef"}, Case{HasTagConstraint("tag_nemesis"), ""},
        Case{HasTagConstraint("Tag_nemesis"), "e"}, Case{DoesNotHaveTagConstraint("is_dead"), "abcde"},
        Case{VadovTeamConstraint(EVadovTeam::Team2), "def"}, Case{TurnOwnerConstraint(), "b"},
        Case{BattleRegionConstraint(), "abcdef"}, Case{TargetTypeConstraint(AllEnemies), "de"},
        Case{hasHealth(EComparisonOperator::Equals), "c"}, Case{hasHealth(EComparisonOperator::LessOrEqual), "cf"},
        Case{hasHealth(EComparisonOperator::GreaterThan), "abde"}, Case{hasHealth(EComparisonOperator::None), ""},
        Case{TagComparerConstraint("marked", CustomFloat(1), EComparisonOperator::LessThan), "bcef"},
        Case{TagComparerConstraint("marked", AnyEnemy, EComparisonOperator::GreaterThan), "ad"},
        Case{TagComparerConstraint("marked", AllAllies, EComparisonOperator::GreaterOrEqual), "abcdef"},
        // A comparison with a knocked-out fighter always fails.
        Case{TagComparerConstraint("marked", AllCharacters, EComparisonOperator::GreaterOrEqual), ""}}) {
    CharacterSet characters = Model->AllFighters();
    each.Constraint.Constrain(Get('a'), *Model, characters);
    EXPECT_EQ(Names(characters), each.Kept) << int(each.Constraint.Is) << " " << each.Constraint.Tag.Text();
  }
  Get('f').SetHasDiedJustNow(true);  // counts as alive until the action is over, but also as knocked out
  EXPECT_EQ(Evaluate(Built(AnyEnemy, {DoesNotHaveTagConstraint("is_dead"), HasTagConstraint("is_dead")})), "f/abcdef");
}

TEST_F(ConditionTest, AStatThatConditionsCannotReadIsAnError) {
  try {
    StatParameter(ECharacterStat::MaxHealth, false).Evaluate(Get('a'));
    FAIL();
  } catch (const Engine::ArgumentError& error) {
    EXPECT_STREQ(error.what(), "Invalid parameters for condition. Could not find a viable stat for MaxHealth");
  }
  EXPECT_THROW(CompositeLogicalParameter(ConstantLogicalParameter(true), ELogicalOperator::Or,
                                         ComparisonParameter(StatParameter(ECharacterStat::None, false),
                                                             EComparisonOperator::Equals, ConstantFloatParameter({})))
                   .Evaluate(Get('a')),
               Engine::ArgumentError);
}

// Each candidate, from the last one on, is compared with another random fighter, until all fighters have been drawn.
TEST(ComparisonTest, AComparisonDrawsForEachCandidate) {
  ConditionBattle battle({{.Id = "a"}, {.Id = "b", .Attack = 50}, {.Id = "c", .Attack = 200}},
                         {{.Id = "d"}, {.Id = "e"}, {.Id = "f"}});
  for (char down : {'d', 'f'}) battle.Get(down).Damage(1000);
  auto hasMoreAttack = StatComparerConstraint(StatParameter(ECharacterStat::Attack, false), RandomCharacter,
                                              EComparisonOperator::GreaterThan);
  EXPECT_EQ(battle.Evaluate(Built(AnyCharacter, {hasMoreAttack})), "f/abcdef");  // f meets b, e itself, d meets c
  EXPECT_EQ(CountSteps(*battle.Model), 3);
}

TEST_F(ConditionTest, HowManyMustQualifyFollowsTheSubject) {
  auto isUnmarked = DoesNotHaveTagConstraint("marked");
  EXPECT_EQ(Evaluate(Built(AnyEnemy, {isUnmarked})), "ef/abcdef");
  EXPECT_EQ(Evaluate(Built(EachEnemy, {isUnmarked})), "ef/abcdefx2");
  EXPECT_EQ(Evaluate(Built(AllEnemies, {isUnmarked})), "no");
  EXPECT_EQ(Evaluate(Built(AllAllies, {isUnmarked})), "bc/abcdef");
  // For "all", only the number of fighters counts, and there needn't be another party.
  auto unmarked = ConditionBuilder()
                      .AddXConstraint(isUnmarked)
                      .AddZConstraint(HasTagConstraint("nobody's"))
                      .AddMomentConstraint(EActivationMoment::TurnStart)
                      .AddMomentConstraint(EActivationMoment::TurnEnd);
  EXPECT_EQ(Evaluate(unmarked.Build(AllEnemies), EActivationMoment::TurnEnd), "bcef/");
  EXPECT_EQ(Evaluate(unmarked.Build(AnyEnemy), EActivationMoment::TurnEnd), "no");
  EXPECT_EQ(Evaluate(unmarked.Build(AllEnemies), EActivationMoment::AfterSkill), "no");
}

TEST_F(ConditionTest, AChanceAlwaysDraws) {
  EXPECT_EQ(Evaluate(ChanceCondition(CustomFloat(1))), "abcdef/abcdef");       // draws 0.7872
  EXPECT_EQ(Evaluate(ChanceCondition(CustomFloat(0))), "no");                  // 0.1083
  EXPECT_EQ(Evaluate(ChanceCondition(CustomFloat(828, -3))), "no");            // 0.828
  EXPECT_EQ(Evaluate(ChanceCondition(CustomFloat(62, -3))), "abcdef/abcdef");  // 0.0617
  Condition never = ChanceCondition(CustomFloat(0)), two = ComposedCondition({never, never}, -1);
  EXPECT_EQ(Evaluate(two), "no");  // the second condition isn't evaluated
  EXPECT_EQ(CountSteps(*Model), 10);
}

TEST_F(ConditionTest, TagsAreCountedOnStandingFighters) {
  const Tag rage("rage");
  for (char name : {'d', 'd', 'e', 'f', 'f', 'f'}) Get(name).Tags.AddOrIncreaseTag(rage);
  Get('e').Damage(1000);
  auto count = CountTagCondition(EachEnemy, "rage", EActivationMoment::AfterSkill, true);
  EXPECT_EQ(Evaluate(count, EActivationMoment::TurnStart), "df/abcdefx5");
  EXPECT_EQ(Evaluate(count, EActivationMoment::AfterSkill), "no");
  ConditionEvaluation nothing = CountTagCondition(Self, "rage", EActivationMoment::None, true)
                                    .Evaluate(EActivationMoment::AfterSkill, Context, Get('a'));
  EXPECT_FALSE(nothing.HasPassed);
  EXPECT_TRUE(nothing.IsMaxRepeat);  // none may stay
}

TEST_F(ConditionTest, PartsAgreeOnFightersAndRepeats) {
  Get('d').Tags.AddOrIncreaseTag(Tag("marked"));
  auto each = Built(EachEnemy, {}), unmarked = Built(EachEnemy, {DoesNotHaveTagConstraint("marked")});
  auto self = Built(Self, {}), marks = CountTagCondition(AnyEnemy, "marked", EActivationMoment::None, false);
  auto always = ConstantCondition(true);
  auto evaluate = [&](std::vector<Condition> parts, int32_t index) {
    return Evaluate(ComposedCondition(std::move(parts), index), EActivationMoment::TurnEnd);
  };
  EXPECT_EQ(evaluate({each, unmarked}, -1), "ef/abcdefx2");
  EXPECT_EQ(evaluate({always, self}, -1), "a/abcdef");
  EXPECT_EQ(evaluate({self, unmarked}, -1), "no");
  EXPECT_EQ(evaluate({self, unmarked}, 0), "a/abcdefx2");
  EXPECT_EQ(evaluate({each, Built(EachAlly, {})}, 1), "bc/abcdefx0");
  EXPECT_EQ(evaluate({each, marks}, -1), "d/abcdefx2");
  EXPECT_EQ(evaluate({}, -1), "no");
  EXPECT_EQ(ComposedCondition({self, each}, -1).Cardinality, ETargetCardinality::One);
  EXPECT_EQ(ComposedCondition({each, self}, 1).Cardinality, ETargetCardinality::Each);
}
