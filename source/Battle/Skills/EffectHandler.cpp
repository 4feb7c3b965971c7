#include "source/Battle/Skills/EffectHandler.h"

#include <algorithm>
#include <array>

#include "engine/core/EnumCount.h"
#include "engine/core/Log.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/Trigger.h"
#include "source/Battle/Skills/TriggerHandler.h"

namespace Quib::Battle {

EffectOperations& EffectHandler::Operations(EEffectKind kind) {
  static constinit std::array<EffectOperations, Engine::EnumCount<EEffectKind>> operations;
  return operations.at(size_t(kind));
}

static void ReportMissing(const BaseEffect& effect) {
  Engine::Log::Error("[EffectHandlerFactory::GetEffectHandler]Effect type handler for \"" +
                     Engine::EnumName(effect.Kind) + "\" is not yet implemented.");
}

// Draws no random number for an effect that always hits.
static void HitOrMiss(const EffectOperations& operations, const BaseEffect& effect, VadovTriggerContext& triggerContext,
                      VadovCharacter& perpetrator, VadovCharacter& target) {
  bool isHit =
      effect.Chance >= CustomFloat::One || triggerContext.VadovModel.Validator().GetRandomFloat() < effect.Chance;
  if (isHit) {
    operations.Hit(triggerContext, effect, perpetrator, target);
  } else {
    triggerContext.AddOutcome<MissOutcome>(effect, perpetrator, target);
  }
}

// Lets the passives of all fighters react to area hits, once for each effect. Hits that they have already seen are
// marked, and are included again for the next effect.
static void ActivateAreaDamage(const DamageEffect& effect, VadovTriggerContext& triggerContext) {
  OutcomeList hits;
  for (BaseEffectOutcome* outcome : triggerContext.NewOutcomes) {
    if (!outcome->IsAny(AreaDamageOutcomes)) continue;
    if (auto* deals = outcome->As<AOEDealsDamageOutcome>()) deals->Consumed = true;
    if (auto* takes = outcome->As<AOETakesDamageOutcome>()) takes->Consumed = true;
    hits.push_back(outcome);
  }
  if (effect.Invisible || hits.empty()) return;
  VadovModel& model = triggerContext.VadovModel;
  VadovTriggerContext reaction(triggerContext.Trigger, triggerContext.Skill, model);
  reaction.SetCurrentOutcomes(hits);
  for (VadovCharacter* character : model.AllCharacters) {
    EffectHandler::TriggerPassives(reaction, *character, EActivationMoment::OnAOEDamageActivation);
  }
  triggerContext.TakeOver(reaction);
}

void EffectHandler::RunEffect(const BaseEffect* effect, VadovTriggerContext& triggerContext,
                              VadovCharacter& perpetrator) {
  if (!effect) return;
  const EffectOperations& operations = Operations(effect->Kind);
  if (operations.Handle) return operations.Handle(triggerContext, *effect, perpetrator);
  if (!operations.Hit) return ReportMissing(*effect);
  for (VadovCharacter* target : triggerContext.VadovModel.Validator().GetTargets(effect->Target, perpetrator)) {
    bool canBeReached = !target->IsKnockedOut() || target->HasDiedJustNow() || effect->As<ReviveEffect>();
    if (canBeReached) HitOrMiss(operations, *effect, triggerContext, perpetrator, *target);
  }
  if (const auto* damage = effect->As<DamageEffect>()) ActivateAreaDamage(*damage, triggerContext);
}

void EffectHandler::RunEffect(const BaseEffect* effect, VadovTriggerContext& triggerContext,
                              VadovCharacter& perpetrator, const CharacterList& targets) {
  if (!effect) return;
  const EffectOperations& operations = Operations(effect->Kind);
  if (operations.Handle) return;  // an effect that finds its targets itself isn't run for given ones
  if (!operations.Hit) return ReportMissing(*effect);
  for (VadovCharacter* target : targets) {
    if (!target->IsKnockedOut()) HitOrMiss(operations, *effect, triggerContext, perpetrator, *target);
  }
}

void EffectHandler::TriggerPassives(VadovSkillContext& context, VadovCharacter& character, EActivationMoment moment) {
  for (size_t i = 0; i < character.PassiveSkills().size(); ++i) {
    VadovPassiveSkill& skill = *character.PassiveSkills()[i];
    if (skill.AsToggle() || TriggerHandler::SkipIfIdle(skill.When(), moment, context, character)) continue;
    for (const Trigger& trigger : skill.Triggers()) {
      context.VadovModel.TriggerHandler->RunTrigger(trigger, moment, context, character);
    }
  }
}

template <class AreaOutcome>
static bool IsConsumed(OutcomeView outcomes, const VadovCharacter& perpetrator, const VadovCharacter& target) {
  return std::ranges::any_of(outcomes, [&](const BaseEffectOutcome* outcome) {
    const auto* area = outcome->As<AreaOutcome>();
    return area && area->Consumed && area->Perpetrator == &perpetrator && area->Target == &target;
  });
}

void EffectHandler::DetectAOEDamage(VadovContext& triggerContext, const DamageEffect& effect,
                                    VadovCharacter& perpetrator, VadovCharacter& target) {
  if (effect.Target != ETargetType::AllEnemies) return;
  if (IsConsumed<AOEDealsDamageOutcome>(triggerContext.NewOutcomes, perpetrator, target)) return;
  if (IsConsumed<AOETakesDamageOutcome>(triggerContext.NewOutcomes, target, perpetrator)) return;
  triggerContext.AddOutcome<AOEDealsDamageOutcome>(effect, perpetrator, target);
  triggerContext.AddOutcome<AOETakesDamageOutcome>(effect, target, perpetrator);
}

void EffectHandler::AddActiveEffect(VadovTriggerContext& triggerContext, const BaseTimedEffect& effect,
                                    VadovCharacter& perpetrator, VadovCharacter& target) {
  VadovModel& model = triggerContext.VadovModel;
  int32_t ticks = model.Validator().GetRandomValueInInterval(effect.Duration.Ticks);
  auto& activeEffect = model.Arena.Make<ActiveEffect>(triggerContext, effect, ticks, perpetrator, target);
  target.ActiveEffects.Add(triggerContext, activeEffect);
}

}  // namespace Quib::Battle
