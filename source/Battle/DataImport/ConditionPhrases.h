#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/Skills/Condition.h"

namespace Quib::Battle {

struct NewVadovConditionFactory {
  // Several conditions stand between ";", with their subjects and parameters; the last of a list serves the rest. "*"
  // before a subject: its fighters are taken. ArgumentError, FormatError.
  static Condition CreateCondition(std::string_view condition, std::string_view conditionSubject,
                                   std::string_view conditionParameter);
  static Condition CreateSingleCondition(std::string_view condition, ETargetType subjectType,
                                         std::string_view conditionParameter);
  static std::vector<std::string> GetPhrases();
};

}  // namespace Quib::Battle
