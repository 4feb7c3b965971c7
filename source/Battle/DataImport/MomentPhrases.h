#pragma once

#include <string_view>

#include "source/Battle/Skills/MomentValidator.h"

namespace Quib::Battle {

struct NewVadovMomentFactory {
  // The subject: a target phrase, or one, a comma and the moment's parameter. ArgumentError, FormatError.
  static MomentValidator CreateMomentEvaluator(std::string_view moment, std::string_view momentSubject);
};

}  // namespace Quib::Battle
