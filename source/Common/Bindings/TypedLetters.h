#pragma once

#include <string>

namespace Quib {

// What the letters are of which players make up names, in all scripts.
struct TypedLetters {
  static bool IsPictogram(char32_t letter);  // emoji and other symbols that are neither currency nor mathematics
  static bool IsWhiteSpace(char32_t letter);
  // The text with each match of a regular expression replaced; "$1" is the match's first group. FormatError: the
  // expression or the replacement is none.
  static std::string Replace(const std::string& text, const std::string& pattern, const std::string& replacement);
};

}  // namespace Quib
