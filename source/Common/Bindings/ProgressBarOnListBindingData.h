#pragma once

#include <cstdint>

namespace Quib {

// How far the bar beside a list has come, between two of its items.
struct ProgressBarOnListBindingData {
  int32_t CurrentItemIndex = 0;
  float CurrentItemProgress = 0;  // from this item to the next one, 0 to 1
  bool operator==(const ProgressBarOnListBindingData&) const = default;
};

}  // namespace Quib
