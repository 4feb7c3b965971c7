#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// A duel with the sample set, in which one file is replaced. The input's first line names the file, and the others are
// its new content; "battle.json" is the battle itself. An input that names no file isn't a duel, and finds no fault.
struct DamagedData {
  // Plays and checks the duel. Returns "" if both end with a verdict or one clear message, and agree.
  static std::string FindFault(std::string_view input);

  // The same input with one change: something copied from elsewhere in the sample set, doubled, left out or absurd.
  static std::string Damage(std::string_view input, uint32_t seed);
  static std::string GetSample(std::string_view file);  // undamaged
};
