#pragma once

#include "source/Battle/Skills/Condition.h"

namespace Quib::Battle {

struct MomentEvaluation {
  bool HasPassed = false;
  CharacterSet WTargets, KTargets;  // whom the moment is about, and the other party
};

// Decides whether a trigger reacts to a moment: always, never, or by a condition, whose X and Z become W and K.
struct MomentValidator {
  bool IsConstant = true;
  bool AlwaysPass = true;
  Battle::Condition Condition;

  MomentEvaluation Evaluate(EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator) const;
};
MomentValidator ConstantMomentValidator(bool alwaysPass);
MomentValidator ConditionalMomentValidator(Condition condition);

}  // namespace Quib::Battle
