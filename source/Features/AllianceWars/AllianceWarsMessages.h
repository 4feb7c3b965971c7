#pragma once

#include <cstdint>
#include "engine/core/Type.h"

namespace Quib {

struct SetUpgradeUiCheckMarksMessage {  // the highest unlocked level, now and after the donation; -1: none
  int32_t UnlockedIndex = 0, PreviewIndex = 0;
};
// A part of the war's map. Raised as a message, it moves the camera there.
ENUM(EWarZone, Center, Top, Bottom, Left, Right);

}  // namespace Quib
