#pragma once

#include <concepts>
#include <cstdint>
#include <type_traits>

namespace Quib {

// Questions to a set of flags. A flag counts when all of its bits are set, so one without bits always does.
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
