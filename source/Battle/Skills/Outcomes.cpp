/*
 * Holds the outcome constructors that look into a fighter or an active effect. They copy the
 * values of that moment, so a record keeps them when the fighter changes later; for this reason
 * the order of changing a fighter and creating its record matters.
 */
#include "source/Battle/Skills/Outcomes.h"

#include "source/Battle/Model/VadovCharacter.h"

namespace Quib::Battle {

HealthBefore::HealthBefore(const VadovCharacter& character)
    : Value(character.Stats.Health.CurrentValue()), Percent(character.Stats.Health.CurrentPercent()) {}

IHealthChangeOutcome::IHealthChangeOutcome(EOutcomeKind kind, const HealthBefore& before, const BaseEffect& effect,
                                           VadovCharacter& perpetrator, VadovCharacter& target)
    : BaseEffectOutcome(kind, &effect, perpetrator, target),
      PreviousHealth(before.Value),
      CurrentHealth(target.Stats.Health.CurrentValue()),
      PreviousHealthPercent(before.Percent),
      CurrentHealthPercent(target.Stats.Health.CurrentPercent()) {}

// The base is built first, so both percentages are ready for DeltaPercent. A loss is positive:
// from 80 to 50 percent gives 30. Delta, IsCriticalHit and VariantAttackPower are left to the
// creator.
DamageOutcome::DamageOutcome(const HealthBefore& before, const DamageEffect& effect, VadovCharacter& perpetrator,
                             VadovCharacter& target)
    : HealthChangeOf(before, effect, perpetrator, target),
      DeltaPercent(PreviousHealthPercent - CurrentHealthPercent),
      Invisible(effect.Invisible),
      IsPercentDamage(effect.Kind == EEffectKind::DamagePercentEffect),
      AttackerBaseAttack(perpetrator.Stats.Attack.BaseValue()),
      AttackerCurrentAttack(perpetrator.Stats.Attack.CurrentValue()),
      DefenderCurrentDefense(target.Stats.Defense.CurrentValue()),
      SkillPower(effect.Power) {}

// Reads the health after the revival, so revive the target first.
ReviveOutcome::ReviveOutcome(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target)
    : OutcomeOf(effect, perpetrator, target),
      CurrentHealth(target.Stats.Health.CurrentValue()),
      MaxHealth(target.Stats.Health.BaseValue()) {}

ChangeTurnMeterOutcome::ChangeTurnMeterOutcome(const BaseEffect& effect, VadovCharacter& perpetrator,
                                               VadovCharacter& target, EOutcomeKind kind)
    : BaseEffectOutcome(kind, &effect, perpetrator, target) {
  // One counter per thread, shared by the three turn meter kinds and not reset between battles.
  // Compare orders within one thread only; their absolute values mean nothing.
  static thread_local uint32_t order = 0;
  Order = order++;
}

// Keeps the tick event of the active effect, but the ticks it has left instead of its full length.
ScrambleEffectOutcome::ScrambleEffectOutcome(const ActiveStatusEffect& activeEffect, const ScrambleEffect& effect,
                                             VadovCharacter& perpetrator, VadovCharacter& target)
    : OutcomeOf(effect, perpetrator, target),
      ScrambledStatusEffect(activeEffect.Effect->StatusEffectType),
      Duration{activeEffect.Effect->Duration.TickEvent, Interval<int32_t>(activeEffect.RemainingTicks)} {}

}  // namespace Quib::Battle
