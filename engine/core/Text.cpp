#include "engine/core/Text.h"

#include <locale.h>
#include <wctype.h>

#include <algorithm>
#include <cstdio>

namespace Engine {

// ---- Characters

// Removes and returns the first character; an invalid byte gives U+FFFD.
static char32_t TakeLetter(std::string_view& text) {
  constexpr char32_t broken = 0xFFFD;
  auto first = uint8_t(text[0]);
  text.remove_prefix(1);
  if (first < 0x80) return first;
  size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC2 || first > 0xF4 || text.size() < more) return broken;
  char32_t letter = first & (0x3F >> more);
  for (size_t i = 0; i < more; ++i) {
    auto next = uint8_t(text[i]);
    if ((next & 0xC0) != 0x80) return broken;
    letter = letter << 6 | (next & 0x3F);
  }
  constexpr char32_t least[] = {0x80, 0x800, 0x10000};
  if (letter < least[more - 1] || letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) return broken;
  text.remove_prefix(more);
  return letter;
}

static void AddLetter(std::string& text, char32_t letter) {
  if (letter < 0x80) {
    text += char(letter);
  } else if (letter < 0x800) {
    text += {char(0xC0 | letter >> 6), char(0x80 | (letter & 0x3F))};
  } else if (letter < 0x10000) {
    text += {char(0xE0 | letter >> 12), char(0x80 | (letter >> 6 & 0x3F)), char(0x80 | (letter & 0x3F))};
  } else {
    text += {char(0xF0 | letter >> 18), char(0x80 | (letter >> 12 & 0x3F)), char(0x80 | (letter >> 6 & 0x3F)),
             char(0x80 | (letter & 0x3F))};
  }
}

// A fixed locale, independent of the settings of the device and the program.
static locale_t LetterLocale() {
  static const locale_t letters = [] {
    locale_t found = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return found ? found : newlocale(LC_CTYPE_MASK, "C", nullptr);
  }();
  return letters;
}
static char32_t UpperLetter(char32_t letter) {
  if (letter < 0x80) return letter >= 'a' && letter <= 'z' ? letter - 32 : letter;
  return char32_t(towupper_l(wint_t(letter), LetterLocale()));
}
static char32_t LowerLetter(char32_t letter) {
  if (letter < 0x80) return letter >= 'A' && letter <= 'Z' ? letter + 32 : letter;
  return char32_t(towlower_l(wint_t(letter), LetterLocale()));
}

static std::string Converted(std::string_view text, char32_t (*convert)(char32_t)) {
  std::string result;
  result.reserve(text.size());
  while (!text.empty()) {
    std::string_view before = text;
    char32_t letter = TakeLetter(text);
    if (char32_t other = convert(letter); other != letter) {
      AddLetter(result, other);
    } else {
      result += before.substr(0, before.size() - text.size());
    }
  }
  return result;
}
std::string ToUpper(std::string_view text) { return Converted(text, UpperLetter); }
std::string ToLower(std::string_view text) { return Converted(text, LowerLetter); }

std::u16string ToUtf16(std::string_view text) {
  std::u16string result;
  result.reserve(text.size());
  while (!text.empty()) {
    char32_t letter = TakeLetter(text);
    if (letter >= 0x10000) {
      letter -= 0x10000;
      result += {char16_t(0xD800 + (letter >> 10)), char16_t(0xDC00 + (letter & 0x3FF))};
    } else {
      result += char16_t(letter);
    }
  }
  return result;
}

std::string FromUtf16(std::u16string_view text) {
  std::string result;
  result.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    char32_t unit = text[i];
    if (unit >= 0xD800 && unit < 0xE000) {
      bool isPair = unit < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
      unit = isPair ? 0x10000 + ((unit - 0xD800) << 10) + (text[++i] - 0xDC00) : 0xFFFD;
    }
    AddLetter(result, unit);
  }
  return result;
}

// Maps a character to its place in UTF-16 order: characters above U+FFFF are stored as surrogates, which sort below
// U+E000.
static char32_t UnitOrder(char32_t letter) {
  return letter >= 0x10000 ? letter - 0x10000 + 0xE000 : letter >= 0xE000 ? letter + 0x100000 : letter;
}

int32_t CompareText(std::string_view a, std::string_view b, bool ignoreCase) {
  // Skips the common prefix, except for a character that is only partly in it.
  size_t same = 0, most = std::min(a.size(), b.size());
  while (same < most && a[same] == b[same]) ++same;
  while (same > 0 && uint8_t(a[same - 1]) >= 0x80) --same;
  a.remove_prefix(same);
  b.remove_prefix(same);
  while (!a.empty() && !b.empty()) {
    char32_t left = TakeLetter(a);
    char32_t right = TakeLetter(b);
    if (left == right) continue;
    if (ignoreCase) left = LowerLetter(left), right = LowerLetter(right);
    if (left != right) return UnitOrder(left) < UnitOrder(right) ? -1 : 1;
  }
  return a.empty() ? (b.empty() ? 0 : -1) : 1;
}

// ---- Colours

static int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  return -1;
}

std::optional<Color> ParseColor(std::string_view text) {
  static constexpr std::pair<std::string_view, uint32_t> names[] = {
      {"aqua", 0x00FFFF},  {"black", 0x000000},     {"blue", 0x0000FF},    {"brown", 0xA52A2A},  {"cyan", 0x00FFFF},
      {"darkblue", 0xA0},  {"fuchsia", 0xFF00FF},   {"gray", 0x808080},    {"green", 0x008000},  {"grey", 0x808080},
      {"lime", 0x00FF00},  {"lightblue", 0xADD8E6}, {"magenta", 0xFF00FF}, {"maroon", 0x800000}, {"navy", 0x000080},
      {"olive", 0x808000}, {"orange", 0xFFA500},    {"purple", 0x800080},  {"red", 0xFF0000},    {"silver", 0xC0C0C0},
      {"teal", 0x008080},  {"white", 0xFFFFFF},     {"yellow", 0xFFFF00}};
  if (!text.starts_with('#')) {
    for (const auto& [name, value] : names) {
      if (CompareText(name, text, true) != 0) continue;
      return Color{float(value >> 16) / 255, float(value >> 8 & 0xFF) / 255, float(value & 0xFF) / 255, 1};
    }
    return std::nullopt;
  }
  text.remove_prefix(1);
  size_t width = text.size() <= 4 ? 1 : 2;  // hex digits per component
  if (text.size() != 3 * width && text.size() != 4 * width) return std::nullopt;
  float parts[4] = {0, 0, 0, 1};
  for (size_t i = 0; i < text.size(); i += width) {
    int high = HexDigit(text[i]);
    int low = HexDigit(text[i + width - 1]);
    if (high < 0 || low < 0) return std::nullopt;
    parts[i / width] = float(high * 16 + low) / 255;
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

std::string ColorText(Color color) {
  auto part = [](float value) { return unsigned(RoundEven(255 * std::clamp(value, 0.0f, 1.0f))); };
  char text[8];
  std::snprintf(text, sizeof text, "%02X%02X%02X", part(color.R), part(color.G), part(color.B));
  return text;
}

// ---- Escapes

std::string EscapeUrl(std::string_view part, bool keepReserved) {
  static constexpr char digits[] = "0123456789ABCDEF";
  std::string_view kept = keepReserved ? "-._~:/?#[]@!$&'()*+,;=" : "-._~";
  std::string result;
  for (char c : part) {
    bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
    if (isPlain || kept.find(c) != std::string_view::npos) {
      result += c;
    } else {
      result += {'%', digits[uint8_t(c) >> 4], digits[uint8_t(c) & 15]};
    }
  }
  return result;
}

std::string UnescapeUrl(std::string_view part) {
  std::string result;
  for (size_t i = 0; i < part.size(); ++i) {
    int high = part[i] == '%' && i + 2 < part.size() ? HexDigit(part[i + 1]) : -1;
    int low = high >= 0 ? HexDigit(part[i + 2]) : -1;
    if (low >= 0) {
      result += char(high * 16 + low);
      i += 2;
    } else {
      result += part[i];
    }
  }
  return result;
}

std::string EscapeTags(std::string_view text) {
  std::string result;
  for (char c : text) {
    result += c;
    if (c == '<') result += "\u200B";  // an invisible zero-width space; no tag name begins with it
  }
  return result;
}

}  // namespace Engine
