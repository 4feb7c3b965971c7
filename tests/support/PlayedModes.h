#pragma once

#include "app/samples/game/ModePlayer.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/Inventory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Queue/GoToBeforeTeamSelectionCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/CallListeners.h"
#include "tests/support/ClockedGame.h"

namespace Quib {

// A player at home, who fights in any mode by its name (`./run play` lists them):
//   ASSERT_TRUE(Fight("arena"));
//   EXPECT_TRUE(End()->IsVictory);
//   EXPECT_TRUE(Leave());
struct PlayedModes : ClockedGame {
  void SetUp() override {
    UnseenBattle::Decide = {};
    UnseenBattle::Begins.Clear();
    ModePlayer::Stage = "";
    ModePlayer::Team = {};
    Restock();
    Start();
    ASSERT_TRUE(GoHome());
    // Set only after the login: repeating a login after a timeout would create a second player.
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
  }
  void Restock() {  // covers the costs of all battles
    const auto owned = Server.Player().Of<Samples::Inventory>();
    auto& items = owned->Items;
    for (auto& token : items.PlayerTokenListResponse->PlayerTokenList) token.Quantity = 1'000'000;  // includes energies
    for (auto& energies : items.PlayerEnergyListResponse->PlayerEnergyList) {
      for (auto& energy : energies.PlayerEnergies) energy.CurrentAmount = 1000;
    }
  }
  // Null while the game restarts, as it does after some failures.
  static Engine::Ref<EndMatchSystem> End() { return Locator().Resolve<EndMatchSystem>(true); }
  static GameState State() { return Locator().Resolve<QuibStateManager>()->CurrentState(); }

  // Fights until the server has responded; returns false if it never does.
  bool Fight(const std::string& mode) {
    ModePlayer::Begin(mode);
    return UntilEnd();
  }
  bool UntilEnd(int32_t frames = 4000) {
    bool isBegun = false;
    return App->FramesUntil(
        [&] {
          const bool isWaiting = End() && End()->WaitingFinishedRequest;
          isBegun |= isWaiting;
          return isBegun && !isWaiting;
        },
        frames);
  }
  static void CloseCrates() {  // closes the popups about rewards of battles
    for (const char* popup : {"CRATES_POPUP", "BANK_MANAGER_POPUP"}) {
      if (Shows(popup)) Morvent::UIManager::Instance().DisableLayer(1);
    }
  }
  bool GoHome(int32_t frames = 3000) {
    static constexpr int32_t look = 300;
    for (; frames > 0; frames -= look) {
      CloseCrates();
      if (ClockedGame::GoHome(look)) return true;
    }
    return false;
  }
  bool Leave() {  // closes the end screen, returns to the selection of the team, and goes home
    Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
    const auto queue = Locator().Resolve<QueueService>();
    const bool isBack = App->FramesUntil([queue] {
      CloseCrates();
      return State() == GameState::Home && !Shows("LOADING_01") &&
             !queue->QueueContainsCommand<GoToBeforeTeamSelectionCommand>();
    });
    Locator().Resolve<BackButtonFacade>()->GoHome();
    return isBack && App->FramesUntil([] { return IsHome(); });
  }

  // Lets each of these calls fail in every way. Each time the player must see one message, nothing may stay blocked,
  // and the next battle can be won.
  void FightAfterEachFault(
      const std::string& mode, const std::vector<std::string>& paths, const std::function<void()>& prepare = [] {}) {
    const bool isLongRun = std::getenv("LONG_RUNS");  // otherwise each call only fails in some ways
    int32_t call = 0, errorCount = 0;
    const Engine::Callback<void(const ErrorNotificationMessage&)> countError = [&](const auto&) { ++errorCount; };
    for (const std::string& path : paths) {
      ++call;
      for (Samples::Fault fault : Engine::EnumValues<Samples::Fault>()) {
        if (!isLongRun && (call + int32_t(fault)) % 2 != 0) continue;
        SCOPED_TRACE(path + " " + Engine::EnumName(fault));
        prepare();
        Server.InjectFault(path, fault, 1000);
        const int32_t errorsBefore = errorCount, endsBefore = Server.Count("/battle/finish");
        Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(countError);  // a reset may have removed it
        Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(countError);
        ModePlayer::Begin(mode);
        EXPECT_TRUE(App->FramesUntil([&] { return errorCount > errorsBefore && Shows("ERROR"); }, 8000));
        App->Frames(100);
        EXPECT_EQ(errorCount, errorsBefore + 1);
        EXPECT_FALSE(End()->WaitingFinishedRequest);
        EXPECT_TRUE(State() != GameState::Pranking || Server.Count("/battle/finish") > endsBefore);
        Server.ClearFaults();
        if (State() == GameState::Pranking) Leave();
        if (State() == GameState::Home && !Shows("HOME")) Locator().Resolve<BackButtonFacade>()->GoHome();
        ASSERT_TRUE(GoHome());
        App->Frames(50);
        EXPECT_FALSE(Shows("LOADING_01"));
        prepare();
        ASSERT_TRUE(Fight(mode));
        ASSERT_TRUE(End()->IsVictory);
        ASSERT_TRUE(Leave());
      }
    }
  }

  // Sends a request without the game's own checks, as a manipulated client could. Returns the server's error; {}: it
  // accepts the request.
  template <class Call, class Record>
  Client::TECustomErrorType SendRawRequest(const Record& record) {
    std::optional<Client::TECustomErrorType> refusal;
    const auto call = MakeCall<Call>(std::make_shared<const Record>(record));
    call->ParsedServiceResponseCallback = [&refusal](const auto&) { refusal.emplace(); };
    call->ErrorCallback = [&refusal](const Client::ErrorResponse& error) {
      refusal = error.IsRefusal() ? error.customError->Type : Client::TECustomErrorType(-1);
    };
    Client::QuibPlatformFacade::Instance().MakeRequest(call);
    App->FramesUntil([&refusal] { return refusal.has_value(); });
    return refusal.value_or(Client::TECustomErrorType(-1));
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
