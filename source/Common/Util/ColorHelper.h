#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/Math.h"

namespace Quib {

// Reads colours from numbers and texts in the data.
struct ColorHelper {
  static Engine::Color FromRGBA(uint8_t r, uint8_t g, uint8_t b, uint8_t a);
  static Engine::Color FromInt32(uint32_t color, bool ignoreAlpha = false);  // 0xRRGGBBAA
  static Engine::Color FromIntNoAlpha(uint32_t color);                       // 0xRRGGBB
  static Engine::Color FromHex(std::string_view hexColor);  // "#RRGGBB", "RRGGBBAA"; magenta if it is invalid
};

}  // namespace Quib
