#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// How an alliance's values are written, on every screen.
struct AllianceWords {
  // "[OWL] Owls", for a text that may have tags. `between`: '\n' where it has two lines.
  static std::string Name(const std::string& tag, const std::string& name, char between = ' ');
  static std::string Members(int32_t count);  // "12/50"
  static std::string Trophies(int32_t sum);   // "1.2M"
  static std::string Place(int64_t rank);     // in the world's ranking: "12", or "-" without one
  static std::string Least(int32_t amount);   // of level or trophies, to be let in: "300", or "None" below 1
};

}  // namespace Quib
