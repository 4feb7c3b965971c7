#pragma once

#include <cstdint>

namespace Quib {

struct AbortRetryBattleMessage {};  // the interrupted battle can't be set up again
// A step of resuming the battle: 0 for the interface, else one of the mode's own.
struct ProcessDataStepStartedMessage {  // tutorials may wait for it
  uint8_t Identifier = 0;
};
struct ProcessDataStepFinishedMessage {
  uint8_t Identifier = 0;
};

}  // namespace Quib
