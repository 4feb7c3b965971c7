#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/Condition.h"

namespace Quib::Battle {

struct NewVadovConditionFactory {
  // Several conditions are separated by ";", and so are their subjects and parameters. The last element of a shorter
  // list is used for the rest. The condition whose subject begins with "*" supplies the fighters. Throws ArgumentError,
  // FormatError.
  static Condition CreateCondition(std::string_view condition, std::string_view conditionSubject,
                                   std::string_view conditionParameter);
  static Condition CreateSingleCondition(std::string_view condition, ETargetType subjectType,
                                         std::string_view conditionParameter);
  static std::vector<std::string> GetPhrases();
};

}  // namespace Quib::Battle
