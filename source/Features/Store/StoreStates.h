#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct StoreStates {
  static constexpr const char* BUY_ENERGY_POPUP = "BUY_ENERGY_POPUP";
  static constexpr const char* SHOP = "SHOP";
  static constexpr const char* SHOP_BUILDINGS = "SHOP_BUILDINGS";
  static constexpr const char* INSUFFICIENT_GEMS = "INSUFFICIENT_GEMS";
  static constexpr const char* MULTIPLE_PURCHASE_POPUP = "MULTIPLE_PURCHASE_POPUP";
};

}  // namespace Quib
