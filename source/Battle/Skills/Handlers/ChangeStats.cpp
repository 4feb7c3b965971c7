#include "engine/core/Text.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/Handlers/Damage.h"

namespace Quib::Battle {

static void Hit(VadovTriggerContext& context, const ChangeStatEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  if (target.IsKnockedOut()) return;
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
  target.Tags.AddOrIncreaseTag(effect.AppliedTags);
  context.AddOutcome<ReceiveTagOutcome>(effect, perpetrator, target);
}

static void ChangeStat(VadovContext& context, const ChangeStatEffect& effect, const ActiveEffect& activeEffect,
                       CustomFloat amount) {
  VadovCharacter &perpetrator = *activeEffect.Perpetrator, &target = *activeEffect.Target;
  StatChange change{.Stat = effect.Stat, .Method = effect.Method};
  auto setValues = [&](CustomFloat base, CustomFloat initial, CustomFloat current) {
    change.BaseValue = base;
    change.InitialValue = initial;
    change.CurrentValue = current;
    change.Amount = current > initial ? effect.Amount : -effect.Amount;  // for logs
  };
  if (FloatRangeStat* stat = target.GetRangeStat(effect.Stat)) {
    const CustomFloat initial = stat->CurrentValue();
    stat->AddBonus(effect.Method, amount);
    setValues(stat->BaseValue(), initial, stat->CurrentValue());
    context.AddOutcome<ChangeStatOutcome>(change, effect, perpetrator, target);
  } else {
    HealthStat& health = target.Stats.Health;
    const HealthBefore before(target);
    const CustomFloat initial(health.BaseValue());
    health.AddBonus(effect.Method, amount);
    setValues(CustomFloat(health.InitialHealth()), initial, CustomFloat(health.BaseValue()));
    context.AddOutcome<ChangeHealthStatOutcome>(change, before, effect, perpetrator, target);
  }
}
static void OnApply(VadovContext& context, const ChangeStatEffect& effect, ActiveEffect& activeEffect) {
  ChangeStat(context, effect, activeEffect, effect.Amount);
}
static void OnRemove(VadovContext& context, const ChangeStatEffect& effect, ActiveEffect& activeEffect) {
  ChangeStat(context, effect, activeEffect, -effect.Amount);
}
static const RegisterEffect<ChangeStatEffect> _changeStat;

// Reports a change of the turn meter twice: as an increase or a decrease, and as a change. An unchanged meter counts as
// increased.
static void Hit(VadovTriggerContext& context, const ChangeTurnMeterEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  bool isUp = effect.Power > CustomFloat::Zero;
  EVadovEffectResist resist = isUp ? EVadovEffectResist::ActionTimerUp : EVadovEffectResist::ActionTimerDown;
  if (RollResistance(context, resist, effect, perpetrator, target)) return;
  CustomFloat from = target.ActionTimer();
  CustomFloat to = from + target.ShiftActionTimer(effect.Power, VadovModel::MaxActionTimer);
  auto& way = from > to ? static_cast<ChangeTurnMeterOutcome&>(
                              context.AddOutcome<ChangeTurnMeterReducedOutcome>(effect, perpetrator, target))
                        : context.AddOutcome<ChangeTurnMeterIncreasedOutcome>(effect, perpetrator, target);
  auto& change = context.AddOutcome<ChangeTurnMeterOutcome>(effect, perpetrator, target);
  way.From = change.From = from;
  way.To = change.To = to;
}
static const RegisterEffect<ChangeTurnMeterEffect> _changeTurnMeter;

template <class Effect>  // of both kinds of resistance
static void ChangeResistances(VadovContext& context, const Effect& effect, const ActiveEffect& activeEffect,
                              VadovCharacterResistances& resistances, CustomFloat value) {
  VadovCharacter &perpetrator = *activeEffect.Perpetrator, &target = *activeEffect.Target;
  for (EStatusEffectType type : effect.StatusEffectResistances) {
    resistances[type].AddFlatBonus(value);
    auto& outcome = context.AddOutcome<GrantStatusEffectResistanceOutcome>(effect, perpetrator, target);
    outcome.StatusEffectType = type;
    outcome.ResistPower = value;
  }
  for (EVadovEffectResist resist : effect.VadovEffectResistances) {
    resistances[resist].AddFlatBonus(value);
    auto& outcome = context.AddOutcome<GrantVadovEffectResistanceOutcome>(effect, perpetrator, target);
    outcome.VadovEffectResist = resist;
    outcome.ResistPower = value;
  }
}

static void Hit(VadovTriggerContext& context, const GrantResistanceEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
}
static void OnApply(VadovContext& context, const GrantResistanceEffect& effect, ActiveEffect& activeEffect) {
  ChangeResistances(context, effect, activeEffect, activeEffect.Target->Resistances, effect.Power);
}
static void OnRemove(VadovContext& context, const GrantResistanceEffect& effect, ActiveEffect& activeEffect) {
  ChangeResistances(context, effect, activeEffect, activeEffect.Target->Resistances, -effect.Power);
}
static const RegisterEffect<GrantResistanceEffect> _grantResistance;

// An absolute resistance stays when its effect ends: only a removal takes it back.
static void Hit(VadovTriggerContext& context, const ChangeAbsoluteResistanceEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  EffectHandler::AddActiveEffect(context, effect, perpetrator, target);
}
static void OnApply(VadovContext& context, const ChangeAbsoluteResistanceEffect& effect, ActiveEffect& activeEffect) {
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

static void Hit(VadovTriggerContext& context, const DecreaseCooldownEffect& effect, VadovCharacter& perpetrator,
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
    context.AddOutcome<DecreaseCooldownOutcome>(effect, perpetrator, target).SkillId = skill->Name;
  }
}
static const RegisterEffect<DecreaseCooldownEffect> _decreaseCooldown;

}  // namespace Quib::Battle
