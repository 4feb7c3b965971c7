// The stats of a character as screens write them.
#include <gtest/gtest.h>

#include "source/Features/Characters/CharacterStatValuesModel.h"
#include "source/Features/Characters/Models/CharacterAttributeData.h"

namespace Quib {
namespace {

using Battle::CustomFloat;
using Stat = Battle::EStatBoostType;

// Attack 999, defense 1000, health 12000 and speed 100 come first. The attack is just below a
// round number, so that a boost of a tenth has to be rounded.
CharacterAttributeData Somebody() { return CharacterAttributeData(999, 1000, 12000, 100, 5, 1); }

TEST(CharacterStatValuesModelTest, BoostsAreShownBesideTheBaseValue) {
  CharacterAttributeData hero = Somebody();
  CharacterStatValuesModel texts;
  texts.UpdateValues(hero, true);
  EXPECT_EQ(texts.Health, "12,000");
  EXPECT_EQ(texts.Power.find("color"), std::string::npos);

  hero.ApplyStatBoosts({{Stat::Attack, CustomFloat(1) / 10}, {Stat::Speed, CustomFloat(1) / 10000}});
  texts.UpdateValues(hero, true);
  // A tenth of 999 is 99.9, shown as 100. The speed gains only 0.01 and still shows 1, so boosts
  // are rounded up.
  EXPECT_EQ(texts.Attack, "999<color=#31a11d> (+100)</color>");
  EXPECT_EQ(texts.Speed, "100<color=#31a11d> (+1)</color>");  // even a small boost shows
  EXPECT_EQ(texts.Defense, "1,000");
  EXPECT_NE(texts.Power.find("(+"), std::string::npos);
  texts.UpdateValues(hero, false);
  // With false, the boost is part of the number and has no text of its own.
  EXPECT_EQ(texts.Attack, "1,099");
}

TEST(CharacterStatValuesModelTest, EachBoostIsShownWithItsSource) {
  CharacterAttributeData hero = Somebody();
  // The first list holds the character's other boosts, the second those of its gadgets. Piercing
  // is in both, to show that the total adds them while each source keeps its own text.
  hero.ApplyAllBoosts({{Stat::Attack, CustomFloat(1) / 10},
                       {Stat::Piercing, CustomFloat(1) / 8},
                       {Stat::DebuffAccuracy, CustomFloat(155) / 10000}},
                      {{Stat::Health, CustomFloat(1) / 4}, {Stat::Piercing, CustomFloat(1) / 8}});
  AdvancedCharacterStatValuesModel texts;
  texts.UpdateValues(hero);
  EXPECT_EQ(texts.Attack, "1,099");
  EXPECT_EQ(texts.AttackBoost, "<color=#31a11d> 100</color>");
  EXPECT_EQ(texts.AttackGadgetsTotalBoost, "-");
  // A quarter of 12,000 comes from gadgets; attack has no gadget boost and therefore shows a dash.
  EXPECT_EQ(texts.HealthGadgetsTotalBoost, "<color=#31a11d> 3,000</color>");
  EXPECT_EQ(texts.Piercing, "25.0%");
  EXPECT_EQ(texts.PiercingBoost, "<color=#31a11d> 12.5%</color>");
  EXPECT_EQ(texts.CriticalDamage, "-");
  EXPECT_EQ(texts.DebuffAccuracy, "1.6%");  // as gadgets and boosts write it
  EXPECT_EQ(CharacterStatGain::PercentOfPower(1100, 1000), 10);
  // With no power before, the gain is 0 instead of a division by zero.
  EXPECT_EQ(CharacterStatGain::PercentOfPower(1, 0), 0);
}

}  // namespace
}  // namespace Quib
