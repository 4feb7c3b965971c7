// Purchases that are paid with items. Whatever happens to the call, items, counters and prices must match the server.
#include <random>

#include "app/samples/server/Ads.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Crates.h"
#include "protocol/store_products.h"
#include "source/Features/Ads/AdvertisementFacade.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "tests/app/samples/server/Store/Buyer.h"

namespace Quib {
namespace {

using Samples::Fault;

struct ConversionTest : testing::Test, Buyer {
  Samples::SampleServer Server;
  TestFolder Folder;
  int32_t Received = 0, Bought = 0;

  ~ConversionTest() override { App.reset(); }
  StoreFacade::Ended Listener() {
    return [this](bool isBought) {
      ++Received;
      Bought += isBought;
    };
  }
  // From now on the product consists of one such item.
  void Sell(const std::string& productId, const std::string& itemId) {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& products = catalogue->Models.ConversionProductListResponse->ConversionProductList;
    auto& good = std::ranges::find(products, productId, &Client::TConversionProduct::Id)->PurchasedItems[0];
    good.ItemIdentifier = itemId;
    good.ItemAmount = 1;
  }
  static int64_t PurchasesOf(const Client::TListPlayerModelsResponse& items, std::string_view offer) {
    for (const auto& store : items.PlayerStoreListResponse->PlayerStoreList) {
      for (const auto& product : store.StoreProductInfoList) {
        if (product.EventId == offer) return product.PlayerCounterValue;
      }
    }
    return -1;
  }
  int64_t ServersPurchases() {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    int64_t all = 0;
    for (const char* offer : {"offer_tickets", "offer_wood", "offer_crate"}) all += PurchasesOf(owned->Items, offer);
    return all;
  }
  void ExpectTheServers(const std::string& after, bool isReported = true) {
    if (isReported) EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }, 5000)) << after;
    WaitForResponses();
    EXPECT_EQ(std::exchange(Received, 0), isReported) << after;
    ExpectTheServersItems(after);
    // A purchase on another device counts for an offer once the server reports it.
    Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
    WaitForResponses();
    const auto player = Server.Player();
    for (const char* offer : {"offer_tickets", "offer_wood", "offer_crate"}) {
      EXPECT_EQ(Offer(offer)->PurchasesCount, PurchasesOf(player->Of<Samples::Inventory>().Items, offer)) << after;
    }
  }
  void ExpectTheServersItems(const std::string& after) {
    const auto player = Server.Player();
    const auto& owned = player->Of<Samples::Inventory>();
    auto inventory = Locator().Resolve<InventoryFacade>();
    auto expect = [&](const auto& records) {
      for (const auto& record : records) {
        EXPECT_EQ(inventory->GetItemQuantity(record.ItemId), record.Quantity) << after << " " << record.ItemId;
      }
    };
    expect(owned.Items.PlayerCurrencyListResponse->PlayerCurrencyList);
    expect(owned.Items.PlayerTokenListResponse->PlayerTokenList);
    expect(owned.Items.PlayerMaterialListResponse->PlayerMaterialList);
    EXPECT_EQ(inventory->GetItemsByType(EPlayerItemType::Crate).size(), player->Of<Samples::PlayerCrates>().All.size())
        << after;
  }
};

struct Route {
  const char* Name;
  bool ReportsItsEnd;
  bool (*Buy)(StoreFacade& stores, StoreFacade::Ended ended);
};
constexpr Route _routes[] = {
    {"an offer, five at once", true,
     [](StoreFacade& stores, StoreFacade::Ended ended) {
       auto offer = Buyer::Offer("offer_wood");
       offer->Multiplier = 5;
       return stores.TryPurchaseStoreProduct(offer, false, std::move(ended));
     }},
    {"a message", true,
     [](StoreFacade& stores, StoreFacade::Ended ended) {
       return stores.TryPurchaseQVTProduct("offer_tickets", Buyer::Offer("offer_tickets")->BaseProduct(),
                                           std::move(ended));
     }},
    {"a crate", true,
     [](StoreFacade& stores, StoreFacade::Ended ended) {
       return stores.TryPurchaseStoreProduct(Buyer::Offer("offer_crate"), false, std::move(ended));
     }},
    {"the catalogue", false,
     [](StoreFacade& stores, StoreFacade::Ended) {
       auto product = Buyer::Locator().Resolve<GameItemFacade>()->GetGameItemById<GIConversionProduct>("product_wood");
       return stores.PurchaseGIConversionProduct(product);
     }},
};

TEST_F(ConversionTest, AfterAnyErrorPurchasesMatchTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  for (const Route& route : _routes) {
    for (int32_t fault = -1; fault < 6; ++fault) {
      const std::string after = route.Name + (fault < 0 ? "" : " " + Engine::EnumName(Fault(fault)));
      if (fault >= 0) Server.InjectFault("/store/", Fault(fault));
      const int32_t before = Bought;
      const int64_t sold = ServersPurchases();
      ASSERT_TRUE(route.Buy(*Stores(), Listener())) << after;
      EXPECT_FALSE(route.Buy(*Stores(), Listener())) << after;  // one purchase is still pending
      ExpectTheServers(after, route.ReportsItsEnd);
      const bool isSold = ServersPurchases() > sold;  // though the response may be lost
      EXPECT_EQ(Bought - before, isSold && route.ReportsItsEnd) << after;
      EXPECT_TRUE(isSold || fault >= 0 || !route.ReportsItsEnd) << after;
      EXPECT_EQ(Offer("offer_wood")->Multiplier, 1);
      Server.ClearFaults();
      ASSERT_TRUE(GoHome()) << after;
    }
  }
}

// If the server has sold it, the player must see that. Otherwise a message asks the player to check, but doesn't say
// that it has failed.
TEST_F(ConversionTest, ALostResponseShowsTheItemsOrAsksThePlayerToCheck) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  const std::string askToCheck = "The connection dropped. Check what you have before you try again.";
  for (const bool isSold : {true, false}) {
    Server.InjectFault("/store/", isSold ? Fault::Broken : Fault::Fails);
    ASSERT_TRUE(_routes[0].Buy(*Stores(), Listener()));
    EXPECT_TRUE(App->FramesUntil([&] { return isSold ? Shows("REWARD_SYSTEM_POPUP") : CanRead(askToCheck); }))
        << Texts();
    WaitForResponses();
    EXPECT_EQ(Shows("ERROR"), !isSold) << Texts();
    EXPECT_EQ(Bought, 1);
    ASSERT_TRUE(GoHome());
  }
}

TEST_F(ConversionTest, ARefusalShowsGoldSpentOnAnotherDevice) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  Server.RunAsPlayer(
      [](Samples::ServerCall& call) { Samples::Take(call, "gold", Samples::AmountOf(call, "gold") - 7); });
  ASSERT_TRUE(_routes[0].Buy(*Stores(), Listener()));
  EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }));
  WaitForResponses();
  EXPECT_EQ(Bought, 0);
  EXPECT_TRUE(CanRead("You don't have enough for that.")) << Texts();
  ExpectTheServersItems("a refusal");
}

// Neither the gold nor any countable item shows that the player has received it.
TEST_F(ConversionTest, AFreeCrateWithALostResponseShowsNoMessage) {
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& products = catalogue->Models.ConversionProductListResponse->ConversionProductList;
    auto& crate = *std::ranges::find(products, "product_crate", &Client::TConversionProduct::Id);
    for (auto& [purchase, price] : crate.PaymentItemsCurve->PaymentItems) price[0].ItemAmount = 0;
  }
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  Server.InjectFault("/store/", Fault::Broken);
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_crate"), false, Listener()));
  ExpectTheServers("a crate");
  EXPECT_EQ(Bought, 1);
  EXPECT_FALSE(Shows("ERROR")) << Texts();
}

TEST_F(ConversionTest, AfterRandomPurchasesTheGameMatchesTheServer) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  for (const auto owned = Server.Player().Of<Samples::Inventory>();
       auto& held : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
    held.Quantity = 1'000'000;
  }
  Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});
  WaitForResponses();
  std::mt19937 random(7);
  const int32_t taps = getenv("LONG_RUNS") ? 2'000 : 20;
  for (int32_t tap = 0; tap < taps; ++tap) {
    if (random() % 2 == 0) Server.InjectFault("/store/", Fault(random() % 6), int32_t(random() % 2) + 1);
    for (int32_t way = 0; way < 2; ++way) _routes[random() % std::size(_routes)].Buy(*Stores(), Listener());
    if (random() % 5 == 0) Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});
    App->Frames(int32_t(random() % 30));
    if (random() % 8 == 0) Reset();
    ASSERT_TRUE(GoHome()) << tap;
    WaitForResponses();
    Server.ClearFaults();
    Received = 0;
    ExpectTheServers("tap " + std::to_string(tap), false);
    if (HasFailure()) return;
  }
  EXPECT_GT(Bought, taps / 5);  // one offer is soon sold out
}

TEST_F(ConversionTest, BoughtGadgetsArriveEvenIfTheResponseIsLost) {
  Sell("product_wood", "drop_rare_storm");
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  const auto gadgets = [] { return Locator().Resolve<InventoryFacade>()->GetItemsByType(EPlayerItemType::Gadget); };
  const size_t before = gadgets().size();
  for (size_t bought : {1, 2}) {
    ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, Listener()));
    EXPECT_TRUE(App->FramesUntil([&] { return gadgets().size() == before + bought; }, 1500));
    WaitForResponses();
    ASSERT_TRUE(GoHome());
    Server.InjectFault("/store/", Fault::Garbled);
  }
}

TEST_F(ConversionTest, TheBoughtCrateIsOpenedNotAnOlderOne) {
  Sell("product_crate", "crate_wood");
  {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& recipes = catalogue->Models.InstantOpenCrateRecipeListResponse->InstantOpenCrateRecipeList;
    for (auto& recipe : recipes) recipe.Ingredients.clear();
  }
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  const std::string open = "/recipe/processInstantOpenCrateRecipe";
  const Engine::Ref<InventoryService> inventory = ServiceLookup();
  for (const bool isRefused : {false, true}) {
    if (isRefused) Server.Refuse(open, Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
    ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_crate"), false, Listener()));
    EXPECT_TRUE(App->FramesUntil([&] { return Bought == 1 + isRefused; }));
    WaitForResponses();
    EXPECT_EQ(Server.Count(open), 1 + isRefused);
    for (const char* id : {"crate_1", "crate_2", "crate_3"}) EXPECT_TRUE(inventory->GetItemByPlayerItemId(id)) << id;
    ASSERT_TRUE(GoHome());
  }
  const auto crates = Locator().Resolve<CrateFacade>();
  EXPECT_TRUE(crates->NewCrate && !crates->OpeningCrate) << "the new crate must stay closed and wait for a bank";
}

TEST_F(ConversionTest, APurchaseDoesNotWaitForOtherRequests) {
  const std::string list = "/playermodel/listPlayerModels";
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  WaitForResponses();
  const int32_t requestCount = Server.Count(list);
  Server.DelayResponses("/crate/listSharedCrates", 60'000);
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, Listener()));
  Service<InventoryService>()->UpdateCrates({}, {});
  EXPECT_TRUE(App->FramesUntil([&] { return Bought == 1; }));
  Server.ClearFaults();
  WaitForResponses();
  EXPECT_EQ(Server.Count(list), requestCount) << "the late response must not reload the items";
}

TEST_F(ConversionTest, OtherDataIsReloadedOnlyAfterThePurchase) {
  const std::string path = "/battlePass/getPlayerStatus";
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(path) > 0; }));  // from now on the player has a battle pass
  for (const bool isResponseLost : {false, true}) {
    ASSERT_TRUE(WaitForResponses() && GoHome());
    if (isResponseLost) Server.InjectFault("/store/", Fault::Garbled);
    const int32_t requestCount = Server.Count(path), bought = Bought;
    ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, Listener()));
    ASSERT_TRUE(App->FramesUntil([&] { return Bought > bought || Server.Count(path) > requestCount; }));
    EXPECT_GT(Bought, bought) << isResponseLost;
    EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(path) > requestCount; }));
  }
}

// Opening the crate at once would cost gems, and the player hasn't agreed to that.
TEST_F(ConversionTest, ABoughtCrateCostsNoGemsToOpen) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  const int32_t gems = Locator().Resolve<InventoryFacade>()->Currency.Gem;
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_crate"), false, Listener()));
  ExpectTheServers("a crate");
  EXPECT_EQ(Bought, 1);
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->Currency.Gem, gems);
  ASSERT_TRUE(Locator().Resolve<CrateFacade>()->NewCrate);
}

// Gold that was spent on a change of gadgets can't be spent again, even though the server learns about that change
// later.
TEST_F(ConversionTest, TheSameGoldCannotBeSpentTwice) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  const auto service = Service<GadgetService>();
  ASSERT_TRUE(App->FramesUntil([&] { return service->IsListGadgetsRequestDone; }));
  const auto gold = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"); };
  service->Equip(0, "my_gadget_1", "chief");
  service->RequestUpdateGadgets();
  WaitForResponses();
  const int32_t before = gold();
  service->Unequip(0, "my_gadget_1");
  const int32_t left = gold();
  ASSERT_LT(left, before);
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, Listener()));
  EXPECT_TRUE(App->FramesUntil([&] { return Bought == 1; }));
  EXPECT_EQ(gold(), left - 50);
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  EXPECT_EQ(gold(), left - 50);
}

// The game requests the player's items after a purchase, and after a failed change of gadgets. Urgent calls overtake
// these requests, whose outdated responses must be ignored.
TEST_F(ConversionTest, ALateResponseDoesNotReturnSpentGold) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  const auto service = Service<GadgetService>();
  ASSERT_TRUE(App->FramesUntil([&] { return service->IsListGadgetsRequestDone; }));
  service->Equip(0, "my_gadget_1", "chief");
  service->RequestUpdateGadgets();
  WaitForResponses();
  const std::string path = "/playermodel/listPlayerModelsByIds";
  auto awaitRequest = [&, count = Server.Count(path)]() mutable {
    return App->FramesUntil([&] { return Server.Count(path) > count; }) && ++count;
  };
  const auto takeOff = [&service] {
    service->Unequip(0, "my_gadget_1");
    service->RequestUpdateGadgets();
  };
  Server.DelayResponses(path, 300);
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, Listener()));
  ASSERT_TRUE(awaitRequest());
  takeOff();
  ExpectTheServers("a purchase");

  service->Equip(0, "my_gadget_1", "chief");
  service->RequestUpdateGadgets();
  WaitForResponses();
  Server.Refuse("/gadgets/", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  takeOff();
  ASSERT_TRUE(awaitRequest());
  {
    const auto owned = Server.Player().Of<Samples::Inventory>();
    for (auto& held : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      held.Quantity = held.Quantity + 7;  // as if on another device
    }
  }
  Service<InventoryService>()->ForceRequestPlayerModels({});
  ExpectTheServers("a refused change", false);
}

// The inventory must become ready again, because other services wait for it.
TEST_F(ConversionTest, APurchaseWithAnUnknownResultDoesNotBlockTheGame) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  Server.InjectFault("/store/", Fault::Broken);
  Server.InjectFault("/playermodel/", Fault::Refused, 20);
  Server.InjectFault("/sharedmodel/", Fault::Refused, 20);
  ASSERT_TRUE(_routes[0].Buy(*Stores(), Listener()));
  EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }));
  EXPECT_EQ(Service<InventoryService>()->Status, EStatus::Ready);
}

// The counter of an offer has an id of its own.
TEST_F(ConversionTest, APurchaseCountsForTheOfferThatWasBought) {
  for (auto owned = Server.Player().Of<Samples::Inventory>();
       auto& store : owned->Items.PlayerStoreListResponse->PlayerStoreList) {
    auto& offers = store.StoreProductInfoList;
    const auto wood = std::ranges::find(offers, "offer_wood", &Client::TStoreProductInfo::EventId);
    if (wood == offers.end()) continue;
    Client::TStoreProductInfo other = *wood;
    other.EventId = "offer_of_another_event";
    offers.push_back(other);
    break;
  }
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, Listener()));
  EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }));
  EXPECT_EQ(Bought, 1);
  EXPECT_EQ(Offer("offer_wood")->PurchasesCount, 1);
  EXPECT_EQ(Offer("offer_of_another_event")->PurchasesCount, 0);
}

TEST_F(ConversionTest, AVideoPaysForAnOffer) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  Server.Player()->Of<Samples::WatchedVideos>().ByPlacement["STOREOFFER"] = 1;
  Locator().Resolve<AdvertisementFacade>()->GetVideoReward(
      AdvertisementManager::StoreOfferExtras("offer_wood"),
      [](const auto& claim) { Stores()->PurchaseStoreProductWithAds(Offer("offer_wood"), claim); }, {});
  ExpectTheServers("a video", false);
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("wood"), 30);
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->Currency.Gold, 5000);
}

// With steps 1, 2 and 5: a missing step has no price, and those beyond the last one cost the same as it.
TEST_F(ConversionTest, ThePriceDependsOnTheNumberOfPurchases) {
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  auto record = std::make_shared<Client::TConversionProduct>();
  for (int32_t step : {1, 2, 5}) {
    Client::TQuantifiedGameItemReference price;
    price.ItemIdentifier = "gold";
    price.ItemAmount = step * 10;
    record->PaymentItemsCurve->PaymentItems[step] = {price, price};
  }
  auto product = MakeItem<GIConversionProduct>(record);
  auto stores = Service<StoreService>();
  StoreProduct offer = *Offer("offer_wood");
  for (auto [purchases, cost] : {std::pair(0, 10), {1, 20}, {2, -1}, {4, 50}, {9, 50}}) {
    offer.PurchasesCount = purchases;
    EXPECT_EQ(stores->GetConversionProductCost(*product, &offer), cost) << purchases;
  }
  EXPECT_EQ(stores->GetConversionProductCost(*product, nullptr), 10);
}

}  // namespace
}  // namespace Quib
