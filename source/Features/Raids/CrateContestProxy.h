#pragma once

#include <memory>
#include <string>

namespace Quib {

class PlayerItemCrate;

// Tells the screens of banks what becomes of a crate.
struct CrateContestProxy {
  static void TellChange(const std::shared_ptr<PlayerItemCrate>& crate, const std::string& localBankId);
  static void TellRemoval(const std::shared_ptr<PlayerItemCrate>& crate);  // the player has lost it for good
};

}  // namespace Quib
