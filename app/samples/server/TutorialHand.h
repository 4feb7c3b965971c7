#pragma once

#include <optional>
#include <string>

#include "engine/core/Math.h"

namespace Quib::Samples {

// A newcomer's finger. He taps what the tutorial lifts before his eyes; where it only speaks he taps anywhere.
class TutorialHand {
 public:
  static std::string Place();                         // "first_battle 2"; "none": he is through; "": the game starts
  static std::optional<Engine::Vector2> WantedTap();  // none: nothing is lifted
  void PlayFrame();                                   // once a frame: he taps twice a second

 private:
  int32_t _frame = 0;
};

}  // namespace Quib::Samples
