/*
 * Checks that bonuses on health and attack can be taken back by adding their negatives, and how
 * current health follows a changing maximum.
 */
#include <gtest/gtest.h>

#include "tests/support/OneAgainstOne.h"

using Quib::Battle::CustomFloat;
using Quib::Battle::Support::OneAgainstOne;

TEST(VadovCharacterStatsTest, RemovedBonusesLeaveNoTrace) {
  OneAgainstOne battle({.Id = "attacker", .Health = 1234, .Attack = 200});
  auto& health = battle.Attacker.Stats.Health;
  health.ModifyCurrentHealth(-800);
  EXPECT_EQ(health.CurrentValue(), 434);
  // The maximum becomes 1234 * 1.3, so 1604, and its rise of 370 also lifts current health from
  // 434 to 804. Removing the bonus leaves 804, which still fits under 1234.
  health.AddBaseMultiplierBonus(CustomFloat(3, -1));
  EXPECT_EQ(health.BaseValue(), 1604);
  EXPECT_EQ(health.CurrentValue(), 804);
  health.AddBaseMultiplierBonus(CustomFloat(-3, -1));
  EXPECT_EQ(health.BaseValue(), 1234);
  EXPECT_EQ(health.CurrentValue(), 804);

  auto& attack = battle.Attacker.Stats.Attack;
  attack.AddTotalMultiplierBonus(CustomFloat(5, -1));
  attack.AddFlatBonus(CustomFloat(20));
  // The flat bonus is multiplied too: (200 + 20) * 1.5 = 330.
  EXPECT_EQ(attack.CurrentValue(), CustomFloat(330));
  attack.AddTotalMultiplierBonus(CustomFloat(-5, -1));
  attack.AddFlatBonus(CustomFloat(-20));
  EXPECT_EQ(attack.CurrentValue(), CustomFloat(200));
}
