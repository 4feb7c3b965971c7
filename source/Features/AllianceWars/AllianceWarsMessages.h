#pragma once

#include <cstdint>
#include "engine/core/Type.h"

namespace Quib {

struct SetUpgradeUiCheckMarksMessage {  // buffs up to these are unlocked, and would be by the chosen donation
  int32_t UnlockedIndex = 0, PreviewIndex = 0;
};
// A part of the war's map; as a message: the camera goes there.
ENUM(EWarZone, Center, Top, Bottom, Left, Right);

}  // namespace Quib
