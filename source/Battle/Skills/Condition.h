#pragma once

#include <span>
#include <string>
#include <vector>

#include "source/Battle/Model/CharacterSet.h"
#include "source/Battle/Skills/Constraints.h"

namespace Quib::Battle {

class VadovContext;

// A set of activation moments, one bit each; 0 stands for any.
using ActivationMoments = uint32_t;
constexpr ActivationMoments MomentBit(EActivationMoment moment) { return 1u << int32_t(moment); }

struct ConditionEvaluation {
  bool HasPassed = false;
  int32_t RepeatCount = 0;
  bool IsMaxRepeat = false;  // RepeatCount limits how many of the trigger's effects a target can have
  bool OverwritesConditionalTargets = false;
  CharacterSet XTargets, ZTargets;  // only valid if the condition has passed
};

// Decides whether something may happen, how often, and which fighters it affects. All battles share the object, because
// evaluating it doesn't change it.
struct Condition {
  enum class Form : uint8_t { Constant, Chance, CountTag, Composed, Built };
  Form Is = Form::Constant;
  bool Pass = true;
  ActivationMoments Moments = 0;  // of a built condition: when it can pass
  ETargetType Target = ETargetType::None;
  ETargetCardinality Cardinality = ETargetCardinality::One;
  std::vector<CharacterConstraint> X, Z;
  std::vector<OutcomeConstraint> XOutcomes, ZOutcomes;
  CustomFloat Chance;
  Battle::Tag Tag;
  EActivationMoment MomentToNotActivate = EActivationMoment::None;
  bool IsMaxCount = false;
  std::vector<Condition> Parts;
  int32_t SelectedTargetIndex = -1;  // the part whose fighters are used; -1: those that are in all parts

  ConditionEvaluation Evaluate(EActivationMoment moment, VadovContext& context, VadovCharacter& perpetrator) const;
};
Condition ConstantCondition(bool pass);
Condition ChanceCondition(CustomFloat chance);
Condition CountTagCondition(ETargetType targetType, std::string_view tag, EActivationMoment momentToNotActivate,
                            bool maxCount);
Condition ComposedCondition(std::vector<Condition> conditions, int32_t selectedTargetIndex);

ENUM(EConstraintTarget, None, X, Z)

// Builds a condition, where X is its subject, and Z the other party of the same event.
class ConditionBuilder {
 public:
  // Does nothing for None. An outcome constraint for Z applies its X role to Z, and its Z role to X.
  ConditionBuilder& AddConstraint(EConstraintTarget set, CharacterConstraint constraint);
  ConditionBuilder& AddConstraint(EConstraintTarget set, OutcomeConstraint constraint);
  ConditionBuilder& AddConstraint(EConstraintTarget set, LogicalParameter logicalParameter) {
    return AddConstraint(set, LogicalConstraint(std::move(logicalParameter)));
  }
  ConditionBuilder& AddConstraint(EConstraintTarget set, ETargetType targetType) {
    return AddConstraint(set, TargetTypeConstraint(targetType));
  }
  ConditionBuilder& AddConstraint(EConstraintTarget set, EVadovTeam team) {
    return AddConstraint(set, VadovTeamConstraint(team));
  }
  template <class Constraint>
  ConditionBuilder& AddXConstraint(Constraint constraint) {
    return AddConstraint(EConstraintTarget::X, std::move(constraint));
  }
  template <class Constraint>
  ConditionBuilder& AddZConstraint(Constraint constraint) {
    return AddConstraint(EConstraintTarget::Z, std::move(constraint));
  }
  ConditionBuilder& AddMomentConstraint(EActivationMoment activationMoment);
  Condition Build(ETargetType conditionTargetType) const;

 private:
  Condition _condition;
};

}  // namespace Quib::Battle
