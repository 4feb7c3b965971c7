#pragma once

#include <cstdint>

namespace Quib {

// An index into a table of looks: the rarity and the evolution of a character.
struct Indexed2DValue {
  int32_t X = 0, Y = 0;
  bool operator==(const Indexed2DValue&) const = default;
};

}  // namespace Quib
