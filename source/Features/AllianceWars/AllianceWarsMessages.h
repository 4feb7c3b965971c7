#pragma once

#include <cstdint>

namespace Quib {

struct SetUpgradeUiCheckMarksMessage {  // buffs up to these are unlocked, and would be by the chosen donation
  int32_t UnlockedIndex = 0, PreviewIndex = 0;
};

}  // namespace Quib
