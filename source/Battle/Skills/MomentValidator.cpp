#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

MomentEvaluation MomentValidator::Evaluate(EActivationMoment moment, VadovContext& context,
                                           VadovCharacter& perpetrator) const {
  if (IsConstant) return {AlwaysPass, {}, {}};
  ConditionEvaluation evaluation = Condition.Evaluate(moment, context, perpetrator);
  if (!evaluation.HasPassed) return {};
  return {true, evaluation.XTargets, evaluation.ZTargets};
}

MomentValidator ConstantMomentValidator(bool alwaysPass) { return {true, alwaysPass, {}}; }
MomentValidator ConditionalMomentValidator(Condition condition) { return {false, false, std::move(condition)}; }

}  // namespace Quib::Battle
