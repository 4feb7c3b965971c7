#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <utility>

namespace Engine {

// Only an enumerator is written with its name, "E::Live"; any other number as "(E)57".
template <auto value>
constexpr bool IsEnumerator() {
  constexpr std::string_view text = __PRETTY_FUNCTION__;  // "… [value = Quib::E::Live]"
  const char first = text[text.find_last_of(":)") + 1];
  return first < '0' || first > '9';
}

template <class E, int32_t... number>
constexpr size_t CountPlaces(std::integer_sequence<int32_t, number...>) {
  size_t count = 0;
  ((count = IsEnumerator<E(number)>() ? size_t(number) + 1 : count), ...);
  static_assert(!IsEnumerator<E(sizeof...(number) - 1)>(), "EnumCount looks no further.");
  return count;
}
// How many places a table needs that is looked up by the numbers of E, from 0 to the highest.
template <class E>
inline constexpr size_t EnumCount = CountPlaces<E>(std::make_integer_sequence<int32_t, 256>());

}  // namespace Engine
