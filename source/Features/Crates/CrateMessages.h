#pragma once

#include <memory>
#include <string>

namespace Quib {

class PlayerItemCrate;

struct UICrateAssignedMessage {  // a crate is being assigned to a bank; says which buttons work meanwhile
  bool DiscardEnabled = false, OpenEnabled = false;
};
struct ResetCrateStateMessage {};  // shows the crate again after an error
struct BankManagerCloseButtonMessage {};
struct CrateContestStateChangedMessage {  // the fight for a stolen crate has begun or ended
  std::shared_ptr<PlayerItemCrate> Crate;
  std::string LocalBankId;
};
struct CrateInjectionUpdatedMessage {};  // the contents of crates have changed through an event

}  // namespace Quib
