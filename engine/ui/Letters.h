#pragma once

namespace Engine {

// How wide the game's font draws letters, as a share of their size; known without a window. 0: it hasn't this one.
struct Letters {
  static constexpr const char* Font = "/usr/share/fonts/truetype/lato/Lato-Black.ttf";
  static float Advance(char32_t code);
};

}  // namespace Engine
