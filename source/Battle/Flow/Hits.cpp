#include "source/Battle/Flow/VadovValidator.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

bool VadovValidator::IsCritical(const DamageEffect& effect, const VadovCharacter& perpetrator,
                                const VadovCharacter& target) {
  Engine::NotBuilt("VadovValidator::IsCritical");
}
bool VadovValidator::WasDodged(const VadovCharacter& perpetrator, const VadovCharacter& target) {
  Engine::NotBuilt("VadovValidator::WasDodged");
}
bool VadovValidator::WasCountered(const VadovCharacter& perpetrator, const VadovCharacter& target) {
  Engine::NotBuilt("VadovValidator::WasCountered");
}
bool VadovValidator::IsDamageImmune(const VadovCharacter& perpetrator, const VadovCharacter& target) {
  Engine::NotBuilt("VadovValidator::IsDamageImmune");
}
DebuffResultType VadovValidator::HasResisted(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                             EVadovEffectResist vadovEffectResist) {
  Engine::NotBuilt("VadovValidator::HasResisted");
}
DebuffResultType VadovValidator::HasResisted(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                             bool ignoreDebuffStats, EStatusEffectType statusEffectType) {
  Engine::NotBuilt("VadovValidator::HasResisted");
}
DebuffResultType VadovValidator::HasAbsoluteResisted(const VadovCharacter& target, EStatusEffectType statusEffectType) {
  Engine::NotBuilt("VadovValidator::HasAbsoluteResisted");
}
std::vector<CounterSkillData> VadovValidator::GetCounterSkillsAndFlagAsExecuted(OutcomeList& outcomes) {
  Engine::NotBuilt("VadovValidator::GetCounterSkillsAndFlagAsExecuted");
}
std::vector<AssistSkillData> VadovValidator::GetAssistSkill(OutcomeView outcomes) {
  Engine::NotBuilt("VadovValidator::GetAssistSkill");
}
DebuffResultType VadovValidator::HandleDebuff(const VadovCharacter& perpetrator, const VadovCharacter& target,
                                              CustomFloat resistChance, bool ignoreDebuffStats,
                                              EStatusEffectType statusEffectType) {
  Engine::NotBuilt("VadovValidator::HandleDebuff");
}

}  // namespace Quib::Battle
