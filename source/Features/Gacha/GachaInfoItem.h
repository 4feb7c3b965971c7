#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// A line of what a wheel can give.
struct GachaInfoItem {
  std::string ItemId, Name;
  int32_t Min = 0, Max = 0;
  int32_t EvoLevel = 0;
  bool IsCharacter = false, IsSpecialDrop = false;
  bool operator==(const GachaInfoItem&) const = default;
};

}  // namespace Quib
