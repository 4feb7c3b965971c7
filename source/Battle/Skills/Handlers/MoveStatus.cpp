// Effects that remove, convert, steal or redistribute statuses. The new status is always a plain one: a stolen Chilly
// doesn't end when the fighter freezes.

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/Handlers/Damage.h"
#include "source/Battle/Skills/StatusEffectSets.h"

namespace Quib::Battle {

using StatusList = BattlePooledList<ActiveStatusEffect*>;

static StatusList FindStatuses(const VadovCharacter& target, const std::vector<EStatusEffectType>& types) {
  StatusList statuses;
  for (ActiveEffect* activeEffect : target.ActiveEffects) {
    auto* status = activeEffect->As<ActiveStatusEffect>();
    if (status && Contains(types, status->Effect->StatusEffectType)) statuses.push_back(status);
  }
  return statuses;
}

static ActiveStatusEffect& TakeRandom(VadovContext& context, StatusList& statuses) {
  int32_t index = context.VadovModel.Validator().GetRandomIndex(int32_t(statuses.size()));
  ActiveStatusEffect& status = *statuses[size_t(index)];
  statuses.erase(statuses.begin() + index);
  return status;
}

// Draws no random number.
static bool IsImmune(VadovContext& context, EStatusEffectType type, const BaseEffect& effect,
                     VadovCharacter& perpetrator, VadovCharacter& target) {
  if (VadovValidator::HasAbsoluteResisted(target, type) != DebuffResultType::ABSOLUTE_RESISTANCE) return false;
  auto& resisted = context.AddOutcome<DebuffAbsoluteResistStatusEffectOutcome>(effect, perpetrator, target);
  resisted.ResistedStatusEffect = type;
  return true;
}

static void ConvertStatus(VadovTriggerContext& context, ActiveStatusEffect& status, const ConvertStatusEffect& effect,
                          VadovCharacter& perpetrator) {
  const StatusEffectUnit& unit = *status.Effect;
  VadovCharacter& target = *status.Target;
  EStatusEffectType convertedType = GetConvertedType(unit.StatusEffectType);
  if (IsImmune(context, convertedType, effect, perpetrator, target)) return;

  BattleArena& arena = context.VadovModel.Arena;
  EffectDuration duration{unit.Duration.TickEvent, Interval<int32_t>(status.RemainingTicks)};
  const auto& convertedUnit = arena.Make<StatusEffectUnit>(convertedType, duration, effect);
  auto& converted = arena.Make<ActiveStatusEffect>(ActiveEffect::Form::Status, context, convertedUnit,
                                                   status.RemainingTicks, perpetrator, target);
  target.ActiveEffects.End(context, status);
  target.ActiveEffects.Convert(context, converted);
  target.Tags.AddOrIncreaseTag(convertedUnit.AppliedTags);
  context.AddOutcome<ConvertTagOutcome>(unit, convertedUnit, perpetrator, target);
  context.AddOutcome<ConvertStatusOutcome>(unit, perpetrator, target);
}

// Converting, removing and stealing work alike: a status that the target keeps by resisting still counts as picked.
static void Hit(VadovTriggerContext& context, const ConvertStatusEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  StatusList candidates = FindStatuses(target, effect.ConvertibleEffects);
  candidates.RemoveIf([](const ActiveStatusEffect* status) {
    return !Contains(EStatusEffectSet::ConvertibleStatusEffects, status->Effect->StatusEffectType);
  });
  if (candidates.empty()) {
    context.AddOutcome<ConvertStatusOutcome>(effect, perpetrator, target).HasResistedEffect = true;
  }
  for (int32_t left = effect.ConvertCount; left > 0 && !candidates.empty(); --left) {
    ActiveStatusEffect& status = TakeRandom(context, candidates);
    if (RollResistance(context, EVadovEffectResist::ConvertStatusEffect, effect, perpetrator, target)) continue;
    ConvertStatus(context, status, effect, perpetrator);
  }
}
static const RegisterEffect<ConvertStatusEffect> _convertStatus;

static void TakeOff(VadovContext& context, ActiveStatusEffect& status, VadovCharacter& perpetrator) {
  VadovCharacter& target = *status.Target;
  target.ActiveEffects.End(context, status);
  context.AddOutcome<RemoveTagOutcome>(*status.Effect, perpetrator, target);
}

static void Hit(VadovTriggerContext& context, const RemoveStatusEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  StatusList candidates = FindStatuses(target, effect.RemovableEffects);
  for (int32_t left = effect.RemoveCount; left > 0 && !candidates.empty(); --left) {
    ActiveStatusEffect& status = TakeRandom(context, candidates);
    bool isPositive = Contains(EStatusEffectSet::PositiveStatusEffects, status.Effect->StatusEffectType);
    EVadovEffectResist resist =
        isPositive ? EVadovEffectResist::RemovePositiveStatusEffect : EVadovEffectResist::RemoveNegativeStatusEffect;
    if (RollResistance(context, resist, effect, perpetrator, target)) continue;
    TakeOff(context, status, perpetrator);
    context.AddOutcome<RemoveStatusOutcome>(*status.Effect, perpetrator, target);
  }
}
static const RegisterEffect<RemoveStatusEffect> _removeStatus;

static void StealStatus(VadovTriggerContext& context, ActiveStatusEffect& status, const StealStatusEffect& effect,
                        VadovCharacter& thief, VadovCharacter& target) {
  const StatusEffectUnit& unit = *status.Effect;
  if (IsImmune(context, unit.StatusEffectType, effect, thief, thief)) return;
  TakeOff(context, status, thief);
  context.AddOutcome<StealGainsOutcome>(unit, thief, target);
  context.AddOutcome<StealLosesOutcome>(unit, thief, target);
  context.AddOutcome<StealStatusOutcome>(unit, thief, target);
  thief.ActiveEffects.Add(context, context.VadovModel.Arena.Make<ActiveStatusEffect>(status, context, thief, thief));
  thief.Tags.AddOrIncreaseTag(unit.AppliedTags);
  context.AddOutcome<ReceiveTagOutcome>(unit, thief, thief);
}

static void Hit(VadovTriggerContext& context, const StealStatusEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  StatusList candidates = FindStatuses(target, effect.StealableEffects);
  for (int32_t left = effect.StealCount; left > 0 && !candidates.empty(); --left) {
    ActiveStatusEffect& status = TakeRandom(context, candidates);
    if (RollResistance(context, EVadovEffectResist::StealStatusEffect, effect, perpetrator, target)) continue;
    StealStatus(context, status, effect, perpetrator, target);
  }
}
static const RegisterEffect<StealStatusEffect> _stealStatus;

// Draws the number of statuses for every fighter, even for one who has none.
static void PickStatuses(VadovContext& context, const ScrambleEffect& effect, const VadovCharacter& giver,
                         StatusList& picked) {
  VadovValidator& validator = context.VadovModel.Validator();
  StatusList candidates = FindStatuses(giver, effect.AffectedStatusEffectTypes);
  int32_t wanted = validator.GetRandomValueInInterval(effect.AffectedStatusEffectsPerTarget);
  auto count = int32_t(candidates.size());
  for (int32_t i = 0; i < wanted && i < count; ++i) {
    std::swap(candidates[size_t(i)], candidates[size_t(validator.GetRandomIndex(i, count))]);
    picked.push_back(candidates[size_t(i)]);
  }
}

static void HandOver(VadovTriggerContext& context, ActiveStatusEffect& status, const ScrambleEffect& effect,
                     VadovCharacter& perpetrator, VadovCharacter& receiver) {
  const StatusEffectUnit& unit = *status.Effect;
  VadovCharacter& giver = *status.Target;
  if (IsImmune(context, unit.StatusEffectType, effect, perpetrator, receiver)) return;
  // Leaves the old tags until the status has begun again: a fighter that receives its own status must still have them.
  giver.ActiveEffects.EndKeepingTags(context, status);
  auto& received = context.VadovModel.Arena.Make<ActiveStatusEffect>(status, context, perpetrator, receiver);
  receiver.ActiveEffects.Scramble(context, received);
  giver.Tags.DecreaseOrRemoveTag(unit.AppliedTags);
  context.AddOutcome<RemoveTagOutcome>(unit, perpetrator, giver);
  receiver.Tags.AddOrIncreaseTag(unit.AppliedTags);
  context.AddOutcome<ReceiveTagOutcome>(unit, perpetrator, perpetrator);  // not the receiver: recorded battles need it
  context.AddOutcome<ScrambleEffectOutcome>(status, effect, giver, receiver);
}

static void Handle(VadovTriggerContext& context, const ScrambleEffect& effect, VadovCharacter& perpetrator) {
  VadovValidator& validator = context.VadovModel.Validator();
  CharacterList group;
  StatusList statuses;
  for (VadovCharacter* target : validator.GetTargets(effect.Target, perpetrator)) {
    if (target->IsKnockedOut()) continue;
    if (RollResistance(context, EVadovEffectResist::ScrambleStatusEffect, effect, perpetrator, *target)) continue;
    group.push_back(target);
    PickStatuses(context, effect, *target, statuses);
  }
  auto count = int32_t(statuses.size());
  for (int32_t i = 0; i < count; ++i) {
    std::swap(statuses[size_t(i)], statuses[size_t(validator.GetRandomIndex(i, count))]);
    VadovCharacter& receiver = *group[size_t(validator.GetRandomIndex(int32_t(group.size())))];
    HandOver(context, *statuses[size_t(i)], effect, perpetrator, receiver);
  }
}
static const RegisterEffect<ScrambleEffect> _scramble;

// The same swap again extends the first one.
static void Hit(VadovTriggerContext& context, const IdleSwapEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  VadovModel& model = context.VadovModel;
  const auto& unit = model.Arena.Make<StatusEffectUnit>(EStatusEffectType::IdleSwap, effect.Duration, effect);
  int32_t ticks = model.Validator().GetRandomValueInInterval(unit.Duration.Ticks);
  auto& added =
      model.Arena.Make<ActiveIdleSwapStatusEffect>(effect.IdleAnimationName, context, unit, ticks, perpetrator, target);
  auto* known = target.ActiveEffects.GetFirst<ActiveIdleSwapStatusEffect>([&](const ActiveIdleSwapStatusEffect& swap) {
    return swap.AnimationName == added.AnimationName && swap.Perpetrator == &perpetrator &&
           swap.Effect->Duration.TickEvent == unit.Duration.TickEvent;
  });
  if (!known) return target.ActiveEffects.Add(context, added);
  known->MergeFrom(added);
  target.ActiveEffects.Update(context, *known);
}
static const RegisterEffect<IdleSwapEffect> _idleSwap;

}  // namespace Quib::Battle
