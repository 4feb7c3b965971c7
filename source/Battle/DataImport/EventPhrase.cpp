#include "source/Battle/DataImport/EventPhrase.h"

namespace Quib::Battle {

Condition EventPhrase::Build(ETargetType subject, std::string_view parameter) const {
  ConditionBuilder condition;
  if (IsAboutSubject) condition.AddXConstraint(subject);
  for (const auto& constraint : X) {
    if (constraint) condition.AddXConstraint(constraint(parameter));
  }
  if (Z) condition.AddZConstraint(Z(parameter));
  if (XDoes) condition.AddXConstraint(XDoes(parameter));
  if (ZDoes) condition.AddZConstraint(ZDoes(parameter));
  if (At != EActivationMoment::None) condition.AddMomentConstraint(At);
  return condition.Build(subject);
}

OutcomeConstraint HealsDirectly() { return HealsConstraint(true); }
OutcomeConstraint HealthFallsBelow(std::string_view threshold) {
  return HealthFallsBelowConstraint(CustomFloat::Parse(threshold));
}
OutcomeConstraint HealthRisesAbove(std::string_view threshold) {
  return HealthRisesAboveConstraint(CustomFloat::Parse(threshold));
}
CharacterConstraint OwnsTheTurn() { return TargetTypeConstraint(ETargetType::TurnOwner); }

}  // namespace Quib::Battle
