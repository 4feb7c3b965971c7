#pragma once

#include <charconv>
#include <string_view>

namespace Quib::Battle {

inline std::string_view TrimBlanks(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\v\f\r";
  size_t first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

// Reads an integer from a data text. Blanks around it and a leading sign are allowed. If the text is invalid, the
// number doesn't change.
template <class T>
bool ReadInteger(std::string_view text, T& number) {
  text = TrimBlanks(text);
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return false;
  }
  T read = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  number = read;
  return true;
}

}  // namespace Quib::Battle
