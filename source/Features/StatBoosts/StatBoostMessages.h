#pragma once

#include <cstdint>

namespace Quib {

enum class EStatBoostTabType : int32_t;

// The player has opened a tab of the boosts. The tutorial may wait for it.
struct OnStatBoostTabChangedMessage {
  EStatBoostTabType NewTabType = {};
};
struct StatBoostElementMessage {  // the player has tapped a boost or a group, or left it
  bool IsSelected = false;        // false: only the table is shown again
  bool IsGroup = false;
};

}  // namespace Quib
