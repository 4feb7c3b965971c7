#pragma once

#include <string>

namespace Quib {

// What the letters are of which players make up names.
struct TypedLetters {
  static bool IsPictogram(char32_t letter);  // emoji and other symbols that are neither currency nor mathematics
  static bool IsWhiteSpace(char32_t letter);
};

}  // namespace Quib
