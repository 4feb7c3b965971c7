#include "source/Battle/Skills/Occasion.h"

#include <algorithm>

#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

static Occasion GetOccasionOfBuilt(const Condition& condition, EActivationMoment moment) {
  if (condition.Moments != 0 && (condition.Moments & MomentBit(moment)) == 0) return {};
  Occasion occasion{.Outcomes = Occasion::Anything};
  if (!condition.IsPlain) return occasion;
  auto isAbout = [&](ETargetType target) {
    return std::ranges::any_of(condition.X, [&](const CharacterConstraint& one) { return one.Target == target; });
  };
  if (isAbout(ETargetType::Self) && isAbout(ETargetType::TurnOwner)) {
    occasion.IsOwnTurn = true;
    occasion.LooksUp = condition.LooksUp;
  }
  for (const auto* constraints : {&condition.XOutcomes, &condition.ZOutcomes}) {
    if (!constraints->empty()) occasion = {.Outcomes = constraints->front().Kinds, .LooksUp = condition.LooksUp};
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
    case Condition::Form::Composed:  // what stands behind a part that fails is not asked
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

const Occasions Occasions::Never;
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
