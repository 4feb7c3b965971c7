#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Quib {

// Formats the text of a notification badge. The result is empty if there is no badge.
struct InGameNotificationUtils {
  using Badge = std::vector<std::string>;

  static Badge Format(int32_t val, int32_t maxVal = 3);  // "2", "3+"
  template <class Item>
    requires requires(const Item& item) { item->Quantity; }
  static Badge Format(const Item& playerItem, int32_t maxVal = 3) {  // how many the player has; none: no badge
    return playerItem && playerItem->Quantity >= 1 ? Format(playerItem->Quantity, maxVal) : Badge();
  }
  static Badge Format(int32_t val, const std::string& messageOnNotEmpty);
  static Badge FormatSingle(int32_t val) { return Format(val, "!"); }
  static std::string FormatSingleValue(int32_t val, int32_t maxVal = 3);  // the text alone
  static const Badge& FormatClaimable(int32_t value);                     // "v"
};

}  // namespace Quib
