// FormatList and its patterns. Numbers are rounded and grouped as decimal digits, so that 2.675 gives 2.68.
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

  char IntegerDigit(int place) const { return DigitAt(Point - 1 - place); }  // place 0: the units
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
    if (Digits.find_first_not_of('0') == std::string::npos) *this = {};  // avoids "-0.00"
  }

 private:
  char DigitAt(int index) const { return index >= 0 && index < int(Digits.size()) ? Digits[size_t(index)] : '0'; }
};
}  // namespace

static Decimal ToDecimal(const Any& value) {
  Decimal decimal;
  std::string text;
  if (value.Table()->Is == AnyKind::Category::Number) {
    char digits[64];
    std::to_chars_result end;
    if (const float* single = value.As<float>()) {
      end = std::to_chars(digits, digits + 64, *single, std::chars_format::scientific);
    } else {
      double number = value.ToNumber();
      end = std::to_chars(digits, digits + 64, number, std::chars_format::scientific);
      // Digits after the 15th are rounding errors.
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
    text = value.Table()->Is == AnyKind::Category::Integer ? value.ToText() : std::to_string(value.ToInt());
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
  char Kind;  // '0', '#', '.', ',', '%' or 'x' for a plain text
  std::string Text;
};
using Section = std::vector<Piece>;

// The number of placeholders for digits in a section, and how many of them always show a digit.
struct Room {
  int Before = 0, After = 0, NeededBefore = 0, NeededAfter = 0;  // before and after the decimal point
  int Percents = 0;
  bool IsGrouped = false;
};
}  // namespace

// Splits a pattern into its sections for positive numbers, negative numbers and zero, separated by semicolons.
static std::vector<Section> ReadSections(std::string_view format) {
  std::vector<Section> sections(1);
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

static Room RoomIn(const Section& section) {
  Room room;
  bool hasPoint = false;
  for (const Piece& piece : section) {
    if (piece.Kind == '%') ++room.Percents;
    if (piece.Kind == '.') hasPoint = true;
    if (piece.Kind == ',' && room.Before > 0 && !hasPoint) room.IsGrouped = true;
    if (piece.Kind != '0' && piece.Kind != '#') continue;
    if (hasPoint) {
      ++room.After;
      if (piece.Kind == '0') room.NeededAfter = room.After;
    } else {
      ++room.Before;
      if (piece.Kind == '0' || room.NeededBefore > 0) ++room.NeededBefore;
    }
  }
  return room;
}

static std::string Fill(const Section& section, const Room& room, const Decimal& number) {
  std::string text;
  auto addInteger = [&](int place) {
    if (place >= std::max(number.Point, room.NeededBefore)) return;
    text += number.IntegerDigit(place);
    if (room.IsGrouped && place > 0 && place % 3 == 0) text += ',';
  };
  bool isFirst = true;
  auto addAllBefore = [&] {  // digits without a placeholder come before the first placeholder
    if (!std::exchange(isFirst, false)) return;
    for (int place = number.Point - 1; place >= room.Before; --place) addInteger(place);
  };
  int integerPlace = room.Before, fractionPlace = 0;
  bool hasPoint = false;
  for (const Piece& piece : section) {
    if (piece.Kind == 'x' || piece.Kind == '%') {
      text += piece.Text;
    } else if (piece.Kind == '.') {
      addAllBefore();
      if (!hasPoint && room.After > 0) text += '.';
      hasPoint = true;
    } else if (piece.Kind == ',') {
      continue;
    } else if (hasPoint) {
      if (fractionPlace < room.After) text += number.Fraction(fractionPlace);
      ++fractionPlace;
    } else {
      addAllBefore();
      addInteger(--integerPlace);
    }
  }
  return text;
}

static std::string CustomText(Decimal number, std::string_view format) {
  const std::vector<Section> sections = ReadSections(format);
  const bool isZero = number.Digits.empty();
  size_t chosen = isZero && sections.size() > 2 ? 2 : number.IsNegative && sections.size() > 1 ? 1 : 0;
  // The section for negative numbers contains its own sign.
  if (chosen == 1 && !sections[1].empty()) number.IsNegative = false;
  if (sections[chosen].empty()) chosen = 0;

  Room room = RoomIn(sections[chosen]);
  if (!isZero) number.Point += 2 * room.Percents;
  number.Round(room.After);
  while (room.After > room.NeededAfter && number.Fraction(room.After - 1) == '0') --room.After;
  const std::string text = Fill(sections[chosen], room, number);
  return number.IsNegative ? "-" + text : text;
}

// ---- Values

// "D6", "X": only of whole numbers.
static std::string WholeText(const Any& value, char kind, int places) {
  std::string digits = std::to_string(value.ToInt());
  bool isNegative = digits[0] == '-';
  if (kind == 'X' || kind == 'x') {
    char hex[16];
    uint64_t bits = value.Is<int32_t>() ? uint64_t(uint32_t(value.ToInt())) : uint64_t(value.ToInt());
    digits.assign(hex, std::to_chars(hex, hex + 16, bits, 16).ptr);
    if (kind == 'X') digits = ToUpper(digits);
    isNegative = false;
  }
  digits.erase(0, isNegative);
  if (int(digits.size()) < places) digits.insert(0, size_t(places) - digits.size(), '0');
  return (isNegative ? "-" : "") + digits;
}

static std::string NumberText(const Any& value, std::string_view format) {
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
    case 'X':
      if (value.Table()->Is != AnyKind::Category::Number) return WholeText(value, format[0], places);
      break;
    default:
      break;
  }
  throw FormatError("'" + std::string(format) + "' isn't a valid format for " + value.ToText() + ".",
                    std::string(format));
}

std::string FormatValue(const Any& value, std::string_view format) {
  if (const DateTime* date = value.As<DateTime>()) return date->Text(format.empty() ? "MM/dd/yyyy HH:mm:ss" : format);
  if (const TimeSpan* span = value.As<TimeSpan>()) return span->Text(format.empty() ? "c" : format);
  if (format.empty() || value.IsNone()) return value.ToText();
  switch (value.Table()->Is) {
    case AnyKind::Category::Integer:
    case AnyKind::Category::Number:
      return NumberText(value, format);
    case AnyKind::Category::Enumeration:
      return format == "D" || format == "d" ? std::to_string(value.ToInt()) : value.ToText();
    default:
      return value.ToText();
  }
}

// ---- "{0,8:N2}"

namespace {
struct Slot {
  uint32_t Index = 0;  // index of the argument
  int Width = 0;       // minimum width; negative: padded on the right
  std::string_view Format;
};
}  // namespace

template <class F>
static Slot ReadSlot(std::string_view item, F fail) {
  Slot slot;
  size_t colon = std::min(item.find(':'), item.size());
  slot.Format = item.substr(std::min(colon + 1, item.size()));
  const char* stop = item.data() + colon;
  auto read = std::from_chars(item.data(), stop, slot.Index);
  if (read.ec != std::errc()) fail("a number is missing between braces");
  if (read.ptr != stop && *read.ptr == ',') {
    const char* from = read.ptr + 1;
    while (from != stop && *from == ' ') ++from;
    read = std::from_chars(from, stop, slot.Width);
    if (read.ec != std::errc() || slot.Width < -1000 || slot.Width > 1000) fail("a width isn't a number");
  }
  while (read.ptr != stop && *read.ptr == ' ') ++read.ptr;
  if (read.ptr != stop) fail("there are invalid characters between braces");
  return slot;
}

std::string FormatList(std::string_view pattern, std::span<const Any> arguments) {
  std::string result;
  auto fail = [&](const char* what) { throw FormatError("'" + std::string(pattern) + "': " + what + "."); };
  for (size_t i = 0; i < pattern.size(); ++i) {
    char c = pattern[i];
    const bool isBrace = c == '{' || c == '}';
    const bool isDoubled = isBrace && i + 1 < pattern.size() && pattern[i + 1] == c;
    if (!isBrace || isDoubled) {
      result += c;
      i += isDoubled;
      continue;
    }
    size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
    if (end == std::string_view::npos) fail("a brace has no counterpart");
    const Slot slot = ReadSlot(pattern.substr(i + 1, end - i - 1), fail);
    i = end;
    if (slot.Index >= arguments.size()) fail("there aren't enough arguments");
    std::string text = FormatValue(arguments[slot.Index], slot.Format);
    size_t length = slot.Width == 0 ? 0 : ToUtf16(text).size();
    std::string blanks(size_t(std::max(0, std::abs(slot.Width) - int(length))), ' ');
    result += slot.Width > 0 ? blanks + text : text + blanks;
  }
  return result;
}

}  // namespace Engine
