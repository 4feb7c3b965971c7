#pragma once

#include <cstdint>
#include <string_view>

namespace Quib {

// A text as a number, everywhere the same in the game, so that ids are compared quickly. 0 for an empty one. Never
// stored or sent: another build may have other numbers.
inline int32_t TextHash(std::string_view text) {
  if (text.empty()) return 0;
  const uint64_t hash = std::hash<std::string_view>()(text);
  return int32_t(hash ^ hash >> 32);
}

}  // namespace Quib
