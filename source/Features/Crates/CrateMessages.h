#pragma once

namespace Quib {

struct UICrateAssignedMessage {  // a crate goes to a bank: what its buttons may do until the server has answered
  bool DiscardEnabled = false, OpenEnabled = false;
};
struct ResetCrateStateMessage {};  // back to the crate after an error
struct BankManagerCloseButtonMessage {};

}  // namespace Quib
