#include "source/Battle/Common/CustomFloat.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdio>
#include <limits>
#include <source_location>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/Common/BattleLoggerMessageRouter.h"
#include "source/Battle/Common/ReadInteger.h"

namespace Quib::Battle {

static void LogOverflow(const std::string& message, const char* operation,
                        std::source_location place = std::source_location::current()) {
  std::string text = message + " Exception: Arithmetic operation resulted in an overflow.";
  std::puts(BattleDebugFormatHelper::BattleFormatWithCallerInfo(text, operation, place.file_name(),
                                                                int32_t(place.line()), true)
                .c_str());
}

template <class T>
static bool ReadPair(std::string_view text, int64_t& value, T& exponent) {
  size_t start = text.find("cf(");
  if (start == std::string_view::npos) return false;
  size_t comma = text.find(',', start);
  size_t end = comma == std::string_view::npos ? comma : text.find(')', comma);
  if (end == std::string_view::npos) return false;
  int64_t readValue = 0;
  T readExponent = 0;
  if (!ReadInteger(text.substr(start + 3, comma - start - 3), readValue)) return false;
  if (!ReadInteger(text.substr(comma + 1, end - comma - 1), readExponent)) return false;
  value = readValue;
  exponent = readExponent;
  return true;
}

[[noreturn]] static void ThrowUnreadable(std::string_view text) {
  if (text.empty()) throw Engine::MissingArgumentError("Value cannot be null.", "s");
  throw Engine::FormatError("String '" + std::string(text) + "' does not represent a CustomFloat value.");
}

// Both conversions multiply in the precision of their argument: 1.15f is 1.15 then, not 1.149999.
template <class T>
static int64_t ToMillionths(T value) {
  T scaled = T(1000000) * value;
  if (std::isnan(scaled)) return 0;
  if (std::abs(scaled) >= T(9223372036854775808.0)) return scaled < 0 ? -INT64_MAX : INT64_MAX;
  return int64_t(scaled);
}
CustomFloat::CustomFloat(float value) : Value(ToMillionths(value)), _exponent(-_defaultFloatPrecision) {}
CustomFloat::CustomFloat(double value) : Value(ToMillionths(value)), _exponent(-_defaultFloatPrecision) {}

int32_t CustomFloat::CountDigits(int64_t value) {
  const uint64_t size = value < 0 ? 0 - uint64_t(value) : uint64_t(value);
  const auto bits = int32_t(std::bit_width(size | 1));
  const int32_t count = std::min(bits * 1233 / 4096, _highestPower);  // a bit is 0.30103 digits
  return size < uint64_t(_powers[count]) ? count : count + 1;
}

CustomFloat operator/(CustomFloat numerator, CustomFloat denominator) {
  denominator = CustomFloat::FixZeroesInValue(denominator);
  int32_t shift = CustomFloat::CountDigits(denominator.Value) - CustomFloat::CountDigits(numerator.Value) +
                  CustomFloat::_divisionPrecision;
  int64_t scaled = numerator.Value;
  if (shift < 1) {
    shift = 0;
  } else if (scaled != 0 && (shift > CustomFloat::_highestPower ||
                             __builtin_mul_overflow(numerator.Value, CustomFloat::_powers[shift], &scaled))) {
    scaled = CustomFloat::LimitScaled(numerator.Value, shift);
  }
  int64_t quotient = denominator.Value == 0    ? 0
                     : denominator.Value == -1 ? (-CustomFloat(scaled)).Value
                                               : scaled / denominator.Value;
  return CustomFloat(quotient, numerator._exponent - denominator._exponent - shift);
}

CustomFloat CustomFloat::Ceiling() const {
  if (_exponent >= 0) return *this;
  int64_t power = _powers[-_exponent];
  return CustomFloat(Value / power + (Value % power > 0 ? 1 : 0));
}

int32_t CustomFloat::ToInt(bool ignoreOverflowErrorMessage, bool roundToOne) const {
  int64_t result = 0;
  if (_exponent <= 0) {
    int64_t power = _powers[-_exponent];
    if (roundToOne && Value != 0 && Value < power) return 1;
    result = Value / power;
  } else if (__builtin_mul_overflow(Value, _powers[_exponent], &result)) {
    return LimitInt(ignoreOverflowErrorMessage);
  }
  return result >= INT32_MIN && result <= INT32_MAX ? int32_t(result) : LimitInt(ignoreOverflowErrorMessage);
}

float CustomFloat::ToFloat() const {
  if (_exponent <= 0) return float(Value) / float(_powers[-_exponent]);
  int64_t result = 0;
  if (!__builtin_mul_overflow(Value, _powers[_exponent], &result)) return float(result);
  LogOverflow("Float overflow. Value = " + std::to_string(Value) + ".", "ToFloat");
  return std::numeric_limits<float>::max();
}

CustomFloat CustomFloat::FixZeroesInValue(CustomFloat number) {
  int32_t exponent = number._exponent;
  int64_t value = number.Value;
  if (value == 0) return number;
  for (; value % 10 == 0; value /= 10) ++exponent;
  return CustomFloat(value, exponent);
}

std::string CustomFloat::ToParseableString() const {
  CustomFloat number = FixZeroesInValue(*this);
  return "cf(" + std::to_string(number.Value) + "," + std::to_string(number._exponent) + ")";
}

std::string CustomFloat::ToString() const { return ToString("F" + std::to_string(std::abs(_exponent))); }

std::string CustomFloat::ToString(std::string_view format) const {
  Engine::Any number = FixZeroesInValue(*this).ToFloat();
  return Engine::FormatList("{0:" + std::string(format) + "}", {&number, 1});
}

bool CustomFloat::TryParse(std::string_view text, CustomFloat& result) {
  int64_t value = 0;
  int32_t exponent = 0;
  bool isRead = ReadPair(text, value, exponent);
  result = CustomFloat(value, exponent);
  return isRead;
}

CustomFloat CustomFloat::Parse(std::string_view text) {
  CustomFloat result;
  if (!TryParse(text, result)) ThrowUnreadable(text);
  return result;
}

std::vector<CustomFloat> CustomFloat::ParseArray(const std::vector<std::string>& texts) {
  std::vector<CustomFloat> numbers;
  numbers.reserve(texts.size());
  for (const std::string& text : texts) numbers.push_back(Parse(text));
  return numbers;
}

int32_t CustomFloat::LimitInt(bool ignoreOverflowErrorMessage) const {
  if (!ignoreOverflowErrorMessage) LogOverflow("Int32 overflow. Value = " + std::to_string(Value) + ".", "ToInt");
  return INT32_MAX;
}

int64_t CustomFloat::LimitScaled(int64_t value, int32_t& shift) {
  LogOverflow("Int64 overflow.", "operator /");
  shift = std::max(_highestPower - CountDigits(value), 0);
  return value * _powers[shift];
}

CustomFloat CustomFloat::MatchHigherExponent(CustomFloat numberWithHigherExponent,
                                             CustomFloat numberWithLowerExponent) {
  LogOverflow("Int64 overflow. Value = " + std::to_string(numberWithHigherExponent.Value) + ".", "MatchLowerExponent");
  int64_t power = _powers[numberWithHigherExponent._exponent - numberWithLowerExponent._exponent];
  return FromParts(numberWithLowerExponent.Value / power, numberWithHigherExponent._exponent);
}

CustomFloat CustomFloat::LimitSum(CustomFloat a, CustomFloat b) {
  LogOverflow("Int64 sum overflow. " + std::to_string(a.Value) + " + " + std::to_string(b.Value) + ".", "operator +");
  return FromParts(INT64_MAX, a._exponent);
}

CustomFloat CustomFloat::LimitDifference(CustomFloat a, CustomFloat b) {
  LogOverflow("Int64 subtraction overflow. " + std::to_string(a.Value) + " - " + std::to_string(b.Value) + ".",
              "operator -");
  return FromParts(a.Value < 0 && b.Value > 0 ? -INT64_MAX : INT64_MAX, a._exponent);
}

CustomFloat CustomFloat::LimitProduct(CustomFloat a, CustomFloat b) {
  LogOverflow("Int64 overflow between custom floats.", "operator *");
  return FromParts(INT64_MAX, int8_t(std::clamp(a._exponent + b._exponent, _minExponent, _maxExponent)));
}

CustomFloat CustomFloat::LimitProduct(CustomFloat a, int32_t b) {
  LogOverflow("Int64 overflow. value = " + std::to_string(b) + ".", "operator *");
  return FromParts(INT64_MAX, a._exponent);
}

int64_t CustomFloat::ScaleUp(int64_t value, int32_t power) {
  int64_t result = 0;
  if (value == 0) return 0;
  if (power <= _highestPower && !__builtin_mul_overflow(value, _powers[power], &result)) return result;
  LogOverflow("Int64 overflow. value = " + std::to_string(value) + ".", "GetNewValueForExponentDiff");
  return INT64_MAX;
}

const CustomFloatArray CustomFloatArray::One{{1}, {0}};

CustomFloatArray CustomFloatArray::ParseArray(const std::vector<std::string>& texts) {
  CustomFloatArray numbers(std::vector<int64_t>(texts.size()), std::vector<int8_t>(texts.size()));
  for (size_t i = 0; i < texts.size(); ++i) {
    if (!TryParse(texts[i], numbers.Values[i], numbers.Exponents[i])) ThrowUnreadable(texts[i]);
  }
  return numbers;
}

bool CustomFloatArray::TryParse(std::string_view text, int64_t& value, int8_t& exponent) {
  value = 0;
  exponent = 0;
  return ReadPair(text, value, exponent);
}

}  // namespace Quib::Battle
