#include "source/Features/Missions/Prediction/CustomFloat.h"

#include <algorithm>
#include <cerrno>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Features/Missions/Prediction/Wrapping.h"

namespace Quib::Prediction {

static constexpr int32_t _minExponent = -6;
static constexpr int32_t _maxExponent = 10;
static constexpr int32_t _divisionPrecision = 8;  // a quotient is worked out to at least so many digits

// Wraps around, too. From the 64th power on the result is always 0.
static int64_t PowerOfTen(int64_t exponent) {
  int64_t power = 1;
  for (int64_t i = 0; i < std::min<int64_t>(exponent, 64); ++i) power = Multiply(power, 10);
  return power;
}

static int32_t CountDigits(int64_t value) {
  int32_t digits = 0;
  for (; value != 0; value /= 10) ++digits;
  return digits;
}

// ---- From and to other numbers

CustomFloat::CustomFloat(int64_t value, int32_t exponent)
    : Value(value), _exponent(std::clamp(exponent, _minExponent, _maxExponent)) {
  const int64_t power = PowerOfTen(std::abs(int64_t(exponent) - _exponent));
  if (exponent > _exponent) Value = Multiply(value, power);
  if (exponent < _exponent) Value = power == 0 ? 0 : value / power;
}

// In the precision of the argument, which decides about the last decimal.
template <class T>
static int64_t ToMillionths(T value) {
  const T scaled = T(1000000) * value;
  const T limit = T(9223372036854775808.0);
  if (std::isnan(scaled)) return 0;
  if (scaled < -limit || scaled == std::numeric_limits<T>::infinity()) return INT64_MIN;
  return scaled >= limit ? INT64_MAX : int64_t(scaled);
}
CustomFloat::CustomFloat(float value) : Value(ToMillionths(value)), _exponent(_minExponent) {}
CustomFloat::CustomFloat(double value) : Value(ToMillionths(value)), _exponent(_minExponent) {}

CustomFloat CustomFloat::Ceiling() const {
  if (_exponent >= 0) return *this;
  const int64_t power = PowerOfTen(-_exponent);
  return int32_t(Value / power + (Value % power > 0 ? 1 : 0));
}

int64_t CustomFloat::ToLong() const {
  return _exponent > 0 ? Multiply(Value, PowerOfTen(_exponent)) : Value / PowerOfTen(-_exponent);
}

int32_t CustomFloat::ToInt(bool ignoreOverflowErrorMessage) const {
  const int64_t value = ToLong();
  if (value <= INT32_MAX) return int32_t(value);
  if (!ignoreOverflowErrorMessage) {
    std::puts(Engine::Format("[CustomFloat.cpp] [ToInt()] [L {0}] Int32 overflow. longValue = {1}. Exception: "
                             "Arithmetic operation resulted in an overflow.",
                             int32_t(__LINE__), value)
                  .c_str());
  }
  return INT32_MAX;
}

float CustomFloat::ToFloat() const {
  const auto power = float(PowerOfTen(std::abs(_exponent)));
  return _exponent > 0 ? power * float(Value) : float(Value) / power;
}

// ---- Arithmetic

void CustomFloat::MatchPrecision(CustomFloat& a, CustomFloat& b) {
  CustomFloat& coarse = a._exponent > b._exponent ? a : b;
  const int32_t exponent = std::min(a._exponent, b._exponent);
  coarse = CustomFloat(Multiply(coarse.Value, PowerOfTen(coarse._exponent - exponent)), exponent);
}

CustomFloat CustomFloat::FixZeroesInValue(CustomFloat number) {
  int32_t exponent = number._exponent;
  int64_t value = number.Value;
  for (; value != 0 && value % 10 == 0; value /= 10) ++exponent;
  return CustomFloat(value, exponent);
}

std::weak_ordering operator<=>(CustomFloat a, CustomFloat b) {
  CustomFloat::MatchPrecision(a, b);
  return a.Value <=> b.Value;
}

CustomFloat operator+(CustomFloat a, CustomFloat b) {
  CustomFloat::MatchPrecision(a, b);
  return CustomFloat(Add(a.Value, b.Value), a._exponent);
}

CustomFloat operator-(CustomFloat a, CustomFloat b) {
  CustomFloat::MatchPrecision(a, b);
  return CustomFloat(Subtract(a.Value, b.Value), a._exponent);
}

CustomFloat operator-(CustomFloat a) { return CustomFloat(Multiply(a.Value, -1), a._exponent); }

CustomFloat operator*(CustomFloat a, CustomFloat b) {
  return CustomFloat(Multiply(a.Value, b.Value), a._exponent + b._exponent);
}

CustomFloat operator/(CustomFloat numerator, CustomFloat denominator) {
  denominator = CustomFloat::FixZeroesInValue(denominator);
  const int32_t shift = std::max(0, _divisionPrecision + CountDigits(denominator.Value) - CountDigits(numerator.Value));
  const int64_t scaled = Multiply(numerator.Value, PowerOfTen(shift));
  const int64_t quotient = denominator.Value == 0    ? 0
                           : denominator.Value == -1 ? Multiply(scaled, -1)  // the lowest number can't be divided by -1
                                                     : scaled / denominator.Value;
  return CustomFloat(quotient, numerator._exponent - denominator._exponent - shift);
}

// ---- Texts

std::string CustomFloat::ToParseableString() const {
  const CustomFloat number = FixZeroesInValue(*this);
  return Engine::Format("cf({0},{1})", number.Value, number._exponent);
}

std::string CustomFloat::ToString() const { return ToString("F" + std::to_string(std::abs(_exponent))); }

std::string CustomFloat::ToString(std::string_view format) const {
  return Engine::FormatValue(FixZeroesInValue(*this).ToFloat(), format);
}

// The number may have a sign, and blanks around it.
static bool ReadInteger(const std::string& text, int64_t& number) {
  char* end = nullptr;
  errno = 0;
  number = std::strtoll(text.c_str(), &end, 10);
  return end != text.c_str() && errno == 0 &&
         std::string_view(end).find_first_not_of(" \t\n\v\f\r") == std::string::npos;
}

bool CustomFloat::TryParse(std::string_view text, CustomFloat& result) {
  result = Zero;
  const size_t start = text.find("cf(");
  const size_t comma = start == std::string_view::npos ? start : text.find(',', start);
  const size_t end = comma == std::string_view::npos ? comma : text.find(')', comma);
  if (end == std::string_view::npos) return false;
  int64_t value = 0, exponent = 0;
  if (!ReadInteger(std::string(text.substr(start + 3, comma - start - 3)), value)) return false;
  if (!ReadInteger(std::string(text.substr(comma + 1, end - comma - 1)), exponent)) return false;
  if (exponent != int32_t(exponent)) return false;
  result = CustomFloat(value, int32_t(exponent));
  return true;
}

CustomFloat CustomFloat::Parse(std::string_view text) {
  if (text.empty()) throw Engine::MissingArgumentError("Value cannot be null.", "s");
  CustomFloat result;
  if (TryParse(text, result)) return result;
  throw Engine::FormatError("String '" + std::string(text) + "' does not represent a CustomFloat value.");
}

std::vector<CustomFloat> CustomFloat::ParseArray(const std::vector<std::string>& texts) {
  std::vector<CustomFloat> numbers;
  for (const std::string& text : texts) numbers.push_back(Parse(text));
  return numbers;
}

}  // namespace Quib::Prediction
