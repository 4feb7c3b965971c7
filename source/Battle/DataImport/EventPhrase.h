#pragma once

#include <array>
#include <string_view>

#include "source/Battle/Skills/Condition.h"

namespace Quib::Battle {

// A constraint that may need y, the phrase's parameter.
template <class T>
class ConstraintMaker {
 public:
  constexpr ConstraintMaker() = default;
  constexpr ConstraintMaker(T (*plain)()) : _plain(plain) {}
  constexpr ConstraintMaker(T (*ofY)(std::string_view y)) : _ofY(ofY) {}
  explicit operator bool() const { return _plain || _ofY; }
  T operator()(std::string_view y) const { return _ofY ? _ofY(y) : _plain(); }

 private:
  T (*_plain)() = nullptr;
  T (*_ofY)(std::string_view y) = nullptr;
};

// What a designers' phrase says of its subject, X, and of Z, the other party of the same event.
struct EventPhrase {
  bool IsAboutSubject = true;                                  // false: X needn't be the subject
  std::array<ConstraintMaker<CharacterConstraint>, 2> X = {};  // must also be
  ConstraintMaker<CharacterConstraint> Z = {};
  ConstraintMaker<OutcomeConstraint> XDoes = {}, ZDoes = {};  // to each other
  EActivationMoment At = EActivationMoment::None;             // none: whenever it is asked

  Condition Build(ETargetType subject, std::string_view y) const;
};

// What both moments and conditions speak of. The thresholds are decimals: MissingArgumentError, FormatError.
OutcomeConstraint HealsDirectly();
OutcomeConstraint HealthFallsBelow(std::string_view threshold);
OutcomeConstraint HealthRisesAbove(std::string_view threshold);
CharacterConstraint OwnsTheTurn();

}  // namespace Quib::Battle
