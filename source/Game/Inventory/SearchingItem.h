#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// An item that the player is looking for.
struct SearchingItem {
  std::string ItemId;
  int32_t AmountNeeded = 0;  // the whole amount, whatever the player already has
  bool operator==(const SearchingItem&) const = default;
};

}  // namespace Quib
