#include "source/Battle/Skills/TriggerHandler.h"

#include "source/Battle/Common/VadovGameplayException.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/Trigger.h"

namespace Quib::Battle {

void TriggerHandler::RunTrigger(const Trigger& trigger, EActivationMoment moment, VadovSkillContext& skillContext,
                                VadovCharacter& perpetrator) {
  if (SkipIfIdle(trigger.When, moment, skillContext, perpetrator)) return;
  const MomentEvaluation momentEvaluation = trigger.MomentValidator.Evaluate(moment, skillContext, perpetrator);
  if (!momentEvaluation.HasPassed) return;
  VadovValidator& validator = skillContext.VadovModel.Validator();
  validator.PushMomentTargets(momentEvaluation.WTargets, momentEvaluation.KTargets);
  const ConditionEvaluation evaluation = trigger.Condition.Evaluate(moment, skillContext, perpetrator);
  const bool hasPassed = evaluation.HasPassed;
  if (hasPassed) {
    struct Nesting {  // counts only triggers that fire, because others may be skipped earlier
      int32_t& Depth;
      explicit Nesting(int32_t& depth) : Depth(depth) { ++Depth; }
      ~Nesting() { --Depth; }
    } nesting(_depth);
    if (_depth > _maxDepth) throw VadovGameplayException("Passives trigger each other without end.");
    RunEffects(trigger, evaluation, skillContext, perpetrator);
  } else if (evaluation.IsMaxRepeat) {  // the count is 0, so nobody may keep any of its effects
    for (const auto& effect : trigger.Effects) {
      if (!effect) continue;
      CharacterList targets = validator.GetTargets(effect->Target, perpetrator);
      RemoveEffects(trigger, skillContext, perpetrator, targets, *effect, 0);
    }
  }
  validator.PopMomentTargets(hasPassed);
}

void TriggerHandler::RunEffects(const Trigger& trigger, const ConditionEvaluation& evaluation,
                                VadovSkillContext& skillContext, VadovCharacter& perpetrator) {
  VadovModel& model = skillContext.VadovModel;
  VadovValidator& validator = model.Validator();
  if (evaluation.OverwritesConditionalTargets) {
    validator.PushConditionalTargets(evaluation.XTargets, evaluation.ZTargets);
  }
  VadovTriggerContext context(&trigger, skillContext.Skill, model);
  // Lends the area hits of earlier triggers to this one, so that none is recorded twice.
  for (BaseEffectOutcome* outcome : skillContext.NewOutcomes) {
    if (outcome->IsAny(AreaDamageOutcomes)) context.NewOutcomes.push_back(outcome);
  }
  const auto lent = std::ptrdiff_t(context.NewOutcomes.size());

  for (int32_t i = 0; i < evaluation.RepeatCount; ++i) {
    for (const auto& effect : trigger.Effects) {
      if (!effect) continue;
      if (evaluation.IsMaxRepeat) {
        CharacterList targets = validator.GetTargets(effect->Target, perpetrator);
        RemoveEffects(trigger, skillContext, perpetrator, targets, *effect, evaluation.RepeatCount);
        EffectHandler::RunEffect(effect.get(), context, perpetrator, targets);
      } else {
        EffectHandler::RunEffect(effect.get(), context, perpetrator);
      }
    }
  }
  context.NewOutcomes.erase(context.NewOutcomes.begin(), context.NewOutcomes.begin() + lent);
  if (evaluation.OverwritesConditionalTargets) validator.PopConditionalTargets();
  skillContext.TakeOver(context);
}

void TriggerHandler::RemoveEffects(const Trigger& trigger, VadovContext& skillContext, VadovCharacter& perpetrator,
                                   CharacterList& targetList, const BaseEffect& baseEffect, int32_t repeatCount) {
  for (size_t i = targetList.size(); i-- > 0;) {
    VadovCharacter& target = *targetList[i];
    BattlePooledList<ActiveEffect*> effects = target.ActiveEffects.FindAllByEffectAndTrigger(trigger, baseEffect);
    if (int32_t(effects.size()) < repeatCount) continue;
    while (int32_t(effects.size()) > repeatCount) {
      target.ActiveEffects.Expire(skillContext, *effects.back(), perpetrator);
      effects.erase(effects.end() - 1);
    }
    targetList.erase(targetList.begin() + std::ptrdiff_t(i));
  }
}

}  // namespace Quib::Battle
