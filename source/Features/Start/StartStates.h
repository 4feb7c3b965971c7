#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct StartStates {
  static constexpr const char* TERMS_OF_SERVICE_POPUP = "TERMS_OF_SERVICE_POPUP";
  static constexpr const char* GDPR_POPUP = "GDPR_EUROPE_POPUP";
};

}  // namespace Quib
