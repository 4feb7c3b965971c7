#include <gtest/gtest.h>

#include <sstream>

#include "tests/support/BattleOracle.h"
#include "tests/support/OneAgainstOne.h"

using Quib::Battle::CustomFloat;
using Quib::Battle::Support::OneAgainstOne;

TEST(VadovCharacterStatsTest, BonusesGoWithoutATrace) {
  OneAgainstOne battle({.Id = "attacker", .Health = 1234, .Attack = 200});
  auto& health = battle.Attacker.Stats.Health;
  health.ModifyCurrentHealth(-800);
  EXPECT_EQ(health.CurrentValue(), 434);
  health.AddBaseMultiplierBonus(CustomFloat(3, -1));
  EXPECT_EQ(health.BaseValue(), 1604);
  EXPECT_EQ(health.CurrentValue(), 804);
  health.AddBaseMultiplierBonus(CustomFloat(-3, -1));
  EXPECT_EQ(health.BaseValue(), 1234);
  EXPECT_EQ(health.CurrentValue(), 804);

  auto& attack = battle.Attacker.Stats.Attack;
  attack.AddTotalMultiplierBonus(CustomFloat(5, -1));
  attack.AddFlatBonus(CustomFloat(20));
  EXPECT_EQ(attack.CurrentValue(), CustomFloat(330));
  attack.AddTotalMultiplierBonus(CustomFloat(-5, -1));
  attack.AddFlatBonus(CustomFloat(-20));
  EXPECT_EQ(attack.CurrentValue(), CustomFloat(200));
}

TEST(VadovCharacterStatsTest, RangesEqualTheModel) {
  int compared = 0;
  for (const BattleOracle::Case& one : BattleOracle::RandomCases(3000, 11)) {
    std::istringstream words(one.Command);
    std::string name;
    words >> name;
    if (name != "range" || one.IsOpen()) continue;
    std::vector<CustomFloat> numbers;
    for (std::string word; words >> word;)
      numbers.push_back(CustomFloat::Parse("cf(" + word + (word.find(',') == std::string::npos ? ",0)" : ")")));
    Quib::Battle::FloatRangeStat stat(numbers[0], numbers[1], numbers[2]);
    stat.AddFlatBonus(numbers[3]);
    stat.AddBaseMultiplierBonus(numbers[4]);
    stat.AddTotalMultiplierBonus(numbers[5]);
    auto show = [](CustomFloat number) {
      return std::to_string(number.Value) + "," + std::to_string(number.Exponent());
    };
    EXPECT_EQ(show(stat.BaseValue()) + " " + show(stat.CurrentValue()), one.Result.substr(0, one.Result.find(" !")))
        << one.Command;
    ++compared;
  }
  EXPECT_GT(compared, 100);
}
