#pragma once

#include "engine/core/Math.h"
#include "engine/core/Text.h"

namespace Quib {

// A text that floats up from a fighter.
struct TextFeedbackContext {
  std::string Label;
  Engine::Color Color;
  bool LeftAnimation = false;

  TextFeedbackContext() = default;
  TextFeedbackContext(std::string label, std::string_view htmlColor = "")  // no colour: white
      : Label(std::move(label)), Color(Engine::ParseColor(htmlColor).value_or(Engine::Color(1, 1, 1))) {}
  bool operator==(const TextFeedbackContext&) const = default;
};

}  // namespace Quib
