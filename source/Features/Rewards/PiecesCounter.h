#pragma once

#include "engine/core/Math.h"
#include "engine/core/Routine.h"

namespace Quib {

// Shows how many pieces the player has, counting up while a card comes in:
//   _count = StartRoutine(PiecesCounter::Run(had, has, Engine::Bind<&Card::ShowPieces>(this)));
// To skip the counting, stop the routine and show the last number.
struct PiecesCounter {
  static constexpr float Duration = 0.6f;
  static constexpr Engine::Color Normal{1, 1, 1, 1}, Enough{1, 0.92156863f, 0.015686275f, 1};

  static Engine::Routine Run(int32_t from, int32_t to, Engine::Callback<void(int32_t pieces)> show);
};

}  // namespace Quib
