#include <algorithm>

#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/StatusEffectSets.h"

namespace Quib::Battle {

using Status = TagManager::StatusEffect;

// A fighter's chance, unless one tag makes it certain or another one rules it out. If both are there, the newer one
// counts.
static CustomFloat GetChance(const VadovCharacter& character, const FloatRangeStat& stat, Tag sure, Tag deny) {
  bool isSure = character.Tags.HasTag(sure), isDenied = character.Tags.HasTag(deny);
  if (isSure && isDenied) isSure = character.Tags.GetTagAge(sure) > character.Tags.GetTagAge(deny);
  if (isSure) return CustomFloat::One;
  return isDenied ? CustomFloat::Zero : stat.CurrentValue();
}

static bool Succeeds(CustomFloat chance, CustomFloat drawn) { return chance >= CustomFloat::One || drawn < chance; }

// Draws a random number, unless the target is frozen or the effect can't be critical.
bool VadovValidator::IsCritical(const DamageEffect& effect, const VadovCharacter& perpetrator,
                                const VadovCharacter& target) {
  if (target.IsFrozen()) return true;
  if (!effect.CanDealCriticalDamage) return false;
  CustomFloat chance =
      GetChance(perpetrator, perpetrator.Stats.CriticalChance, Status::SureCritical, Status::DenyCritical);
  return Succeeds(chance, GetRandomFloat());
}

bool VadovValidator::WasDodged(const VadovCharacter& perpetrator, const VadovCharacter& target) {
  if (target.IsDisabled()) return false;
  CustomFloat chance = GetChance(target, target.Stats.DodgeChance, Status::SureDodge, Status::DenyDodge);
  CustomFloat drawn = GetRandomFloat();
  return Succeeds((CustomFloat::One - perpetrator.Stats.IgnoreDodge.CurrentValue()) * chance, drawn);
}

bool VadovValidator::WasCountered(const VadovCharacter& perpetrator, const VadovCharacter& target) {
  if (target.IsKnockedOut() || target.IsStunned()) return false;
  CustomFloat chance = GetChance(target, target.Stats.CounterChance, Status::SureCounter, Status::DenyCounter);
  CustomFloat drawn = GetRandomFloat();
  return Succeeds((CustomFloat::One - perpetrator.Stats.IgnoreCounter.CurrentValue()) * chance, drawn);
}

bool VadovValidator::IsDamageImmune(const VadovCharacter& perpetrator, const VadovCharacter& target) {
  return target.Tags.HasTag(Status::DamageImmunity) && !perpetrator.Tags.HasTag(Status::IgnoreDamageImmunity);
}

DebuffResultType VadovValidator::HasAbsoluteResisted(const VadovCharacter& target, EStatusEffectType statusEffectType) {
  bool isImmune = target.AbsoluteResistances.Value(statusEffectType) == CustomFloat::One;
  return isImmune ? DebuffResultType::ABSOLUTE_RESISTANCE : DebuffResultType::NONE;
}

DebuffResultType VadovValidator::HasResisted(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                             bool ignoreDebuffStats, EStatusEffectType statusEffectType) {
  if (target.AbsoluteResistances.Value(statusEffectType) == CustomFloat::One) {
    return DebuffResultType::ABSOLUTE_RESISTANCE;
  }
  return HandleDebuff(perpetrator, target, target.Resistances.Value(statusEffectType), ignoreDebuffStats,
                      statusEffectType);
}

DebuffResultType VadovValidator::HasResisted(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                             EVadovEffectResist vadovEffectResist) {
  if (target.AbsoluteResistances.Value(vadovEffectResist) == CustomFloat::One) {
    return DebuffResultType::ABSOLUTE_RESISTANCE;
  }
  return HandleDebuff(perpetrator, target, target.Resistances.Value(vadovEffectResist), false, EStatusEffectType::None);
}

DebuffResultType VadovValidator::HandleDebuff(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                              CustomFloat resistChance, bool ignoreDebuffStats,
                                              EStatusEffectType statusEffectType) {
  // The same random number is compared twice: with the target's resistance, and then with what is left of it after the
  // attacker's accuracy.
  const CustomFloat drawn = GetRandomFloat();
  const bool isDebuff = !ignoreDebuffStats && Contains(EStatusEffectSet::NegativeStatusEffects, statusEffectType);
  CustomFloat resisted = resistChance;
  if (isDebuff) {
    resisted += GetChance(target, target.Stats.DebuffResistance, Status::SURE_DEBUFF_RESISTANCE,
                          Status::DENY_DEBUFF_RESISTANCE);
    resisted = BattleMath::Min(CustomFloat::One, resisted);
  }
  if (drawn > resisted) return DebuffResultType::NONE;
  if (isDebuff) {
    resisted -= GetChance(perpetrator, perpetrator.Stats.DebuffAccuracy, Status::SURE_DEBUFF_ACCURACY,
                          Status::DENY_DEBUFF_ACCURACY);
  }
  return drawn < resisted ? DebuffResultType::RESISTANCE : DebuffResultType::ACCURACY;
}

std::vector<CounterSkillData> VadovValidator::GetCounterSkillsAndFlagAsExecuted(OutcomeList& outcomes) {
  std::vector<CounterSkillData> counters;
  outcomes.RemoveIf([&](BaseEffectOutcome* outcome) {
    auto* counter = outcome->As<CounterOutcome>();
    if (!counter) return false;
    VadovCharacter *owner = counter->Perpetrator, *target = counter->Target;
    if (!IsValidAttacker(*owner, true) || target->IsKnockedOut()) return true;
    counter->ExecutedCounter = true;
    auto isSame = [&](const CounterSkillData& known) { return known.Owner == owner && known.Target == target; };
    if (std::ranges::none_of(counters, isSame)) counters.push_back({owner->ActiveSkills()[0], owner, target});
    return false;
  });
  return counters;
}

std::vector<AssistSkillData> VadovValidator::GetAssistSkill(OutcomeView outcomes) {
  std::vector<AssistSkillData> assists;
  for (BaseEffectOutcome* outcome : outcomes) {
    auto* assist = outcome->As<AssistOutcome>();
    if (!assist || !IsValidAttacker(*assist->Target, true)) continue;
    auto isSame = [&](const AssistSkillData& known) {
      return known.Assistant == assist->Target && known.AssistantTarget == assist->AssistantTargetType;
    };
    if (std::ranges::any_of(assists, isSame)) continue;
    assists.push_back({assist->Perpetrator, assist->Target, assist->AssistantTargetType, assist, assist->Power});
  }
  return assists;
}

}  // namespace Quib::Battle
