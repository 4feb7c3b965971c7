#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

TEST(DamageTest, OneHitWithEverythingInIt) {
  OneAgainstOne battle({.Id = "attacker", .Attack = 1000}, {.Id = "defender", .Health = 5000, .Defense = 800}, 12345);
  VadovCharacterStats &attacker = battle.Attacker.Stats, &defender = battle.Defender.Stats;
  battle.Attacker.Damage(500);
  attacker.Attack.AddFlatBonus(CustomFloat(200));
  attacker.CriticalChance.AddFlatBonus(CustomFloat(25, -2));
  attacker.CriticalDamage.AddFlatBonus(CustomFloat(5, -1));
  attacker.Piercing.AddFlatBonus(CustomFloat(5, -1));
  attacker.LifestealPercent.AddFlatBonus(CustomFloat(1, -1));
  defender.CriticalDefense.AddFlatBonus(CustomFloat(2, -1));
  defender.DodgeChance.AddFlatBonus(CustomFloat(5, -2));
  defender.CounterChance.AddFlatBonus(CustomFloat(25, -2));

  DamageEffect effect(true, CustomFloat(12, -1), CustomFloat(5, -2), CustomFloat::One, ETargetType::SelectedTarget, 1,
                      false);
  battle.Hit(effect);
  const OutcomeList& outcomes = battle.Context.NewOutcomes;
  ASSERT_EQ(outcomes.size(), 3u);
  const auto* damage = outcomes[0]->As<DamageOutcome>();
  EXPECT_EQ(damage->Delta, 1869);
  EXPECT_TRUE(damage->IsCriticalHit);
  EXPECT_EQ(damage->VariantAttackPower, CustomFloat(1487232, -3));
  EXPECT_EQ(defender.Health.CurrentValue(), 3131);
  EXPECT_EQ(outcomes[1]->As<HealOutcome>()->HealAmount, 186);
  EXPECT_EQ(outcomes[2]->As<CounterOutcome>()->Perpetrator, &battle.Defender);
  Xorshift32Random fresh(12345);
  for (int32_t draw = 0; draw < 7; ++draw) fresh.NextDouble();
  EXPECT_EQ(battle.Model->Validator().GetRandomInt(0, 1000000), fresh.Next(0, 1000000));
}
