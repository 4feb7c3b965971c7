#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

// By default, attack and defence are equal, so half of the power becomes damage.
struct DamageBattle : StatusBattle {
  using StatusBattle::StatusBattle;
  std::string Deal(CustomFloat power, bool invisible = false) {
    return Do<DamageEffect>(Defender, [&](auto& hit) {
      hit.Power = power;
      hit.Invisible = invisible;
    });
  }
  std::string DealPercent(CustomFloat power) {
    return Do<DamagePercentEffect>(Defender, [&](auto& hit) { hit.Power = power; });
  }
};

TEST(DamageTest, AHitCombinesAllModifiers) {
  DamageBattle battle({.Id = "attacker", .Attack = 1000}, {.Id = "defender", .Health = 5000, .Defense = 800}, 12345);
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

  auto hit = [](auto& effect) {
    effect.CanDealCriticalDamage = true;
    effect.Power = CustomFloat(12, -1);
    effect.Variance = CustomFloat(5, -2);
  };
  EXPECT_EQ(battle.Do<DamageEffect>(battle.Defender, hit), "Damage Heal Counter");
  const auto& damage = battle.Find<DamageOutcome>();
  EXPECT_EQ(damage.Delta, 1869);
  EXPECT_TRUE(damage.IsCriticalHit);
  EXPECT_EQ(damage.VariantAttackPower, CustomFloat(1487232, -3));
  EXPECT_EQ(defender.Health.CurrentValue(), 3131);
  EXPECT_EQ(battle.Find<HealOutcome>().HealAmount, 186);
  EXPECT_EQ(battle.Find<CounterOutcome>().Perpetrator, &battle.Defender);
  EXPECT_EQ(battle.CountSteps(), 14);
}

TEST(DamageTest, APreventedHitDrawsNoRandomNumbers) {
  auto deal = [](const Fighter& defender, bool isPercent) {
    DamageBattle battle({.Id = "attacker"}, defender, 12345);
    std::string story = isPercent ? battle.DealPercent(CustomFloat(1, -1)) : battle.Deal(CustomFloat::One);
    return story + " " + std::to_string(battle.CountSteps());
  };
  Fighter immune{.Id = "immune", .Tags = {"damage_immunity"}}, agile{.Id = "agile", .Dodge = 1};
  EXPECT_EQ(deal({}, false), "Damage 10");
  EXPECT_EQ(deal(immune, false), "Immunity 0");
  EXPECT_EQ(deal(agile, false), "Dodge 2");
  EXPECT_EQ(deal({}, true), "Damage 6");
  EXPECT_EQ(deal(immune, true), "Damage 6");
  EXPECT_EQ(deal(agile, true), "Dodge 2");
}

TEST(DamageTest, ASturdyFighterFallsAtTheSecondHit) {
  DamageBattle battle({.Id = "attacker", .Lifesteal = 1},
                      {.Id = "defender", .Health = 50, .Tags = {"status_sturdy", "status_sturdy"}});
  EXPECT_EQ(battle.Deal(CustomFloat(16, -1)), "RemoveTag Sturdy Damage Heal");
  EXPECT_EQ(battle.Find<DamageOutcome>().Delta, 49);
  EXPECT_EQ(battle.Find<HealOutcome>().HealAmount, 80);
  EXPECT_EQ(battle.Defender.Stats.Health.CurrentValue(), 1);
  EXPECT_EQ(battle.Deal(CustomFloat::One), "Damage Knockout ReceiveTag Heal");
  EXPECT_TRUE(battle.Defender.HasDiedJustNow());
  EXPECT_TRUE(battle.Defender.Tags.HasTag(TagManager::KnockedOutTag));
  EXPECT_EQ(battle.Deal(CustomFloat::One), "Damage Heal");
}

TEST(DamageTest, SturdyAlsoAppliesToPercentageDamage) {
  DamageBattle battle({.Id = "attacker"}, {.Id = "defender", .Tags = {"status_sturdy"}});
  EXPECT_EQ(battle.DealPercent(CustomFloat::One), "RemoveTag Sturdy");
  EXPECT_EQ(battle.Defender.Stats.Health.CurrentValue(), 1);
  EXPECT_EQ(battle.DealPercent(CustomFloat(1, -6)), "Damage Knockout ReceiveTag");  // 0.001 counts as 1
}

TEST(DamageTest, ResistedDamageIsReported) {
  DamageBattle battle({.Id = "attacker", .IgnoreDefense = 1});
  EXPECT_EQ(battle.Deal(CustomFloat::One), "Damage");
  EXPECT_EQ(battle.Find<DamageOutcome>().Delta, 100);
  VadovCharacterResistances& immunities = battle.Defender.AbsoluteResistances;
  immunities[EVadovEffectResist::IgnoreDefense].AddFlatBonus(CustomFloat::One);
  immunities[EVadovEffectResist::CriticalHit].AddFlatBonus(CustomFloat::One);
  immunities[EVadovEffectResist::PercentDamage].AddFlatBonus(CustomFloat::One);
  EXPECT_EQ(battle.Deal(CustomFloat::One), "AbsoluteResistVadovEffect AbsoluteResistVadovEffect Damage");
  EXPECT_EQ(battle.Find<DamageOutcome>().Delta, 50);
  EXPECT_EQ(battle.DealPercent(CustomFloat::One), "AbsoluteResistVadovEffect Damage");
  EXPECT_EQ(battle.Find<DamageOutcome>().Delta, 0);
}

TEST(DamageTest, AnInvisibleHitCausesNoReactions) {
  auto atHit = ConditionalMomentValidator(
      ConditionBuilder().AddMomentConstraint(EActivationMoment::OnDamageActivation).Build(ETargetType::Self));
  auto shout = MakeSkill("shout", ESkillType::Passive,
                         One<AmbianceEffect>([](auto& effect) { effect.Target = ETargetType::SelectedTarget; }), atHit);
  DamageBattle battle({.Id = "attacker", .Skills = {shout}}, {.Id = "defender", .Counter = 1});
  battle.Model->SelectedTarget = nullptr;  // the hit itself has its target
  EXPECT_EQ(battle.Deal(CustomFloat::One, true), "Damage");
  EXPECT_EQ(battle.Deal(CustomFloat::One), "Ambiance Damage Counter");
  EXPECT_EQ(battle.Find<AmbianceOutcome>().Target, &battle.Defender);
  EXPECT_EQ(battle.Model->SelectedTarget, nullptr);

  const DamageEffect twice;
  battle.Hit(twice);
  battle.Hit(twice);
  EXPECT_EQ(battle.TakeStory(), "Ambiance Damage Counter Ambiance Damage");
}
