/*
 * Checks what statuses do while they are active and that they clean up after themselves. A status
 * is applied in a duel, then turn events or ticks are sent to the fighter's active effects
 * directly, without playing turns. Applying already collects its own outcomes, so a story taken
 * after an event holds only what that event caused. Health starts at 1000, which makes the powers
 * in the cases easy to follow.
 */
#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using enum EStatusEffectType;

static const CustomFloat _one = CustomFloat::One;

// Returns the values in enum order, so that two snapshots can be compared as a whole. None is
// skipped because it has no value.
static std::vector<CustomFloat> GetStats(const VadovCharacter& character) {
  std::vector<CustomFloat> values;
  for (ECharacterStat stat : Engine::EnumValues<ECharacterStat>()) {
    if (stat != ECharacterStat::None) values.push_back(character.GetStatValue(stat));
  }
  return values;
}

TEST(StatusBehavioursTest, EachStatusHasItsEffectAndLeavesNoTrace) {
  // For these statuses the name does not begin with the name of the stat they change. The others
  // are checked by prefix, as AttackUp is with Attack.
  std::map<EStatusEffectType, ECharacterStat> otherNames = {
      {HealingUp, ECharacterStat::OutgoingHealEfficiency},
      {HealingDown, ECharacterStat::OutgoingHealEfficiency},
      {RecoveryUp, ECharacterStat::IncomingHealEfficiency},
      {RecoveryDown, ECharacterStat::IncomingHealEfficiency},
      {DamageUp, ECharacterStat::OutgoingDamageMultiplier},
      {DamageDown, ECharacterStat::OutgoingDamageMultiplier},
      {DamageResistanceUp, ECharacterStat::IncomingDamageMultiplier},
      {DamageResistanceDown, ECharacterStat::IncomingDamageMultiplier}};
  int32_t changes = 0;
  for (EStatusEffectType type : Engine::EnumValues<EStatusEffectType>()) {
    SCOPED_TRACE(Engine::EnumName(type));
    StatusBattle battle;
    for (ECharacterStat each : Engine::EnumValues<ECharacterStat>()) {  // so that it can change in both directions
      FloatRangeStat* stat = each == ECharacterStat::None ? nullptr : battle.Defender.GetRangeStat(each);
      // Larger stats such as an attack of 100 keep their value.
      if (stat && stat->CurrentValue() <= _one) *stat = FloatRangeStat(CustomFloat(5, -1), {}, _one);
    }
    // These types are not meant to be applied through the effect, which rejects them with an
    // exception.
    if (type == None || type == HasRevived || type == Sturdy || type == RetroFrozen || type == RetroHidden) {
      EXPECT_THROW(battle.Apply(battle.Defender, {type}), Engine::OutOfRangeError);
      continue;
    }
    // An idle swap yields no outcomes, so the stories expected below would not fit.
    if (type == IdleSwap) continue;
    std::vector<CustomFloat> before = GetStats(battle.Defender);
    // Outweighs the debuff resistance the defender may have got from the loop above. Otherwise
    // some debuffs could be resisted by chance.
    battle.Attacker.Stats.DebuffAccuracy.AddFlatBonus(_one);
    std::string story = battle.Apply(battle.Defender, {type});
    std::string name = Engine::EnumName(type);
    bool isChange = name.ends_with("Up") || name.ends_with("Down");
    // Only the end is compared, because a debuff that needed the accuracy has a further outcome in
    // front.
    EXPECT_TRUE(story.ends_with(isChange ? "StatusEffectAdd ChangeStatByStatusEffect" : "ReceiveTag StatusEffectAdd"));
    if (isChange) {
      ++changes;
      const auto& change = battle.Find<ChangeStatByStatusEffectOutcome>();
      // More damage resistance means a lower incoming multiplier, so the direction is flipped for
      // that stat. For DamageResistanceUp this is true != true, and the value has to fall.
      bool isUp = name.ends_with("Up") != (change.Stat == ECharacterStat::IncomingDamageMultiplier);
      EXPECT_EQ(change.CurrentValue > change.InitialValue, isUp);
      EXPECT_EQ(battle.Defender.GetStatValue(change.Stat), change.CurrentValue);
      EXPECT_TRUE(otherNames.contains(type) ? otherNames[type] == change.Stat
                                            : name.starts_with(Engine::EnumName(change.Stat)));
    }
    story = battle.Do<RemoveStatusEffect>(battle.Defender, [&](auto& remove) {
      remove.RemovableEffects = {type};
      remove.RemoveCount = 5;
    });
    EXPECT_EQ(story, isChange ? "StatusEffectEnded ChangeStatByStatusEffect RemoveTag RemoveStatus"
                              : "StatusEffectEnded RemoveTag RemoveStatus");
    EXPECT_EQ(GetStats(battle.Defender), before);
    // The attacker never had a status, so its tags show what a fighter without one looks like.
    EXPECT_EQ(battle.Defender.Tags.ToString(), battle.Attacker.Tags.ToString());
  }
  // Makes sure that the check by name suffix really found the stat changes and did not quietly
  // skip some.
  EXPECT_EQ(changes, 30);
}

TEST(StatusBehavioursTest, HealOverTimeCountsWholeEfficienciesOnly) {
  struct Case {
    CustomFloat Power, Efficiency;
    int32_t Heal;
  };
  // The power 0.05 of 1000 health is 50. An efficiency of 1.5 counts as 1 and gives 50, 2 gives
  // 100, and 0.5 counts as nothing. Exactly 0 still heals 50. A negative power heals 0 and does no
  // harm.
  for (const Case& each : {Case{{5, -2}, {15, -1}, 50}, Case{{5, -2}, {5, -1}, 0}, Case{{5, -2}, {0, 0}, 50},
                           Case{{5, -2}, {2, 0}, 100}, Case{{-5, -2}, {1, 0}, 0}}) {
    StatusBattle battle;
    battle.Data->SetGlobal(EGlobalVadovVariable::StatusEffectHealOverTimePower, each.Power);
    // The upper limit of 9 leaves room for an efficiency of 2.
    battle.Defender.Stats.IncomingHealEfficiency = FloatRangeStat(each.Efficiency, {}, CustomFloat(9));
    // Leaves 500 health missing, so even the largest heal of 100 is not cut off at the maximum.
    battle.Defender.Damage(500);
    battle.Apply(battle.Defender, {HealOverTime});
    battle.Defender.ActiveEffects.HandleEvent(battle.Context, EActiveEffectEvent::TurnStart);
    EXPECT_EQ(battle.TakeStory(), "HealOverTime");
    EXPECT_EQ(battle.Find<HealOverTimeOutcome>().HealAmount, each.Heal);
    EXPECT_EQ(battle.Defender.Stats.Health.CurrentValue(), 500 + each.Heal);
  }
}

TEST(StatusBehavioursTest, DamageOverTimeIsApplied) {
  struct Case {
    CustomFloat Power, Resistance;
    const char* Story;
    int32_t Damage;
  };
  // The power 0.05 costs 50 health. A tiny power of 0.0001 would be 0.1 and still costs 1. A
  // resistance of 0.4 leaves 30 of the 50, and 0.9 leaves 5 and is also reported. Full immunity is
  // reported too, and the tick then appears with 0 damage.
  for (const Case& each :
       {Case{{5, -2}, {}, "DamageOverTime", 50}, Case{{1, -4}, {}, "DamageOverTime", 1},
        Case{{5, -2}, {4, -1}, "DamageOverTime", 30}, Case{{5, -2}, {9, -1}, "ResistVadovEffect DamageOverTime", 5},
        Case{{5, -2}, {1, 0}, "AbsoluteResistVadovEffect DamageOverTime", 0},
        Case{{1, 0}, {}, "DamageOverTime Knockout ReceiveTag", 1000}}) {
    StatusBattle battle;
    battle.Data->SetGlobal(EGlobalVadovVariable::StatusEffectDamageOverTimePower, each.Power);
    battle.Apply(battle.Defender, {DamageOverTime});
    // A resistance of one stands for immunity and goes to the absolute resistances; smaller ones
    // go to the ordinary ones.
    bool isImmune = each.Resistance == _one;
    (isImmune ? battle.Defender.AbsoluteResistances : battle.Defender.Resistances)[EVadovEffectResist::PercentDamage]
        .AddFlatBonus(each.Resistance);
    battle.Defender.ActiveEffects.HandleEvent(battle.Context, EActiveEffectEvent::TurnStart);
    EXPECT_EQ(battle.TakeStory(), each.Story);
    EXPECT_EQ(battle.Find<DamageOverTimeOutcome>().Damage, each.Damage);
    EXPECT_EQ(battle.Defender.Stats.Health.CurrentValue(), 1000 - each.Damage);
    EXPECT_EQ(battle.Defender.Tags.HasTag(TagManager::KnockedOutTag), each.Damage == 1000);
  }
}

TEST(StatusBehavioursTest, ASturdyFighterSurvivesOneDeadlyTick) {
  StatusBattle battle;
  battle.Data->SetGlobal(EGlobalVadovVariable::StatusEffectDamageOverTimePower, _one);
  battle.Apply(battle.Defender, {DamageOverTime});
  // The tag is added by hand since Sturdy cannot be applied as a status.
  battle.Defender.Tags.AddOrIncreaseTag(TagManager::StatusEffect::STURDY);
  battle.Defender.ActiveEffects.HandleEvent(battle.Context, EActiveEffectEvent::TurnStart);
  // The deadly tick uses up the tag and leaves 1 health. It is not reported as damage over time.
  EXPECT_EQ(battle.TakeStory(), "RemoveTag Sturdy");
  EXPECT_EQ(battle.Defender.Stats.Health.CurrentValue(), 1);
  // The tag is gone now, so the same tick knocks the fighter out.
  battle.Defender.ActiveEffects.HandleEvent(battle.Context, EActiveEffectEvent::TurnStart);
  EXPECT_EQ(battle.TakeStory(), "DamageOverTime Knockout ReceiveTag");

  battle.Attacker.Tags.AddOrIncreaseTag(TagManager::StatusEffect::DamageImmunity);
  battle.Apply(battle.Attacker, {DamageOverTime});
  battle.Attacker.ActiveEffects.HandleEvent(battle.Context, EActiveEffectEvent::TurnStart);
  // Immunity replaces the damage outcome entirely, so even a deadly power does nothing here.
  EXPECT_EQ(battle.TakeStory(), "Immunity");
}

TEST(StatusBehavioursTest, ThreeChillyStacksFreeze) {
  StatusBattle battle;
  VadovCharacter& defender = battle.Defender;
  battle.Apply(defender, {Chilly}, 9);
  battle.Apply(defender, {Chilly}, 9);
  // The freeze happens while the third Chilly is still being added. All three stacks end, Frozen
  // is added, and only then does the third Chilly report its own addition, so the last outcome
  // names a status that is already gone.
  EXPECT_EQ(battle.Apply(defender, {Chilly}, 9),
            "ReceiveTag StatusEffectEnded ExpireTag StatusEffectEnded ExpireTag StatusEffectEnded ExpireTag "
            "ReceiveTag StatusEffectAdd StatusEffectAdd");
  EXPECT_EQ(battle.Last.back()->As<StatusEffectAddOutcome>()->StatusEffectType, Chilly);
  EXPECT_TRUE(defender.IsFrozen());
  ASSERT_EQ(defender.ActiveEffects.Count(), 1);
  // Frozen has its own duration of one tick and does not take over the nine of Chilly.
  EXPECT_EQ(defender.ActiveEffects[0].RemainingTicks, 1);
  // Frozen comes from the stacks and not from a skill.
  EXPECT_EQ(defender.ActiveEffects[0].OriginatingSkill, nullptr);
  // BreakFreeze is a tick like any other, so it uses up the only one that Frozen has.
  defender.ActiveEffects.HandleTick(battle.Context, EDurationTickEvent::BreakFreeze);
  EXPECT_EQ(battle.TakeStory(), "StatusEffectEnded ExpireTag");
  EXPECT_FALSE(defender.IsDisabled());

  battle.Apply(defender, {Chilly}, 9);
  battle.Apply(defender, {Frozen}, 1);
  // Frozen clears Chilly even when it is applied directly and there was just one stack.
  EXPECT_FALSE(defender.Tags.HasTag(TagManager::StatusEffect::Chilly));
}
