#pragma once

#include <memory>
#include <string>

namespace Quib {

class PlayerItemBank;
class PlayerItemCrate;

struct UICrateAssignedMessage {  // a crate goes to a bank: what its buttons may do until the server has answered
  bool DiscardEnabled = false, OpenEnabled = false;
};
struct ResetCrateStateMessage {};  // back to the crate after an error
struct BankManagerCloseButtonMessage {};
struct AssignCrateMessage {
  bool Assigned = false;  // to the bank; else it was opened
  std::shared_ptr<PlayerItemBank> BankPlayerItem;
  std::shared_ptr<PlayerItemCrate> CratePlayerItem;
};
struct CrateContestStateChangedMessage {  // others fight for the crate, or do so no more
  std::shared_ptr<PlayerItemCrate> Crate;
  std::string LocalBankId;
};
struct CrateInjectionUpdatedMessage {};  // events put other things into crates

}  // namespace Quib
