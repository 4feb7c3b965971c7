#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// What the player looks for, since he has too little of it.
struct SearchingItem {
  std::string ItemId;
  int32_t AmountNeeded = 0;  // in all, whatever the player has
  bool operator==(const SearchingItem&) const = default;
};

}  // namespace Quib
