/*
 * Checks when applying a status succeeds, how many statuses it adds and how long they last. Each
 * test runs effects in a small duel and compares the outcome kinds, in order, with an expected
 * story. A fixed seed makes the resistance roll known, and counting the random numbers drawn shows
 * which rolls were made. Counting draws a number itself, so it comes after the effects it
 * measures.
 */
#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using enum EStatusEffectType;

static const CustomFloat _one = CustomFloat::One;

// A fighter who adds an outcome whenever a debuff is resisted, or would have been.
static Fighter Loud(std::string id) {
  // Builds two passive skills, one for each moment. The moment's name is part of the skill id, so
  // the two ids differ.
  Fighter fighter{.Id = std::move(id)};
  for (EActivationMoment moment : {EActivationMoment::DebuffResisted, EActivationMoment::DebuffAccuracyHappened}) {
    auto atMoment = ConditionalMomentValidator(ConditionBuilder().AddMomentConstraint(moment).Build(ETargetType::Self));
    fighter.Skills.push_back(MakeSkill(fighter.Id + Engine::EnumName(moment), ESkillType::Passive,
                                       One<AmbianceEffect>([&](auto& effect) { effect.Ambiance = fighter.Id; }),
                                       std::move(atMoment)));
  }
  return fighter;
}

TEST(ApplyStatusTest, ResistanceAndAccuracyDecide) {
  struct Case {
    CustomFloat Resistance, Accuracy;
    bool IsImmune;
    const char* Story;
    int32_t Steps;
  };
  // With two arguments the second is a power of ten, so {7, -1} is 0.7. A resistance of 0.7 lies
  // below the roll and the stun lands; 0.8 lies above it and the stun is resisted. An accuracy of
  // 0.1 brings 0.8 back to 0.7, so it lands after all. Immunity is decided without that roll,
  // leaving only the draw for the amount.
  for (const Case& each : {
           // the random number is 0.7988
           Case{{7, -1}, {}, false, "ReceiveTag StatusEffectAdd", 4},
           Case{{8, -1}, {}, false, "DebuffResistStatusEffect Ambiance Ambiance", 3},
           Case{{8, -1}, {1, -1}, false, "DebuffAccuracyStatusEffect Ambiance Ambiance ReceiveTag StatusEffectAdd", 4},
           Case{{0, 0}, {}, true, "DebuffAbsoluteResistStatusEffect Ambiance Ambiance", 1},
       }) {
    StatusBattle battle(Loud("attacker"), Loud("defender"), 12345);
    battle.Defender.Stats.DebuffResistance.AddFlatBonus(each.Resistance);
    battle.Attacker.Stats.DebuffAccuracy.AddFlatBonus(each.Accuracy);
    if (each.IsImmune) battle.Defender.AbsoluteResistances[Stun].AddFlatBonus(_one);
    EXPECT_EQ(battle.Apply(battle.Defender, {Stun}), each.Story);
    // Four draws are reached just when the stun lands, so the count also tells whether it did.
    EXPECT_EQ(battle.Defender.IsStunned(), each.Steps == 4);
    EXPECT_EQ(battle.CountSteps(), each.Steps) << each.Story;
  }
}

TEST(ApplyStatusTest, AmountsAreDrawnForEachStatusOrOnceForRandomOnes) {
  StatusBattle all({.Id = "a"}, {.Id = "d"}, 12345), random({.Id = "a"}, {.Id = "d"}, 12345);
  all.Apply(all.Defender, {Stun, Silence}, 2, Interval<int32_t>(2));
  EXPECT_EQ(all.Defender.ActiveEffects.Count(), 4);
  EXPECT_EQ(all.Defender.Tags.GetTagCount(TagManager::StatusEffect::Silence), 2);
  // Each of the two statuses draws its amount once, then three numbers for each of its two
  // applications, 14 in all.
  EXPECT_EQ(all.CountSteps(), 2 * (1 + 2 * 3));
  random.Apply(random.Defender, {Stun, Silence}, 2, Interval<int32_t>(3), true);
  EXPECT_EQ(random.Defender.ActiveEffects.Count(), 3);
  // Here the amount is the total for all types together. It is drawn once, and each of the three
  // applications needs four numbers, one more than above, which makes 13.
  EXPECT_EQ(random.CountSteps(), 1 + 3 * 4);
  EXPECT_EQ(random.Apply(random.Defender, {}, 2, Interval<int32_t>(3), true), "");
  EXPECT_THROW(random.Apply(random.Defender, {Stun}, 2, Interval<int32_t>(1000000000)), VadovGameplayException);
}

TEST(ApplyStatusTest, AStatusHasTheRightDuration) {
  StatusBattle battle;
  battle.Apply(battle.Defender, {Stun});
  battle.Apply(battle.Attacker, {Stun});
  battle.Apply(battle.Attacker, {DamageOverTime});
  EXPECT_EQ(battle.Defender.ActiveEffects[0].RemainingTicks, 2);
  // Two ticks were asked for. One is added because the end of the running turn would use one up at
  // once.
  EXPECT_EQ(battle.Attacker.ActiveEffects[0].RemainingTicks, 3);  // it is the attacker's turn
  EXPECT_EQ(battle.Attacker.ActiveEffects[1].RemainingTicks, 2);
  battle.Apply(battle.Attacker, {Taunt}, INT32_MAX);
  // The extra tick for the running turn must not overflow, so the largest value stays as it is.
  EXPECT_EQ(battle.Attacker.ActiveEffects[2].RemainingTicks, INT32_MAX);
  // Apply asks for TurnEnd, but this status ticks at the start of a turn. That is why it got no
  // extra tick above.
  EXPECT_EQ(battle.Attacker.ActiveEffects[1].Effect->Duration.TickEvent, EDurationTickEvent::TurnStart);
}
