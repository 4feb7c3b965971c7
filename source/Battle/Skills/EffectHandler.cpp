#include "source/Battle/Skills/EffectHandler.h"

#include <array>

#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

EffectOperations& EffectHandler::Operations(EEffectKind kind) {
  static std::array<EffectOperations, EffectKindCount> operations;
  return operations.at(size_t(kind));
}

void EffectHandler::RunEffect(const BaseEffect* effect, VadovTriggerContext& triggerContext,
                              VadovCharacter& perpetrator) {
  Engine::NotBuilt("EffectHandler::RunEffect");
}
void EffectHandler::RunEffect(const BaseEffect* effect, VadovTriggerContext& triggerContext,
                              VadovCharacter& perpetrator, const CharacterList& targets) {
  Engine::NotBuilt("EffectHandler::RunEffect");
}
void EffectHandler::TriggerPassives(VadovSkillContext& context, VadovCharacter& character, EActivationMoment moment) {
  Engine::NotBuilt("EffectHandler::TriggerPassives");
}
void EffectHandler::DetectAOEDamage(VadovContext& triggerContext, const DamageEffect& effect,
                                    VadovCharacter& perpetrator, VadovCharacter& target) {
  Engine::NotBuilt("EffectHandler::DetectAOEDamage");
}

}  // namespace Quib::Battle
