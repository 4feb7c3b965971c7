#pragma once

#include "source/Features/Home/UIStateResolver.h"
#include "tests/support/ClockedGame.h"

namespace Quib {

// A player who opens the popups of banks and crates.
struct CrateScreens : ClockedGame {
  bool Comes(const std::string& target) {  // and can be tapped
    const bool isThere = App->FramesUntil([&] { return CanTap(target); });
    Wait(0.2f);
    return isThere;
  }
  bool OpenBanks() {
    UIStateResolver::GoToBankManager();
    const bool isOpen = App->FramesUntil([] { return Sees("BANK_MANAGER_POPUP"); });
    Wait();
    return isOpen;
  }
};

}  // namespace Quib
