#include "source/Battle/Skills/Constraints.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void CharacterConstraint::Constrain(VadovCharacter& self, VadovModel& model, CharacterList& characters) const {
  Engine::NotBuilt("CharacterConstraint::Constrain");
}
CharacterConstraint LogicalConstraint(LogicalParameter logicalParameter) { Engine::NotBuilt("LogicalConstraint"); }
CharacterConstraint VadovTeamConstraint(EVadovTeam team) { Engine::NotBuilt("VadovTeamConstraint"); }
CharacterConstraint BattleRegionConstraint() { Engine::NotBuilt("BattleRegionConstraint"); }
CharacterConstraint HasTagConstraint(std::string_view tag) { Engine::NotBuilt("HasTagConstraint"); }
CharacterConstraint DoesNotHaveTagConstraint(std::string_view tag) { Engine::NotBuilt("DoesNotHaveTagConstraint"); }
CharacterConstraint TargetTypeConstraint(ETargetType targetType) { Engine::NotBuilt("TargetTypeConstraint"); }
CharacterConstraint TurnOwnerConstraint() { Engine::NotBuilt("TurnOwnerConstraint"); }
CharacterConstraint TagComparerConstraint(std::string_view tag, CustomFloat value,
                                          EComparisonOperator compareOperation) {
  Engine::NotBuilt("TagComparerConstraint");
}
CharacterConstraint TagComparerConstraint(std::string_view tag, ETargetType comparedTargetType,
                                          EComparisonOperator compareOperation) {
  Engine::NotBuilt("TagComparerConstraint");
}
CharacterConstraint StatComparerConstraint(ValueParameter stat, ETargetType comparedTargetType,
                                           EComparisonOperator compareOperation) {
  Engine::NotBuilt("StatComparerConstraint");
}

}  // namespace Quib::Battle
