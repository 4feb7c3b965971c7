#pragma once

#include <memory>
#include <string>

namespace Quib {

class PlayerItemCrate;

struct UICrateAssignedMessage {  // a crate goes to a bank: what its buttons may do until the server has answered
  bool DiscardEnabled = false, OpenEnabled = false;
};
struct ResetCrateStateMessage {};  // back to the crate after an error
struct BankManagerCloseButtonMessage {};
struct CrateContestStateChangedMessage {  // others fight for the crate, or do so no more
  std::shared_ptr<PlayerItemCrate> Crate;
  std::string LocalBankId;
};
struct CrateInjectionUpdatedMessage {};  // events put other things into crates

}  // namespace Quib
