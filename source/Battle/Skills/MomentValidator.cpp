#include "source/Battle/Skills/MomentValidator.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

MomentEvaluation MomentValidator::Evaluate(EActivationMoment moment, VadovContext& context,
                                           VadovCharacter& perpetrator) const {
  Engine::NotBuilt("MomentValidator::Evaluate");
}
MomentValidator ConstantMomentValidator(bool alwaysPass) { Engine::NotBuilt("ConstantMomentValidator"); }
MomentValidator ConditionalMomentValidator(Condition condition) { Engine::NotBuilt("ConditionalMomentValidator"); }

}  // namespace Quib::Battle
