#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const GrantSkillEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("GrantSkillEffect");
}
void OnApply(VadovContext& context, const GrantSkillEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantSkillEffect");
}
void OnRemove(VadovContext& context, const GrantSkillEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantSkillEffect");
}
static const RegisterEffect<GrantSkillEffect> _grantSkill;

void Hit(VadovTriggerContext& context, const GrantBossBuffEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("GrantBossBuffEffect");
}
void OnApply(VadovContext& context, const GrantBossBuffEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantBossBuffEffect");
}
void OnRemove(VadovContext& context, const GrantBossBuffEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantBossBuffEffect");
}
static const RegisterEffect<GrantBossBuffEffect> _grantBossBuff;

void Hit(VadovTriggerContext& context, const GrantSpecialBuffEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("GrantSpecialBuffEffect");
}
void OnApply(VadovContext& context, const GrantSpecialBuffEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantSpecialBuffEffect");
}
void OnRemove(VadovContext& context, const GrantSpecialBuffEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantSpecialBuffEffect");
}
static const RegisterEffect<GrantSpecialBuffEffect> _grantSpecialBuff;

void Hit(VadovTriggerContext& context, const RemoveSkillEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("RemoveSkillEffect");
}
static const RegisterEffect<RemoveSkillEffect> _removeSkill;

void Hit(VadovTriggerContext& context, const RemoveBossBuffEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("RemoveBossBuffEffect");
}
static const RegisterEffect<RemoveBossBuffEffect> _removeBossBuff;

void Hit(VadovTriggerContext& context, const RemoveSpecialBuffEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("RemoveSpecialBuffEffect");
}
static const RegisterEffect<RemoveSpecialBuffEffect> _removeSpecialBuff;

void Hit(VadovTriggerContext& context, const GrantTagEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("GrantTagEffect");
}
static const RegisterEffect<GrantTagEffect> _grantTag;

void Hit(VadovTriggerContext& context, const RemoveTagEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("RemoveTagEffect");
}
static const RegisterEffect<RemoveTagEffect> _removeTag;

void Hit(VadovTriggerContext& context, const StackSkillsEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("StackSkillsEffect");
}
static const RegisterEffect<StackSkillsEffect> _stackSkills;

void Hit(VadovTriggerContext& context, const UnstackSkillsEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("UnstackSkillsEffect");
}
static const RegisterEffect<UnstackSkillsEffect> _unstackSkills;

}  // namespace Quib::Battle
