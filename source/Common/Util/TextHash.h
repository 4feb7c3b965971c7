#pragma once

#include <cstdint>
#include <string_view>

namespace Quib {

// A number for a text, to compare ids quickly. It is the same everywhere in the game; 0 for an empty text. Don't store
// or send it: another build may have other numbers.
inline int32_t TextHash(std::string_view text) {
  if (text.empty()) return 0;
  const uint64_t hash = std::hash<std::string_view>()(text);
  return int32_t(hash ^ hash >> 32);
}

}  // namespace Quib
