#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct HomeStates {
  static constexpr const char* ERROR_CUSTOMER_SERVICE_POPUP = "ERROR_CUSTOMER_SERVICE_POPUP";
  static constexpr const char* PRIZE_CRATE = "PRIZE_CRATE";
  static constexpr const char* CHARACTER_LEVEL_UP = "CHARACTER_LEVEL_UP";
  static constexpr const char* BUILDING_UPGRADE = "BUILDING_UPGRADE";
};

}  // namespace Quib
