#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct AdsStates {
  static constexpr const char* VIDEOS_ADS_POPUP = "VIDEOS_ADS_POPUP";
};

}  // namespace Quib
