#include "source/Battle/Skills/Handlers/ApplyStatus.h"

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/Handlers/StatusBehaviours.h"

namespace Quib::Battle {

// A higher number can only be a mistake in the data, and would keep the battle busy forever.
static constexpr int32_t _maxAmount = 1000;

static int32_t DrawAmount(VadovContext& context, const ApplyStatusEffect& effect) {
  int32_t amount = context.VadovModel.Validator().GetRandomValueInInterval(effect.Amount);
  if (amount <= _maxAmount) return amount;
  throw VadovGameplayException("A status effect lands " + std::to_string(amount) + " times at once.");
}

static void Hit(VadovTriggerContext& context, const ApplyStatusEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  const std::vector<EStatusEffectType>& types = effect.StatusEffectTypes;
  if (effect.Randomize && !types.empty()) {
    for (int32_t left = DrawAmount(context, effect); left > 0; --left) {
      int32_t index = context.VadovModel.Validator().GetRandomIndex(int32_t(types.size()));
      ApplyStatus(context, types[size_t(index)], effect, perpetrator, target);
    }
  } else {
    for (EStatusEffectType type : types) {
      for (int32_t left = DrawAmount(context, effect); left > 0; --left) {
        ApplyStatus(context, type, effect, perpetrator, target);
      }
    }
  }
}
static const RegisterEffect<ApplyStatusEffect> _applyStatus;

// Reports a status that was resisted, or that the perpetrator's accuracy has forced through. The passives of both
// fighters can react to it.
template <class Outcome, class FlowEvent>
static void AddResistanceOutcome(VadovTriggerContext& context, EStatusEffectType statusEffectType,
                                 const ApplyStatusEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target,
                                 EActivationMoment moment) {
  auto& outcome = context.AddOutcome<Outcome>(effect, perpetrator, target);
  if constexpr (std::same_as<Outcome, DebuffAccuracyStatusEffectOutcome>) {
    outcome.AccuracyStatusEffect = statusEffectType;
  } else {
    outcome.ResistedStatusEffect = statusEffectType;
  }
  context.AddEvent<FlowEvent>(outcome);
  EffectHandler::TriggerPassives(context, perpetrator, moment);
  EffectHandler::TriggerPassives(context, target, moment);
}

// A status that takes effect at the start of a turn also counts its duration there.
static EffectDuration GetDuration(EStatusEffectType statusEffectType, EffectDuration duration) {
  bool actsAtTurnStart =
      statusEffectType == EStatusEffectType::DamageOverTime || statusEffectType == EStatusEffectType::HealOverTime;
  if (actsAtTurnStart && duration.TickEvent != EDurationTickEvent::Permanent) {
    duration.TickEvent = EDurationTickEvent::TurnStart;
  }
  return duration;
}

static ActiveEffect::Form GetForm(EStatusEffectType statusEffectType) {
  if (statusEffectType == EStatusEffectType::Chilly) return ActiveEffect::Form::Chilly;
  if (statusEffectType == EStatusEffectType::Frozen) return ActiveEffect::Form::Frozen;
  return ActiveEffect::Form::Status;
}

// Equal statuses don't replace each other: each one is added separately, and counts its own ticks.
static void PlaceStatus(VadovTriggerContext& context, EStatusEffectType statusEffectType,
                        const ApplyStatusEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target) {
  StatusBehaviours::CheckBehaviour(statusEffectType);
  VadovModel& model = context.VadovModel;
  const auto& unit =
      model.Arena.Make<StatusEffectUnit>(statusEffectType, GetDuration(statusEffectType, effect.Duration), effect);
  int32_t ticks = model.Validator().GetRandomValueInInterval(unit.Duration.Ticks);
  auto& activeEffect =
      model.Arena.Make<ActiveStatusEffect>(GetForm(statusEffectType), context, unit, ticks, perpetrator, target);
  target.Tags.AddOrIncreaseTag(unit.AppliedTags);
  context.AddOutcome<ReceiveTagOutcome>(unit, perpetrator, target);
  target.ActiveEffects.Add(context, activeEffect);
}

void ApplyStatus(VadovTriggerContext& triggerContext, EStatusEffectType statusEffectType,
                 const ApplyStatusEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target) {
  VadovValidator& validator = triggerContext.VadovModel.Validator();
  switch (validator.HasResisted(perpetrator, target, effect.IgnoreDebuffStats, statusEffectType)) {
    case DebuffResultType::RESISTANCE:
      return AddResistanceOutcome<DebuffResistStatusEffectOutcome, DebuffResistanceVadovFlowEvent>(
          triggerContext, statusEffectType, effect, perpetrator, target, EActivationMoment::DebuffResisted);
    case DebuffResultType::ABSOLUTE_RESISTANCE:
      return AddResistanceOutcome<DebuffAbsoluteResistStatusEffectOutcome, DebuffAbsoluteResistanceVadovFlowEvent>(
          triggerContext, statusEffectType, effect, perpetrator, target, EActivationMoment::DebuffResisted);
    case DebuffResultType::ACCURACY:
      AddResistanceOutcome<DebuffAccuracyStatusEffectOutcome, DebuffAccuracyVadovFlowEvent>(
          triggerContext, statusEffectType, effect, perpetrator, target, EActivationMoment::DebuffAccuracyHappened);
      break;
    case DebuffResultType::NONE:
      break;
  }
  PlaceStatus(triggerContext, statusEffectType, effect, perpetrator, target);
}

}  // namespace Quib::Battle
