#pragma once

#include "app/samples/server/Crates.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ClockedGame.h"

namespace Quib {

// A player who opens the popups of banks and crates.
struct CrateScreens : ClockedGame {
  bool Comes(const std::string& target) {  // waits until it can be tapped
    const bool isThere = App->FramesUntil([&] { return CanTap(target); });
    Wait(0.2f);
    return isThere;
  }
  bool OpenBanks() {
    UIStateResolver::GoToBankManager();
    const bool isOpen = App->FramesUntil([] { return CanSee("BANK_MANAGER_POPUP"); });
    Wait();
    return isOpen;
  }
  void PutInBank() {  // the player's first crate, which takes a minute to open
    Server.RunAsPlayer([](Samples::ServerCall& call) {
      auto& crate = call.Player().Of<Samples::PlayerCrates>().All[0];
      crate.CrateState = Client::TECrateState::ASSIGNED;
      crate.CrateContestState = Client::TECrateContestState::NOT_CONTESTED;
      crate.OwnerInformation->PlayerBankId = "my_bank_1";
      crate.ReadyAtMillis = call.Time + 60'000;
    });
    The<InventoryFacade>()->UpdateSharedModels({});
    WaitForResponses();
  }
};

}  // namespace Quib
