#include "source/Battle/Model/ActiveEffects.h"

#include <algorithm>

#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/Handlers/StatusBehaviours.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

ActiveEffect::ActiveEffect(Form form, const VadovTriggerContext& triggerContext, const BaseTimedEffect& effect,
                           int32_t remainingTicks, VadovCharacter& perpetrator, VadovCharacter& target)
    : Is(form),
      Effect(&effect),
      OriginatingSkill(triggerContext.Skill),
      OriginatingTrigger(triggerContext.Trigger),
      Perpetrator(&perpetrator),
      Target(&target),
      RemainingTicks(remainingTicks) {
  bool isOnTurnOwner = triggerContext.VadovModel.TurnOwner == &target;
  if (isOnTurnOwner && effect.Duration.TickEvent == EDurationTickEvent::TurnEnd) AddTicks(1);
}

ActiveStatusEffect::ActiveStatusEffect(Form form, const VadovTriggerContext& triggerContext,
                                       const StatusEffectUnit& effect, int32_t remainingTicks,
                                       VadovCharacter& perpetrator, VadovCharacter& target)
    : ActiveEffect(form, triggerContext, effect, remainingTicks, perpetrator, target), Effect(&effect) {}

void ActiveEffect::HandleEvent(VadovContext& context, EActiveEffectEvent effectEvent) {
  if (auto* status = As<ActiveStatusEffect>()) return StatusBehaviours::HandleEvent(context, *status, effectEvent);
  const EffectOperations& operations = EffectHandler::Operations(Effect->Kind);
  if (effectEvent == EActiveEffectEvent::Apply && operations.OnApply) operations.OnApply(context, *Effect, *this);
  if (effectEvent == EActiveEffectEvent::Remove && operations.OnRemove) operations.OnRemove(context, *Effect, *this);
}

// Whether an effect of this form ends by this event, whatever ticks are left.
static bool IsEndedBy(ActiveEffect::Form form, EDurationTickEvent tickEvent) {
  return tickEvent == EDurationTickEvent::Toggle ||
         (form == ActiveEffect::Form::Chilly && tickEvent == EDurationTickEvent::ChillyStacks) ||
         (form == ActiveEffect::Form::Frozen && tickEvent == EDurationTickEvent::BreakFreeze);
}

void ActiveEffect::HandleTick(VadovContext& context, EDurationTickEvent tickEvent) {
  if (tickEvent == Effect->Duration.TickEvent) --RemainingTicks;
  if (RemainingTicks >= 1 && !IsEndedBy(Is, tickEvent)) return;
  Target->ActiveEffects.Expire(context, *this, *Target);
}

void VadovCharacterActiveEffects::Append(ActiveEffect& activeEffect) {
  static constexpr size_t maxCount = 20000;  // only reached by skills that add effects to each other without end
  if (_activeEffects.size() == maxCount)
    throw EndlessBattleException("A fighter gets more and more effects without end.");
  _activeEffects.push_back(&activeEffect);
  bool isPlain = activeEffect.RemainingTicks >= 1 && activeEffect.Is != ActiveEffect::Form::Chilly &&
                 activeEffect.Is != ActiveEffect::Form::Frozen;
  _possibleTicks |=
      isPlain ? TickBit(activeEffect.Effect->Duration.TickEvent) | TickBit(EDurationTickEvent::Toggle) : ~0u;
}

void VadovCharacterActiveEffects::Add(VadovContext& context, ActiveEffect& activeEffect) {
  Append(activeEffect);
  activeEffect.HandleEvent(context, EActiveEffectEvent::Apply);
}

void VadovCharacterActiveEffects::Scramble(VadovContext& context, ActiveStatusEffect& activeEffect) {
  Append(activeEffect);
  activeEffect.HandleEvent(context, EActiveEffectEvent::Scramble);
}

void VadovCharacterActiveEffects::Convert(VadovContext& context, ActiveStatusEffect& activeEffect) {
  Append(activeEffect);
  activeEffect.HandleEvent(context, EActiveEffectEvent::Convert);
}

void VadovCharacterActiveEffects::Update(VadovContext& context, ActiveEffect& activeEffect) {
  _possibleTicks = ~0u;  // it may have no ticks left
  activeEffect.HandleEvent(context, EActiveEffectEvent::Update);
}

bool VadovCharacterActiveEffects::EndKeepingTags(VadovContext& context, ActiveEffect& activeEffect) {
  auto found = std::ranges::find(_activeEffects, &activeEffect);
  if (found == _activeEffects.end()) return false;
  _activeEffects.erase(found);
  activeEffect.HandleEvent(context, EActiveEffectEvent::Remove);
  return true;
}

bool VadovCharacterActiveEffects::End(VadovContext& context, ActiveEffect& activeEffect) {
  if (!EndKeepingTags(context, activeEffect)) return false;
  activeEffect.Target->Tags.DecreaseOrRemoveTag(activeEffect.Effect->AppliedTags);
  return true;
}

void VadovCharacterActiveEffects::Expire(VadovContext& context, ActiveEffect& activeEffect,
                                         VadovCharacter& perpetrator) {
  if (!End(context, activeEffect) || activeEffect.Effect->AppliedTags.empty()) return;
  context.AddOutcome<ExpireTagOutcome>(*activeEffect.Effect, perpetrator, *activeEffect.Target);
}

template <class Visit>
static void VisitFromNewest(const BattlePooledList<ActiveEffect*>& effects, Visit visit) {
  for (size_t i = effects.size(); i-- > 0;) {
    if (i < effects.size()) visit(*effects[i]);
  }
}

void VadovCharacterActiveEffects::HandleEvent(VadovContext& context, EActiveEffectEvent effectEvent) {
  VisitFromNewest(_activeEffects, [&](ActiveEffect& effect) { effect.HandleEvent(context, effectEvent); });
}

void VadovCharacterActiveEffects::CountDown(VadovContext& context, EDurationTickEvent tickEvent) {
  VisitFromNewest(_activeEffects, [&](ActiveEffect& effect) { effect.HandleTick(context, tickEvent); });
}

void VadovCharacterActiveEffects::HandleToggle(VadovContext& context, const VadovPassiveToggleSkill& toggleSkill) {
  VisitFromNewest(_activeEffects, [&](ActiveEffect& effect) {
    if (effect.OriginatingSkill == &toggleSkill) effect.HandleTick(context, EDurationTickEvent::Toggle);
  });
}

bool VadovCharacterActiveEffects::FindTicks(EDurationTickEvent tickEvent) const {
  bool hasTicks = std::ranges::any_of(_activeEffects, [&](const ActiveEffect* effect) {
    return effect->Effect->Duration.TickEvent == tickEvent || effect->RemainingTicks < 1 ||
           IsEndedBy(effect->Is, tickEvent);
  });
  if (!hasTicks) _possibleTicks &= ~TickBit(tickEvent);
  return hasTicks;
}

BattlePooledList<ActiveEffect*> VadovCharacterActiveEffects::FindAllByEffectAndTrigger(
    const Trigger& trigger, const BaseEffect& baseEffect) const {
  BattlePooledList<ActiveEffect*> found;
  for (ActiveEffect* effect : _activeEffects) {
    if (effect->Effect == &baseEffect && effect->OriginatingTrigger == &trigger) found.push_back(effect);
  }
  return found;
}

}  // namespace Quib::Battle
