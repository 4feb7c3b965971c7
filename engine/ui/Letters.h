#pragma once

namespace Engine {

// The widths of the characters in the game's font, relative to the font size; available without a window. 0: the font
// doesn't have it.
struct Letters {
  static constexpr const char* Font = "/usr/share/fonts/truetype/lato/Lato-Black.ttf";
  static float Advance(char32_t code);
};

}  // namespace Engine
