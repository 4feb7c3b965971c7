#pragma once

#include <memory>
#include <string>

namespace Quib {

class PlayerItemCrate;

// Informs the screens of banks about changes in the fight for a crate.
struct CrateContestProxy {
  static void RaiseCrateChanged(const std::shared_ptr<PlayerItemCrate>& crate, const std::string& localBankId);
  static void HandleCrateLost(const std::shared_ptr<PlayerItemCrate>& crate);  // the player has lost it for good
};

}  // namespace Quib
