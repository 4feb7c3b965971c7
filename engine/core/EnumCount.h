#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <utility>

namespace Engine {

// The compiler prints a defined value by name, "E::Live", and any other number as "(E)57".
template <auto... values>
constexpr std::string_view Written() {
  return __PRETTY_FUNCTION__;  // "… [values = <Quib::E::Live, Quib::E::Gone, (Quib::E)2>]"
}

template <class E, int32_t... number>
constexpr size_t CountPlaces(std::integer_sequence<int32_t, number...>) {
  size_t count = 0, place = 0;
  char before = 0, first = 0;  // the previous character; the first one of a name or number
  for (const char letter : Written<E(number)...>()) {
    if (before == ' ' || before == ':' || before == ')') first = letter;
    before = letter;
    if (letter != ',' && letter != ']') continue;
    ++place;
    if (first < '0' || first > '9') count = place;
  }
  if (count == place) throw "EnumCount supports values up to 254.";
  return count;
}
// The size of an array that is indexed by the values of E, from 0 to the highest.
template <class E>
inline constexpr size_t EnumCount = CountPlaces<E>(std::make_integer_sequence<int32_t, 256>());

}  // namespace Engine
