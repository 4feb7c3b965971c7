#pragma once

#include <string>
#include <string_view>

namespace Quib {

// The order in which readers look for words: letters count before accents, and these before capitals.
struct TextOrder {
  static std::string KeyOf(std::string_view text);  // bytes: whichever come first, their text does
};

}  // namespace Quib
