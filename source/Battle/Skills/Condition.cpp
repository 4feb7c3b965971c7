#include "source/Battle/Skills/Condition.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

ETargetCardinality Condition::TargetTypeCardinality() const { Engine::NotBuilt("Condition::TargetTypeCardinality"); }
ConditionEvaluation Condition::Evaluate(EActivationMoment moment, VadovContext& context,
                                        VadovCharacter& perpetrator) const {
  Engine::NotBuilt("Condition::Evaluate");
}
Condition ConstantCondition(bool pass) { Engine::NotBuilt("ConstantCondition"); }
Condition ChanceCondition(CustomFloat chance) { Engine::NotBuilt("ChanceCondition"); }
Condition CountTagCondition(ETargetType targetType, std::string_view tag, EActivationMoment momentToNotActivate,
                            bool maxCount) {
  Engine::NotBuilt("CountTagCondition");
}
Condition ComposedCondition(std::vector<Condition> conditions, int32_t selectedTargetIndex) {
  Engine::NotBuilt("ComposedCondition");
}
ConditionBuilder& ConditionBuilder::AddXConstraint(CharacterConstraint constraint) {
  Engine::NotBuilt("ConditionBuilder::AddXConstraint");
}
ConditionBuilder& ConditionBuilder::AddXConstraint(OutcomeConstraint constraint) {
  Engine::NotBuilt("ConditionBuilder::AddXConstraint");
}
ConditionBuilder& ConditionBuilder::AddXConstraint(LogicalParameter logicalParameter) {
  Engine::NotBuilt("ConditionBuilder::AddXConstraint");
}
ConditionBuilder& ConditionBuilder::AddXConstraint(ETargetType targetType) {
  Engine::NotBuilt("ConditionBuilder::AddXConstraint");
}
ConditionBuilder& ConditionBuilder::AddXConstraint(EVadovTeam team) {
  Engine::NotBuilt("ConditionBuilder::AddXConstraint");
}
ConditionBuilder& ConditionBuilder::AddZConstraint(CharacterConstraint constraint) {
  Engine::NotBuilt("ConditionBuilder::AddZConstraint");
}
ConditionBuilder& ConditionBuilder::AddZConstraint(OutcomeConstraint constraint) {
  Engine::NotBuilt("ConditionBuilder::AddZConstraint");
}
ConditionBuilder& ConditionBuilder::AddZConstraint(LogicalParameter logicalParameter) {
  Engine::NotBuilt("ConditionBuilder::AddZConstraint");
}
ConditionBuilder& ConditionBuilder::AddZConstraint(ETargetType targetType) {
  Engine::NotBuilt("ConditionBuilder::AddZConstraint");
}
ConditionBuilder& ConditionBuilder::AddZConstraint(EVadovTeam team) {
  Engine::NotBuilt("ConditionBuilder::AddZConstraint");
}
ConditionBuilder& ConditionBuilder::AddMomentConstraint(EActivationMoment activationMoment) {
  Engine::NotBuilt("ConditionBuilder::AddMomentConstraint");
}
Condition ConditionBuilder::Build(ETargetType conditionTargetType) const {
  Engine::NotBuilt("ConditionBuilder::Build");
}

}  // namespace Quib::Battle
