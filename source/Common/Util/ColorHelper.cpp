#include "source/Common/Util/ColorHelper.h"

#include <array>
#include <charconv>

namespace Quib {

Engine::Color ColorHelper::FromRGBA(uint8_t r, uint8_t g, uint8_t b, uint8_t a) {
  return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
}

Engine::Color ColorHelper::FromInt32(uint32_t color, bool ignoreAlpha) {
  return FromRGBA(uint8_t(color >> 24), uint8_t(color >> 16), uint8_t(color >> 8), ignoreAlpha ? 255 : uint8_t(color));
}

Engine::Color ColorHelper::FromIntNoAlpha(uint32_t color) { return FromInt32(color << 8, true); }

Engine::Color ColorHelper::FromHex(std::string_view hexColor) {
  static constexpr Engine::Color magenta{1, 0, 1, 1};
  if (hexColor.size() < 6 || hexColor.size() > 9) return magenta;
  std::array<uint8_t, 4> rgba{0, 0, 0, 255};
  const char* digit = hexColor.data() + (hexColor[0] == '#');
  const char* end = hexColor.data() + hexColor.size();
  for (uint8_t& channel : rgba) {
    if (end - digit < 2) break;
    if (std::from_chars(digit, digit + 2, channel, 16).ptr != digit + 2) return magenta;
    digit += 2;
  }
  return FromRGBA(rgba[0], rgba[1], rgba[2], rgba[3]);
}

}  // namespace Quib
