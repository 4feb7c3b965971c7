#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"

namespace Quib::Samples {

// A newcomer's finger. Taps what the tutorial highlights; where it only speaks, taps anywhere.
class TutorialHand {
 public:
  static std::string Place();  // "first_battle 2"; "none": the tutorial is done; "": the game is starting
  static std::optional<Engine::Vector2> WantedTap();  // none: nothing is highlighted
  void PlayFrame();                                   // to be called once a frame: taps twice a second

 private:
  int32_t _frame = 0;
};

}  // namespace Quib::Samples
