#pragma once

#include <cmath>
#include <optional>

#include "source/Battle/Common/ReadInteger.h"

namespace Quib {

// Parses a number in a clip, such as "-0.5". No value: the word isn't a number.
inline std::optional<float> ReadDecimal(std::string_view word) {
  float number = 0;
  const bool isNumber = Battle::ReadInteger(word, number) && std::isfinite(number);
  return isNumber ? std::optional(number) : std::nullopt;
}

}  // namespace Quib
