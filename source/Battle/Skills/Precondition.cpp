/*
 * Works out in advance, for each moment, what must have happened before a trigger can fire, so
 * that idle triggers needn't run. The result may be too wide but must not be too narrow: where a
 * condition can't be judged beforehand, it becomes Anything, and the trigger runs. A Preconditions
 * object takes this from the part of the trigger that is evaluated first, and Add merges the
 * triggers of a skill in the order in which they run.
 */
#include "source/Battle/Skills/Precondition.h"

#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

// True if evaluating a constraint draws no random number, can't fail, and looks up only fighters of a fixed type.
static bool IsQuiet(const CharacterConstraint& constraint) {
  using Form = CharacterConstraint::Form;
  // Stats other than the current health count as able to fail, even those that GetValue supports.
  auto canFail = [](const ValueParameter& value) { return value.Stat && *value.Stat != ECharacterStat::CurrentHealth; };
  switch (constraint.Is) {
    case Form::Logical:
      // Composite expressions aren't looked into, so they are never quiet.
      return constraint.Logic.Parts.empty() && !canFail(constraint.Logic.Left) && !canFail(constraint.Logic.Right);
    case Form::TargetType:
      return VadovValidator::IsFixed(constraint.Target);
    case Form::CompareTag:
      return constraint.Target == ETargetType::None;
    case Form::CompareStat:
      return false;
    default:
      return true;
  }
}

static Precondition GetPreconditionOfBuilt(const Condition& condition, EActivationMoment moment) {
  // A mask of 0 sets no limit. Otherwise a moment whose bit is missing gives an empty
  // precondition, which is never met.
  if (condition.Moments != 0 && (condition.Moments & MomentBit(moment)) == 0) return {};
  const bool isAboutAll = condition.Cardinality == ETargetCardinality::All;
  bool isQuiet = !isAboutAll || VadovValidator::IsFixed(condition.Target);
  bool isAboutSelf = false, isAboutTurnOwner = false;
  Precondition precondition{.Outcomes = Precondition::Anything};
  for (const auto* constraints : {&condition.X, &condition.Z}) {
    for (const CharacterConstraint& constraint : *constraints) {
      isQuiet &= IsQuiet(constraint);
      // The last constraint of this form wins, and those of Z come after those of X.
      if (constraint.Is == CharacterConstraint::Form::TargetType) precondition.LookedUpTargets = constraint.Target;
      if (constraints == &condition.Z) continue;
      isAboutSelf |= constraint.Target == ETargetType::Self;
      isAboutTurnOwner |= constraint.Target == ETargetType::TurnOwner;
    }
  }
  // Drops all that was gathered, so that the trigger runs at this moment and makes its random
  // draws, errors and lookups happen. This also keeps LookedUpTargets to fixed types.
  if (!isQuiet) return {.Outcomes = Precondition::Anything};
  if (isAboutAll) precondition.LookedUpTargets = condition.Target;
  // If X has to be both the fighter itself and the owner of the turn, the turn must be the
  // fighter's own.
  precondition.IsOwnTurn = isAboutSelf && isAboutTurnOwner;
  // Each constraint replaces the kinds of the one before, so the last one counts, and one from Z
  // takes precedence over X.
  for (const OutcomeConstraint& constraint : condition.XOutcomes) precondition.Outcomes = constraint.Kinds;
  for (const OutcomeConstraint& constraint : condition.ZOutcomes) {
    // A condition about all of X passes without any Z.
    if (!isAboutAll || !constraint.NarrowsOne()) precondition.Outcomes = constraint.Kinds;
  }
  return precondition;
}

static Precondition GetPrecondition(const Condition& condition, EActivationMoment moment) {
  static constexpr Precondition always{.Outcomes = Precondition::Anything};
  switch (condition.Is) {
    case Condition::Form::Constant:
      return condition.Pass ? always : Precondition();
    case Condition::Form::CountTag:
      return moment == condition.MomentToNotActivate ? Precondition() : always;
    case Condition::Form::Composed:  // parts after a failed one aren't evaluated
      // The first part alone decides whether anything happens, so its precondition serves for the
      // whole.
      return condition.Parts.empty() ? Precondition() : GetPrecondition(condition.Parts.front(), moment);
    case Condition::Form::Built:
      return GetPreconditionOfBuilt(condition, moment);
    case Condition::Form::Chance:
      break;
  }
  return always;
}

Preconditions::Preconditions(const MomentValidator& momentValidator, const Condition& condition) {
  if (momentValidator.IsConstant && !momentValidator.AlwaysPass) return;
  // A validator that isn't constant is the first hurdle, and the condition behind it plays no part
  // here.
  const Condition& first = momentValidator.IsConstant ? condition : momentValidator.Condition;
  for (size_t i = 0; i < _atMoment.size(); ++i) _atMoment[i] = GetPrecondition(first, EActivationMoment(i));
}

// Built from a default validator and a default condition, so changing their defaults changes this
// too.
const Preconditions Preconditions::Always({}, {});

void Preconditions::Add(const Preconditions& next) {
  for (size_t i = 0; i < _atMoment.size(); ++i) {
    Precondition& precondition = _atMoment[i];
    const Precondition& other = next._atMoment[i];
    // Needs the old Outcomes, so it must come before the union below. A side that never fires has
    // no say: if these have Outcomes 0 and next is bound to its own turn, the result is bound too.
    // If these can fire in any turn, it isn't.
    if (other.Outcomes != 0)
      precondition.IsOwnTurn = other.IsOwnTurn && (precondition.IsOwnTurn || precondition.Outcomes == 0);
    precondition.Outcomes |= other.Outcomes;
    // The later trigger's lookup is the one that following effects find as their previous targets.
    if (other.LookedUpTargets != ETargetType::None) precondition.LookedUpTargets = other.LookedUpTargets;
  }
}

}  // namespace Quib::Battle
