#include "source/Battle/Skills/Constraints.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void OutcomeConstraint::Constrain(OutcomeView outcomes, CharacterList& xCharacters, CharacterList& zCharacters) const {
  Engine::NotBuilt("OutcomeConstraint::Constrain");
}
OutcomeConstraint AOEDamageConstraint() { Engine::NotBuilt("AOEDamageConstraint"); }
OutcomeConstraint AOEDealsDamageConstraint() { Engine::NotBuilt("AOEDealsDamageConstraint"); }
OutcomeConstraint AOETakesDamageConstraint() { Engine::NotBuilt("AOETakesDamageConstraint"); }
OutcomeConstraint ChangeTurnMeterIncreasedConstraint() { Engine::NotBuilt("ChangeTurnMeterIncreasedConstraint"); }
OutcomeConstraint ChangeTurnMeterReducedConstraint() { Engine::NotBuilt("ChangeTurnMeterReducedConstraint"); }
OutcomeConstraint ConvertStatusConstraint() { Engine::NotBuilt("ConvertStatusConstraint"); }
OutcomeConstraint CounterattacksConstraint() { Engine::NotBuilt("CounterattacksConstraint"); }
OutcomeConstraint DealsDamageConstraint() { Engine::NotBuilt("DealsDamageConstraint"); }
OutcomeConstraint DealsCriticalDamageConstraint() { Engine::NotBuilt("DealsCriticalDamageConstraint"); }
OutcomeConstraint DodgesConstraint() { Engine::NotBuilt("DodgesConstraint"); }
OutcomeConstraint HealsConstraint(bool onlyDirectHeals) { Engine::NotBuilt("HealsConstraint"); }
OutcomeConstraint KnocksOutConstraint() { Engine::NotBuilt("KnocksOutConstraint"); }
OutcomeConstraint LosesTagConstraint(std::string_view tag) { Engine::NotBuilt("LosesTagConstraint"); }
OutcomeConstraint MissesConstraint() { Engine::NotBuilt("MissesConstraint"); }
OutcomeConstraint ReceivesTagConstraint(std::string_view tag) { Engine::NotBuilt("ReceivesTagConstraint"); }
OutcomeConstraint RemovesTagConstraint(std::string_view tag) { Engine::NotBuilt("RemovesTagConstraint"); }
OutcomeConstraint ResistsConstraint() { Engine::NotBuilt("ResistsConstraint"); }
OutcomeConstraint ReviveConstraint() { Engine::NotBuilt("ReviveConstraint"); }
OutcomeConstraint RunAssistConstraint() { Engine::NotBuilt("RunAssistConstraint"); }
OutcomeConstraint StealGainsConstraint() { Engine::NotBuilt("StealGainsConstraint"); }
OutcomeConstraint StealLosesConstraint() { Engine::NotBuilt("StealLosesConstraint"); }
OutcomeConstraint SturdyConstraint() { Engine::NotBuilt("SturdyConstraint"); }
OutcomeConstraint HealthFallsBelowConstraint(CustomFloat healthThreshold) {
  Engine::NotBuilt("HealthFallsBelowConstraint");
}
OutcomeConstraint HealthRisesAboveConstraint(CustomFloat healthThreshold) {
  Engine::NotBuilt("HealthRisesAboveConstraint");
}

}  // namespace Quib::Battle
