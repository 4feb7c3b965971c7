#pragma once

#include <cstdint>
#include <string_view>

namespace Quib {

// A text as a number, everywhere the same in the game, so that ids are compared quickly. 0 for an empty one. Never stored
// or sent: it may change with the next version.
constexpr int32_t TextHash(std::string_view text) {
  if (text.empty()) return 0;
  uint32_t hash = 2166136261u;
  for (char letter : text) hash = (hash ^ uint8_t(letter)) * 16777619u;
  return int32_t(hash);
}

}  // namespace Quib
