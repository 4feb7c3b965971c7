#pragma once

#include <concepts>
#include <cstdint>
#include <type_traits>

namespace Quib {

// Functions for sets of flags. A flag is set if all of its bits are, so one without bits always is.
struct EnumExtensions {
  template <class E, std::same_as<E>... Flags>
    requires std::is_enum_v<E>
  static constexpr bool Any(E keys, Flags... flags) {
    return (Has(keys, flags) || ...);
  }
  template <class E, std::same_as<E>... Flags>
    requires std::is_enum_v<E>
  static constexpr bool All(E keys, Flags... flags) {
    return (Has(keys, flags) && ...);
  }

 private:
  template <class E>
  static constexpr bool Has(E keys, E flag) {
    return (uint64_t(flag) & ~uint64_t(keys)) == 0;
  }
};

}  // namespace Quib
