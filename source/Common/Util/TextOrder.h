#pragma once

#include <string>
#include <string_view>

namespace Quib {

// Sorts texts as readers expect it: by letters first, then by accents, then by capitals.
struct TextOrder {
  static std::string KeyOf(std::string_view text);  // compare the bytes of these keys
};

}  // namespace Quib
