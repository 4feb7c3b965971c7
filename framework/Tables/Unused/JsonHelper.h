#pragma once

#include <string>
#include <string_view>

namespace Morvent {

struct JsonHelper {
  static constexpr std::string_view IndentString = "    ";
  // Formats compact JSON text as indented lines, with a space after each colon. Throws OutOfRangeError for a closing
  // bracket without an opening one.
  static std::string FormatJson(std::string_view str);
};

}  // namespace Morvent
