#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct CratesStates {
  static constexpr const char* NO_DEFENDERS = "NO_DEFENDERS";
};

}  // namespace Quib
