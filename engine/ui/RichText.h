#pragma once

#include <cmath>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

// A text taken apart: its letters without the tags, their sizes and links. There are no glyph tables: a letter is half
// its size wide, one of a wide script or a picture as wide as high, a line 1.2 times as high as its largest letter.
struct RichText {
  struct Letter {
    char32_t Code = 0;
    float Scale = 1, Extra = 0;  // of the font's size
    int32_t Link = -1;
    float Size(float fontSize) const { return fontSize * Scale + Extra; }
    float Width(float fontSize) const;
  };
  struct Line {
    size_t First = 0, End = 0;
    float Width = 0, Height = 0;
  };

  explicit RichText(std::string_view text);
  std::string Plain() const;
  // Broken at ends of words and between wide letters, so that they fit into the width if they can.
  std::vector<Line> Lines(float fontSize, float width = INFINITY) const;
  Vector2 Size(float fontSize, float width = INFINITY) const;

  std::vector<Letter> Letters;
  std::vector<std::string> Links;  // their ids

 private:
  Line Measure(size_t first, size_t end, float fontSize) const;
};

}  // namespace Engine
