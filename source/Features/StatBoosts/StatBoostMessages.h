#pragma once

#include <cstdint>

#include "engine/core/Math.h"

namespace Quib {

enum class EStatBoostTabType : int32_t;

struct OnStatBoostTabChangedMessage {
  EStatBoostTabType NewTabType = {};
};
// Where the highlight goes; as made, it goes away.
struct StatBoostElementMessage {
  bool IsSelected = false;
  Engine::Vector3 ElementPosition;
  bool IsGroup = false;
  float WidthAppendValue = 0;
};

}  // namespace Quib
