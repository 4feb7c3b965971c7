#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// The texts for an alliance's values.
struct AllianceWords {
  // "[OWL] Owls", for a text that may contain tags. `between` is '\n' for a text with two lines.
  static std::string Name(const std::string& tag, const std::string& name, char between = ' ');
  static std::string Members(int32_t count);  // "12/50"
  static std::string Trophies(int32_t sum);   // "1.2M"
  static std::string Place(int64_t rank);     // in the world's ranking: "12", or "-" without one
  // The minimum level or trophies for joining: "300", or "None" below 1.
  static std::string MinimumText(int32_t amount);
};

}  // namespace Quib
