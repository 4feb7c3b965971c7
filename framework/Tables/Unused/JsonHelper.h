#pragma once

#include <string>
#include <string_view>

namespace Morvent {

struct JsonHelper {
  static constexpr std::string_view IndentString = "    ";
  // Breaks compact JSON text into indented lines and changes nothing else. OutOfRangeError: a bracket closes that was
  // never opened.
  static std::string FormatJson(std::string_view str);
};

}  // namespace Morvent
