#include "source/Battle/Flow/SkillUse.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void SkillUse::UseSelectedSkill(FlowEventList& events) { Engine::NotBuilt("SkillUse::UseSelectedSkill"); }
void SkillUse::RunSkill(const ISkill& skill, VadovCharacter& perpetrator, VadovCharacter* mainTarget,
                        const AssistSkillData* assistSkill, FlowEventList& events) {
  Engine::NotBuilt("SkillUse::RunSkill");
}
bool SkillUse::HasAssistLoopLock(const AssistSkillData* assistSkill, const std::vector<AssistSkillData>& assists) {
  Engine::NotBuilt("SkillUse::HasAssistLoopLock");
}

}  // namespace Quib::Battle
