#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// A duel over the sample set with one of its files replaced. The input names the file in its first line and holds the
// new content in the others; "battle.json" is the battle itself. One that names no file is no duel, and no fault.
struct DamagedData {
  // Plays and checks the duel. "": both ended in a verdict or in one clear line, and agree.
  static std::string FindFault(std::string_view input);

  // The same with one thing changed: put in from elsewhere in the sample set, doubled, left out or absurd.
  static std::string Damage(std::string_view input, uint32_t seed);
  static std::string GetSample(std::string_view file);  // undamaged
};
