#pragma once

#include <cstdint>

namespace Quib {

// An index into a table of looks: the evolution and the rank of a character.
struct Indexed2DValue {
  int32_t X = 0, Y = 0;
  bool operator==(const Indexed2DValue&) const = default;
};

}  // namespace Quib
