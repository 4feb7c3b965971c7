#pragma once

#include <array>
#include <string_view>

#include "source/Battle/Skills/Condition.h"

namespace Quib::Battle {

// A constraint that may need the phrase's parameter.
template <class T>
class ConstraintMaker {
 public:
  constexpr ConstraintMaker() = default;
  constexpr ConstraintMaker(T (*plain)()) : _plain(plain) {}
  constexpr ConstraintMaker(T (*ofParameter)(std::string_view parameter)) : _ofParameter(ofParameter) {}
  explicit operator bool() const { return _plain || _ofParameter; }
  T operator()(std::string_view parameter) const { return _ofParameter ? _ofParameter(parameter) : _plain(); }

 private:
  T (*_plain)() = nullptr;
  T (*_ofParameter)(std::string_view parameter) = nullptr;
};

// What a designers' phrase says of its subject, X, and of Z, the other party of the same event. The phrases themselves
// call the subject x or w, and their parameter y or w2.
struct EventPhrase {
  bool IsAboutSubject = true;                                  // false: X is any fighter who matches
  std::array<ConstraintMaker<CharacterConstraint>, 2> X = {};  // what else X must be
  ConstraintMaker<CharacterConstraint> Z = {};
  ConstraintMaker<OutcomeConstraint> XDoes = {}, ZDoes = {};  // what they do to each other
  EActivationMoment At = EActivationMoment::None;             // None: at any moment

  Condition Build(ETargetType subject, std::string_view parameter) const;
};

// Used for both moments and conditions. The thresholds are decimals: throws MissingArgumentError, FormatError.
OutcomeConstraint HealsDirectly();
OutcomeConstraint HealthFallsBelow(std::string_view threshold);
OutcomeConstraint HealthRisesAbove(std::string_view threshold);
CharacterConstraint OwnsTheTurn();

}  // namespace Quib::Battle
