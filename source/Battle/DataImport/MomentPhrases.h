#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

// Turns a designers' phrase into an object that decides whether the moment for a skill has come.
struct NewVadovMomentFactory {
  // The subject is a target phrase, optionally followed by a comma and the moment's parameter. Throws ArgumentError,
  // FormatError.
  static MomentValidator CreateMomentEvaluator(std::string_view moment, std::string_view momentSubject);
  static std::vector<std::string> GetPhrases();  // of all events that can be a moment
};

}  // namespace Quib::Battle
