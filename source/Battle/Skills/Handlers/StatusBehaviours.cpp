#include "source/Battle/Skills/Handlers/StatusBehaviours.h"

#include <algorithm>

#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/Handlers/ApplyStatus.h"
#include "source/Battle/Skills/Handlers/Damage.h"

namespace Quib::Battle {

void StatusBehaviours::CheckBehaviour(EStatusEffectType statusEffectType) {
  switch (statusEffectType) {
    case EStatusEffectType::None:
    case EStatusEffectType::HasRevived:
    case EStatusEffectType::Sturdy:
    case EStatusEffectType::RetroFrozen:
    case EStatusEffectType::RetroHidden:
      break;
    default:
      if (!TableOf(statusEffectType).Name(int64_t(statusEffectType)).empty()) return;
  }
  throw Engine::OutOfRangeError("The status effect " + Engine::EnumName(statusEffectType) + " has no behaviour.",
                                "statusEffectType");
}

// The two statuses that move a stat, and the variables that say how far: a penalty is negative in the data.
struct StatChanger {
  ECharacterStat Stat;
  EStatusEffectType Up, Down;
  EGlobalVadovVariable Bonus, Penalty;
};
#define CHANGER(stat, status)                                                            \
  {ECharacterStat::stat, EStatusEffectType::status##Up, EStatusEffectType::status##Down, \
   EGlobalVadovVariable::StatusEffect##status##UpBonus, EGlobalVadovVariable::StatusEffect##status##DownPenalty}
static constexpr StatChanger _statChangers[] = {
    CHANGER(Attack, Attack),
    CHANGER(Defense, Defense),
    CHANGER(Speed, Speed),
    CHANGER(CounterChance, CounterChance),
    CHANGER(CriticalChance, CriticalChance),
    CHANGER(DodgeChance, DodgeChance),
    CHANGER(Piercing, Piercing),
    CHANGER(CriticalDamage, CriticalDamage),
    CHANGER(CriticalDefense, CriticalDefense),
    CHANGER(DebuffResistance, DebuffResistance),
    CHANGER(DebuffAccuracy, DebuffAccuracy),
    CHANGER(OutgoingHealEfficiency, Healing),
    CHANGER(IncomingHealEfficiency, Recovery),
    CHANGER(OutgoingDamageMultiplier, Damage),
    CHANGER(IncomingDamageMultiplier, DamageResistance),
};
#undef CHANGER

static EChangeStatMethod GetChangeStatMethod(ECharacterStat stat) {
  bool isShare = stat == ECharacterStat::Attack || stat == ECharacterStat::Defense || stat == ECharacterStat::Speed;
  return isShare ? EChangeStatMethod::TotalMultiplier : EChangeStatMethod::Flat;
}

static void ChangeStat(VadovContext& context, const ActiveStatusEffect& activeEffect, bool isRemoving) {
  const StatusEffectUnit& unit = *activeEffect.Effect;
  const EStatusEffectType type = unit.StatusEffectType;
  const auto* changer = std::ranges::find_if(
      _statChangers, [type](const StatChanger& one) { return one.Up == type || one.Down == type; });
  if (changer == std::end(_statChangers)) return;
  FloatRangeStat& stat = *activeEffect.Target->GetRangeStat(changer->Stat);
  EChangeStatMethod method = GetChangeStatMethod(changer->Stat);
  CustomFloat amount = context.VadovModel.GlobalDataProvider()[type == changer->Up ? changer->Bonus : changer->Penalty];
  if (isRemoving) amount = -amount;
  StatChange change{.Stat = changer->Stat,
                    .Method = method,
                    .Amount = amount,
                    .BaseValue = stat.BaseValue(),
                    .InitialValue = stat.CurrentValue()};
  stat.AddBonus(method, amount);
  change.CurrentValue = stat.CurrentValue();
  context.AddOutcome<ChangeStatByStatusEffectOutcome>(change, unit, *activeEffect.Perpetrator, *activeEffect.Target);
}

// Turns enough Chilly statuses into one Frozen. A stolen or scrambled Chilly counts only when the next one is added.
static void FreezeWhenChilly(VadovContext& context, const ActiveStatusEffect& chilly) {
  VadovModel& model = context.VadovModel;
  const IGlobalVadovDataProvider& data = model.GlobalDataProvider();
  int32_t stacks = chilly.Target->Tags.GetTagCount(TagManager::StatusEffect::Chilly);
  if (stacks < data[EGlobalVadovVariable::ChillyStacksToApplyFrozen].ToInt()) return;
  chilly.Target->ActiveEffects.HandleTick(context, EDurationTickEvent::ChillyStacks);

  Interval<int32_t> ticks(data[EGlobalVadovVariable::FrozenFromChillyDuration].ToInt());
  auto& freeze = model.Arena.Make<ApplyStatusEffect>();
  freeze.Duration = {EDurationTickEvent::TurnEnd, ticks};
  freeze.Target = ETargetType::None;
  freeze.FeedbackStep = chilly.Effect->FeedbackStep;
  freeze.IgnoreDebuffStats = true;
  VadovTriggerContext freezeContext(nullptr, nullptr, model);
  ApplyStatus(freezeContext, EStatusEffectType::Frozen, freeze, *chilly.Perpetrator, *chilly.Target);
  const OutcomeList& outcomes = freezeContext.NewOutcomes;  // its events are dropped
  context.NewOutcomes.Append(outcomes);
}

static void Begin(VadovContext& context, const ActiveStatusEffect& activeEffect, EActiveEffectEvent sourceEvent) {
  const StatusEffectUnit& unit = *activeEffect.Effect;
  if (unit.StatusEffectType == EStatusEffectType::Chilly) FreezeWhenChilly(context, activeEffect);
  if (unit.StatusEffectType == EStatusEffectType::Frozen) {
    activeEffect.Target->ActiveEffects.HandleTick(context, EDurationTickEvent::ChillyStacks);
  }
  auto& added = context.AddOutcome<StatusEffectAddOutcome>(unit, *activeEffect.Perpetrator, *activeEffect.Target);
  added.Duration = activeEffect.RemainingTicks;
  added.SourceEvent = sourceEvent;
  ChangeStat(context, activeEffect, false);
}

static void End(VadovContext& context, const ActiveStatusEffect& activeEffect) {
  context.AddOutcome<StatusEffectEndedOutcome>(*activeEffect.Effect, *activeEffect.Perpetrator, *activeEffect.Target);
  ChangeStat(context, activeEffect, true);
}

static CustomFloat GetPower(const VadovContext& context, EGlobalVadovVariable variable) {
  return BattleMath::Max(CustomFloat::Zero, context.VadovModel.GlobalDataProvider()[variable]);
}

// Counts only the whole part of the target's efficiency, and ignores an efficiency of exactly 0.
static void HealOverTime(VadovContext& context, const ActiveStatusEffect& activeEffect) {
  VadovCharacter& target = *activeEffect.Target;
  const HealthStat& health = target.Stats.Health;
  CustomFloat power = GetPower(context, EGlobalVadovVariable::StatusEffectHealOverTimePower);
  int64_t heal = (CustomFloat(health.BaseValue()) * power).ToInt();
  CustomFloat efficiency = target.Stats.IncomingHealEfficiency.CurrentValue();
  if (efficiency != CustomFloat::Zero) heal *= efficiency.ToInt();
  auto amount = int32_t(std::clamp<int64_t>(heal, INT32_MIN, INT32_MAX));

  const HealthBefore before(target);
  target.Heal(amount);
  auto& outcome =
      context.AddOutcome<HealOverTimeOutcome>(before, *activeEffect.Effect, *activeEffect.Perpetrator, target);
  outcome.HealPower = power;
  outcome.HealAmount = amount;
}

static void DamageOverTime(VadovContext& context, const ActiveStatusEffect& activeEffect) {
  const StatusEffectUnit& unit = *activeEffect.Effect;
  VadovCharacter &perpetrator = *activeEffect.Perpetrator, &target = *activeEffect.Target;
  if (VadovValidator::IsDamageImmune(perpetrator, target)) {
    context.AddOutcome<ImmunityOutcome>(unit, perpetrator, target);
    return;
  }
  const HealthStat& health = target.Stats.Health;
  CustomFloat power = GetPower(context, EGlobalVadovVariable::StatusEffectDamageOverTimePower);
  CustomFloat effectiveness = 1 - HandlePercentageDamageResistance(context, unit, target, perpetrator);
  CustomFloat damage = CustomFloat(health.BaseValue()) * power * effectiveness;
  int32_t amount = BattleMath::Max(CustomFloat::Zero, damage).ToInt(false, /*roundToOne=*/true);

  bool wasKnockedOut = target.IsKnockedOut();
  const HealthBefore before(target);
  if (!SurvivesAsSturdy(context, unit, perpetrator, target, amount)) {
    target.Damage(amount);
    context.AddOutcome<DamageOverTimeOutcome>(before, unit, perpetrator, target).Damage = amount;
  }
  if (!wasKnockedOut && target.IsKnockedOut()) AddKnockoutOutcomes(context, unit, perpetrator, target);
}

// An idle swap only makes the view play another animation.
static void AddIdleSwapEvent(VadovContext& context, ActiveStatusEffect& activeEffect, EActiveEffectEvent effectEvent) {
  const auto* idleSwap = activeEffect.As<ActiveIdleSwapStatusEffect>();
  bool isTurn = effectEvent == EActiveEffectEvent::TurnStart || effectEvent == EActiveEffectEvent::TurnEnd;
  if (!idleSwap || isTurn) return;
  context.AddEvent<IdleSwapVadovFlowEvent>(idleSwap->AnimationName, *idleSwap->Target, effectEvent);
}

void StatusBehaviours::HandleEvent(VadovContext& context, ActiveStatusEffect& activeEffect,
                                   EActiveEffectEvent effectEvent) {
  EStatusEffectType type = activeEffect.Effect->StatusEffectType;
  if (type == EStatusEffectType::IdleSwap) return AddIdleSwapEvent(context, activeEffect, effectEvent);
  switch (effectEvent) {
    case EActiveEffectEvent::Apply:
    case EActiveEffectEvent::Convert:
    case EActiveEffectEvent::Scramble:
      return Begin(context, activeEffect, effectEvent);
    case EActiveEffectEvent::Remove:
      return End(context, activeEffect);
    case EActiveEffectEvent::TurnStart:
      if (type == EStatusEffectType::HealOverTime) HealOverTime(context, activeEffect);
      if (type == EStatusEffectType::DamageOverTime) DamageOverTime(context, activeEffect);
      return;
    case EActiveEffectEvent::TurnEnd:
    case EActiveEffectEvent::Update:
      return;
  }
}

}  // namespace Quib::Battle
