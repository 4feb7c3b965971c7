#include "source/Battle/Skills/Occasion.h"

#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

// True if evaluating a constraint draws no random number, can't fail, and looks up only fighters of a fixed type.
static bool IsQuiet(const CharacterConstraint& constraint) {
  using Form = CharacterConstraint::Form;
  auto canFail = [](const ValueParameter& value) { return value.Stat && *value.Stat != ECharacterStat::CurrentHealth; };
  switch (constraint.Is) {
    case Form::Logical:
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

static Occasion GetOccasionOfBuilt(const Condition& condition, EActivationMoment moment) {
  if (condition.Moments != 0 && (condition.Moments & MomentBit(moment)) == 0) return {};
  const bool isAboutAll = condition.Cardinality == ETargetCardinality::All;
  bool isQuiet = !isAboutAll || VadovValidator::IsFixed(condition.Target);
  bool isAboutSelf = false, isAboutTurnOwner = false;
  Occasion occasion{.Outcomes = Occasion::Anything};
  for (const auto* constraints : {&condition.X, &condition.Z}) {
    for (const CharacterConstraint& constraint : *constraints) {
      isQuiet &= IsQuiet(constraint);
      if (constraint.Is == CharacterConstraint::Form::TargetType) occasion.LooksUp = constraint.Target;
      if (constraints == &condition.Z) continue;
      isAboutSelf |= constraint.Target == ETargetType::Self;
      isAboutTurnOwner |= constraint.Target == ETargetType::TurnOwner;
    }
  }
  if (!isQuiet) return {.Outcomes = Occasion::Anything};
  if (isAboutAll) occasion.LooksUp = condition.Target;
  occasion.IsOwnTurn = isAboutSelf && isAboutTurnOwner;
  for (const OutcomeConstraint& constraint : condition.XOutcomes) occasion.Outcomes = constraint.Kinds;
  for (const OutcomeConstraint& constraint : condition.ZOutcomes) {
    // A condition about all of X passes without any Z.
    if (!isAboutAll || !constraint.NarrowsOne()) occasion.Outcomes = constraint.Kinds;
  }
  return occasion;
}

static Occasion GetOccasion(const Condition& condition, EActivationMoment moment) {
  static constexpr Occasion always{.Outcomes = Occasion::Anything};
  switch (condition.Is) {
    case Condition::Form::Constant:
      return condition.Pass ? always : Occasion();
    case Condition::Form::CountTag:
      return moment == condition.MomentToNotActivate ? Occasion() : always;
    case Condition::Form::Composed:  // parts after a failed one aren't evaluated
      return condition.Parts.empty() ? Occasion() : GetOccasion(condition.Parts.front(), moment);
    case Condition::Form::Built:
      return GetOccasionOfBuilt(condition, moment);
    case Condition::Form::Chance:
      break;
  }
  return always;
}

Occasions::Occasions(const MomentValidator& momentValidator, const Condition& condition) {
  if (momentValidator.IsConstant && !momentValidator.AlwaysPass) return;
  const Condition& first = momentValidator.IsConstant ? condition : momentValidator.Condition;
  for (size_t i = 0; i < _atMoment.size(); ++i) _atMoment[i] = GetOccasion(first, EActivationMoment(i));
}

const Occasions Occasions::Always({}, {});

void Occasions::Add(const Occasions& next) {
  for (size_t i = 0; i < _atMoment.size(); ++i) {
    Occasion& occasion = _atMoment[i];
    const Occasion& other = next._atMoment[i];
    if (other.Outcomes != 0) occasion.IsOwnTurn = other.IsOwnTurn && (occasion.IsOwnTurn || occasion.Outcomes == 0);
    occasion.Outcomes |= other.Outcomes;
    if (other.LooksUp != ETargetType::None) occasion.LooksUp = other.LooksUp;
  }
}

}  // namespace Quib::Battle
