#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Quib {

// The contexts of the popups that show where to get items.
struct FindResourcesContext {
  std::string ItemId;
  int32_t NeededAmount = 0;
  bool operator==(const FindResourcesContext&) const = default;
};
struct FindResourceItem {
  std::string ItemId;
  int32_t CurrentAmount = 0, NeededAmount = 0;
  std::string ButtonLabel;  // a key
  bool operator==(const FindResourceItem&) const = default;
};
struct FindMultipleResourcesPopupContext {
  std::vector<FindResourceItem> FindResourceItems;
  bool operator==(const FindMultipleResourcesPopupContext&) const = default;
};

}  // namespace Quib
