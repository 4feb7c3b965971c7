#include "source/Battle/Model/ActiveEffects.h"

#include "engine/core/Error.h"
#include "source/Battle/Model/VadovModel.h"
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
  if (isOnTurnOwner && effect.Duration.TickEvent == EDurationTickEvent::TurnEnd) ++RemainingTicks;
}

void ActiveEffect::HandleEvent(VadovContext& context, EActiveEffectEvent effectEvent) {
  Engine::NotBuilt("ActiveEffect::HandleEvent");
}
void ActiveEffect::HandleTick(VadovContext& context, EDurationTickEvent tickEvent) {
  Engine::NotBuilt("ActiveEffect::HandleTick");
}
void VadovCharacterActiveEffects::Add(VadovContext& context, ActiveEffect& activeEffect) {
  Engine::NotBuilt("VadovCharacterActiveEffects::Add");
}
void VadovCharacterActiveEffects::Scramble(VadovContext& context, ActiveStatusEffect& activeEffect) {
  Engine::NotBuilt("VadovCharacterActiveEffects::Scramble");
}
void VadovCharacterActiveEffects::Convert(VadovContext& context, ActiveStatusEffect& activeEffect) {
  Engine::NotBuilt("VadovCharacterActiveEffects::Convert");
}
void VadovCharacterActiveEffects::Update(VadovContext& context, ActiveEffect& activeEffect) {
  Engine::NotBuilt("VadovCharacterActiveEffects::Update");
}
void VadovCharacterActiveEffects::Remove(VadovContext& context, ActiveEffect& activeEffect) {
  Engine::NotBuilt("VadovCharacterActiveEffects::Remove");
}
void VadovCharacterActiveEffects::HandleEvent(VadovContext& context, EActiveEffectEvent effectEvent) {
  Engine::NotBuilt("VadovCharacterActiveEffects::HandleEvent");
}
void VadovCharacterActiveEffects::HandleTick(VadovContext& context, EDurationTickEvent tickEvent) {
  Engine::NotBuilt("VadovCharacterActiveEffects::HandleTick");
}
void VadovCharacterActiveEffects::HandleToggle(VadovContext& context, const VadovPassiveToggleSkill& toggleSkill) {
  Engine::NotBuilt("VadovCharacterActiveEffects::HandleToggle");
}
bool VadovCharacterActiveEffects::HasTicks(EDurationTickEvent tickEvent) const {
  Engine::NotBuilt("VadovCharacterActiveEffects::HasTicks");
}
std::vector<ActiveEffect*> VadovCharacterActiveEffects::FindAllByEffectAndTrigger(const Trigger& trigger,
                                                                                  const BaseEffect& baseEffect) const {
  Engine::NotBuilt("VadovCharacterActiveEffects::FindAllByEffectAndTrigger");
}

}  // namespace Quib::Battle
