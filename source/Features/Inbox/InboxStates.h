#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct InboxStates {
  static constexpr const char* INBOX = "INBOX";
};

}  // namespace Quib
