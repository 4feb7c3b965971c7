#include "source/Battle/Skills/Outcomes.h"

#include "source/Battle/Model/VadovCharacter.h"

namespace Quib::Battle {

IHealthChangeOutcome::IHealthChangeOutcome(EOutcomeKind kind, int32_t previousHealth, CustomFloat previousHealthPercent,
                                           const BaseEffect& effect, VadovCharacter& perpetrator,
                                           VadovCharacter& target)
    : BaseEffectOutcome(kind, &effect, perpetrator, target),
      PreviousHealth(previousHealth),
      CurrentHealth(target.Stats.Health.CurrentValue()),
      PreviousHealthPercent(previousHealthPercent),
      CurrentHealthPercent(target.Stats.Health.CurrentPercent()) {}

DamageOutcome::DamageOutcome(int32_t damageDealt, bool isCriticalHit, int32_t previousHealth,
                             CustomFloat previousHealthPercent, CustomFloat variantAttackPower,
                             const DamageEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
    : IHealthChangeOutcome(EOutcomeKind::DamageOutcome, previousHealth, previousHealthPercent, effect, perpetrator,
                           target),
      Delta(damageDealt),
      DeltaPercent(PreviousHealthPercent - CurrentHealthPercent),
      IsCriticalHit(isCriticalHit),
      Invisible(effect.Invisible),
      IsPercentDamage(effect.Kind == EEffectKind::DamagePercentEffect),
      AttackerBaseAttack(perpetrator.Stats.Attack.BaseValue()),
      AttackerCurrentAttack(perpetrator.Stats.Attack.CurrentValue()),
      DefenderCurrentDefense(target.Stats.Defense.CurrentValue()),
      SkillPower(effect.Power),
      VariantAttackPower(variantAttackPower) {}

// The sign follows the way that the stat went.
static StatChange GetStatChange(const ChangeStatEffect& effect, CustomFloat baseValue, CustomFloat initialValue,
                                CustomFloat currentValue) {
  CustomFloat amount = currentValue > initialValue ? effect.Amount : -effect.Amount;
  return {effect.Stat, effect.Method, amount, baseValue, initialValue, currentValue};
}

ChangeStatOutcome::ChangeStatOutcome(const ChangeStatEffect& effect, VadovCharacter& perpetrator,
                                     VadovCharacter& target, CustomFloat baseValue, CustomFloat initialValue,
                                     CustomFloat currentValue)
    : OutcomeOf(effect, perpetrator, target),
      StatChange(GetStatChange(effect, baseValue, initialValue, currentValue)) {}

ChangeHealthStatOutcome::ChangeHealthStatOutcome(int32_t previousHealth, CustomFloat previousHealthPercent,
                                                 const ChangeStatEffect& effect, VadovCharacter& perpetrator,
                                                 VadovCharacter& target, int32_t baseValue, int32_t initialValue,
                                                 int32_t currentValue)
    : IHealthChangeOutcome(EOutcomeKind::ChangeHealthStatOutcome, previousHealth, previousHealthPercent, effect,
                           perpetrator, target),
      StatChange(GetStatChange(effect, CustomFloat(baseValue), CustomFloat(initialValue), CustomFloat(currentValue))) {}

ChangeTurnMeterOutcome::ChangeTurnMeterOutcome(const BaseEffect& effect, VadovCharacter& perpetrator,
                                               VadovCharacter& target, CustomFloat from, CustomFloat to,
                                               EOutcomeKind kind)
    : BaseEffectOutcome(kind, &effect, perpetrator, target), From(from), To(to) {
  static thread_local uint32_t order = 0;
  Order = order++;
}

ScrambleEffectOutcome::ScrambleEffectOutcome(const ActiveStatusEffect& activeEffect, const ScrambleEffect& effect,
                                             VadovCharacter& perpetrator, VadovCharacter& target)
    : OutcomeOf(effect, perpetrator, target),
      ScrambledStatusEffect(activeEffect.Effect->StatusEffectType),
      Duration{activeEffect.Effect->Duration.TickEvent, Interval<int32_t>(activeEffect.RemainingTicks)} {}

}  // namespace Quib::Battle
