// Whatever happens between the tap and the delivery, a player who has paid must get the product once.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "engine/device/Bridge.h"
#include "engine/files/Files.h"
#include "framework/Messaging/MessageRouter.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "tests/app/samples/server/Store/Buyer.h"
#include "tests/support/KilledGame.h"
#include "tests/support/LostResponses.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

using Samples::Fault;
using Whim = Samples::AppStore::Whim;
using enum Client::TEPurchaseProductResultCode;

constexpr const char *_start = "/store/startPurchaseTransactionProductByOffer",
                     *_finish = "/store/finishPurchaseTransactionProduct",
                     *_finishLater = "/store/finishPurchaseTransactionProductWithSku";

struct MoneyTest : testing::Test, Buyer {
  Samples::SampleServer Server;
  TestFolder Folder;
  int32_t Received = 0;
  bool IsBought = false;

  ~MoneyTest() override { App.reset(); }
  void Start() { ASSERT_TRUE(ComeHome(Folder.Path, Server.Address())); }
  bool Tap() {
    return Stores()->TryPurchaseStoreProduct(Offer("offer_gems"), false, [this](bool isBought) {
      ++Received;
      IsBought = isBought;
    });
  }
  void WaitForTheEnd() {
    EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }, 5000));
    WaitForResponses();
  }
  int32_t ServersGems() {
    auto world = Server.World();
    for (const auto& held :
         world->Players.begin()->second.Of<Samples::Inventory>().Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (held.ItemId == "gems") return held.Quantity;
    }
    return 0;
  }
  // After another start the player must have what they have paid for, and the app store must have nothing left to
  // deliver.
  void ExpectOnceOrNever(std::optional<int32_t> payments = {}) {
    Server.ClearFaults();
    App.reset();
    Start();
    WaitForResponses();
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
    if (payments) EXPECT_EQ(AppStore->CountPayments(), *payments);
    EXPECT_LE(AppStore->CountPayments(), 1);
    EXPECT_EQ(ServersGems(), 100 + 100 * AppStore->CountPayments());
    EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"), ServersGems());
  }
};

struct Row {
  const char* Name;
  void (*Prepare)(MoneyTest& test);
  int32_t Payments;
  bool IsBought;  // the result that is reported to the caller
};
std::ostream& operator<<(std::ostream& out, const Row& row) { return out << row.Name; }

template <const char* const& path, Fault fault>
void InjectFault(MoneyTest& test) {
  test.Server.InjectFault(path, fault, 20);  // also affects repeated calls
}
template <const char* const& path, Client::TEPurchaseProductResultCode code>
void Refuse(MoneyTest& test) {
  test.Server.World()->Of<Samples::Stores>().Refusals[path] = code;
}
template <Whim whim>
void Feel(MoneyTest& test) {
  test.AppStore->NextPurchase = whim;
}

constexpr Row _rows[] = {
    {"Nothing", [](MoneyTest&) {}, 1, true},
    {"StartRefused", &Refuse<_start, ERROR_RETRIEVING_PRODUCT>, 0, false},
    {"StartRefusedByTheRules", &InjectFault<_start, Fault::Refused>, 0, false},
    {"StartFails", &InjectFault<_start, Fault::Fails>, 0, false},
    {"StartStalls", &InjectFault<_start, Fault::Silence>, 0, false},
    {"StartBreaks", &InjectFault<_start, Fault::Broken>, 0, false},
    {"StartGarbled", &InjectFault<_start, Fault::Garbled>, 0, false},
    {"PaymentDeclined", &Feel<Whim::Declines>, 0, false},
    {"PaymentDeferred", &Feel<Whim::Defers>, 0, false},
    {"PaymentTwice", &Feel<Whim::PaysTwice>, 1, true},
    {"FinishRefused", &Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>, 1, true},
    {"FinishRefusedTwice",
     [](MoneyTest& test) {
       Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>(test);
       Refuse<_finishLater, ERROR_GIVING_PURCHASED_ITEMS>(test);
     },
     1, false},
    {"FinishRefusedByTheRules", &InjectFault<_finish, Fault::Refused>, 1, false},
    {"FinishFails", &InjectFault<_finish, Fault::Fails>, 1, false},
    {"FinishStalls", &InjectFault<_finish, Fault::Silence>, 1, false},
    {"FinishBreaks", &InjectFault<_finish, Fault::Broken>, 1, false},
    {"FinishGarbled", &InjectFault<_finish, Fault::Garbled>, 1, false},
};

struct MoneyTable : MoneyTest, testing::WithParamInterface<Row> {};

TEST_P(MoneyTable, APurchaseIsPaidAndDeliveredOnceOrNotAtAll) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Start();
  GetParam().Prepare(*this);
  ASSERT_TRUE(Tap());
  EXPECT_FALSE(Tap());  // one purchase is still pending
  WaitForTheEnd();
  EXPECT_EQ(Received, 1);
  EXPECT_EQ(IsBought, GetParam().IsBought);
  ExpectOnceOrNever(GetParam().Payments);
}

// The server may have to ask the app store whether the payment is genuine.
TEST_F(MoneyTest, ASlowServerIsWaitedFor) {
  if (!std::getenv("LONG_RUNS")) GTEST_SKIP();  // runs in real time
  Start();
  Server.DelayResponses(_finish, 12'000);
  ASSERT_TRUE(Tap());
  for (int32_t tenth = 0; tenth < 400 && Received == 0; ++tenth) usleep(100'000), App->Frame(0.1f);
  EXPECT_TRUE(IsBought);
  EXPECT_EQ(Server.Count(_finish), 1);
  ExpectOnceOrNever(1);
}

// A payment that was already confirmed must not count again, and must not be taken for the new one.
TEST_F(MoneyTest, OldPaymentsReportedAgainDeliverNothing) {
  Start();
  for (int32_t payments : {1, 2, 3}) {
    AppStore->NextPurchase = Whim::Repeats;
    Received = 0;
    ASSERT_TRUE(Tap());
    WaitForTheEnd();
    EXPECT_TRUE(IsBought) << payments;
    EXPECT_EQ(ServersGems(), 100 + 100 * payments);
    ASSERT_TRUE(GoHome());
  }
  EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
}

// The server has delivered the product, or is asked for it once more. The player doesn't have to open a store for that.
TEST_F(MoneyTest, PurchasesArriveEvenIfTheFirstResponseIsLost) {
  Start();
  const auto inventory = Locator().Resolve<InventoryFacade>();
  Server.InjectFault(_finish, Fault::Broken);
  for (int32_t gems : {200, 300}) {
    Received = 0;
    ASSERT_TRUE(Tap());
    WaitForTheEnd();
    EXPECT_TRUE(App->FramesUntil([&] { return inventory->GetItemQuantity("gems") == gems; }));
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
    ASSERT_TRUE(GoHome());
    Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>(*this);
  }
}

// The repeated call is refused because the server has already delivered the product. Or the server refuses only the
// first call, and delivers after the repeated one.
TEST_F(MoneyTest, ADeliveredPurchaseIsNotReportedAsFailed) {
  Start();
  const std::pair<const char*, std::function<void()>> losses[] = {
      {"refused", [this] { Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>(*this); }},
      {"cut", [this] { Server.InjectFault(_finish, Fault::Broken); }},
      {"swallowed", [this] { Server.InjectFault(_finish, Fault::Swallowed); }},
      {"garbled", [this] { Server.InjectFault(_finish, Fault::Garbled); }},
      {"emptied", [this] { LoseResponses(Server, _finish); }}};
  for (const auto& [name, lose] : losses) {
    lose();
    Received = 0;
    ASSERT_TRUE(Tap());
    WaitForTheEnd();
    EXPECT_TRUE(IsBought) << name;
    EXPECT_FALSE(Shows("ERROR")) << Texts();
    EXPECT_TRUE(Shows("REWARD_SYSTEM_POPUP")) << Texts();
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
    ASSERT_TRUE(GoHome());
  }
  EXPECT_EQ(ServersGems(), 600);
}

TEST_F(MoneyTest, ADelayedDeliveryIsExplained) {
  Start();
  for (const auto& injectFault :
       {&Refuse<_finishLater, ERROR_GIVING_PURCHASED_ITEMS>, &InjectFault<_finishLater, Fault::Refused>}) {
    Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>(*this);
    injectFault(*this);
    Received = 0;
    ASSERT_TRUE(Tap());
    WaitForTheEnd();
    EXPECT_NE(Texts().find("You've already paid for this. It'll be here soon."), std::string::npos) << Texts();
    Server.ClearFaults();
    ASSERT_TRUE(GoHome());
    EXPECT_TRUE(App->FramesUntil([&] { return AppStore->CountUnconfirmed() == 0; }, 5000));
  }
}

// All other services respond, so the game continues without this one. The frames are faster than real time, to simulate
// a minute of silence.
TEST_F(MoneyTest, APurchaseIsDeliveredOnceASilentServiceResponds) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Start();
  Server.InjectFault(_finish, Fault::Silence, 20);
  ASSERT_TRUE(Tap());
  for (int32_t frame = 0; frame < 500 && Received == 0; ++frame) usleep(20'000), App->Frame(0.5f);
  EXPECT_TRUE(Received == 1 && !IsBought);
  ASSERT_TRUE(GoHome());  // the game hasn't restarted
  EXPECT_TRUE(App->FramesUntil([&] { return AppStore->CountUnconfirmed() == 0; }, 5000));
  ExpectOnceOrNever(1);
}

// The app store doesn't know this payment, so nothing will be delivered. A second payment would end in the same way.
TEST_F(MoneyTest, ARefusedReceiptDoesNotSuggestToPayAgain) {
  Start();
  Refuse<_finish, ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT>(*this);
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  const std::string help = "You've paid, but the receipt was refused. Customer support can help you.";
  EXPECT_NE(Texts().find(help), std::string::npos) << Texts();
}

// The player was told that the delivery will follow soon. The app store may report the payment again.
TEST_F(MoneyTest, AReceiptRefusedLaterIsReportedOnce) {
  const auto reads = [] { return Texts().find("the receipt was refused") != std::string::npos; };
  const auto refuse = [this] {
    Refuse<_finishLater, ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT>(*this);
    Server.ClearFaults();
    EXPECT_TRUE(App->FramesUntil([&] { return Server.World()->Of<Samples::Stores>().Refusals.empty(); }, 5000));
    WaitForResponses();
  };
  for (const bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Start();
    Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>(*this);
    Server.InjectFault(_finishLater, Fault::Refused, 20);
    Received = 0;
    ASSERT_TRUE(Tap());
    WaitForTheEnd();
    if (restarts) Start();
    refuse();
    if (!restarts) {
      EXPECT_FALSE(reads()) << "another message is still open";
      Touch("OK");
    }
    EXPECT_TRUE(App->FramesUntil(reads, 300)) << Texts();
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
    App.reset();
    std::string payments = Engine::Files::ReadText(Folder.Path + "/app_store.txt");
    Engine::Files::Write(Folder.Path + "/app_store.txt", payments.replace(payments.rfind("confirmed"), 9, "paid"));
    Server.InjectFault(_finishLater, Fault::Refused, 20);
    Start();
    refuse();
    EXPECT_FALSE(App->FramesUntil(reads, 300));
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
  }
}

// The text is the same each time, but each message is about a different payment.
TEST_F(MoneyTest, EachRefusedReceiptIsReportedOnce) {
  Start();
  for (int32_t payment : {1, 2, 3}) {
    Refuse<_finishLater, ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT>(*this);
    AppStore->Buy("gems_5");
    EXPECT_TRUE(App->FramesUntil([] { return Shows(UIStateConstants::ERROR); }, 300)) << payment;
    EXPECT_NE(Texts().find("the receipt was refused"), std::string::npos) << payment << Texts();
    Touch("OK");
    App->Frames(100);
    EXPECT_FALSE(Shows(UIStateConstants::ERROR)) << payment;
  }
}

// The event also sells a bag for gems.
TEST_F(MoneyTest, ALateDeliveryCountsForItsOffer) {
  Start();
  const auto purchases = [](const char* product) {
    return Service<StoreService>()->GetStoreProductById("offer_gold_bag", product)->PurchasesCount;
  };
  Refuse<_finish, ERROR_GIVING_PURCHASED_ITEMS>(*this);
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(
      Service<StoreService>()->GetStoreProductById("offer_gold_bag", "product_gold_mountain"), false));
  EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(_finishLater) > 0; }, 5000));
  WaitForResponses();
  EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
  EXPECT_EQ(purchases("product_gold_mountain"), 1);
  EXPECT_EQ(purchases("product_gold_bag"), 0);
}

// The screen stays blocked until the message's offer was counted.
TEST_F(MoneyTest, APurchaseFromAMessageDoesNotWaitForTheBattlePass) {
  Start();
  std::string steps;
  Service<StoreService>()->OnPurchaseEnded.Add([&steps] { steps += "pass "; });
  const auto count = [&steps](const Engine::Callback<void()>& goOn) {
    steps += "offer ";
    goOn();
  };
  const auto end = [this, &steps](bool isBought) {
    ++Received;
    steps += isBought ? "bought " : "failed ";
  };
  for (const bool isResponseLost : {false, true}) {
    if (isResponseLost) Server.InjectFault(_finish, Fault::Broken);
    Received = 0;
    steps = "";
    ASSERT_TRUE(Stores()->TryPurchaseQVTProduct("offer_gems", Offer("offer_gems")->BaseProduct(), end, count));
    WaitForTheEnd();
    EXPECT_TRUE(steps.starts_with("offer pass bought ")) << steps;
    ASSERT_TRUE(GoHome());
  }
}

// The game needs a separate call for each of crates, gadgets, calendars and the battle pass.
TEST_F(MoneyTest, AllKindsOfItemsArriveEvenIfTheFirstResponseIsLost) {
  for (const char* id : {"crate_gold", "drop_rare_storm"}) {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    auto& products = catalogue->Models.TransactionProductListResponse->TransactionProductList;
    auto& goods = products.at(0).PurchasedItems.emplace_back();
    goods.ItemIdentifier = id;
    goods.ItemAmount = 1;
  }
  Start();
  const auto inventory = Locator().Resolve<InventoryFacade>();
  const auto count = [&](EPlayerItemType type) { return inventory->GetItemsByType(type).size(); };
  const size_t crates = count(EPlayerItemType::Crate), gadgets = count(EPlayerItemType::Gadget);
  const std::string battlePass = "/battlePass/getPlayerStatus", calendars = "/loginCalendar/evaluate";
  Service<DailyGoalsAndQuestsService>()->LoadQuestsAsync();
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(battlePass) > 0; }));
  WaitForResponses();
  const int32_t requestCount = Server.Count(battlePass), evaluated = Server.Count(calendars);
  Server.InjectFault(_finish, Fault::Garbled);
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  EXPECT_TRUE(App->FramesUntil([&] { return count(EPlayerItemType::Gadget) == gadgets + 1; }, 1500));
  EXPECT_EQ(count(EPlayerItemType::Crate), crates + 1);
  EXPECT_GT(Server.Count(battlePass), requestCount);
  EXPECT_GT(Server.Count(calendars), evaluated);
}

// Prices are added and removed with their offers, even while a product is being delivered.
TEST_F(MoneyTest, APaidProductArrivesEvenIfItIsNoLongerSold) {
  const auto exchange = [this](std::vector<Client::TExternalPriceReferences> prices) {
    const auto catalogue = Server.World().Of<Samples::Catalogue>();
    return std::exchange(catalogue->Models.ExternalPriceReferencesListResponse->ExternalPriceReferencesList, prices);
  };
  const auto prices = exchange({});
  Start();
  exchange(prices);
  AppStore->Buy("gems_5");
  EXPECT_TRUE(App->FramesUntil([&] { return AppStore->CountUnconfirmed() == 0; }));
  EXPECT_EQ(ServersGems(), 200);
}

TEST_F(MoneyTest, TheAppStoreCanBeUnavailableForAWhile) {
  PlayedGame::Start(Folder.Path, Server.Address());
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  const auto openings = [&events] {
    std::string reported;
    const std::string tracked = events.TakeTracked();
    for (size_t at = 0; (at = tracked.find("store_init_", at)) != std::string::npos;) reported += tracked[at += 11];
    return reported;
  };
  ASSERT_TRUE(GoHome());
  EXPECT_EQ(openings(), "f");  // opening the app store has failed
  EXPECT_FALSE(Stores()->IsMobileStoreReady());
  AppStore.emplace(Folder.Path + "/app_store.txt");
  struct : Engine::Object {
  } listener;
  int32_t reportCount = 0;
  Morvent::MessageRouter::AddListener<PurchasingServiceInitializedMessage>(
      Engine::Bind(&listener, [&reportCount](const PurchasingServiceInitializedMessage&) { ++reportCount; }));
  Stores()->CheckPurchaseServiceInitialization();
  EXPECT_TRUE(App->FramesUntil([&] { return reportCount == 1; }));
  EXPECT_EQ(Stores()->GetStoreProductCost(*Offer("offer_gems")), "$4.99");
  Engine::Bridge::SetResponse("Store.Open", {});
  Service<GameItemService>()->OnListModelsReceived.Raise();  // there may be other prices
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  EXPECT_TRUE(IsBought);
  EXPECT_EQ(openings(), "s");
}

TEST_F(MoneyTest, TheAppStoresErrorIsTracked) {
  Start();
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  AppStore->NextPurchase = Whim::Declines;
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  const char* reported =
      R"("platform_error_message":"No money left","platform_error_code":"7","error":"PaymentDeclined")";
  EXPECT_NE(events.Tracked.find(reported), std::string::npos) << events.Tracked;
}

// Also if the app store reports a payment again at a later start, and however the product was delivered.
TEST_F(MoneyTest, RevenueIsTrackedOncePerDeliveredPurchase) {
  Start();
  const auto earned = [] {
    return std::ranges::count_if(Engine::Bridge::Calls("Firebase.LogEvent"),
                                 [](const auto& event) { return event.Arguments[0].ToText() == "purchase"; });
  };
  const auto pay = [&] {
    const auto before = earned();
    Received = 0;
    EXPECT_TRUE(Tap());
    WaitForTheEnd();
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
    EXPECT_TRUE(GoHome());
    return earned() - before;
  };
  EXPECT_EQ(pay(), 1);
  Server.InjectFault(_finish, Fault::Garbled);  // the server has delivered them, and says so when it is asked again
  EXPECT_EQ(pay(), 1);
  Refuse<_finish, ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT>(*this);
  EXPECT_EQ(pay(), 0);
  Refuse<_finishLater, ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT_PRODUCT>(*this);
  const auto before = earned();
  AppStore->Buy("gems_5");
  EXPECT_TRUE(App->FramesUntil([&] { return Server.World()->Of<Samples::Stores>().Refusals.empty(); }));
  WaitForResponses();
  EXPECT_EQ(earned(), before);

  App.reset();
  std::string payments = Engine::Files::ReadText(Folder.Path + "/app_store.txt");
  payments = payments.substr(0, payments.find('\n') + 1);
  Engine::Files::Write(Folder.Path + "/app_store.txt", payments.replace(payments.find("confirmed"), 9, "paid"));
  Start();
  EXPECT_TRUE(App->FramesUntil([&] { return AppStore->CountUnconfirmed() == 0; }));
  EXPECT_EQ(earned(), 0);
  EXPECT_EQ(ServersGems(), 300);
}

// A payment that needs another person's consent is delivered once the consent is given.
TEST_F(MoneyTest, APurchaseWithLateConsentIsDeliveredLater) {
  Start();
  AppStore->NextPurchase = Whim::Defers;
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  EXPECT_FALSE(IsBought);
  EXPECT_FALSE(Shows(UIStateConstants::ERROR));
  AppStore->Allow();
  App->FramesUntil([&] { return AppStore->CountUnconfirmed() == 0; });
  EXPECT_EQ(ServersGems(), 200);
  ExpectOnceOrNever(1);
}

TEST_F(MoneyTest, APurchaseWaitingForConsentIsRequestedOnce) {
  Start();
  AppStore->NextPurchase = Whim::Defers;
  const auto buy = [this] {
    Received = 0;
    ASSERT_TRUE(Tap());
    WaitForTheEnd();
  };
  buy();
  for (const char* when : {"at once", "after a new start"}) {
    buy();
    EXPECT_NE(Texts().find("Your last purchase is still going through."), std::string::npos) << when << Texts();
    EXPECT_EQ(AppStore->CountPayments(), 0) << when;
    App.reset();
    Start();
  }
  Engine::Bridge::Raise("Store.OnFailed", {"gems_5", "PaymentDeclined", "", ""});  // the consent was refused
  buy();
  EXPECT_TRUE(IsBought);
  EXPECT_EQ(AppStore->CountPayments(), 1);
}

TEST_F(MoneyTest, APaidPurchaseDoesNotWaitForConsent) {
  Start();
  Engine::Bridge::Raise("Store.OnPaid", {"gems_5", "payment", "gems_5/payment"});
  Engine::Bridge::Raise("Store.OnDeferred", {"gems_5", "payment"});
  EXPECT_TRUE(App->FramesUntil([this] { return ServersGems() == 200; }));
  WaitForResponses();
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  EXPECT_TRUE(IsBought) << Texts();
}

// The server's delivery may take a long time to respond.
TEST_F(MoneyTest, ALateDeliveryDoesNotBlockOtherPurchases) {
  Start();
  Server.InjectFault(_finishLater, Fault::Silence);
  AppStore->Buy("gems_5");
  while (Server.Count(_finishLater) == 0) App->Frame();
  ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_wood"), false, [this](bool isBought) {
    ++Received;
    IsBought = isBought;
  }));
  EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }));
  EXPECT_TRUE(IsBought);
  EXPECT_EQ(AppStore->CountUnconfirmed(), 1);
}

// A player who has paid but received nothing doesn't pay again: the product arrives during the game, as soon as the
// server has it.
TEST_F(MoneyTest, ASecondTapAfterAFailedFinishCostsNothing) {
  Start();
  Refuse<_finish, ERROR_UPDATING_STORE_PURCHASE_LOG>(*this);
  Server.InjectFault(_finishLater, Fault::Fails, 20);
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  ASSERT_TRUE(GoHome());
  Received = 0;
  ASSERT_TRUE(Tap());
  WaitForTheEnd();
  EXPECT_FALSE(IsBought);
  EXPECT_EQ(AppStore->CountPayments(), 1);
  ASSERT_TRUE(GoHome());
  const int32_t requestCount = Server.Count(_finishLater);
  Play(180);
  EXPECT_FALSE(Shows(UIStateConstants::ERROR)) << Texts();
  EXPECT_GE(Server.Count(_finishLater), requestCount + 3);
  EXPECT_LE(Server.Count(_finishLater), requestCount + 12);  // less and less often
  Server.ClearFaults();
  EXPECT_TRUE(App->FramesUntil([&] { return AppStore->CountUnconfirmed() == 0; }, 5000));
  EXPECT_EQ(ServersGems(), 200);
  ExpectOnceOrNever(1);
}

// The device's app store doesn't know the game's players: an open payment belongs to whoever starts the game next,
// once.
TEST_F(MoneyTest, AnOpenPaymentIsDeliveredOnceToTheNextPlayer) {
  Start();
  Server.InjectFault("/store/", Fault::Fails, 20);
  AppStore->Buy("gems_5");
  App->FramesUntil([&] { return Server.Count(_finishLater) > 0; });
  WaitForResponses();
  EXPECT_EQ(AppStore->CountUnconfirmed(), 1);
  App.reset();
  Server.ClearFaults();
  TestFolder others;
  const size_t players = Server.World()->Players.size();
  Engine::Files::Write(others.Path + "/app_store.txt", Engine::Files::ReadText(Folder.Path + "/app_store.txt"));
  ASSERT_TRUE(ComeHome(others.Path, Server.Address()));
  WaitForResponses();
  EXPECT_EQ(Server.World()->Players.size(), players + 1);
  EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"), 200);
  App.reset();
  Start();  // in the first player's copy of the app store the payment is still unconfirmed
  WaitForResponses();
  EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"), 100);
}

TEST_F(MoneyTest, ARestartDuringAPurchaseLosesNothing) {
  for (const char* path : {_start, _finish}) {
    TestFolder folder;
    Samples::SampleServer server;
    ASSERT_TRUE(ComeHome(folder.Path, server.Address()));
    ASSERT_TRUE(Stores()->TryPurchaseStoreProduct(Offer("offer_gems"), false));
    App->FramesUntil([&] { return server.Count(path) > 0; });
    Reset();
    App->Frames(50);
    ASSERT_TRUE(GoHome()) << path;
    WaitForResponses();
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0) << path;
    EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"), 100 + 100 * AppStore->CountPayments());
    App.reset();
  }
}

// Taps, errors and restarts in any order.
TEST_F(MoneyTest, AfterRandomErrorsAllPaidProductsAreOwned) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  Start();
  std::mt19937 random(11);
  const int32_t taps = getenv("LONG_RUNS") ? 500 : 25;
  for (int32_t tap = 0; tap < taps; ++tap) {
    if (random() % 2 == 0) Server.InjectFault("/store/", Fault(random() % 6), int32_t(random() % 3) + 1);
    AppStore->NextPurchase = Whim(random() % 5);
    Received = 0;
    if (random() % 4 == 0) AppStore->Buy("gems_5");  // as if on another device
    ASSERT_TRUE(Tap()) << tap;
    EXPECT_FALSE(Tap()) << tap;
    if (random() % 3 == 0) App->Frames(int32_t(random() % 20));
    if (random() % 3 == 0) Stores()->CheckPurchaseServiceInitialization();
    if (random() % 4 > 0) WaitForTheEnd();
    Server.ClearFaults();
    if (random() % 5 == 0) {
      App.reset();
      Start();
    } else if (random() % 5 == 0) {
      Reset();
      ASSERT_TRUE(GoHome()) << tap;
    } else {
      ASSERT_TRUE(GoHome()) << tap;
      WaitForResponses();
      EXPECT_TRUE(App->FramesUntil([&] { return Received > 0; }, 5000)) << tap;
    }
    EXPECT_LE(Received, 1) << tap;
    AppStore->Allow();
  }
  App.reset();
  Start();
  WaitForResponses();
  EXPECT_EQ(AppStore->CountUnconfirmed(), 0);
  EXPECT_GT(AppStore->CountPayments(), taps / 4);
  EXPECT_EQ(ServersGems(), 100 + 100 * AppStore->CountPayments());
  EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"), ServersGems());
}

// ---- Killed at a random moment

void Play(const std::string& folder, const std::string& server) {
  Buyer buyer;
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  if (!buyer.ComeHome(folder, server)) return;
  std::mt19937 random{uint32_t(getpid())};
  for (bool paysGold = true; true; paysGold = !paysGold) {
    buyer.AppStore->NextPurchase = Whim(random() % 5);
    Buyer::Stores()->TryPurchaseStoreProduct(Buyer::Offer(paysGold ? "offer_wood" : "offer_gems"), false);
    buyer.App->Frames(int32_t(random() % 20));
  }
}
[[maybe_unused]] const auto* _game = testing::AddGlobalTestEnvironment(new KilledGame(&Play));

TEST_F(MoneyTest, AfterAKillAPurchaseIsPaidAndDeliveredOnceOrNotAtAll) {
  const int32_t kills = getenv("LONG_RUNS") ? 100 : 8;
  int32_t payments = 0, bought = 0;
  for (int32_t kill = 0; kill < kills; ++kill) {
    TestFolder folder;
    const int32_t requestCount = Server.Count(_start);
    if (kill % 2 == 1) Server.InjectFault("/store/", Fault(kill / 2 % 6), 2);
    KilledGame::PlayAndKill(folder.Path, Server, useconds_t(200'000 / kills * kill),
                            [&] { return Server.Count(_start) > requestCount; });
    Server.ClearFaults();
    ASSERT_TRUE(ComeHome(folder.Path, Server.Address()));
    WaitForResponses();
    EXPECT_EQ(AppStore->CountUnconfirmed(), 0) << "kill " << kill;
    EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gems"), 100 + 100 * AppStore->CountPayments())
        << "kill " << kill;
    const int32_t wood = Locator().Resolve<InventoryFacade>()->GetItemQuantity("wood");  // ten cost 50 gold
    EXPECT_EQ(Locator().Resolve<InventoryFacade>()->GetItemQuantity("gold"), 5000 - 5 * (wood - 20)) << "kill " << kill;
    payments += AppStore->CountPayments();
    bought += wood - 20;
    App.reset();
  }
  EXPECT_GT(payments, 0);
  EXPECT_GT(bought, 0);
}

INSTANTIATE_TEST_SUITE_P(, MoneyTable, testing::ValuesIn(_rows), [](const auto& row) { return row.param.Name; });

}  // namespace
}  // namespace Quib
