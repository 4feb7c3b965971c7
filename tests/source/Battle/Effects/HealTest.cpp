#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static std::string Heal(StatusBattle& battle) {
  return battle.Do<HealEffect>(battle.Defender, [](auto& heal) {
    heal.Power = CustomFloat(5, -1);
    heal.Stat = ECharacterStat::Attack;
  });
}

TEST(HealTest, EfficienciesCountUnlessOneIsZero) {
  StatusBattle battle({.Id = "healer", .Attack = 200});
  battle.Defender.Damage(900);
  auto efficiency = [](int32_t tenths) {
    return FloatRangeStat(CustomFloat(tenths, -1), CustomFloat::Zero, CustomFloat::MaxValue);
  };
  battle.Attacker.Stats.OutgoingHealEfficiency = efficiency(11);
  battle.Defender.Stats.IncomingHealEfficiency = efficiency(12);
  EXPECT_EQ(Heal(battle), "Heal");
  EXPECT_EQ(battle.Find<HealOutcome>().HealAmount, 132);
  EXPECT_EQ(battle.Defender.Stats.Health.CurrentValue(), 232);

  StatusBattle useless({.Id = "healer", .Attack = 200, .OutgoingHealEfficiency = 0});
  Heal(useless);
  EXPECT_EQ(useless.Find<HealOutcome>().HealAmount, 100);
  EXPECT_EQ(useless.Find<HealOutcome>().CurrentHealth, 1000);
  useless.Defender.Damage(1000);
  EXPECT_EQ(Heal(useless), "Heal");
  EXPECT_TRUE(useless.Defender.IsKnockedOut());
}

TEST(HealTest, ARevivalUsesTheRevivedFightersOwnHealth) {
  auto revive = [](StatusBattle& battle, CustomFloat power) {
    return battle.Do<ReviveEffect>(battle.Defender, [&](auto& effect) { effect.Power = power; });
  };
  StatusBattle battle({.Id = "healer", .Health = 10}, {.Id = "fallen", .Tags = {"is_dead"}});
  battle.Defender.Damage(1000);
  EXPECT_EQ(revive(battle, CustomFloat(1, -4)), "Revive");  // a tenth of a point
  EXPECT_TRUE(battle.Defender.IsKnockedOut());
  EXPECT_FALSE(battle.Defender.Tags.HasTag(TagManager::KnockedOutTag));
  revive(battle, CustomFloat(5, -1));
  EXPECT_EQ(battle.Find<ReviveOutcome>().CurrentHealth, 500);
  EXPECT_EQ(battle.Defender.Tags.GetTagCount(TagManager::StatusEffect::HAS_REVIVED), 2);
}
