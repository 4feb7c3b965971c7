#include "engine/core/Text.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/Handlers/Damage.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const ChangeStatEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  if (target.IsKnockedOut()) return;
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
  target.Tags.AddOrIncreaseTag(effect.AppliedTags);
  context.AddOutcome<ReceiveTagOutcome>(effect, perpetrator, target);
}

static void ChangeStat(VadovContext& context, const ChangeStatEffect& effect, const ActiveEffect& activeEffect,
                       CustomFloat amount) {
  VadovCharacter &perpetrator = *activeEffect.Perpetrator, &target = *activeEffect.Target;
  if (FloatRangeStat* stat = target.GetRangeStat(effect.Stat)) {
    CustomFloat initial = stat->CurrentValue();
    stat->AddBonus(effect.Method, amount);
    context.AddOutcome<ChangeStatOutcome>(effect, perpetrator, target, stat->BaseValue(), initial,
                                          stat->CurrentValue());
  } else {
    HealthStat& health = target.Stats.Health;
    int32_t initial = health.BaseValue(), previousHealth = health.CurrentValue();
    CustomFloat previousHealthPercent = health.CurrentPercent();
    health.AddBonus(effect.Method, amount);
    context.AddOutcome<ChangeHealthStatOutcome>(previousHealth, previousHealthPercent, effect, perpetrator, target,
                                                health.InitialHealth(), initial, health.BaseValue());
  }
}
void OnApply(VadovContext& context, const ChangeStatEffect& effect, ActiveEffect& activeEffect) {
  ChangeStat(context, effect, activeEffect, effect.Amount);
}
void OnRemove(VadovContext& context, const ChangeStatEffect& effect, ActiveEffect& activeEffect) {
  ChangeStat(context, effect, activeEffect, -effect.Amount);
}
static const RegisterEffect<ChangeStatEffect> _changeStat;

// Told twice: which way it went, and that it went at all. A full meter that can't rise counts as risen.
void Hit(VadovTriggerContext& context, const ChangeTurnMeterEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  bool isUp = effect.Power > CustomFloat::Zero;
  EVadovEffectResist resist = isUp ? EVadovEffectResist::ActionTimerUp : EVadovEffectResist::ActionTimerDown;
  if (HasResisted(context, resist, effect, perpetrator, target)) return;
  CustomFloat from = target.ActionTimer();
  CustomFloat to = from + target.ShiftActionTimer(effect.Power, VadovModel::MaxActionTimer);
  if (from > to) {
    context.AddOutcome<ChangeTurnMeterReducedOutcome>(effect, perpetrator, target, from, to);
  } else {
    context.AddOutcome<ChangeTurnMeterIncreasedOutcome>(effect, perpetrator, target, from, to);
  }
  context.AddOutcome<ChangeTurnMeterOutcome>(effect, perpetrator, target, from, to);
}
static const RegisterEffect<ChangeTurnMeterEffect> _changeTurnMeter;

template <class Effect>  // of both kinds of resistance
static void ChangeResistances(VadovContext& context, const Effect& effect, const ActiveEffect& activeEffect,
                              VadovCharacterResistances& resistances, CustomFloat value) {
  VadovCharacter &perpetrator = *activeEffect.Perpetrator, &target = *activeEffect.Target;
  for (EStatusEffectType type : effect.StatusEffectResistances) {
    resistances[type].AddFlatBonus(value);
    context.AddOutcome<GrantStatusEffectResistanceOutcome>(type, value, effect, perpetrator, target);
  }
  for (EVadovEffectResist resist : effect.VadovEffectResistances) {
    resistances[resist].AddFlatBonus(value);
    context.AddOutcome<GrantVadovEffectResistanceOutcome>(resist, value, effect, perpetrator, target);
  }
}

void Hit(VadovTriggerContext& context, const GrantResistanceEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
}
void OnApply(VadovContext& context, const GrantResistanceEffect& effect, ActiveEffect& activeEffect) {
  ChangeResistances(context, effect, activeEffect, activeEffect.Target->Resistances, effect.Power);
}
void OnRemove(VadovContext& context, const GrantResistanceEffect& effect, ActiveEffect& activeEffect) {
  ChangeResistances(context, effect, activeEffect, activeEffect.Target->Resistances, -effect.Power);
}
static const RegisterEffect<GrantResistanceEffect> _grantResistance;

// Stays when the effect ends: only a removal takes it back.
void Hit(VadovTriggerContext& context, const ChangeAbsoluteResistanceEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
}
void OnApply(VadovContext& context, const ChangeAbsoluteResistanceEffect& effect, ActiveEffect& activeEffect) {
  VadovCharacter &perpetrator = *activeEffect.Perpetrator, &target = *activeEffect.Target;
  if (effect.IsRemoving) {
    target.Tags.DecreaseOrRemoveTag(effect.AppliedTags);
    context.AddOutcome<RemoveTagOutcome>(effect, perpetrator, target);
  } else {
    target.Tags.AddOrIncreaseTag(effect.AppliedTags);
    context.AddOutcome<ReceiveTagOutcome>(effect, perpetrator, target);
  }
  ChangeResistances(context, effect, activeEffect, target.AbsoluteResistances,
                    effect.IsRemoving ? -CustomFloat::One : CustomFloat::One);
}
static const RegisterEffect<ChangeAbsoluteResistanceEffect> _changeAbsoluteResistance;

// A skill has either a warm-up or, from then on, cooldowns.
static bool IsSkillValidForDecrease(const VadovActiveSkill& skill, const DecreaseCooldownEffect& effect) {
  return skill.IsOnCooldown() && effect.IsWarmup != skill.HasWarmedUp();
}

void Hit(VadovTriggerContext& context, const DecreaseCooldownEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  BattlePooledList<VadovActiveSkill*> skills;
  for (const auto& skill : target.ActiveSkills()) {
    bool isMeant = effect.SkillId.empty() || Engine::CompareText(skill->Name, effect.SkillId, true) == 0;
    if (isMeant && IsSkillValidForDecrease(*skill, effect)) skills.push_back(skill);
  }
  if (skills.empty()) return;
  if (effect.SkillId.empty()) {
    int32_t index = context.VadovModel.Validator().GetRandomIndex(int32_t(skills.size()));
    std::swap(skills[0], skills[size_t(index)]);
    skills.erase(skills.begin() + 1, skills.end());
  }
  for (VadovActiveSkill* skill : skills) {
    skill->ReduceCooldown(effect.Reduction);
    context.AddOutcome<DecreaseCooldownOutcome>(skill->Name, effect, perpetrator, target);
  }
}
static const RegisterEffect<DecreaseCooldownEffect> _decreaseCooldown;

}  // namespace Quib::Battle
