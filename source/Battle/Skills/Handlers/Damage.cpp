#include "source/Battle/Skills/Handlers/Damage.h"

#include <algorithm>
#include <array>
#include <utility>

#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

// Servers replay battles and must get the same results. So don't change the order in which this file draws random
// numbers and adds outcomes, and don't reorder or combine operations on decimals: they would be rounded differently.

namespace Quib::Battle {

static constexpr std::array _koTags = {TagManager::KnockedOutTag};
static constexpr std::array _sturdyTags = {TagManager::StatusEffect::STURDY};

static DebuffResultType RollResistanceType(VadovContext& context, EVadovEffectResist resist, const BaseEffect& effect,
                                           VadovCharacter& perpetrator, VadovCharacter& target) {
  DebuffResultType result = context.VadovModel.Validator().HasResisted(perpetrator, target, resist);
  if (result == DebuffResultType::RESISTANCE) {
    context.AddOutcome<ResistVadovEffectOutcome>(effect, perpetrator, target).ResistedVadovEffect = resist;
  } else if (result == DebuffResultType::ABSOLUTE_RESISTANCE) {
    context.AddOutcome<AbsoluteResistVadovEffectOutcome>(effect, perpetrator, target).ResistedVadovEffect = resist;
  }
  return result;
}

bool RollResistance(VadovContext& context, EVadovEffectResist resist, const BaseEffect& effect,
                    VadovCharacter& perpetrator, VadovCharacter& target) {
  DebuffResultType result = RollResistanceType(context, resist, effect, perpetrator, target);
  return result == DebuffResultType::RESISTANCE || result == DebuffResultType::ABSOLUTE_RESISTANCE;
}

// While the attacker's passives run, the target of this hit is the selected target.
static void RunActivationPassives(VadovTriggerContext& context, VadovCharacter& perpetrator, VadovCharacter& target,
                                  EActivationMoment moment) {
  VadovCharacter* selectedTarget = std::exchange(context.VadovModel.SelectedTarget, &target);
  EffectHandler::TriggerPassives(context, perpetrator, moment);
  context.VadovModel.SelectedTarget = selectedTarget;
}

static bool HasPassiveAt(const VadovContext& context, const VadovCharacter& character, EActivationMoment moment) {
  return std::ranges::any_of(character.PassiveSkills(), [&](const VadovPassiveSkill* skill) {
    return skill->When()[moment].IsMet(context.CurrentKinds());
  });
}

static CustomFloat GetDefense(VadovContext& context, const DamageEffect& effect, VadovCharacter& perpetrator,
                              VadovCharacter& target) {
  CustomFloat ignored = perpetrator.Stats.IgnoreDefense.CurrentValue();
  CustomFloat piercing = VadovCharacterStats::GetLogarithmicScaleValue(perpetrator.Stats.Piercing.CurrentValue());
  CustomFloat defense = target.Stats.Defense.CurrentValue();
  CustomFloat left = (1 - (ignored + piercing)) * defense;  // below 0 where both together exceed 1
  return RollResistance(context, EVadovEffectResist::IgnoreDefense, effect, perpetrator, target) ? defense : left;
}

static CustomFloat CalculateDamage(CustomFloat attackPower, CustomFloat attackUnbuffed, CustomFloat defense,
                                   CustomFloat defenseMultiplier) {
  if (attackUnbuffed > defense) return attackPower * (1 - defense * (1 - defenseMultiplier) / attackUnbuffed);
  return attackPower * (attackUnbuffed / defense * defenseMultiplier);
}

static CustomFloat GetCriticalModifier(CustomFloat criticalMultiplier, const VadovCharacter& perpetrator,
                                       const VadovCharacter& target) {
  CustomFloat damage = VadovCharacterStats::GetLogarithmicScaleValue(perpetrator.Stats.CriticalDamage.CurrentValue());
  CustomFloat defense = VadovCharacterStats::GetLogarithmicScaleValue(target.Stats.CriticalDefense.CurrentValue());
  return criticalMultiplier * ((1 + damage) / (1 + defense));
}

void AddKnockoutOutcomes(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                         VadovCharacter& target) {
  target.SetHasDiedJustNow(true);
  target.Tags.AddOrIncreaseTag(_koTags);
  context.AddOutcome<KnockoutOutcome>(effect, perpetrator, target);
  context.AddOutcome<ReceiveTagOutcome>(_koTags, effect, perpetrator, target);
}

// Lifesteal counts the whole damage, whatever health the target had left.
static void StealLife(VadovContext& context, const DamageEffect& effect, VadovCharacter& perpetrator, int32_t damage) {
  int32_t heal = (perpetrator.Stats.LifestealPercent.CurrentValue() * damage).ToInt();
  if (heal < 1) return;
  const HealthBefore before(perpetrator);
  perpetrator.Heal(heal);
  context.AddOutcome<HealOutcome>(before, effect, perpetrator, perpetrator).HealAmount = heal;
}

static bool HasLifesteal(const VadovCharacter& perpetrator) {
  return perpetrator.Stats.LifestealPercent.CurrentValue() > CustomFloat::Zero;
}

struct RolledDamage {
  int32_t Amount = 0;
  bool IsCritical = false;
  CustomFloat VariantAttackPower;
};

// Draws random numbers for the resistance to ignored defense, the variance, the critical hit, and the resistance to it.
static RolledDamage RollDamage(VadovContext& context, const DamageEffect& effect, VadovCharacter& perpetrator,
                               VadovCharacter& target) {
  VadovModel& model = context.VadovModel;
  CustomFloat attackUnbuffed = perpetrator.Stats.Attack.BaseValue();
  CustomFloat attack = perpetrator.Stats.Attack.CurrentValue();
  CustomFloat defense = GetDefense(context, effect, perpetrator, target);
  CustomFloat power = attack * effect.Power;
  CustomFloat variantPower = power * (1 + model.Validator().GetRandomFloat(-effect.Variance, effect.Variance));
  CustomFloat damage = CalculateDamage(variantPower, attackUnbuffed, defense,
                                       model.GlobalDataProvider()[EGlobalVadovVariable::DefenseMultiplier]);
  damage = BattleMath::Max(CustomFloat::Zero, damage);
  bool isCritical = model.Validator().IsCritical(effect, perpetrator, target);
  // Rolls the resistance even if the hit isn't critical.
  isCritical &= !RollResistance(context, EVadovEffectResist::CriticalHit, effect, perpetrator, target);
  if (isCritical) {
    CustomFloat multiplier = model.GlobalDataProvider()[EGlobalVadovVariable::CriticalMultiplier];
    damage = damage * GetCriticalModifier(multiplier, perpetrator, target);
  }
  CustomFloat dealt = damage.ToInt() * perpetrator.Stats.OutgoingDamageMultiplier.CurrentValue() *
                      target.Stats.IncomingDamageMultiplier.CurrentValue();
  return {dealt.ToInt(false, /*roundToOne=*/true), isCritical, variantPower};
}

static void DealDamage(VadovContext& context, const DamageEffect& effect, VadovCharacter& perpetrator,
                       VadovCharacter& target) {
  const RolledDamage rolled = RollDamage(context, effect, perpetrator, target);
  bool wasKnockedOut = target.IsKnockedOut();
  const HealthBefore before(target);
  int32_t damageAmount = rolled.Amount;
  if (damageAmount >= before.Value && target.Tags.HasTag(TagManager::StatusEffect::STURDY)) {
    target.Tags.RemoveTag(TagManager::StatusEffect::STURDY);
    context.AddOutcome<RemoveTagOutcome>(_sturdyTags, effect, perpetrator, target);
    context.AddOutcome<SturdyOutcome>(effect, perpetrator, target);
    damageAmount = before.Value - 1;
  }
  target.Damage(damageAmount);
  auto& damageOutcome = context.AddOutcome<DamageOutcome>(before, effect, perpetrator, target);
  damageOutcome.Delta = damageAmount;
  damageOutcome.IsCriticalHit = rolled.IsCritical;
  damageOutcome.VariantAttackPower = rolled.VariantAttackPower;
  if (!wasKnockedOut && target.IsKnockedOut()) AddKnockoutOutcomes(context, effect, perpetrator, target);
  if (!HasLifesteal(perpetrator)) return;
  if (RollResistance(context, EVadovEffectResist::Lifesteal, effect, perpetrator, target)) return;
  StealLife(context, effect, perpetrator, rolled.Amount);
}

static void AddCounterOutcome(VadovContext& context, VadovCharacter& perpetrator, VadovCharacter& target) {
  bool isKnown = std::ranges::any_of(context.NewOutcomes, [&](const BaseEffectOutcome* outcome) {
    return outcome->As<CounterOutcome>() && outcome->Perpetrator == &target && outcome->Target == &perpetrator;
  });
  if (!isKnown) context.AddOutcome<CounterOutcome>(target, perpetrator);
}

static void Hit(VadovTriggerContext& context, const DamageEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  VadovValidator& validator = context.VadovModel.Validator();
  auto runPassives = [&](EActivationMoment moment) {
    if (!HasPassiveAt(context, perpetrator, moment)) return;
    validator.SavePreviousTargetList();
    RunActivationPassives(context, perpetrator, target, moment);
    validator.RestorePreviousTargetList();
  };
  runPassives(EActivationMoment::BeforeDamageActivation);
  if (VadovValidator::IsDamageImmune(perpetrator, target)) {
    context.AddOutcome<ImmunityOutcome>(effect, perpetrator, target);
  } else if (validator.WasDodged(perpetrator, target)) {
    context.AddOutcome<DodgeOutcome>(effect, perpetrator, target);
  } else {
    EffectHandler::DetectAOEDamage(context, effect, perpetrator, target);
    if (!effect.Invisible) runPassives(EActivationMoment::OnDamageActivation);
    DealDamage(context, effect, perpetrator, target);
    if (!effect.Invisible && validator.WasCountered(perpetrator, target))
      AddCounterOutcome(context, perpetrator, target);
  }
  perpetrator.ActiveEffects.HandleTick(context, EDurationTickEvent::Damage);
  target.ActiveEffects.HandleTick(context, EDurationTickEvent::BreakFreeze);
}
static const RegisterEffect<DamageEffect> _damage;

CustomFloat HandlePercentageDamageResistance(VadovContext& context, const BaseEffect& effect, VadovCharacter& target,
                                             VadovCharacter& perpetrator) {
  CustomFloat resistance = target.Resistances.Value(EVadovEffectResist::PercentDamage);
  DebuffResultType result = RollResistanceType(context, EVadovEffectResist::PercentDamage, effect, perpetrator, target);
  return result == DebuffResultType::ABSOLUTE_RESISTANCE ? CustomFloat::One : resistance;
}

bool SurvivesAsSturdy(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                      VadovCharacter& target, int32_t damage) {
  int32_t health = target.Stats.Health.CurrentValue();
  if (damage < health || !target.Tags.HasTag(TagManager::StatusEffect::STURDY)) return false;
  target.Tags.RemoveTag(TagManager::StatusEffect::STURDY);
  context.AddOutcome<RemoveTagOutcome>(_sturdyTags, effect, perpetrator, target);
  target.Stats.Health.ModifyCurrentHealth(1 - int64_t(health));
  context.AddOutcome<SturdyOutcome>(effect, perpetrator, target);
  return true;
}

static void DealPercentDamage(VadovContext& context, const DamagePercentEffect& effect, VadovCharacter& perpetrator,
                              VadovCharacter& target) {
  VadovValidator& validator = context.VadovModel.Validator();
  CustomFloat variantPercent = effect.Power * (1 + validator.GetRandomFloat(-effect.Variance, effect.Variance));
  CustomFloat effectiveness = 1 - HandlePercentageDamageResistance(context, effect, target, perpetrator);
  CustomFloat damage = target.Stats.Health.BaseValue() * variantPercent * effectiveness;
  int32_t amount = BattleMath::Max(CustomFloat::Zero, damage).ToInt(false, /*roundToOne=*/true);

  bool wasKnockedOut = target.IsKnockedOut();
  const HealthBefore before(target);
  if (!SurvivesAsSturdy(context, effect, perpetrator, target, amount)) {
    target.Damage(amount);
    auto& damageOutcome = context.AddOutcome<DamageOutcome>(before, effect, perpetrator, target);
    damageOutcome.Delta = amount;
    damageOutcome.VariantAttackPower = variantPercent;
  }
  if (!wasKnockedOut && target.IsKnockedOut()) AddKnockoutOutcomes(context, effect, perpetrator, target);
  if (HasLifesteal(perpetrator)) StealLife(context, effect, perpetrator, amount);
}

// Unlike other damage, a percentage damage ignores immunity, can't be countered, and doesn't thaw the target. Lifesteal
// can't be resisted, a sturdy target gets no DamageOutcome, and the attacker's passives change the previous targets.
static void Hit(VadovTriggerContext& context, const DamagePercentEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  RunActivationPassives(context, perpetrator, target, EActivationMoment::BeforeDamageActivation);
  if (context.VadovModel.Validator().WasDodged(perpetrator, target)) {
    context.AddOutcome<DodgeOutcome>(effect, perpetrator, target);
  } else {
    EffectHandler::DetectAOEDamage(context, effect, perpetrator, target);
    if (!effect.Invisible) {
      RunActivationPassives(context, perpetrator, target, EActivationMoment::OnDamageActivation);
    }
    DealPercentDamage(context, effect, perpetrator, target);
  }
  perpetrator.ActiveEffects.HandleTick(context, EDurationTickEvent::Damage);
}
static const RegisterEffect<DamagePercentEffect> _damagePercent;

}  // namespace Quib::Battle
