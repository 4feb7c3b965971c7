// The store by taps: tabs, cards, questions, purchases. Whatever happens, at the end the game must match the server.
#include "app/samples/server/Catalogue.h"
#include "framework/UI/UIContext.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Common/Bindings/QuibScrollRect.h"
#include "source/Features/Characters/CharacterPromotionFacade.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Store/Cards/StoreCardViewModel.h"
#include "source/Features/Store/Hub/ShopViewModel.h"
#include "source/Features/Store/Hub/Unused/ShopScrollableBinding.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Tutorial/Markers/DynamicTutorialMarker.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/Store/Buyer.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/Leftovers.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"
#include "tests/support/SameAmounts.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

struct ShopScreensTest : ClockedGame {
  std::optional<Samples::AppStore> AppStore;

  void SetUp() override {
    ASSERT_TRUE(Begin(Midnight + 10 * Hour));
    AppStore.emplace(Folder.Path + "/app_store.txt");
    Server.RunAsPlayer([](Samples::ServerCall& call) {
      Samples::Give(call, "gems", 5000);
      Samples::Give(call, "gold", 50'000);
    });
    The<InventoryFacade>()->UpdateSharedModels({});
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    Reset();
    App->FramesUntil([] { return !IsHome(); });
    ASSERT_TRUE(GoHome());
  }
  void GoShopping(const std::string& tab) {
    if (!CanSee("SHOP_GENERIC")) {
      Town::GoTo("Store");
      Tap("SHOP");
      Wait(1);
    }
    Tap(tab);
    Wait(1);
  }
  // Collects the purchased items, until the store is visible again.
  bool Collects(const std::string& title) {
    EXPECT_TRUE(App->FramesUntil([&] { return CanRead(title); })) << Texts();
    return App->FramesUntil([frame = 0]() mutable {
      if (++frame % 10 == 0 && CanTap("Continue")) Touch("Continue");
      return CanSee("SHOP_GENERIC");
    });
  }
  bool IsFree() {
    return App->FramesUntil([] { return !UIManagerUtils::IsAtUIState("BLOCKER_LOADING"); }, 500);
  }
  static std::vector<StoreCardViewModel*> Cards() {
    std::vector<StoreCardViewModel*> cards;
    for (auto* card : Engine::Scenes::FindAll<StoreCardViewModel>()) {
      if (card->IsShown()) cards.push_back(card);
    }
    return cards;
  }
};

TEST_F(ShopScreensTest, AllKindsOfProductsCanBeBought) {
  GoShopping("Gold");
  Tap("220");
  Wait();
  EXPECT_TRUE(CanRead("23") && CanRead("5,060")) << Texts();  // the maximum that the player can pay for
  Tap("Minus");
  Wait();
  EXPECT_TRUE(CanRead("22"));
  for (auto* slider : Engine::Scenes::FindAll<Engine::Slider>()) {
    if (slider->Max() == 23) slider->SetValue(21);
  }
  Wait();
  Tap("Buy");
  Wait();
  EXPECT_TRUE(CanRead("Spend 4,620 gems?")) << Texts();
  Tap("Yes");
  ASSERT_TRUE(Collects("A bag of gold X21"));
  GoShopping("Promotions");
  Tap("100");
  ASSERT_TRUE(Collects("Promotion 1"));
  GoShopping("Offers");
  EXPECT_TRUE(CanRead("-50%") && CanRead("+2 free")) << Texts();
  Tap("$4.99");
  ASSERT_TRUE(Collects("Storm is here!"));
  Wait(1);
  EXPECT_FALSE(CanRead("Storm is here!"));  // this offer can be bought once
  Tap("Watch");
  Wait();
  EXPECT_TRUE(CanRead("No videos right now. Please try again later."));
  Tap("OK");
  Wait();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

// The server may be newer than the catalogue: it may sell items, or accept currencies, that this game doesn't know.
TEST_F(ShopScreensTest, UnknownProductsAreNotSold) {
  const std::string unknown = "thing_of_tomorrow";
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& products = catalogue->Models.ConversionProductListResponse->ConversionProductList;
    const auto product = [&](const char* id) {
      return std::ranges::find(products, id, &Client::TConversionProduct::Id);
    };
    product("product_builder")->PaymentItemsCurve->PaymentItems[1][0].ItemIdentifier = unknown;
    product("product_potion_large")->PurchasedItems[0].ItemIdentifier = unknown;
    auto& goods = product("product_potion_small")->PurchasedItems;
    goods.emplace_back(goods[0]).ItemIdentifier = unknown;
    catalogue->Publish();
  }
  Reset();
  App->FramesUntil([] { return !IsHome(); });
  ASSERT_TRUE(GoHome());
  GoShopping("Offers");
  EXPECT_TRUE(CanRead("A free gift") && !CanRead("Builder's pack")) << Texts();
  GoShopping("Potions");
  EXPECT_TRUE(CanRead("Small potions") && !CanRead("Large potions")) << Texts();
  The<InfoButtonFacade>()->ShowInfoPopup(Buyer::Offer("offer_potion_small"));
  Wait(1);
  EXPECT_TRUE(CanRead("Small potion: 100.00%") && !CanRead(": 100.00%")) << Texts();
}

// A card is tracked when it appears, and not again when its offer changes.
TEST_F(ShopScreensTest, CardsThatStayAreTrackedOnce) {
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  const auto appearances = [&events] {
    int32_t count = 0;
    const std::string reported = events.TakeTracked();
    EXPECT_EQ(reported.find(R"("available_count":-1)"), std::string::npos);  // cards without a limit show no number
    for (size_t at = 0; (at = reported.find("store_product_impression", at)) != std::string::npos; ++at) ++count;
    return count;
  };
  GoShopping("Offers");
  EXPECT_GE(appearances(), int32_t(Cards().size()));
  Tap("900");
  Wait();
  Tap("Minus");  // one of two, so that the offer stays
  Wait();
  Tap("Buy");
  Wait();
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("REWARD_SYSTEM_POPUP"); })) << Texts();
  ASSERT_TRUE(Collects("Ten golden spins"));
  Wait(1);
  EXPECT_TRUE(CanRead("1 left")) << Texts();
  EXPECT_EQ(appearances(), 0);
  GoShopping("Gold");
  EXPECT_GT(appearances(), 0);
}

TEST_F(ShopScreensTest, VisitsAndUnknownProductsAreTracked) {
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  AccountSystem& account = AccountSystem::Instance();
  account.SetTutorialOwner("somebody_recorded");
  The<ShopFacade>()->TrackShopEvent("open_shop");
  account.SetTutorialOwner({});
  for (const std::string& reported : {R"("user_id":")" + account.OwnId(), std::string(R"("product_id":"unknown")")}) {
    EXPECT_NE(events.Tracked.find(reported), std::string::npos) << events.Tracked;
  }
}

TEST_F(ShopScreensTest, TheTutorialFindsTheTabs) {
  GoShopping("Gold");
  std::set<std::string> marked;
  for (const auto* marker : Engine::Scenes::FindAll<DynamicTutorialMarker>()) marked.insert(marker->GetMarker());
  EXPECT_TRUE(marked.contains("GOLD") && marked.contains("TICKETS"));
}

TEST_F(ShopScreensTest, AnEventsProductsHaveSeparateLimits) {
  GoShopping("Gold");
  ASSERT_TRUE(CanTap("220")) << Texts();
  Tap("$1.99");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); })) << Texts();
  ASSERT_TRUE(Collects("A mountain of gold"));
  Wait(1);
  EXPECT_TRUE(CanTap("220") && !CanTap("$1.99")) << Texts();  // the bag is still sold
  const auto mountain = Service<StoreService>()->GetStoreProductById("offer_gold_bag", "product_gold_mountain");
  The<InfoButtonFacade>()->ShowInfoPopup(mountain);
  Wait(1);
  EXPECT_TRUE(CanSee("GENERIC_INFO_POPUP_STORE") && !CanTap("$1.99")) << Texts();
}

TEST_F(ShopScreensTest, RepeatedTapsDoNotAnswerTheQuestion) {
  GoShopping("Gold");
  Tap("220");
  Wait(1);
  const Engine::Vector2 buy = Kestrix::Pandrel::TargetFinder::PlaceOf("Buy");
  for (int32_t tap = 0; tap < 3; ++tap) {
    Engine::Input::Press(buy);
    Engine::Input::Release();
    App->Frames(10);
  }
  EXPECT_TRUE(CanTap("Yes") && CanTap("No")) << Texts();
}

// The mark for something new disappears once the store was opened. The promotion store has its own currencies in the
// top bar.
TEST_F(ShopScreensTest, NewOffersAreMarkedOnceAndTheTopBarReturns) {
  Town::GoTo("Store");
  Tap("SHOP");
  Wait(1);
  EXPECT_TRUE(CanRead("1") && CanRead("!") && CanRead("55,000")) << Texts();
  Wait(2);
  EXPECT_FALSE(CanRead("1")) << "the open store's number has been seen";
  GoShopping("Promotions");
  EXPECT_FALSE(CanRead("55,000")) << Texts();
  GoShopping("Offers");
  EXPECT_FALSE(CanRead("!")) << Texts();
  GoShopping("Promotions");
  PressBackKey();
  Wait(1);
  EXPECT_TRUE(IsHome() && CanRead("55,000")) << Texts();
}

// Each way to buy, with each error of the call, and with a restart before the response.
TEST_F(ShopScreensTest, AfterAnyErrorThePlayerCanContinueShopping) {
  struct Action {
    const char *Tab, *Button, *Then, *AndThen;
  };
  static constexpr Action actions[] = {{"Gold", "20", "Buy", "Yes"},     // several at once
                                       {"Tickets", "2,000", "Buy", ""},  // for gold
                                       {"Offers", "900", "Buy", "Yes"},  // up to the limit
                                       {"Promotions", "200", "", ""},    // for gold, one at a time
                                       {"Offers", "$4.99", "", ""}};     // for money
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Give(call, "gems", 5000); });
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  for (const Action& action : actions) {
    for (int32_t fault = -1; fault < 6; ++fault) {
      const std::string story =
          std::string(action.Button) + (fault < 0 ? " reset" : " " + Engine::EnumName(Fault(fault)));
      GoShopping(action.Tab);
      if (!CanTap(action.Button)) continue;  // sold out
      if (fault >= 0) Server.InjectFault("/store/", Fault(fault));
      if (fault >= 0) Server.InjectFault("/promotion/", Fault(fault));
      for (const char* button : {action.Button, action.Then, action.AndThen}) {
        if (!*button) continue;
        ASSERT_TRUE(CanTap(button)) << story << ": " << Texts();
        Tap(button);
        if (button != action.AndThen && *action.AndThen) Wait();
        if (button == action.Button && *action.Then) Wait();
      }
      if (fault < 0) {
        Reset();
        App->FramesUntil([] { return !IsHome(); });
      }
      WaitForResponses();
      Wait(2);
      Server.ClearFaults();
      ASSERT_TRUE(IsFree()) << story;
      Locator().Resolve<BackButtonFacade>()->GoHome();
      ASSERT_TRUE(GoHome()) << story << ": " << Texts();
      WaitForResponses();
      EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
    }
  }
}

TEST_F(ShopScreensTest, AfterRandomTapsTheItemsMatchTheServer) {
  static const std::vector<std::string> buttons{"Offers", "Gems and more", "Promotions", "Gold", "Tickets", "Potions",
                                                "Info",   "Buy",           "Yes",        "No",   "Minus",   "Plus",
                                                "Close",  "Continue",      "OK",         "20",   "400",     "300",
                                                "10",     "2,000",         "New offers", "Watch"};
  ForEachLife(1, 20, [&](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    GoShopping("Gold");
    for (int32_t tap = 0; tap < 120; ++tap) {
      if (random() % 12 == 0) Server.InjectFault("/store/", Fault(random() % 6), 1);
      if (random() % 12 == 0) Server.DelayResponses("/store/", int32_t(random() % 60));
      story += TapAnything(random, buttons);
      App->Frames(int32_t(random() % 20));
      if (tap % 30 != 29) continue;
      WaitForResponses();
      Wait(1);
      Server.ClearFaults();
      ASSERT_TRUE(IsFree()) << story;
      Locator().Resolve<BackButtonFacade>()->GoHome();
      ASSERT_TRUE(GoHome()) << story << Texts();
      WaitForResponses();
      ASSERT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << story;
      GoShopping("Gold");
    }
  });
}

TEST_F(ShopScreensTest, AnOfferDisappearsWhenItExpires) {
  Server.SetTime(Midnight + 24 * Hour - Minute);
  Reset();
  App->FramesUntil([] { return !IsHome(); });
  ASSERT_TRUE(GoHome());
  GoShopping("Offers");
  EXPECT_TRUE(CanRead("Storm is here!"));
  Server.InjectFault("/liveops/", Fault::Refused, 100);  // the game doesn't learn that the event has ended
  Play(60);
  EXPECT_FALSE(CanRead("Storm is here!") || CanRead("00s")) << Texts();
}

// Items that the player receives or spends elsewhere count, too.
TEST_F(ShopScreensTest, CardsFollowThePlayersItems) {
  GoShopping("Potions");
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::Give(call, "potion_small", 7);
    Samples::Take(call, "gold", 54'700);
  });
  const int32_t owned = The<InventoryFacade>()->GetItemQuantity("potion_small") + 7;
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  Wait(1);
  EXPECT_TRUE(CanRead("You own " + std::to_string(owned))) << Texts();
  const auto cards = Cards();
  const auto potions = std::ranges::find(cards, "Small potions", [](const auto* card) { return card->Title.Value(); });
  ASSERT_NE(potions, cards.end());
  EXPECT_NE((*potions)->CostAmountColor.Value(), Engine::Color(1, 1, 1, 1));  // not white: too expensive now
}

// A link to an offer leads to its card, even if the store is already open.
TEST_F(ShopScreensTest, ALinkedCardIsHighlighted) {
  const auto lead = [](EStoreIdentifier store, const char* offer) {
    The<ShopFacade>()->SelectStore(store, offer);
    Morvent::UIContext context;
    context["context"] = Engine::EnumName(store);
    UIManager::Instance().ForceState("SHOP_GENERIC", context);
    Wait(1);
    std::string marked;
    for (const auto* card : Cards()) marked += card->IsHighlighted ? card->Title.Value() : "";
    return marked;
  };
  EXPECT_EQ(lead(EStoreIdentifier::Potions, "offer_energy"), "A good breakfast");
  EXPECT_EQ(lead(EStoreIdentifier::Gold, "offer_gold_bag"), "A bag of goldA mountain of gold");  // the same event
  EXPECT_EQ(lead(EStoreIdentifier::Gold, "offer_gold_small"), "A purse of gold");
  EXPECT_EQ(lead(EStoreIdentifier::Toon, ""), "");  // the player has no such store
  EXPECT_TRUE(CanRead("Storm is here!"));           // so the first one is shown
}

TEST_F(ShopScreensTest, AThousandProductsCostNoMoreThanAHundred) {
  const auto store = The<ShopFacade>()->GetStorePlayerItemId(EStoreIdentifier::Gold);
  const auto item = The<InventoryFacade>()->GetItemByPlayerItemId<PlayerItemStore>(store);
  const auto product = item->OriginalProducts()[0];
  const auto countCards = [&](size_t products) {
    item->SetOriginalProducts(PlayerItemStore::Products(products, product));
    GoShopping("Offers");
    GoShopping("Gold");
    return Engine::Scenes::FindAll<StoreCardViewModel>(true).size();
  };
  EXPECT_EQ(countCards(100), countCards(1000));
}

TEST_F(ShopScreensTest, AVisitLeavesNothingInMemory) {
  const auto visit = [this] {
    for (const char* tab : {"Offers", "Gold", "Promotions"}) GoShopping(tab);
    PressBackKey();
    EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
    Wait();
    return Engine::Scenes::FindAll<Engine::Component>(true).size();
  };
  visit();
  const size_t after = visit();
  for (int32_t i = 0; i < 8; ++i) visit();
  EXPECT_EQ(visit(), after);
}

TEST_F(ShopScreensTest, ARecycledCardShowsNothingOfThePreviousOne) {
  std::vector<StoreFacade::Card> cards;
  for (const char* store : {"my_offers", "my_store", "my_gold_store"}) {
    The<StoreFacade>()->GetStoreProductList(store, cards);
  }
  for (const auto& before : cards) {
    for (const auto& now : cards) {
      EXPECT_EQ(Leftovers<StoreCardViewModel>(before, now), "") << before->Name << ", then " << now->Name;
    }
  }
}

TEST_F(ShopScreensTest, AnOffersCountdownIsPlacedCorrectlyWithoutRewards) {
  for (const char* path : {"/infobutton/listProductRewardInfo", "/infobutton/getProductRewardInfo"}) {
    Server.InjectFault(path, Fault::Refused, 1000);
  }
  Town::GoTo("Store");
  Tap("SHOP");
  for (Wait(1); CanTap("OK"); Wait(1)) Tap("OK");  // closes the error messages
  ASSERT_TRUE(CanRead("Storm is here!")) << Texts();
  for (const StoreCardViewModel* card : Cards()) {
    if (card->Title != "Storm is here!") continue;
    ASSERT_TRUE(App->FramesUntil([card] { return bool(card->IsRewardLoaded); }));
    EXPECT_TRUE(card->Owner().Child("Time/Low")->IsActiveInScene());
    EXPECT_FALSE(card->Owner().Child("Time/High")->IsActiveInScene());
  }
}

// "32+": three rewards in the upper row, two in the lower one, and a hint that there are more.
TEST_F(ShopScreensTest, RewardsAreShownInTwoRows) {
  std::vector<StoreFacade::Card> cards;
  The<StoreFacade>()->GetStoreProductList("my_offers", cards);
  auto& shown = Engine::SceneObject::Create("card").Add<StoreCardViewModel>();
  const auto rows = [&](size_t sure, bool hasMore) {
    const auto table = std::make_shared<RewardInfoList>();
    const auto item = std::make_shared<RewardInfoItem>("", "", false, nullptr, 0, nullptr);
    table->Guaranteed.assign(sure, item);
    if (hasMore) table->Jackpot = {item};
    cards[0]->RewardInfoList = table;
    shown.UpdateIfDirty(cards[0]);
    const std::string reported = std::to_string(shown.TopRewards->size()) + std::to_string(shown.BottomRewards->size());
    return reported + (shown.ShowMore ? "+" : "");
  };
  cards[0]->RewardInfoList = nullptr;  // it will be requested
  shown.UpdateIfDirty(cards[0]);
  EXPECT_TRUE(App->FramesUntil([&] { return cards[0]->RewardInfoList != nullptr; }, 1000));

  std::string alone, withMore;
  for (size_t sure = 0; sure <= 8; ++sure) {
    alone += rows(sure, false) + " ";
    withMore += rows(sure, true) + " ";
  }
  EXPECT_EQ(alone, "00 01 02 03 22 23 33 32+ 32+ ");
  EXPECT_EQ(withMore, "00 01+ 02+ 21+ 22+ 32+ 32+ 32+ 32+ ");
}

TEST_F(ShopScreensTest, TheOfferWallCanBeOpenedOnceItIsAvailable) {
  std::vector<StoreFacade::Card> cards;
  The<StoreFacade>()->GetStoreProductList("my_offers", cards);
  cards[1]->ProductType = StoreProductType::OfferwallProduct;
  auto& card = Engine::SceneObject::Create("card").Add<StoreCardViewModel>();
  card.UpdateIfDirty(cards[1]);
  EXPECT_TRUE(card.ShowLoadingWheel && !card.ShowInfoButton);
  card.OnPurchaseClicked();
  Wait();
  EXPECT_TRUE(CanRead("There are no more offers right now. Please try again later."));
  Tap("OK");
  Wait();
  AdvertisementManager::OfferWall.ChangeState(EAdvertisementState::Available);
  EXPECT_FALSE(card.ShowLoadingWheel);
  AdvertisementManager::OfferWall.ChangeState(EAdvertisementState::RewardGiven);
  Wait();
  EXPECT_TRUE(CanRead("Your reward is on its way to you."));
  card.OnHide();
  AdvertisementManager::OfferWall.ChangeState(EAdvertisementState::Available);
  EXPECT_FALSE(card.ShowLoadingWheel);
}

// A row whose layout places its cards, as older screens have it.
TEST_F(ShopScreensTest, ARowShowsACardForEachProduct) {
  GoShopping("Potions");
  auto& view = Engine::SceneObject::Create("row");
  view.SetActive(false);
  auto& content = Engine::SceneObject::Create("content", &view);
  view.Add<QuibScrollRect>().Content = &content.Add<Engine::UiRect>();
  auto& row = view.Add<ShopScrollableBinding>();
  row.ScrollOrientation = EPooledScrollingOrientation::Horizontal;
  row.ScrollStartingPosition = EPooledScrollingStartPosition::Left;
  row.ViewModelTemplate = &Engine::Copy(*Cards().at(0), &content);
  view.SetActive(true);
  ShopScrollableBindingData data;
  The<StoreFacade>()->GetStoreProductList("my_offers", data.StoreCardsList);
  row.SetValue(Engine::Any(data));
  Wait();
  EXPECT_EQ(row.ActiveItemsViewModelList().at(1)->Title, "Ten golden spins");
  EXPECT_EQ(row.ActiveItemCount(), 4);
  data.StoreCardsList.resize(1);
  row.SetValue(Engine::Any(data.StoreCardsList));
  Wait();
  EXPECT_EQ(row.ActiveItemCount(), 1);
}

TEST_F(ShopScreensTest, ThePromotionStoreAppearsOnceItIsLoaded) {
  Server.InjectFault("/promotion/listConfigs", Fault::Refused, 10);
  Start();
  ASSERT_TRUE(GoHome());
  UIManager::Instance().ChangeState("SHOP");
  Wait(1);
  EXPECT_TRUE(CanRead("Potions") && !CanRead("Promotions")) << Texts();
  Server.ClearFaults();
  The<CharacterPromotionFacade>()->RequestOffersUpdate();
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Potions") && CanRead("Promotions"); })) << Texts();
}

TEST_F(ShopScreensTest, EachStoreHasItsButton) {
  UIManager::Instance().ChangeState("SHOP_BUILDINGS");  // without a store this screen opens the list of stores
  Wait(1);
  ASSERT_TRUE(CanSee("SHOP")) << Texts();
  for (const auto* button : Engine::Scenes::FindAll<ShopButtonViewModel>()) EXPECT_NE(button->StoreName.Value(), "");
  Tap("Potions");
  Wait(1);
  EXPECT_TRUE(CanSee("SHOP_GENERIC") && CanRead("Small potions")) << Texts();
  UIManager::Instance().ChangeState("SHOP_BUILDINGS");
  Wait(1);
  EXPECT_TRUE(CanSee("SHOP_BUILDINGS"));
  Tap("1,600");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("Large potions") && CanTap("Continue"); }));
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

}  // namespace
}  // namespace Quib
