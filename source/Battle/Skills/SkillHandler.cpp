#include "source/Battle/Skills/SkillHandler.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void SkillHandler::RunSkill(const ISkill& skill, EActivationMoment moment, VadovContext& context,
                            VadovCharacter& perpetrator, bool ignoreToonKnockedOut) {
  Engine::NotBuilt("SkillHandler::RunSkill");
}
void SkillHandler::RunSkill(VadovPassiveSkill& skill, EActivationMoment moment, VadovContext& context,
                            VadovCharacter& perpetrator, bool ignoreToonKnockedOut) {
  Engine::NotBuilt("SkillHandler::RunSkill");
}
void SkillHandler::QueueSkill(const ISkill& skill) { Engine::NotBuilt("SkillHandler::QueueSkill"); }
void SkillHandler::RunQueue(EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator,
                            bool ignoreToonKnockedOut) {
  Engine::NotBuilt("SkillHandler::RunQueue");
}
void SkillHandler::InternalRunSkill(QueuedSkill skill, EActivationMoment moment, VadovContext& context,
                                    VadovCharacter& perpetrator) {
  Engine::NotBuilt("SkillHandler::InternalRunSkill");
}
void SkillHandler::RunRegularSkill(const ISkill& skill, EActivationMoment moment, VadovContext& context,
                                   VadovCharacter& perpetrator) {
  Engine::NotBuilt("SkillHandler::RunRegularSkill");
}
void SkillHandler::RunToggleSkill(VadovPassiveToggleSkill& toggleSkill, EActivationMoment moment, VadovContext& context,
                                  VadovCharacter& perpetrator) {
  Engine::NotBuilt("SkillHandler::RunToggleSkill");
}
bool SkillHandler::IsSuccessfulPassiveSkill(OutcomeView outcomes) {
  Engine::NotBuilt("SkillHandler::IsSuccessfulPassiveSkill");
}

}  // namespace Quib::Battle
