#pragma once

#include <cmath>
#include <optional>

#include "source/Battle/Common/ReadInteger.h"

namespace Quib {

// A number as clips write it, such as "-0.5". None: the word isn't one.
inline std::optional<float> ReadDecimal(std::string_view word) {
  float number = 0;
  const bool isNumber = Battle::ReadInteger(word, number) && std::isfinite(number);
  return isNumber ? std::optional(number) : std::nullopt;
}

}  // namespace Quib
