#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"

namespace Quib::Samples {

// Taps like a new player in the tutorial: on whatever it highlights, or anywhere if it only shows a text.
class TutorialHand {
 public:
  static std::string Place();  // "first_battle 2"; "none": the tutorial is done; "": the game is starting
  static std::optional<Engine::Vector2> WantedTap();  // none: nothing is highlighted
  void PlayFrame();                                   // to be called once a frame: taps twice a second

 private:
  int32_t _frame = 0;
};

}  // namespace Quib::Samples
