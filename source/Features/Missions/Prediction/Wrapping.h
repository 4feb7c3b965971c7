#pragma once

#include <concepts>
#include <type_traits>

namespace Quib::Prediction {

// The server's sums and products wrap around where they don't fit. In C++ only those of unsigned numbers may.
template <std::signed_integral T>
constexpr T Add(T a, std::type_identity_t<T> b) {
  return T(std::make_unsigned_t<T>(a) + std::make_unsigned_t<T>(b));
}
template <std::signed_integral T>
constexpr T Subtract(T a, std::type_identity_t<T> b) {
  return T(std::make_unsigned_t<T>(a) - std::make_unsigned_t<T>(b));
}
template <std::signed_integral T>
constexpr T Multiply(T a, std::type_identity_t<T> b) {
  return T(std::make_unsigned_t<T>(a) * std::make_unsigned_t<T>(b));
}

}  // namespace Quib::Prediction
