#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

// Makes of a designers' phrase what decides whether a skill's moment has come.
struct NewVadovMomentFactory {
  // The subject: a target phrase, or one, a comma and the moment's parameter. ArgumentError, FormatError.
  static MomentValidator CreateMomentEvaluator(std::string_view moment, std::string_view momentSubject);
  static std::vector<std::string> GetPhrases();  // of all events that can be a moment
};

}  // namespace Quib::Battle
