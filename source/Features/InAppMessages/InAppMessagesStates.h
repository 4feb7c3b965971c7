#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct InAppMessagesStates {
  static constexpr const char* IN_APP_MESSAGE_POPUP = "IN_APP_MESSAGE_POPUP";
};

}  // namespace Quib
