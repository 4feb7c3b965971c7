#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

// A parsed text: its characters without the tags, their styles and links. A character is as wide as in the game's font.
// One that is missing in the font is half as wide as its size, in a wide script as wide as high, like a picture. A line
// is 1.2 times as high as its largest character.
struct RichText {
  static constexpr uint8_t Bold = 1, Slanted = 2;
  struct Letter {
    char32_t Code = 0;
    float Scale = 1, Extra = 0;       // Scale: relative to the font size
    int32_t Link = -1, Picture = -1;  // indices in Links and Pictures
    std::optional<Engine::Color> Color;
    uint8_t Style = 0;
    float Size(float fontSize) const { return std::max(fontSize * Scale + Extra, 0.0f); }
    float Width(float fontSize) const;
  };
  struct Line {
    size_t First = 0, End = 0;
    float Width = 0, Height = 0;
  };

  explicit RichText(std::string_view text);
  std::string Plain() const;
  // Breaks the text into lines of the given width, at word ends (but not before "%") and between wide characters. Words
  // that are too long are broken only on request, as for a label whose Overflow is BreakWords.
  static constexpr const char* BreakWords = "BreakWords";
  std::vector<Line> Lines(float fontSize, float width = INFINITY, bool breaksWords = false) const;
  Vector2 Size(float fontSize, float width = INFINITY, bool breaksWords = false) const;

  std::vector<Letter> Letters;
  std::vector<std::string> Links, Pictures;  // the ids of links and the names of pictures

 private:
  Line Measure(size_t first, size_t end, float fontSize) const;
};

}  // namespace Engine
