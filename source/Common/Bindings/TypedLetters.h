#pragma once

#include <string>

namespace Quib {

// Classifies the letters that players type, in all scripts.
struct TypedLetters {
  static bool IsPictogram(char32_t letter);  // emoji and other symbols that are neither currency nor mathematics
  static bool IsWhiteSpace(char32_t letter);
  // Replaces each match of a regular expression. "$1" is the match's first group. Throws FormatError if the expression
  // or the replacement is invalid.
  static std::string Replace(const std::string& text, const std::string& pattern, const std::string& replacement);
};

}  // namespace Quib
