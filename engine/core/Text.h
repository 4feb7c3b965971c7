#pragma once

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Any.h"
#include "engine/core/Math.h"

namespace Engine {

// All texts are UTF-8, and numbers use "." regardless of the device's language.

// Replaces "{0}", "{1,8:N0}", "{0:F1}", "{0:00.00}", "{0:#%}", "{0:D2}" and "{{"; dates use the patterns of
// DateTime::Text. Throws FormatError for a missing argument or an invalid pattern.
std::string FormatList(std::string_view pattern, std::span<const Any> arguments);
template <class... A>
std::string Format(std::string_view pattern, const A&... arguments) {
  const std::array<Any, sizeof...(A)> list{Any(arguments)...};
  return FormatList(pattern, list);
}
std::string FormatValue(const Any& value, std::string_view format);  // `format` is the part after the colon: "N0"

std::string ToUpper(std::string_view text);  // in every script, character by character
std::string ToLower(std::string_view text);
std::u16string ToUtf16(std::string_view text);  // for lengths, which are counted in UTF-16 units
std::string FromUtf16(std::u16string_view text);
int32_t CompareText(std::string_view a, std::string_view b, bool ignoreCase = false);  // -1, 0 or 1, in UTF-16 order
std::optional<Color> ParseColor(std::string_view text);  // "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA", the usual names
std::string ColorText(Color color);                      // "RRGGBB"
std::string EscapeUrl(std::string_view part, bool keepReserved = false);  // RFC 3986; true for a whole address
std::string UnescapeUrl(std::string_view part);
std::string EscapeTags(std::string_view text);  // for text written by players: "<" no longer starts a rich text tag

}  // namespace Engine
