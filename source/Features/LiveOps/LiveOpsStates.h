#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct LiveOpsStates {
  static constexpr const char* INTERSTITIAL_POPUP = "INTERSTITIAL_POPUP";
  static constexpr const char* PURCHASE_INTERSTITIAL = "PURCHASE_INTERSTITIAL";
};

}  // namespace Quib
