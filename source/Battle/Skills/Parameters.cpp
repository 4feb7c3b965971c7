#include "source/Battle/Skills/Parameters.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

CustomFloat ValueParameter::Evaluate(const VadovCharacter& perpetrator, const VadovCharacter& target) const {
  Engine::NotBuilt("ValueParameter::Evaluate");
}
std::string ValueParameter::ToString() const { Engine::NotBuilt("ValueParameter::ToString"); }
ValueParameter ConstantFloatParameter(CustomFloat value) { Engine::NotBuilt("ConstantFloatParameter"); }
ValueParameter StatParameter(ECharacterStat stat, bool isPercent) { Engine::NotBuilt("StatParameter"); }
bool LogicalParameter::Evaluate(const VadovCharacter& perpetrator, const VadovCharacter& target) const {
  Engine::NotBuilt("LogicalParameter::Evaluate");
}
std::string LogicalParameter::ToString() const { Engine::NotBuilt("LogicalParameter::ToString"); }
LogicalParameter ConstantLogicalParameter(bool value) { Engine::NotBuilt("ConstantLogicalParameter"); }
LogicalParameter ComparisonParameter(ValueParameter left, EComparisonOperator comparisonOperator,
                                     ValueParameter right) {
  Engine::NotBuilt("ComparisonParameter");
}
LogicalParameter CompositeLogicalParameter(LogicalParameter left, ELogicalOperator logicalOperator,
                                           LogicalParameter right) {
  Engine::NotBuilt("CompositeLogicalParameter");
}
bool Compare(CustomFloat left, EComparisonOperator comparisonOperator, CustomFloat right) {
  Engine::NotBuilt("Compare");
}

}  // namespace Quib::Battle
