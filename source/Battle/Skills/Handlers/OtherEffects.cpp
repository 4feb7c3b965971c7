#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/SkillHandler.h"

namespace Quib::Battle {

static void Hit(VadovTriggerContext& context, const AssistEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  context.AddOutcome<AssistOutcome>(effect, perpetrator, target);
}
static const RegisterEffect<AssistEffect> _assist;

static void Hit(VadovTriggerContext& context, const UseSkillEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  const ISkill* skill = context.VadovModel.GetSkill(effect.SkillId);
  if (!skill) {
    context.VadovModel.MessageRouter.RaiseLogErrorMessage(
        "[UseSkillEffectHandler::Hit] Skill not found or preloaded: {0}", effect.SkillId);
    return;
  }
  context.VadovModel.SkillHandler->QueueSkill(*skill);
  context.AddOutcome<UseSkillOutcome>(effect, perpetrator, target);
}
static const RegisterEffect<UseSkillEffect> _useSkill;

// These effects only add an outcome, which scores, achievements and the view read.
static void Hit(VadovTriggerContext& context, const ScorePointsEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  context.AddOutcome<ScorePointsOutcome>(effect, perpetrator, target);
}
static const RegisterEffect<ScorePointsEffect> _scorePoints;

static void Hit(VadovTriggerContext& context, const AmbianceEffect& effect, VadovCharacter& perpetrator,
                VadovCharacter& target) {
  context.AddOutcome<AmbianceOutcome>(effect, perpetrator, target);
}
static const RegisterEffect<AmbianceEffect> _ambiance;

static void Hit(VadovTriggerContext& context, const BattleAchievementCompleteEffect& effect,
                VadovCharacter& perpetrator, VadovCharacter& target) {
  context.AddOutcome<BattleAchievementCompleteOutcome>(effect, perpetrator, target);
}
static const RegisterEffect<BattleAchievementCompleteEffect> _battleAchievementComplete;

static void Hit(VadovTriggerContext&, const GrantExtraActionEffect& effect, VadovCharacter&, VadovCharacter& target) {
  target.AddExtraActions(effect.ActionsToGrant);
}
static const RegisterEffect<GrantExtraActionEffect> _grantExtraAction;

// A visual effect is also shown on knocked-out fighters, and never misses.
static void Handle(VadovTriggerContext& context, const VisualVadovEffect& effect, VadovCharacter& perpetrator) {
  for (VadovCharacter* target : context.VadovModel.Validator().GetTargets(effect.Target, perpetrator)) {
    context.AddOutcome<VisualEffectOutcome>(effect, perpetrator, *target);
  }
}
static const RegisterEffect<VisualVadovEffect> _visualVadov;

}  // namespace Quib::Battle
