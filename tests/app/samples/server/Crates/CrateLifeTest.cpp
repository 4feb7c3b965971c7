// A crate from the player's view: delivered, defended, stolen, won back, opened in time or for gems, discarded.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Raids.h"
#include "engine/device/Bridge.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/game_models.h"
#include "protocol/notifications.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/Banks/CratePopupItemViewModel.h"
#include "source/Features/Crates/CrateAssignmentQueueCommand.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Crates/CrateScreens.h"

namespace Quib {
namespace {

using enum Client::TECustomErrorType;
using Samples::Fault;

// Drives the game through its screens against the sample server and compares what the popups show
// with what the player owns. A test that changes the server's data follows it with
// UpdateSharedModels or UpdatePlayerModels, because the game sees nothing of the change before a
// response brings it. Several loops run a step twice, first with a refusal and then without: the
// refused pass must leave gold, gems or crates as they were, and the second must work without a
// restart. Screens open with a delay, so a step that needs a screen or a button waits for it
// first.
struct CrateLifeTest : CrateScreens {
  void SetUp() override {
    ASSERT_TRUE(Begin(Midnight + Hour));
    // One second is still longer than the 300 ms by which a test below delays the opening of a
    // crate, so that this response arrives as a slow one and not as a failure.
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
  }
  // Hides the method of the base class and adds a request after it. It ends at home, so a test
  // that had the banks open must open them again afterwards.
  void Sleep(int64_t milliseconds) {  // the game learns the time from any response
    ClockedGame::Sleep(milliseconds);
    The<InventoryFacade>()->UpdateSharedModels({});
    WaitForResponses();
    ASSERT_TRUE(GoHome());
  }
  // Expects that "Put it here" was tapped already. It waits for the screen with the team, puts
  // chief in place 0 and judge in place 1, and goes through both buttons. The result is false if
  // the screen never comes or the requests don't finish.
  bool Defend() {
    if (!App->FramesUntil([] { return CanSee("SET_DEFENDERS"); })) return false;
    Wait();
    for (int32_t place = 0; const char* id : {"chief", "judge"}) {
      The<TeamSelectionFacade>()->SelectCharacter(place++, The<CharacterFacade>()->GetCharacterByGameItemId(id));
    }
    Wait();
    // The texts of the two buttons differ only in case: this one belongs to the screen with the
    // team, the next one to the question that follows it.
    Tap("DEFEND");
    Wait();
    Tap("Defend");  // confirms that two defenders are enough
    return WaitForResponses();
  }
  void DiscardDelivered() {
    // The slot is looked up again on each pass, after the response to the discard, so that the
    // next pass finds the next stored crate. Afterwards only crates that came in another way, such
    // as a won one, are left.
    while (const auto delivered = The<DeliverySystemFacade>()->FirstUsedSlot()) {
      The<CrateFacade>()->DiscardCrate(delivered->StoredCrate, false);
      WaitForResponses();
    }
  }
  // A refusal counts for one request: the loops call this once before they start, and their second
  // pass succeeds without clearing anything.
  void Refuse(const std::string& path) { Server.Refuse(path, ERROR_RECIPE_INTERNAL); }
  static std::shared_ptr<BankDataInfo> Bank() { return The<BankFacade>()->GetSelectedBank(); }
  static int32_t Gold() { return The<InventoryFacade>()->Currency.Gold; }
  static int32_t Gems() { return The<InventoryFacade>()->Currency.Gem; }
};

TEST_F(CrateLifeTest, ADeliveredCrateCanBeDefendedAndOpensLater) {
  Refuse("/crate/v1/assignSharedCrate");
  for (bool isRefused : {true, false}) {
    ASSERT_TRUE(OpenBanks());
    Tap("Put it here");
    ASSERT_TRUE(Defend()) << Texts();
    ASSERT_TRUE(GoHome());
    // A refused assignment must leave the bank free, otherwise the second pass couldn't put the
    // same crate there.
    EXPECT_EQ(Bank()->Status(), isRefused ? BankSlotStatus::Available : BankSlotStatus::Busy);
  }
  Sleep(30 * Minute);
  ASSERT_TRUE(OpenBanks());
  EXPECT_TRUE(CanTap("Open now")) << Texts();
  // The whole hour costs 5 gems. With 30 of 60 minutes left that makes 2.5, and the price is
  // rounded up to 3.
  EXPECT_TRUE(CanRead("3"));  // half of the time, half of the price
  Tap("Close");

  // Together with the first sleep 61 minutes have passed, one more than the crate needs, so it now
  // opens without gems.
  Sleep(31 * Minute);
  const int32_t gold = Gold();
  Refuse("/recipe/processOpenCrateRecipe");
  for (bool isRefused : {true, false}) {
    ASSERT_TRUE(OpenBanks());
    // The delay keeps the request under way while the message below is raised. With an immediate
    // response the purchase might come after the crate's rewards, and the test would prove nothing
    // about mixing them up.
    Server.DelayResponses("/recipe/processOpenCrateRecipe", 300);
    Tap("Open");
    // A purchase finishes while the crate opens. Its items don't belong to the crate.
    Morvent::MessageRouter::RaiseMessage(
        RewardDropMessage{.RewardId = "gem_pack", .Drops = {std::make_shared<GIItemDropEntity>("gems", 777)}});
    // A refusal ends in an error message instead of rewards. GoHome closes it, so that the second
    // pass starts from the same screen as the first.
    if (isRefused) {
      ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
      ASSERT_TRUE(GoHome());
      EXPECT_EQ(Gold(), gold);
      continue;
    }
    ASSERT_TRUE(Comes("Collect")) << Texts();
    EXPECT_TRUE(CanRead("100"));
    Tap("Collect");
    Wait();
    EXPECT_TRUE(CanTap("Put it here")) << Texts();  // for the next crate
  }
  // Gold was read before the loop, so this also shows that the two attempts paid out the 100 only
  // once.
  EXPECT_EQ(Gold(), gold + 100);
}

// Adds a reminder for crates to the catalogue. This must happen before the SetUp of the base class
// begins the game, since the game works with the catalogue it receives then.
struct CrateReminderTest : CrateLifeTest {
  void SetUp() override {
    {
      const auto catalogue = Server.World().Of<Samples::Catalogue>();
      auto& content = catalogue->Models.NotificationContentListResponse->NotificationContentList.emplace_back();
      content.Id = "crate_waits";
      // The placeholder is filled with the crate's name: for a wooden crate the test expects
      // "Wooden crate waits", the same name that the popup shows.
      content.LocalizationKeysMap["DESCRIPTION"] = "{0} waits";
      auto& reminder = catalogue->Models.LocalNotificationListResponse->LocalNotificationList.emplace_back();
      reminder.Id = "remind_crate";
      reminder.Category = Client::TELocalNotificationCategory::CRATE_OPEN;
      // The reminder refers to its text by id, so this list must contain the id of the content
      // added above.
      reminder.NotificationConfigList = std::vector<std::string>{content.Id};
    }
    CrateLifeTest::SetUp();
  }
};
TEST_F(CrateReminderTest, AReminderUsesTheCratesNameOnTheScreen) {
  The<MobileFacade>()->EnableNotificationForTheFirstTime();
  ASSERT_TRUE(OpenBanks());
  Tap("Put it here");
  ASSERT_TRUE(Defend()) << Texts();
  Engine::Application::SetPause(true);
  std::string reminders;
  // Other calls to the same proxy are skipped, and the texts are joined, so that a failure prints
  // all reminders that were scheduled instead of only saying that one is missing.
  for (const auto& call : Engine::Bridge::Calls("com.kestrix.notification.engine.NotificationEngineProxy.")) {
    if (call.Name.ends_with("scheduleLocalNotification")) reminders += call.Arguments[1].ToText() + ", ";
  }
  EXPECT_NE(reminders.find("Wooden crate waits"), std::string::npos) << reminders;
  // The expectation above doesn't leave the test when it fails, so the pause ends in that case
  // too.
  Engine::Application::SetPause(false);
}

TEST_F(CrateLifeTest, GemsOpenACrateAtOnceAfterConfirmation) {
  const int32_t gems = Gems();
  ASSERT_TRUE(OpenBanks());
  // Declining the question must lead back to the banks' popup. The loop below relies on that, as
  // its first pass taps "Open now" without opening the banks again.
  Tap("Open now");
  ASSERT_TRUE(Comes("No"));
  Tap("No");
  Wait();
  EXPECT_TRUE(CanSee("BANK_MANAGER_POPUP"));
  Refuse("/recipe/processInstantOpenCrateRecipe");
  for (bool isRefused : {true, false}) {
    Tap("Open now");
    ASSERT_TRUE(Comes("Yes"));
    Tap("Yes");
    if (isRefused) {
      ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
      ASSERT_TRUE(GoHome());
      ASSERT_TRUE(OpenBanks());
      EXPECT_EQ(Gems(), gems);
      continue;
    }
    ASSERT_TRUE(Comes("Collect")) << Texts();
    Tap("Collect");
    Wait();
  }
  // The crate was never put in a bank, so no time has passed for it and the full price of 5 is
  // due, once for the two attempts.
  EXPECT_EQ(Gems(), gems - 5);
  EXPECT_EQ(The<DeliverySystemFacade>()->FirstCrate()->PlayerItemId(), "crate_2");
  Tap("Close");
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(CrateLifeTest, AThiefIsNamedAndTheirTeamIsRequested) {
  Samples::StealCrate(*Server.Player(), Server.Time());
  The<InventoryFacade>()->UpdateSharedModels({});
  WaitForResponses();
  // The first visit gets no thief. That failure must not be remembered: the second visit has to
  // ask again and then show the name.
  Refuse("/playerraid/getBankStolenCrateEntry");
  ASSERT_TRUE(OpenBanks());
  WaitForResponses();
  ASSERT_TRUE(GoHome());
  ASSERT_TRUE(OpenBanks());
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Stolen by Marlow"); })) << Texts();
  Wait();
  Tap("Revenge");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); })) << Texts();
  EXPECT_FALSE(Shows("BANK_MANAGER_POPUP"));
}

// The time for revenge ends while the bank's screen is open. The bank must then be free, and a thief whose name arrives
// only now must not be shown.
TEST_F(CrateLifeTest, TheBankIsFreeWhenTheTimeForRevengeIsOver) {
  for (const bool isResponseLate : {false, true}) {
    SCOPED_TRACE(isResponseLate);
    // The theft is dated 59 minutes and 54 seconds back. The hour for revenge therefore ends six
    // seconds from now, and the ten seconds played below go past that moment while the screen
    // stays open.
    Samples::StealCrate(*Server.Player(), Server.Time() - 60 * Minute + 6 * Second);
    The<InventoryFacade>()->UpdateSharedModels({});
    WaitForResponses();
    // A minute is far longer than the ten seconds played, so the name can't arrive before the time
    // for revenge is over.
    if (isResponseLate) Server.DelayResponses("/playerraid/getBankStolenCrateEntry", 60'000);
    ASSERT_TRUE(OpenBanks());
    const auto cards = Engine::Scenes::FindAll<CratePopupItemViewModel>();
    // The card is looked up while it is still marked as stolen and kept by pointer, so that the
    // later checks look at the same card after the mark is gone. The dereference needs such a card
    // to exist.
    const auto* card = *std::ranges::find(cards, true, [](const auto* bank) { return bank->BankCrateStoled.Value(); });
    ASSERT_TRUE(isResponseLate || App->FramesUntil([] { return CanRead("Stolen by Marlow"); })) << Texts();
    Play(10, isResponseLate);
    ASSERT_TRUE(card->BankSlotFree) << Texts();
    // Only now may the thief's name arrive. The checks that follow make sure that it is neither
    // kept nor shown on the free bank.
    Server.DelayResponses("/playerraid/getBankStolenCrateEntry", 0);
    WaitForResponses();
    Wait(1);
    EXPECT_TRUE(CanTap("Put it here")) << Texts();
    EXPECT_FALSE(card->IsOpponentInfoCached || card->IsLoadingData || card->BankHasDefenders);
    Tap("Close");
    Wait();
  }
}

// A won crate asks for a place as soon as the player is at home.
TEST_F(CrateLifeTest, AWonCrateCanBeDiscarded) {
  std::string id;
  Server.RunAsPlayer([&](Samples::ServerCall& call) { id = Samples::GiveCrate(call, "crate_gold"); });
  The<InventoryFacade>()->UpdateSharedModels({});
  WaitForResponses();
  Refuse("/crate/v1/discardSharedCrate");
  for (bool isRefused : {true, false}) {
    // The crate is registered as new on each pass, because the popup asks about a new crate. On
    // the second pass the lookup works only because the refused discard has kept the crate.
    The<CrateFacade>()->RegisterNewCrate(The<CrateFacade>()->GetPlayerCrateByPlayerItemId(id)->PlayerItemCrate);
    Morvent::UIManager::Instance().ChangeState("CRATES_POPUP");
    ASSERT_TRUE(Comes("Discard"));
    EXPECT_TRUE(CanRead("Golden crate")) << Texts();
    Wait(1);
    Tap("Discard");
    WaitForResponses();
    ASSERT_TRUE(GoHome());
    EXPECT_EQ(The<CrateFacade>()->GetPlayerCrateByPlayerItemId(id) != nullptr, isRefused);
  }
}

// If the player closes the question about a crate's place, it isn't repeated at each return home: the crate waits in
// the banks' popup.
TEST_F(CrateLifeTest, AWonCrateCanWait) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::GiveCrate(call, "crate_gold"); });
  The<InventoryFacade>()->UpdateSharedModels({});
  WaitForResponses();
  // The question about a place comes on arrival at home, so the test leaves for another screen and
  // returns to trigger it.
  const auto visitMail = [] {
    Morvent::UIManager::Instance().ChangeState("INBOX");
    Wait();
    Morvent::UIManager::Instance().ChangeState("HOME");
  };
  visitMail();
  ASSERT_TRUE(Comes("Discard"));
  Wait();
  PressBackKey();
  Wait();
  visitMail();
  // Three seconds give a repeated question enough time to appear before the test concludes that it
  // doesn't.
  Wait(3);
  EXPECT_TRUE(IsHome()) << Texts();

  // The delivered crates would be offered for the bank as well. Without them the golden one is the
  // only candidate.
  DiscardDelivered();
  UIStateResolver::GoToBankManager();
  ASSERT_TRUE(Comes("Golden crate") && CanTap("Put it here")) << Texts();
  Tap("Put it here");
  EXPECT_TRUE(Comes("DEFEND") && CanRead("Golden")) << Texts();  // the player chooses the defenders
}

// Of several crates that come at once only the first asks for a place, and only at home.
TEST_F(CrateLifeTest, FurtherCratesWaitInTheBanksPopup) {
  // Gives the crates on the server and lets the game load them. The callback is handed to the
  // update, so a test can act at the moment when the new crates are reported.
  const auto give = [this](int32_t count, Engine::Callback<void()> reported = {}) {
    Server.RunAsPlayer([count](Samples::ServerCall& call) {
      for (int32_t crate = 0; crate < count; ++crate) Samples::GiveCrate(call, "crate_wood");
    });
    The<InventoryFacade>()->UpdateSharedModels(std::move(reported));
    WaitForResponses();
  };
  give(2);
  DiscardDelivered();
  for (int32_t crate = 0; crate < 3; ++crate) {
    ASSERT_TRUE(OpenBanks());
    ASSERT_TRUE(CanRead("Wooden crate") && CanTap("Put it here")) << crate << Texts();
    Tap("Open now");
    ASSERT_TRUE(Comes("Yes"));
    Tap("Yes");
    ASSERT_TRUE(Comes("Collect")) << Texts();
    // Two crates were won and the third arrives while the contents of the second are on the
    // screen. So after crates 0 and 1 another one must be offered, and after crate 2 none.
    if (crate == 1) {  // it contains the third one
      give(1, [] {
        Morvent::MessageRouter::RaiseMessage(
            RewardDropMessage{.RewardId = "crate", .Drops = {std::make_shared<GIItemDropEntity>("crate_wood", 1)}});
      });
    }
    Tap("Collect");
    Wait();
    EXPECT_EQ(CanTap("Put it here"), crate < 2) << crate << Texts();
  }
}

// Otherwise another crate might be placed there, and block the bank for hours.
TEST_F(CrateLifeTest, TheShownCrateGoesToTheBankEvenIfAnotherArrives) {
  const auto give = [this](const char* kind) {
    Server.RunAsPlayer([kind](Samples::ServerCall& call) { Samples::GiveCrate(call, kind); });
    The<InventoryFacade>()->UpdateSharedModels({});
    WaitForResponses();
  };
  give("crate_wood");
  DiscardDelivered();
  ASSERT_TRUE(OpenBanks());
  ASSERT_TRUE(CanRead("Wooden crate")) << Texts();
  Tap("Put it here");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
  // The golden crate arrives between the choice of the wooden one and its defence, the moment at
  // which a fresh lookup of the waiting crate could pick the wrong one.
  give("crate_gold");
  Morvent::MessageRouter::RaiseMessage(
      RewardDropMessage{.RewardId = "gift", .Drops = {std::make_shared<GIItemDropEntity>("crate_gold", 1)}});
  ASSERT_TRUE(Defend()) << Texts();
  ASSERT_TRUE(OpenBanks());
  EXPECT_TRUE(CanRead("Golden crate")) << Texts();  // it is still waiting
}

// Random taps in any order: at the end the player must get home, and have the server's items.
TEST_F(CrateLifeTest, RandomTapsBlockNothing) {
  const int32_t runs = std::getenv("LONG_RUNS") ? 40 : 4;
  static constexpr const char* places[] = {"Open now", "Open",        "Yes",  "No",     "Collect",       "Put it here",
                                           "Close",    "DEFEND",      "Back", "Defend", "Next",          "Revenge",
                                           "Discard",  "Defence log", "Info", "Place",  "Who can fight", "Disc"};
  for (int32_t seed = 1; seed <= runs; ++seed) {
    SCOPED_TRACE(seed);
    // The standard fixes the sequence of this generator for a given seed, so the seed in the trace
    // is enough to get the same random numbers again.
    std::mt19937 random(static_cast<uint32_t>(seed));
    if (seed % 3 == 0) Samples::StealCrate(*Server.Player(), Server.Time());
    std::string story;
    ASSERT_TRUE(OpenBanks());
    for (int32_t step = 0; step < 60; ++step) {
      const char* place = places[random() % std::size(places)];
      // About three of the 60 steps prepare a fault, of one of three kinds, for the next request
      // under either path.
      if (random() % 20 == 0) Server.InjectFault(random() % 2 ? "/recipe/" : "/crate/", Fault(random() % 3));
      // From home there would be little to tap, so a run that has closed the popup opens it again.
      if (IsHome()) UIStateResolver::GoToBankManager();
      if (random() % 15 == 0) {
        story += "back key, ";
        PressBackKey();
      } else if (CanTap(place)) {
        story += std::string(place) + ", ";
        Tap(place);
      }
      // Pauses from 0 to 0.9 seconds let some taps fall into running requests and animations and
      // others after them.
      Wait(float(random() % 10) / 10);
    }
    WaitForResponses();
    The<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome()) << story << "\n" << Texts();
    ASSERT_TRUE(OpenBanks()) << story << "\n" << Texts();
    Tap("Close");
    Wait();
    ASSERT_TRUE(GoHome()) << story;
  }
}

TEST_F(CrateLifeTest, ANewLevelUnlocksItsBank) {
  {
    const auto player = Server.Player();
    player->Level = 8;
    auto& items = player->Of<Samples::Inventory>().Items;
    items.PlayerAccountProgressionListResponse->PlayerAccountProgressionList[0].CurrentLevelExperience = 2500;
  }
  The<InventoryFacade>()->UpdatePlayerModels({});
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Level up!") && CanRead("Bank 2"); })) << Texts();
  Wait(3);
  TapAt({40, 360});
  ASSERT_TRUE(GoHome());
  // This fills the first bank on the server, so that the crate placed by the taps below can only
  // go to the newly unlocked one. Both must be busy at the end.
  PutInBank();
  ASSERT_TRUE(OpenBanks());
  Wait(2);
  Tap("Put it here");
  ASSERT_TRUE(Defend()) << Texts();
  ASSERT_TRUE(GoHome());
  for (const char* bank : {"bank_1", "bank_2"}) {
    EXPECT_EQ(The<BankFacade>()->GetBankById(bank)->Status(), BankSlotStatus::Busy) << bank;
  }
}

// The server may respond before the popup opens.
TEST_F(CrateLifeTest, AnOpenedCrateShowsItsContents) {
  const auto crate = The<DeliverySystemFacade>()->FirstCrate();
  // The crate is opened before any popup exists to receive the result. The popup that opens after
  // the response must still find the rewards.
  ASSERT_TRUE(crate->OpenCrate(true));
  WaitForResponses();
  Morvent::UIManager::Instance().ChangeState("CRATES_POPUP");
  ASSERT_TRUE(Comes("Collect")) << Texts();
  EXPECT_TRUE(CanRead("100"));
  Tap("Collect");
  Wait();
  EXPECT_TRUE(IsHome());
  EXPECT_FALSE(std::make_shared<CrateAssignmentQueueCommand>(crate->PlayerItemCrate)->IsValid());  // needs no place now
}

}  // namespace
}  // namespace Quib
