// The patterns of FormatList: numbers are rounded and grouped as decimal digits, so that 2.675 gives 2.68.
#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

namespace {
struct Decimal {  // 0.Digits x 10^Point
  std::string Digits;
  int Point = 0;
  bool IsNegative = false;

  char IntegerDigit(int place) const { return DigitAt(Point - 1 - place); }  // 0: the ones
  char Fraction(int place) const { return DigitAt(Point + place); }          // 0: the tenths

  void Round(int places) {  // halves away from zero
    int kept = Point + places;
    if (kept >= int(Digits.size())) return;
    bool isUp = kept >= 0 && Digits[size_t(kept)] >= '5';
    Digits.resize(size_t(std::max(kept, 0)));
    if (isUp) {
      while (!Digits.empty() && Digits.back() == '9') Digits.pop_back();
      if (Digits.empty()) {
        Digits = "1";
        Point = kept == 0 ? 1 - places : Point + 1;
      } else {
        ++Digits.back();
      }
    }
    if (Digits.find_first_not_of('0') == std::string::npos) *this = {};  // no "-0.00"
  }

 private:
  char DigitAt(int index) const { return index >= 0 && index < int(Digits.size()) ? Digits[size_t(index)] : '0'; }
};
}  // namespace

static Decimal ToDecimal(const Any& value) {
  Decimal decimal;
  std::string text;
  if (value.Table()->Is == AnyKind::Sort::Number) {
    char digits[64];
    std::to_chars_result end;
    if (const float* single = value.As<float>()) {
      end = std::to_chars(digits, digits + 64, *single, std::chars_format::scientific);
    } else {
      double number = value.ToNumber();
      end = std::to_chars(digits, digits + 64, number, std::chars_format::scientific);
      // Past 15 digits there is only what calculating has left behind.
      if (end.ptr - digits > 20 && std::abs(number) < 1e15) {
        end = std::to_chars(digits, digits + 64, number, std::chars_format::scientific, 14);
      }
    }
    text.assign(digits, end.ptr);
    size_t exponent = text.find('e');
    decimal.Point = std::atoi(text.c_str() + exponent + 1) + 1;
    text.resize(exponent);
    std::erase(text, '.');
  } else {
    text = value.Table()->Is == AnyKind::Sort::Integer ? value.ToText() : std::to_string(value.ToInt());
    decimal.Point = int(text.size()) - text.starts_with('-');
  }
  decimal.IsNegative = text.starts_with('-');
  decimal.Digits = text.substr(decimal.IsNegative);
  if (decimal.Digits.find_first_not_of('0') == std::string::npos) return {};
  return decimal;
}

static std::string FixedText(Decimal number, int places, bool isGrouped) {
  number.Round(places);
  std::string text = number.IsNegative ? "-" : "";
  for (int place = std::max(number.Point, 1) - 1; place >= 0; --place) {
    text += number.IntegerDigit(place);
    if (isGrouped && place > 0 && place % 3 == 0) text += ',';
  }
  if (places > 0) text += '.';
  for (int place = 0; place < places; ++place) text += number.Fraction(place);
  return text;
}

// ---- "#,##0.0#%"

namespace {
struct Piece {
  char Kind;  // '0', '#', '.' or 'x' for a plain text
  std::string Text;
};
}  // namespace

// The part for positive numbers, negative ones or zero, between semicolons.
static std::vector<std::vector<Piece>> ReadSections(std::string_view format) {
  std::vector<std::vector<Piece>> sections(1);
  for (size_t i = 0; i < format.size(); ++i) {
    char c = format[i];
    if (c == ';') {
      sections.emplace_back();
    } else if (c == '\\' && i + 1 < format.size()) {
      sections.back().push_back({'x', std::string(1, format[++i])});
    } else if (c == '\'' || c == '"') {
      size_t end = std::min(format.find(c, i + 1), format.size());
      sections.back().push_back({'x', std::string(format.substr(i + 1, end - i - 1))});
      i = end;
    } else if (std::string_view("0#.,%").find(c) != std::string_view::npos) {
      sections.back().push_back({c, std::string(1, c)});
    } else {
      sections.back().push_back({'x', std::string(1, c)});
    }
  }
  return sections;
}

static std::string CustomText(Decimal number, std::string_view format) {
  auto sections = ReadSections(format);
  bool isZero = number.Digits.empty();
  size_t chosen = isZero && sections.size() > 2 ? 2 : number.IsNegative && sections.size() > 1 ? 1 : 0;
  if (chosen == 1 && !sections[1].empty()) number.IsNegative = false;  // that part says it itself
  if (sections[chosen].empty()) chosen = 0;

  int before = 0, after = 0, neededBefore = 0, neededAfter = 0;
  bool hasPoint = false, isGrouped = false;
  for (const Piece& piece : sections[chosen]) {
    if (piece.Kind == '%' && !isZero) number.Point += 2;
    if (piece.Kind == '.') hasPoint = true;
    if (piece.Kind == ',' && before > 0 && !hasPoint) isGrouped = true;
    if (piece.Kind != '0' && piece.Kind != '#') continue;
    if (hasPoint) {
      ++after;
      if (piece.Kind == '0') neededAfter = after;
    } else {
      ++before;
      if (piece.Kind == '0' || neededBefore > 0) ++neededBefore;
    }
  }
  number.Round(after);
  while (after > neededAfter && number.Fraction(after - 1) == '0') --after;

  std::string text;
  bool isFirst = true;
  int integerPlace = before, fractionPlace = 0;
  auto addInteger = [&](int place) {
    if (place >= std::max(number.Point, neededBefore)) return;
    text += number.IntegerDigit(place);
    if (isGrouped && place > 0 && place % 3 == 0) text += ',';
  };
  auto addAllBefore = [&] {  // digits that have no place of their own stand before the first
    if (isFirst) {
      for (int place = number.Point - 1; place >= before; --place) addInteger(place);
    }
    isFirst = false;
  };
  hasPoint = false;
  for (const Piece& piece : sections[chosen]) {
    if (piece.Kind == 'x' || piece.Kind == '%') {
      text += piece.Text;
    } else if (piece.Kind == '.') {
      addAllBefore();
      if (!hasPoint && after > 0) text += '.';
      hasPoint = true;
    } else if (piece.Kind == ',') {
      continue;
    } else if (hasPoint) {
      if (fractionPlace < after) text += number.Fraction(fractionPlace);
      ++fractionPlace;
    } else {
      addAllBefore();
      addInteger(--integerPlace);
    }
  }
  return (number.IsNegative ? "-" : "") + text;
}

// ---- Values

static std::string NumberText(const Any& value, std::string_view format) {
  bool isWhole = value.Table()->Is != AnyKind::Sort::Number;
  if (double number = value.ToNumber(); !std::isfinite(number)) {
    return std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
  }
  int places = -1;
  bool isNamed = std::isalpha(uint8_t(format[0])) && format.size() <= 3;
  if (isNamed && format.size() > 1) {
    auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), places);
    isNamed = error == std::errc() && end == format.data() + format.size();
  }
  if (!isNamed) return CustomText(ToDecimal(value), format);
  switch (format[0] & ~0x20) {
    case 'N':
      return FixedText(ToDecimal(value), places < 0 ? 2 : places, true);
    case 'F':
      return FixedText(ToDecimal(value), places < 0 ? 2 : places, false);
    case 'P': {
      Decimal number = ToDecimal(value);
      number.Point += number.Digits.empty() ? 0 : 2;
      return FixedText(number, places < 0 ? 2 : places, true) + "%";
    }
    case 'G':
    case 'R':
      return value.ToText();
    case 'D':
    case 'X': {
      if (!isWhole) break;
      std::string digits = std::to_string(value.ToInt());
      bool isNegative = digits[0] == '-';
      if ((format[0] & ~0x20) == 'X') {
        char hex[16];
        uint64_t bits = value.Is<int32_t>() ? uint64_t(uint32_t(value.ToInt())) : uint64_t(value.ToInt());
        digits.assign(hex, std::to_chars(hex, hex + 16, bits, 16).ptr);
        if (format[0] == 'X') digits = ToUpper(digits);
        isNegative = false;
      }
      digits.erase(0, isNegative);
      if (int(digits.size()) < places) digits.insert(0, size_t(places) - digits.size(), '0');
      return (isNegative ? "-" : "") + digits;
    }
    default:
      break;
  }
  throw FormatError("'" + std::string(format) + "' is no format for " + value.ToText() + ".", std::string(format));
}

std::string FormatValue(const Any& value, std::string_view format) {
  if (const DateTime* date = value.As<DateTime>()) return date->Text(format.empty() ? "MM/dd/yyyy HH:mm:ss" : format);
  if (const TimeSpan* span = value.As<TimeSpan>()) return span->Text(format.empty() ? "c" : format);
  if (format.empty() || value.IsNone()) return value.ToText();
  switch (value.Table()->Is) {
    case AnyKind::Sort::Integer:
    case AnyKind::Sort::Number:
      return NumberText(value, format);
    case AnyKind::Sort::Enumeration:
      return format == "D" || format == "d" ? std::to_string(value.ToInt()) : value.ToText();
    default:
      return value.ToText();
  }
}

std::string FormatList(std::string_view pattern, std::span<const Any> arguments) {
  std::string result;
  auto fail = [&](const char* what) { throw FormatError("'" + std::string(pattern) + "': " + what + "."); };
  for (size_t i = 0; i < pattern.size(); ++i) {
    char c = pattern[i];
    if (c != '{' && c != '}') {
      result += c;
      continue;
    }
    if (i + 1 < pattern.size() && pattern[i + 1] == c) {
      result += c;
      ++i;
      continue;
    }
    size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
    if (end == std::string_view::npos) fail("a brace stands alone");
    std::string_view item = pattern.substr(i + 1, end - i - 1);
    i = end;
    size_t colon = std::min(item.find(':'), item.size());
    std::string_view format = item.substr(std::min(colon + 1, item.size()));
    const char* stop = item.data() + colon;
    uint32_t index = 0;
    int width = 0;
    auto read = std::from_chars(item.data(), stop, index);
    if (read.ec != std::errc()) fail("a number is missing between braces");
    if (read.ptr != stop && *read.ptr == ',') {
      const char* from = read.ptr + 1;
      while (from != stop && *from == ' ') ++from;
      read = std::from_chars(from, stop, width);
      if (read.ec != std::errc() || width < -1000 || width > 1000) fail("a width is no number");
    }
    while (read.ptr != stop && *read.ptr == ' ') ++read.ptr;
    if (read.ptr != stop) fail("there is more than a number between braces");
    if (index >= arguments.size()) fail("there are fewer arguments");
    std::string text = FormatValue(arguments[index], format);
    size_t length = width == 0 ? 0 : ToUtf16(text).size();
    std::string blanks(size_t(std::max(0, std::abs(width) - int(length))), ' ');
    result += width > 0 ? blanks + text : text + blanks;
  }
  return result;
}

}  // namespace Engine
