#pragma once

#include <cstdint>

namespace Quib {

struct AbortRetryBattleMessage {};  // the interrupted battle can't be set up again
// A step of setting it up, by its number.
struct ProcessDataStepStartedMessage {
  uint8_t Identifier = 0;
};
struct ProcessDataStepFinishedMessage {
  uint8_t Identifier = 0;
};

}  // namespace Quib
