/*
 * Covers effects that act on statuses a fighter already has, by converting, removing, stealing,
 * scrambling or extending them. Small helpers configure one effect each and return its outcome
 * story, with the attacker as the source. The exact tests fix the order of outcomes, the
 * resistances that apply and the random numbers used. The last test mixes the operations at random
 * and then checks that tags and stats still agree with the active effects.
 */
#include "engine/core/SubtractiveRandom.h"
#include "source/Battle/Skills/StatusEffectSets.h"
#include "tests/source/Battle/Statuses/StatusBattle.h"

using namespace Quib::Battle;
using namespace Quib::Battle::Support;
using enum EStatusEffectType;
using Status = TagManager::StatusEffect;

static std::string Convert(StatusBattle& battle, VadovCharacter& target, std::vector<EStatusEffectType> types,
                           int32_t count) {
  return battle.Do<ConvertStatusEffect>(target, [&](auto& effect) {
    effect.ConvertibleEffects = types;
    effect.ConvertCount = count;
  });
}
static std::string Remove(StatusBattle& battle, VadovCharacter& target, std::vector<EStatusEffectType> types,
                          int32_t count) {
  return battle.Do<RemoveStatusEffect>(target, [&](auto& effect) {
    effect.RemovableEffects = types;
    effect.RemoveCount = count;
  });
}
static std::string Steal(StatusBattle& battle, VadovCharacter& target, std::vector<EStatusEffectType> types,
                         int32_t count) {
  return battle.Do<StealStatusEffect>(target, [&](auto& effect) {
    effect.StealableEffects = types;
    effect.StealCount = count;
  });
}

TEST(MoveStatusTest, AConvertedStatusKeepsItsRemainingTicks) {
  StatusBattle battle;
  // With nothing to convert there is still an outcome, and it is flagged as resisted.
  EXPECT_EQ(Convert(battle, battle.Defender, {AttackUp}, 0), "ConvertStatus");
  EXPECT_TRUE(battle.Find<ConvertStatusOutcome>().HasResistedEffect);
  battle.Apply(battle.Defender, {AttackUp, Stun});
  // A count of zero converts nothing and, unlike the call above, reports nothing although a
  // fitting status is there.
  EXPECT_EQ(Convert(battle, battle.Defender, {AttackUp}, 0), "");
  // A count above the number of fitting statuses is fine. Only AttackUp is exchanged here; Stun
  // stays, as the single StatusEffectEnded shows.
  EXPECT_EQ(Convert(battle, battle.Defender, {AttackUp, Stun}, 5),
            "StatusEffectEnded ChangeStatByStatusEffect StatusEffectAdd ChangeStatByStatusEffect ConvertTag "
            "ConvertStatus");
  EXPECT_EQ(battle.Find<StatusEffectAddOutcome>().SourceEvent, EActiveEffectEvent::Convert);
  // The attack of 100 was 130 under AttackUp. It is now 70 and not a share of 130, because the old
  // change is undone before the new one is made.
  EXPECT_EQ(battle.Defender.Stats.Attack.CurrentValue(), CustomFloat(70));
  EXPECT_EQ(battle.Defender.ActiveEffects[1].RemainingTicks, 2);
  EXPECT_TRUE(battle.Defender.Tags.HasTag(Status::AttackDown));
  EXPECT_FALSE(battle.Defender.Tags.HasTag(Status::AttackUp));

  // The resistance that counts is the one against the status that would result. It is checked
  // before the old status ends, so AttackDown survives the refusal.
  battle.Defender.AbsoluteResistances[AttackUp].AddFlatBonus(CustomFloat::One);
  EXPECT_EQ(Convert(battle, battle.Defender, {AttackDown}, 1), "DebuffAbsoluteResistStatusEffect");
  EXPECT_TRUE(battle.Defender.Tags.HasTag(Status::AttackDown));
}

TEST(MoveStatusTest, AResistedStatusUsesUpItsSelection) {
  StatusBattle battle({.Id = "a"}, {.Id = "d"}, 12345);
  battle.Apply(battle.Defender, {Stun, Taunt});
  // Each application takes four random numbers, one for the amount and three for the status.
  int32_t applied = 2 * 4;
  battle.Defender.Resistances[EVadovEffectResist::RemoveNegativeStatusEffect].AddFlatBonus(CustomFloat::One);
  battle.Defender.AbsoluteResistances[EVadovEffectResist::StealStatusEffect].AddFlatBonus(CustomFloat::One);
  // Three removals are allowed, but the resisted Stun is reported once and not tried again.
  EXPECT_EQ(Remove(battle, battle.Defender, {Stun}, 3), "ResistVadovEffect");
  // Both types fit, yet the one refused status uses up the only pick, so there is a single
  // outcome.
  EXPECT_EQ(Steal(battle, battle.Defender, {Stun, Taunt}, 1), "AbsoluteResistVadovEffect");
  EXPECT_EQ(Remove(battle, battle.Defender, {Taunt}, 3), "StatusEffectEnded RemoveTag RemoveStatus");
  // The absolute resistance costs one draw, while the resisted and the successful removal cost
  // three each. With the eight from before that makes 15.
  EXPECT_EQ(battle.CountSteps(), applied + 3 + 1 + 3);
}

TEST(MoveStatusTest, OneOfTwoStacksIsStolen) {
  StatusBattle battle;
  battle.Apply(battle.Defender, {AttackUp}, 2, Interval<int32_t>(2));
  // The victim loses the stack, with its stat change and tag, before the thief receives it. The
  // other stack is untouched.
  EXPECT_EQ(Steal(battle, battle.Defender, {AttackUp}, 1),
            "StatusEffectEnded ChangeStatByStatusEffect RemoveTag StealGains StealLoses StealStatus StatusEffectAdd "
            "ChangeStatByStatusEffect ReceiveTag");
  EXPECT_EQ(battle.Defender.Tags.GetTagCount(Status::AttackUp), 1);
  EXPECT_EQ(battle.Attacker.Tags.GetTagCount(Status::AttackUp), 1);
  // One stolen stack adds 30 to the base of 100.
  EXPECT_EQ(battle.Attacker.Stats.Attack.CurrentValue(), CustomFloat(130));
  EXPECT_EQ(battle.Attacker.ActiveEffects[0].RemainingTicks, 3);  // it is the thief's turn

  // The thief's own immunity blocks the theft. The outcome therefore targets the attacker, and the
  // defender keeps the remaining stack.
  battle.Attacker.AbsoluteResistances[AttackUp].AddFlatBonus(CustomFloat::One);
  EXPECT_EQ(Steal(battle, battle.Defender, {AttackUp}, 1), "DebuffAbsoluteResistStatusEffect");
  EXPECT_EQ(battle.Last[0]->Target, &battle.Attacker);
  EXPECT_EQ(battle.Defender.Tags.GetTagCount(Status::AttackUp), 1);
}

static std::string Scramble(StatusBattle& battle, ETargetType targetType, Interval<int32_t> perTarget,
                            std::vector<EStatusEffectType> types = {Taunt, Stun}) {
  return battle.Do<ScrambleEffect>(battle.Defender, [&](auto& effect) {
    effect.AffectedStatusEffectTypes = types;
    effect.AffectedStatusEffectsPerTarget = perTarget;
    // The statuses below move even so, which means that zero does not switch the effect off.
    effect.Chance = CustomFloat::Zero;
    effect.Target = targetType;
  });
}

TEST(MoveStatusTest, ScrambleOnlyRedistributesAmongParticipants) {
  StatusBattle battle({.Id = "a"}, {.Id = "d"}, 12345);
  EXPECT_EQ(Scramble(battle, ETargetType::AllCharacters, Interval<int32_t>(1)), "");
  battle.Apply(battle.Defender, {Taunt, Stun, Silence});
  // The scramble that found nothing has still drawn six numbers. The three statuses took four
  // each, so 18 are used up at this point.
  int32_t before = 2 * 3 + 3 * 4;
  // The defender is the only participant, so the status taken away comes back to the same fighter
  // and the number of effects stays at three. Silence is not among the affected types.
  EXPECT_EQ(Scramble(battle, ETargetType::SelectedTarget, Interval<int32_t>(1)),
            "StatusEffectEnded StatusEffectAdd RemoveTag ReceiveTag ScrambleEffect");
  EXPECT_EQ(battle.Defender.ActiveEffects.Count(), 3);
  // Which of the two was moved depends on the seed, so only their sum is checked.
  EXPECT_EQ(battle.Defender.Tags.GetTagCount(Status::Stun) + battle.Defender.Tags.GetTagCount(Status::Taunt), 2);
  EXPECT_EQ(battle.CountSteps(), before + 2 + 1 + 1 + 2);

  battle.Attacker.Resistances[EVadovEffectResist::ScrambleStatusEffect].AddFlatBonus(CustomFloat::One);
  // Nine is more than there is to take. The attacker's refusal is reported first, and a fighter
  // who resists is not given statuses from others either.
  EXPECT_TRUE(Scramble(battle, ETargetType::AllCharacters, Interval<int32_t>(9)).starts_with("ResistVadovEffect Sta"));
  EXPECT_EQ(battle.Attacker.ActiveEffects.Count(), 0);
  battle.Defender.AbsoluteResistances[Taunt].AddFlatBonus(CustomFloat::One);
  battle.Defender.AbsoluteResistances[Stun].AddFlatBonus(CustomFloat::One);
  // Both statuses are refused one by one. Neither ends first, so nothing is lost when no
  // participant can take it.
  EXPECT_EQ(Scramble(battle, ETargetType::SelectedTarget, Interval<int32_t>(9)),
            "DebuffAbsoluteResistStatusEffect DebuffAbsoluteResistStatusEffect");
}

TEST(MoveStatusTest, RepeatingAnIdleSwapExtendsIt) {
  StatusBattle battle;
  auto swap = [&](const char* animation) {
    return battle.Do<IdleSwapEffect>(battle.Defender, [&](auto& effect) {
      effect.IdleAnimationName = animation;
      effect.Duration = {EDurationTickEvent::TurnEnd, Interval<int32_t>(2)};
    });
  };
  // Idle swaps add no outcomes. They are seen through the flow events of the context, read further
  // below.
  EXPECT_EQ(swap("dance") + swap("dance") + swap("sleep"), "");
  ASSERT_EQ(battle.Defender.ActiveEffects.Count(), 2);
  // The second dance adds its two ticks to the first one's, giving 4, instead of becoming a new
  // effect. The sleep has another animation and stays separate.
  EXPECT_EQ(battle.Defender.ActiveEffects[0].RemainingTicks, 4);
  // Two turns use up the two ticks of the sleep, while the dance has two left. Hence only the
  // sleep is removed in the events below.
  for (int turn = 0; turn < 2; ++turn) {
    battle.Defender.ActiveEffects.HandleEvent(battle.Context, EActiveEffectEvent::TurnEnd);
    battle.Defender.ActiveEffects.HandleTick(battle.Context, EDurationTickEvent::TurnEnd);
  }
  std::string events;
  for (const BaseVadovFlowEvent* flowEvent : battle.Context.Events) {
    // The result is used without a check, which relies on idle swaps being the only source of
    // events in this battle.
    const auto* idleSwap = flowEvent->As<IdleSwapVadovFlowEvent>();
    events += idleSwap->IdleAnimationName + " " + Engine::EnumName(idleSwap->EffectEvent) + ", ";
  }
  EXPECT_EQ(events, "dance Apply, dance Update, sleep Apply, sleep Remove, ");
}

// Chilly and frozen are left out: they may end while they are handed on.
TEST(MoveStatusTest, MovedStatusesKeepTagsAndStatsConsistent) {
  std::vector<EStatusEffectType> types;
  for (EStatusEffectSet set : {EStatusEffectSet::ConvertibleStatusEffects, EStatusEffectSet::AllStatusEffects}) {
    for (EStatusEffectType type : GetStatusEffectTypes(set)) {
      // HasRevived cannot be applied, as Apply throws for it. A type found in both sets is listed
      // twice.
      if (type != HasRevived && type != Chilly && type != Frozen) types.push_back(type);
    }
  }
  for (int32_t seed = 1; seed <= 50; ++seed) {
    SCOPED_TRACE(seed);
    StatusBattle battle({.Id = "a"}, {.Id = "d"}, seed);
    // The choices have their own generator, so they do not disturb the battle's random numbers. A
    // failing seed can be replayed exactly.
    Engine::SubtractiveRandom choose(seed);
    for (int32_t step = 0; step < 100; ++step) {
      VadovCharacter& target = *battle.Model->AllCharacters[size_t(choose.Next(2))];
      // Values 5 and 6 both reach the default, so applying is twice as likely as any other step
      // and there is usually something to move.
      switch (choose.Next(7)) {
        case 0:
          Convert(battle, target, types, 2);
          break;
        case 1:
          Remove(battle, target, types, 2);
          break;
        case 2:
          Steal(battle, target, types, 2);
          break;
        case 3:
          Scramble(battle, ETargetType::AllCharacters, Interval<int32_t>(0, 3), types);
          break;
        case 4:
          target.ActiveEffects.HandleTick(battle.Context, EDurationTickEvent::TurnEnd);
          break;
        default:
          battle.Apply(target, types, 3, Interval<int32_t>(1, 3), true);
      }
    }
    for (VadovCharacter* character : battle.Model->AllCharacters) {
      VadovCharacterTags expected;
      // The tags are rebuilt from the effects that are still active. A tag lost or left over
      // during a move shows up as a different count.
      for (const ActiveEffect* effect : character->ActiveEffects)
        expected.AddOrIncreaseTag(effect->Effect->AppliedTags);
      for (EStatusEffectType type : types) {
        Tag tag = Status::GetTags(type)[0];
        EXPECT_EQ(character->Tags.GetTagCount(tag), expected.GetTagCount(tag)) << tag.Text();
      }
      // Ending an effect shortens the collection, so the first one is taken again and again
      // instead of iterating.
      while (character->ActiveEffects.Count() > 0) {
        character->ActiveEffects.End(battle.Context, character->ActiveEffects[0]);
      }
      for (ECharacterStat stat : {ECharacterStat::Attack, ECharacterStat::Piercing, ECharacterStat::DodgeChance}) {
        // With no effect left, a stat change that was made but never undone, or undone twice,
        // would keep the value away from its base.
        EXPECT_EQ(character->GetStatValue(stat), character->GetRangeStat(stat)->BaseValue());
      }
    }
  }
}
