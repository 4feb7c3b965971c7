#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Quib::Prediction {

// The decimal number for the prediction of rewards: Value times a power of ten. It wraps around and truncates exactly
// as the server's does, which differs from the battle's number: the two must stay apart.
class CustomFloat {
 public:
  int64_t Value = 0;

  static const CustomFloat Zero, One;
  static const CustomFloat MaxValue;  // of 32 bits

  constexpr CustomFloat() = default;
  constexpr CustomFloat(std::integral auto value) : Value(value) {}
  CustomFloat(int64_t value, int32_t exponent);  // the exponent is brought into its bounds
  explicit CustomFloat(float value);             // to six decimals
  explicit CustomFloat(double value);

  int32_t Exponent() const { return _exponent; }
  int32_t Sign() const { return (Value > 0) - (Value < 0); }
  CustomFloat Ceiling() const;
  int64_t ToLong() const;
  int32_t ToInt(bool ignoreOverflowErrorMessage = false) const;  // what is too large becomes INT32_MAX
  float ToFloat() const;
  explicit operator int32_t() const { return ToInt(); }
  explicit operator float() const { return ToFloat(); }

  std::string ToParseableString() const;  // "cf(15,-1)"
  std::string ToString() const;
  std::string ToString(std::string_view format) const;
  static bool TryParse(std::string_view text, CustomFloat& result);
  static CustomFloat Parse(std::string_view text);  // MissingArgumentError, FormatError
  static std::vector<CustomFloat> ParseArray(const std::vector<std::string>& texts);

  static CustomFloat Min(CustomFloat a, CustomFloat b) { return a <= b ? a : b; }
  static CustomFloat Max(CustomFloat a, CustomFloat b) { return a >= b ? a : b; }
  int32_t CompareTo(CustomFloat other) const { return (*this > other) - (*this < other); }
  static CustomFloat FixZeroesInValue(CustomFloat number);  // the same number without trailing zeros

  friend bool operator==(CustomFloat a, CustomFloat b) { return (a <=> b) == 0; }
  friend std::weak_ordering operator<=>(CustomFloat a, CustomFloat b);
  friend CustomFloat operator+(CustomFloat a, CustomFloat b);
  friend CustomFloat operator-(CustomFloat a, CustomFloat b);
  friend CustomFloat operator-(CustomFloat a);
  friend CustomFloat operator*(CustomFloat a, CustomFloat b);
  friend CustomFloat operator/(CustomFloat numerator, CustomFloat denominator);  // by zero: 0

  // Only for a float itself: an integer must not be converted to one.
  friend CustomFloat operator+(CustomFloat a, std::same_as<float> auto b) { return a + CustomFloat(b); }
  friend CustomFloat operator*(CustomFloat a, std::same_as<float> auto b) { return CustomFloat(a.ToFloat() * b); }

 private:
  static void MatchPrecision(CustomFloat& a, CustomFloat& b);

  int32_t _exponent = 0;
};

inline constexpr CustomFloat CustomFloat::Zero{0};
inline constexpr CustomFloat CustomFloat::One{1};
inline constexpr CustomFloat CustomFloat::MaxValue{INT32_MAX};

}  // namespace Quib::Prediction

template <>
struct std::hash<Quib::Prediction::CustomFloat> {
  size_t operator()(Quib::Prediction::CustomFloat number) const { return std::hash<float>()(number.ToFloat()); }
};
