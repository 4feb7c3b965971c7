#pragma once

#include <charconv>
#include <string_view>

namespace Quib::Battle {

// An integer as data texts write it: blanks around it and a leading sign are allowed.
template <class T>
bool ReadInteger(std::string_view text, T& number) {
  constexpr std::string_view blanks = " \t\n\v\f\r";
  size_t first = text.find_first_not_of(blanks);
  if (first == std::string_view::npos) return false;
  text = text.substr(first, text.find_last_not_of(blanks) + 1 - first);
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return false;
  }
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

}  // namespace Quib::Battle
