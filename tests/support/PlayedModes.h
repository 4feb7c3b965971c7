#pragma once

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/Inventory.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Queue/GoToBeforeTeamSelectionCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {

// A player at home, who fights in the modes by their names.
struct PlayedModes : StartedGame {
  void SetUp() override {
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    auto& items = Server.World()->Players.begin()->second.Of<Samples::Inventory>().Items;
    for (auto& token : items.PlayerTokenListResponse->PlayerTokenList) token.Quantity = 1'000'000;  // energies, too
    Start();
    ASSERT_TRUE(GoHome());
  }
  static Engine::Ref<EndMatchSystem> End() { return Locator().Resolve<EndMatchSystem>(); }
  static GameState State() { return Locator().Resolve<QuibStateManager>()->CurrentState(); }

  // Up to the server's answer; false: it has not come.
  bool Fight(const std::string& mode) {
    ModePlayer::Begin(mode);
    return UntilEnd();
  }
  bool UntilEnd() {
    bool isBegun = false;
    return App->FramesUntil(
        [&] {
          isBegun |= End()->WaitingFinishedRequest;
          return isBegun && !End()->WaitingFinishedRequest;
        },
        4000);
  }
  bool Leave() {  // the end screen, back to where the team was asked for, and home
    Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
    const auto queue = Locator().Resolve<QueueService>();
    const bool isBack = App->FramesUntil([queue] {
      return State() == GameState::Home && !Shows("LOADING_01") &&
             !queue->QueueContainsCommand<GoToBeforeTeamSelectionCommand>();
    });
    Locator().Resolve<BackButtonFacade>()->GoHome();
    return isBack && App->FramesUntil([] { return IsHome(); });
  }

  std::string Rewards() const {
    std::string rewards;
    for (const auto& reward : End()->Rewards) rewards += std::to_string(reward->Amount) + " " + reward->ItemId + " ";
    return rewards;
  }
  static int32_t Has(const std::string& itemId) {
    return Locator().Resolve<InventoryFacade>()->GetItemQuantity(itemId);
  }
};

}  // namespace Quib
