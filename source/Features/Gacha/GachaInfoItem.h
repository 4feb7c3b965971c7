#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// One line in the list of a wheel's possible prizes.
struct GachaInfoItem {
  std::string ItemId, Name;
  int32_t Min = 0, Max = 0;
  int32_t EvoLevel = 0;
  bool IsCharacter = false, IsSpecialDrop = false;
  bool operator==(const GachaInfoItem&) const = default;
};

}  // namespace Quib
