#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

// A text taken apart: its letters without the tags, their looks and links. A letter is as wide as in the game's font,
// half its size where the font lacks it, and as wide as high in a wide script, like a picture. A line is 1.2 times as
// high as its largest letter.
struct RichText {
  static constexpr uint8_t Bold = 1, Slanted = 2;
  struct Letter {
    char32_t Code = 0;
    float Scale = 1, Extra = 0;       // of the font's size
    int32_t Link = -1, Picture = -1;  // places in Links and Pictures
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
  // Broken at ends of words, though not before a "%", and between wide letters, so that they fit into the width if they
  // can; in the middle of a word only if that is asked for, as a label does whose Overflow is BreakWords.
  static constexpr const char* BreakWords = "BreakWords";
  std::vector<Line> Lines(float fontSize, float width = INFINITY, bool breaksWords = false) const;
  Vector2 Size(float fontSize, float width = INFINITY, bool breaksWords = false) const;

  std::vector<Letter> Letters;
  std::vector<std::string> Links, Pictures;  // their ids and names

 private:
  Line Measure(size_t first, size_t end, float fontSize) const;
};

}  // namespace Engine
