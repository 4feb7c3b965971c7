#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;

static constexpr EffectDuration _twoTurns{EDurationTickEvent::TurnEnd, Interval<int32_t>(2)};

static std::string EndTurns(StatusBattle& battle, VadovCharacter& character, int32_t count) {
  for (int32_t i = 0; i < count; ++i) character.ActiveEffects.HandleTick(battle.Context, EDurationTickEvent::TurnEnd);
  return battle.TakeStory();
}

TEST(ChangeStatsTest, AChangeOfAStatEndsWithItsTag) {
  StatusBattle battle;
  auto change = [&](VadovCharacter& target, ECharacterStat stat, EChangeStatMethod method, CustomFloat amount) {
    return battle.Do<ChangeStatEffect>(target, [&](auto& effect) {
      effect.SetChange(stat, method, amount);
      effect.Duration = _twoTurns;
    });
  };
  const VadovCharacterStats& stats = battle.Attacker.Stats;
  EXPECT_EQ(change(battle.Attacker, ECharacterStat::Attack, EChangeStatMethod::Flat, CustomFloat(50)),
            "ChangeStat ReceiveTag");
  EXPECT_EQ(stats.Attack.CurrentValue(), CustomFloat(150));
  EXPECT_TRUE(battle.Attacker.Tags.HasTag("buff_attack"));
  EXPECT_EQ(EndTurns(battle, battle.Attacker, 2), "");  // the turn in which it landed doesn't count
  EXPECT_EQ(EndTurns(battle, battle.Attacker, 1), "ChangeStat ExpireTag");
  EXPECT_EQ(stats.Attack.CurrentValue(), CustomFloat(100));
  EXPECT_FALSE(battle.Attacker.Tags.HasTag("buff_attack"));

  EXPECT_EQ(change(battle.Attacker, ECharacterStat::MaxHealth, EChangeStatMethod::TotalMultiplier, CustomFloat(5, -1)),
            "ChangeHealthStat ReceiveTag");
  EXPECT_EQ(battle.Find<ChangeHealthStatOutcome>().InitialValue, CustomFloat(1000));
  EXPECT_EQ(battle.Find<ChangeHealthStatOutcome>().CurrentValue, CustomFloat(1500));
  EXPECT_EQ(stats.Health.CurrentValue(), 1500);
  EXPECT_EQ(EndTurns(battle, battle.Attacker, 3), "ChangeHealthStat ExpireTag");
  EXPECT_EQ(stats.Health.CurrentValue(), 1000);

  battle.Defender.Damage(1000);
  EXPECT_EQ(change(battle.Defender, ECharacterStat::Attack, EChangeStatMethod::Flat, CustomFloat(50)), "");
  EXPECT_EQ(battle.CountSteps(), 2);
}

TEST(ChangeStatsTest, ATurnMeterChangeOfZeroIsResistedAsALoss) {
  StatusBattle battle;
  auto change = [&](CustomFloat power) {
    return battle.Do<ChangeTurnMeterEffect>(battle.Defender, [&](auto& effect) { effect.Power = power; });
  };
  battle.Defender.AbsoluteResistances[EVadovEffectResist::ActionTimerDown].AddFlatBonus(CustomFloat::One);
  EXPECT_EQ(change(CustomFloat::Zero), "AbsoluteResistVadovEffect");
  EXPECT_EQ(change(CustomFloat::One), "ChangeTurnMeterIncreased ChangeTurnMeter");
  EXPECT_EQ(change(CustomFloat(3, -1)), "ChangeTurnMeterIncreased ChangeTurnMeter");  // full already
  EXPECT_EQ(battle.Find<ChangeTurnMeterOutcome>().From, battle.Find<ChangeTurnMeterOutcome>().To);
  battle.Defender.AbsoluteResistances[EVadovEffectResist::ActionTimerDown].AddFlatBonus(-CustomFloat::One);
  EXPECT_EQ(change(CustomFloat(-25, -2)), "ChangeTurnMeterReduced ChangeTurnMeter");
  EXPECT_EQ(battle.Defender.ActionTimer(), CustomFloat(75));
  EXPECT_EQ(battle.Find<ChangeTurnMeterOutcome>().To, battle.Find<ChangeTurnMeterOutcome>().From - 25);
}

TEST(ChangeStatsTest, OnlyARemovalEndsAnImmunity) {
  StatusBattle battle;
  std::vector statuses{EStatusEffectType::Stun};
  std::vector effects{EVadovEffectResist::CriticalHit};
  VadovCharacter& target = battle.Defender;
  auto grant = [&](auto& effect) {
    effect.StatusEffectResistances = statuses;
    effect.VadovEffectResistances = effects;
    effect.Duration = _twoTurns;
    effect.Power = CustomFloat(3, -1);
  };
  EXPECT_EQ(battle.Do<GrantResistanceEffect>(target, grant), "GrantStatusEffectResistance GrantVadovEffectResistance");
  EXPECT_EQ(target.Resistances.Value(EStatusEffectType::Stun), CustomFloat(3, -1));
  auto changeImmunity = [&](bool isRemoving) {
    return battle.Do<ChangeAbsoluteResistanceEffect>(target, [&](auto& effect) {
      effect.SetResistances(statuses, effects);
      effect.Duration = _twoTurns;
      effect.IsRemoving = isRemoving;
    });
  };
  EXPECT_EQ(changeImmunity(false), "ReceiveTag GrantStatusEffectResistance GrantVadovEffectResistance");
  EXPECT_TRUE(target.Tags.HasTag("has_absolute_resistance_status_stun"));
  EXPECT_EQ(EndTurns(battle, target, 2), "ExpireTag GrantStatusEffectResistance GrantVadovEffectResistance");
  EXPECT_EQ(target.Resistances.Value(EStatusEffectType::Stun), CustomFloat::Zero);
  EXPECT_EQ(target.AbsoluteResistances.Value(EVadovEffectResist::CriticalHit), CustomFloat::One);
  EXPECT_FALSE(target.Tags.HasTag("has_absolute_resistance_status_stun"));
  EXPECT_EQ(changeImmunity(true), "RemoveTag GrantStatusEffectResistance GrantVadovEffectResistance");
  EXPECT_EQ(target.AbsoluteResistances.Value(EVadovEffectResist::CriticalHit), CustomFloat::Zero);
}

TEST(ChangeStatsTest, CooldownsAndWarmupsAreDifferentThings) {
  auto skill = [](const char* id, int32_t warmup) {
    return std::make_shared<ISkill>(id, id, "", "", "", "", warmup, 5, "1", ESkillType::Active, std::vector<Trigger>());
  };
  StatusBattle battle({.Id = "a"}, {.Id = "d", .Skills = {skill("Ready", 0), skill("Used", 0), skill("Warming", 3)}});
  const ActiveSkillList& skills = battle.Defender.ActiveSkills();
  for (const auto& each : skills) each->ReduceCooldown(1);
  skills[1]->StartCooldown();
  auto decrease = [&](const char* skillId, bool isWarmup) {
    battle.Do<DecreaseCooldownEffect>(battle.Defender, [&](auto& effect) {
      effect.SkillId = skillId;
      effect.Reduction = 2;
      effect.IsWarmup = isWarmup;
    });
    std::string found;
    for (const BaseEffectOutcome* outcome : battle.Last) found += outcome->As<DecreaseCooldownOutcome>()->SkillId;
    return found;
  };
  EXPECT_EQ(decrease("warming", false), "");
  EXPECT_EQ(decrease("warming", true), "Warming");
  EXPECT_EQ(skills[2]->CurrentCooldown(), 1);
  EXPECT_EQ(decrease("", false), "Used");
  EXPECT_EQ(skills[1]->CurrentCooldown(), 4);
  EXPECT_EQ(decrease("", true), "Warming");
  EXPECT_EQ(decrease("", true), "");
  EXPECT_EQ(battle.CountSteps(), 2);
}
