#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const AssistEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("AssistEffect");
}
static const RegisterEffect<AssistEffect> _assist;

void Hit(VadovTriggerContext& context, const UseSkillEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("UseSkillEffect");
}
static const RegisterEffect<UseSkillEffect> _useSkill;

void Hit(VadovTriggerContext& context, const ScorePointsEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ScorePointsEffect");
}
static const RegisterEffect<ScorePointsEffect> _scorePoints;

void Hit(VadovTriggerContext& context, const AmbianceEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("AmbianceEffect");
}
static const RegisterEffect<AmbianceEffect> _ambiance;

void Hit(VadovTriggerContext& context, const BattleAchievementCompleteEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("BattleAchievementCompleteEffect");
}
static const RegisterEffect<BattleAchievementCompleteEffect> _battleAchievementComplete;

void Hit(VadovTriggerContext& context, const GrantExtraActionEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("GrantExtraActionEffect");
}
static const RegisterEffect<GrantExtraActionEffect> _grantExtraAction;

void Handle(VadovTriggerContext& context, const VisualVadovEffect& effect, VadovCharacter& perpetrator) {
  Engine::NotBuilt("VisualVadovEffect");
}
static const RegisterEffect<VisualVadovEffect> _visualVadov;

}  // namespace Quib::Battle
