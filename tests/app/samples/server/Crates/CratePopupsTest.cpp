// The popups of crates and the cards of banks in unusual situations.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "app/samples/server/Raids.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/Banks/CratePopupItemViewModel.h"
#include "source/Features/Crates/Banks/Unused/BankPopupViewModels.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/CrateOffer.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Crates/OpenCrateContextData.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Crates/CrateScreens.h"
#include "tests/support/Leftovers.h"

namespace Quib {
namespace {

using Morvent::UIManager;

// Brings the crate popup and the bank cards into states that normal play seldom reaches: a
// response that is long under way, a gift with no rewards or with many, a thief nobody knows, a
// card used for another bank. Gifts are handed to the popup as ready data, so they need no crate
// among the player's items. Some tests create a card outside the banks' popup and call its methods
// themselves, with SetData before OnShow. The last test repeats the visits and counts the objects
// left behind.
struct CratePopupsTest : CrateScreens {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  static std::shared_ptr<BankDataInfo> Bank() { return The<BankFacade>()->GetSelectedBank(); }
  // Builds what the popup needs to show an opening at once. The three amounts 77, 8 and 9 differ,
  // so a test can tell from the numbers alone whether each reward is on the screen.
  static OpenCrateContextData Gift(const std::string& crate) {
    OpenCrateContextData context;
    context.CrateItem = The<GameItemFacade>()->GetGameItemById<GICrate>(crate);
    context.IsOpening = true;
    context.Rewards = {std::make_shared<GIItemDropEntity>("gold", 77), std::make_shared<GIItemDropEntity>("gems", 8),
                       std::make_shared<GIItemDropEntity>("piece_ember", 9)};
    return context;
  }
};

TEST_F(CratePopupsTest, ABankAcceptsNoSecondCrateBeforeTheServersResponse) {
  static constexpr const char* call = "/crate/v1/assignSharedCrate";
  // Reads the state of the button from the cards that are shown, as hidden ones may still carry an
  // old state.
  const auto canPut = [] {
    const auto cards = Engine::Scenes::FindAll<BankViewModel>();
    return std::ranges::any_of(cards, [](const auto* card) { return card->IsShown() && card->AssignButtonInteract; });
  };
  // The response is held back for a while on purpose. With a short limit the request would fail as
  // timed out, and the test couldn't look at the bank in between.
  EngineRequestExecutor::TransferTimeoutSeconds = 60;
  for (const bool isRefused : {true, false}) {
    EXPECT_TRUE(OpenBanks() && canPut());
    Tap("Put it here");
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
    Server.DelayResponses(call, 60'000);
    if (isRefused) Server.InjectFault(call, Samples::Fault::Refused);
    // Assigns the crate directly with one defender, without the taps on the screen. That is why
    // exactly one defender is counted while the request is under way.
    Bank()->AssignCrate(*The<DeliverySystemFacade>()->FirstCrate(),
                        {The<CharacterFacade>()->GetCharacterByGameItemId("chief")->GetPlayerAttributes()});
    UIManager::Instance().ChangeState("HOME");
    Wait();
    EXPECT_TRUE(OpenBanks() && !canPut());
    EXPECT_EQ(The<TeamSelectionFacade>()->GetDefendersCount(), 1);  // no other bank can use the defender either
    // Ends the waiting: the refusal of the first pass or the success of the second may now reach
    // the game.
    Server.DelayResponses(call, 0);
    EXPECT_TRUE(WaitForResponses());
    // A refusal must undo both reservations, the bank's and the defender's, or the second pass
    // would have nowhere to put the crate.
    if (isRefused) {
      EXPECT_TRUE(canPut());
      EXPECT_EQ(The<TeamSelectionFacade>()->GetDefendersCount(), 0);
      Tap("OK");
    }
    UIManager::Instance().ChangeState("HOME");
    Wait();
  }
  EXPECT_TRUE(Bank()->GetCrate() && !Bank()->IsBeingFilled());
}

// A crate from the inbox, from the store or for stars already contains its rewards, whatever the server says about
// event points.
TEST_F(CratePopupsTest, AGiftOpensAndReturnsToItsScreen) {
  // Each case names the crate, the place that the player came from, and the state that must be
  // shown after "Collect".
  struct {
    std::string Crate;
    UiStateHelper From;
    std::string Back;
  } cases[] = {{"crate_gold", UiStateHelper::None, "HOME"},
               {"", UiStateHelper::CratePopup, "INBOX"},
               {"crate_wood", UiStateHelper::CrateShop, "SHOP_GENERIC"}};
  UIManager::Instance().RegisterState(0, "INBOX");
  The<ShopFacade>()->SelectStore(EStoreIdentifier::Gems);
  for (const auto& [crate, from, back] : cases) {
    SCOPED_TRACE(back);
    // The request for further information fails in each case, which proves that the rewards come
    // from the context and don't wait for the server.
    Server.InjectFault("/infobutton/", Samples::Fault::Refused);
    The<UiFlowFacade>()->SetCrateUiState(from);
    UIManager::Instance().ChangeState("CRATES_POPUP", Gift(crate));
    Wait();
    WaitForResponses();
    Wait(0.2f);
    // The refused request may raise a message above the popup. It is closed if it is there, since
    // it would cover "Collect".
    if (CanTap("OK")) Tap("OK");
    ASSERT_TRUE(Comes("Collect")) << Texts();
    EXPECT_TRUE(CanRead("77") && CanRead("8") && CanRead("9")) << Texts();
    Tap("Collect");
    Wait();
    EXPECT_TRUE(Shows(back));
    // The blocker lies over the whole popup during the rewards. If it stayed, it would catch the
    // taps on the screen below.
    EXPECT_FALSE(Shows("CRATES_POPUP") || Shows("REWARD_TOOLTIP_BACKGROUND_BLOCKER"));
  }
}

TEST_F(CratePopupsTest, AnEmptyGiftCanBeClosed) {
  OpenCrateContextData gift = Gift("crate_wood");
  gift.Rewards.clear();
  UIManager::Instance().ChangeState("CRATES_POPUP", gift);
  ASSERT_TRUE(Comes("Collect")) << Texts();
  Tap("Collect");
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(CratePopupsTest, ATapShowsAllRewardsAtOnce) {
  OpenCrateContextData gift = Gift("crate_wood");
  // With the three rewards of the gift this makes 23. They take about twelve seconds, roughly half
  // a second each, so the four seconds waited below can't be enough without the tap.
  for (int32_t i = 0; i < 20; ++i) gift.Rewards.push_back(std::make_shared<GIItemDropEntity>("iron", 100 + i));
  UIManager::Instance().ChangeState("CRATES_POPUP", gift);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("REWARD_TOOLTIP_BACKGROUND_BLOCKER"); }));
  Wait();
  TapAt({100, 600});
  Wait(4);  // without the tap the rewards take twelve seconds
  EXPECT_TRUE(CanTap("Collect")) << Texts();
}

TEST_F(CratePopupsTest, AnUnknownThiefIsRequestedOncePerVisit) {
  const std::string path = "/playerraid/getBankStolenCrateEntry";
  // Only the game's own copy of the bank is marked. The server knows of no theft, so its response
  // names no thief.
  Bank()->PlayerItem()->HadCrateStolen = true;
  for (int32_t showing = 1; showing <= 2; ++showing) {
    ASSERT_TRUE(OpenBanks());
    Wait(2);
    // The count equals the number of visits: the card must not ask again within the two seconds
    // that it stays open without a thief.
    EXPECT_EQ(Server.Count(path), showing);
    EXPECT_TRUE(CanTap("Put it here")) << Texts();  // the bank is free in spite of that
    Tap("Close");
    Wait();
    Bank()->PlayerItem()->HadCrateStolen = true;
  }
}

TEST_F(CratePopupsTest, AnExpiredRevengeShowsAMessage) {
  std::vector<EErrorBehaviour> reported;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&](const ErrorNotificationMessage& error) { reported.push_back(error.Behaviour); });
  Bank()->PlayerItem()->HadCrateStolen = true;
  auto& card = Engine::SceneObject::Create("card").Add<BankPopupViewModel>();
  card.SetData(Bank());
  card.OnShow();
  card.Revenge();
  // The card reports the error right away, exactly once, before a frame has passed. The text
  // appears only after the wait below.
  EXPECT_EQ(reported, std::vector{EErrorBehaviour::CrateAlreadyOpened});
  Wait(1);
  EXPECT_TRUE(CanRead("This crate has already been opened, so nobody can win it back.") && CanTap("OK")) << Texts();
}

TEST_F(CratePopupsTest, ARecycledCardShowsNothingOfThePreviousBank) {
  // The theft makes the two banks differ, otherwise a leftover of one couldn't be noticed on the
  // other.
  Samples::StealCrate(*Server.Player(), Server.Time());
  The<InventoryFacade>()->UpdateSharedModels({});
  WaitForResponses();
  std::vector<BankFacade::Bank> banks;
  The<BankFacade>()->GetAllBanksSortedNonAlloc(banks);
  const auto data = [](const BankFacade::Bank& bank) {
    return std::make_shared<BankCardData>(BankCardData{.BankData = bank});
  };
  // Both directions are needed: a card may fail to clear something that only the first bank has,
  // or something that only the second has.
  EXPECT_EQ(Leftovers<CratePopupItemViewModel>(data(banks[0]), data(banks[1])), "");
  EXPECT_EQ(Leftovers<CratePopupItemViewModel>(data(banks[1]), data(banks[0])), "");
}

// If no popup with crates is open, the crate opens in one.
TEST_F(CratePopupsTest, ABankOnAnotherScreenOpensItsCrateAboveHome) {
  auto& card = Engine::SceneObject::Create("card").Add<BankPopupViewModel>();
  card.SetData(Bank());
  card.OnShow();
  EXPECT_FALSE(card.OpenInstantCrate());  // the bank holds no crate

  PutInBank();
  // The card is hidden and given its data again, as a screen would do it, so that it shows the
  // crate that has just been put in the bank.
  card.OnHide();
  card.SetData(Bank());
  card.OnShow();
  EXPECT_EQ(card.Offer, int32_t(ECrateOffer::OpenForGems));
  EXPECT_TRUE(card.OpenInstantCrate());
  ASSERT_TRUE(Comes("Collect")) << Texts();
  Tap("Collect");
  Wait();
  EXPECT_TRUE(IsHome());
}

// The bank and the popups only show the time.
TEST_F(CrateScreens, ACrateWithoutAPriceCannotBeOpenedWithGems) {
  {
    // The prices must go before Start, while the game has no catalogue yet. The fixture without a
    // SetUp of its own is used for that reason.
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    catalogue->Models.InstantOpenCrateRecipeListResponse->InstantOpenCrateRecipeList.clear();
  }
  Start();
  ASSERT_TRUE(GoHome());
  // A crate that still needs a minute is the case in which the bank would otherwise offer to open
  // it for gems.
  PutInBank();
  ASSERT_TRUE(OpenBanks());
  EXPECT_FALSE(CanTap("Open now")) << Texts();
  Tap("Info");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("GENERIC_INFO_POPUP_BANK_CRATE"); })) << Texts();
  Wait();
  EXPECT_FALSE(CanTap("Open now")) << Texts();
}

TEST_F(CratePopupsTest, TheTenthVisitCostsNoMoreThanTheSecond) {
  const auto objects = [] { return Engine::Scenes::FindAll<Engine::UiRect>(true).size(); };
  size_t afterSecond = 0;
  for (int32_t visit = 1; visit <= 10; ++visit) {
    ASSERT_TRUE(OpenBanks());
    Tap("Close");
    Wait();
    UIManager::Instance().ChangeState("CRATES_POPUP", Gift("crate_gold"));
    ASSERT_TRUE(Comes("Collect"));
    Tap("Collect");
    Wait();
    // The first visits may create objects that are kept for reuse, so the second one is the
    // measure. A single object left behind per visit would add up to eight by the tenth.
    if (visit == 2) afterSecond = objects();
  }
  EXPECT_EQ(objects(), afterSecond);
}

}  // namespace
}  // namespace Quib
