#pragma once

#include <cstdint>

namespace Quib {

struct AbortRetryBattleMessage {};  // the interrupted battle can't be set up again
// A step of setting it up is done: 0, the interface is there, or one of the mode's own.
struct ProcessDataStepFinishedMessage {
  uint8_t Identifier = 0;
};

}  // namespace Quib
