#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Quib::Battle {

// The battle's decimal number: Value times a power of ten. Servers replay battles, so the way in which a number is
// stored is part of the result, too: its digits decide how a later division truncates.
class CustomFloat {
 public:
  int64_t Value = 0;

  static const CustomFloat Zero, One;
  static const CustomFloat MaxValue;  // of 32 bits

  constexpr CustomFloat() = default;
  constexpr CustomFloat(int64_t value, int32_t exponent);
  explicit constexpr CustomFloat(int32_t value) : Value(value) {}
  explicit constexpr CustomFloat(int64_t value) : Value(value) {}
  explicit CustomFloat(float value);
  explicit CustomFloat(double value);

  constexpr int32_t Exponent() const { return _exponent; }
  constexpr int32_t Sign() const { return (Value > 0) - (Value < 0); }
  CustomFloat Ceiling() const;
  int32_t ToInt(bool ignoreOverflowErrorMessage = false, bool roundToOne = false) const;
  float ToFloat() const;
  explicit operator int32_t() const { return ToInt(); }
  explicit operator float() const { return ToFloat(); }

  std::string ToParseableString() const;  // "cf(15,-1)", the form of the data files
  std::string ToString() const;
  std::string ToString(std::string_view format) const;
  static bool TryParse(std::string_view text, CustomFloat& result);
  static CustomFloat Parse(std::string_view text);  // throws MissingArgumentError, FormatError
  static std::vector<CustomFloat> ParseArray(const std::vector<std::string>& texts);

  static constexpr CustomFloat Min(CustomFloat a, CustomFloat b) { return a <= b ? a : b; }
  static constexpr CustomFloat Max(CustomFloat a, CustomFloat b) { return a >= b ? a : b; }
  static constexpr CustomFloat Clamp(CustomFloat value, CustomFloat min, CustomFloat max) {
    return value < min ? min : value > max ? max : value;
  }
  constexpr int32_t CompareTo(CustomFloat other) const {
    std::weak_ordering order = *this <=> other;
    return (order > 0) - (order < 0);
  }
  // How many steps are needed to cover the distance. Both must be above zero.
  static constexpr int64_t CountSteps(CustomFloat distance, CustomFloat step) {
    MatchPrecision(distance, step);
    return step.Value == 0 ? INT64_MAX : (distance.Value - 1) / step.Value + 1;
  }
  static CustomFloat FixZeroesInValue(CustomFloat number);  // the same number without trailing zeros

  friend constexpr bool operator==(CustomFloat a, CustomFloat b) {
    MatchPrecision(a, b);
    return a.Value == b.Value;
  }
  friend constexpr std::weak_ordering operator<=>(CustomFloat a, CustomFloat b) {
    MatchPrecision(a, b);
    return a.Value <=> b.Value;
  }

  friend constexpr CustomFloat operator+(CustomFloat a, CustomFloat b) {
    MatchPrecision(a, b);
    int64_t sum = 0;
    if (__builtin_add_overflow(a.Value, b.Value, &sum)) return LimitSum(a, b);
    return FromParts(sum, a._exponent);
  }
  friend constexpr CustomFloat operator-(CustomFloat a, CustomFloat b) {
    MatchPrecision(a, b);
    int64_t difference = 0;
    if (__builtin_sub_overflow(a.Value, b.Value, &difference)) return LimitDifference(a, b);
    return FromParts(difference, a._exponent);
  }
  friend constexpr CustomFloat operator-(CustomFloat a) {
    return FromParts(a.Value == INT64_MIN ? INT64_MAX : -a.Value, a._exponent);
  }
  friend constexpr CustomFloat operator*(CustomFloat a, CustomFloat b) {
    int64_t product = 0;
    if (__builtin_mul_overflow(a.Value, b.Value, &product)) return LimitProduct(a, b);
    return CustomFloat(product, a._exponent + b._exponent);
  }
  friend constexpr CustomFloat operator*(CustomFloat a, int32_t b) {
    int64_t product = 0;
    if (__builtin_mul_overflow(a.Value, int64_t(b), &product)) return LimitProduct(a, b);
    return FromParts(product, a._exponent);
  }
  friend CustomFloat operator/(CustomFloat numerator, CustomFloat denominator);  // division by zero gives 0

  friend constexpr CustomFloat operator+(CustomFloat a, int32_t b) { return a + CustomFloat(b); }
  friend constexpr CustomFloat operator+(int32_t a, CustomFloat b) { return CustomFloat(a) + b; }
  friend CustomFloat operator+(CustomFloat a, float b) { return CustomFloat(b) + a; }
  friend constexpr CustomFloat operator-(CustomFloat a, int32_t b) { return a - CustomFloat(b); }
  friend constexpr CustomFloat operator-(int32_t a, CustomFloat b) { return CustomFloat(a) - b; }
  friend constexpr CustomFloat operator*(int32_t a, CustomFloat b) { return b * a; }
  friend CustomFloat operator*(CustomFloat a, float b) { return a * CustomFloat(b); }
  friend CustomFloat operator/(CustomFloat a, int32_t b) { return a / CustomFloat(b); }
  friend CustomFloat operator/(int32_t a, CustomFloat b) { return CustomFloat(a) / b; }
  constexpr CustomFloat& operator+=(CustomFloat other) { return *this = *this + other; }
  constexpr CustomFloat& operator-=(CustomFloat other) { return *this = *this - other; }
  constexpr CustomFloat& operator*=(CustomFloat other) { return *this = *this * other; }

 private:
  static constexpr int32_t _defaultFloatPrecision = 6;
  static constexpr int32_t _divisionPrecision = 8;
  static constexpr int32_t _maxExponent = 10;
  static constexpr int32_t _minExponent = -6;
  static constexpr int32_t _highestPower = 18;  // of ten that fits into 64 bits
  static constexpr int64_t _powers[_highestPower + 1] = {1,
                                                         10,
                                                         100,
                                                         1000,
                                                         10000,
                                                         100000,
                                                         1000000,
                                                         10000000,
                                                         100000000,
                                                         1000000000,
                                                         10000000000,
                                                         100000000000,
                                                         1000000000000,
                                                         10000000000000,
                                                         100000000000000,
                                                         1000000000000000,
                                                         10000000000000000,
                                                         100000000000000000,
                                                         1000000000000000000};

  // Unlike the constructor, doesn't check the exponent, which must be within the bounds.
  static constexpr CustomFloat FromParts(int64_t value, int8_t exponent) {
    CustomFloat number;
    number.Value = value;
    number._exponent = exponent;
    return number;
  }
  static constexpr void MatchPrecision(CustomFloat& a, CustomFloat& b) {
    if (a._exponent == b._exponent) return;
    if (a._exponent > b._exponent) {
      MatchLowerExponent(a, b);
    } else {
      MatchLowerExponent(b, a);
    }
  }
  static constexpr void MatchLowerExponent(CustomFloat& numberWithHigherExponent,
                                           CustomFloat& numberWithLowerExponent) {
    int64_t power = _powers[numberWithHigherExponent._exponent - numberWithLowerExponent._exponent];
    int64_t value = 0;
    if (__builtin_mul_overflow(numberWithHigherExponent.Value, power, &value)) {
      numberWithLowerExponent = MatchHigherExponent(numberWithHigherExponent, numberWithLowerExponent);
    } else {
      numberWithHigherExponent = FromParts(value, numberWithLowerExponent._exponent);
    }
  }
  static int32_t CountDigits(int64_t value);
  // Handle the rare overflows, and log them. The arguments are passed by value, so that the numbers can stay in
  // registers.
  static CustomFloat MatchHigherExponent(CustomFloat numberWithHigherExponent, CustomFloat numberWithLowerExponent);
  static CustomFloat LimitSum(CustomFloat a, CustomFloat b);
  static CustomFloat LimitDifference(CustomFloat a, CustomFloat b);
  static CustomFloat LimitProduct(CustomFloat a, CustomFloat b);
  static CustomFloat LimitProduct(CustomFloat a, int32_t b);
  static int64_t LimitScaled(int64_t value, int32_t& shift);
  static int64_t ScaleUp(int64_t value, int32_t power);
  int32_t LimitInt(bool ignoreOverflowErrorMessage) const;

  int8_t _exponent = 0;
};

constexpr CustomFloat::CustomFloat(int64_t value, int32_t exponent) : Value(value), _exponent(int8_t(exponent)) {
  if (exponent < _minExponent) {
    _exponent = _minExponent;
    int64_t below = int64_t(_minExponent) - exponent;
    Value = below > _highestPower ? 0 : value / _powers[below];
    if (Value == 0 && value != 0) Value = 1;  // rounds to the smallest positive number, even from a negative one
  } else if (exponent > _maxExponent) {
    _exponent = _maxExponent;
    Value = ScaleUp(value, exponent - _maxExponent);
  }
}

inline constexpr CustomFloat CustomFloat::Zero{0, 0};
inline constexpr CustomFloat CustomFloat::One{1, 0};
inline constexpr CustomFloat CustomFloat::MaxValue{INT32_MAX, 0};

// A long table of numbers, stored as it was read. An exponent that is out of bounds is corrected on access.
struct CustomFloatArray {
  static const CustomFloatArray One;

  std::vector<int8_t> Exponents;
  std::vector<int64_t> Values;

  CustomFloatArray() = default;
  CustomFloatArray(std::vector<int64_t> values, std::vector<int8_t> exponents)
      : Exponents(std::move(exponents)), Values(std::move(values)) {}

  int32_t Length() const { return int32_t(Exponents.size()); }
  CustomFloat operator[](size_t index) const { return CustomFloat(Values.at(index), Exponents.at(index)); }
  bool operator==(const CustomFloatArray&) const = default;

  static CustomFloatArray ParseArray(const std::vector<std::string>& texts);
  static bool TryParse(std::string_view text, int64_t& value, int8_t& exponent);
};

}  // namespace Quib::Battle

template <>
struct std::hash<Quib::Battle::CustomFloat> {
  size_t operator()(Quib::Battle::CustomFloat number) const { return std::hash<float>()(number.ToFloat()); }
};
