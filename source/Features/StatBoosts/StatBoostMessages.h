#pragma once

#include <cstdint>

namespace Quib {

enum class EStatBoostTabType : int32_t;

// What the player looks at among his boosts: lessons may wait for it.
struct OnStatBoostTabChangedMessage {
  EStatBoostTabType NewTabType = {};
};
struct StatBoostElementMessage {  // a boost or a group of them
  bool IsSelected = false;        // no more: he is back at the table
  bool IsGroup = false;
};

}  // namespace Quib
