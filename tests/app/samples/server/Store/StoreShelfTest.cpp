// The content of the store: its tabs, the cards, and offers that replace other products.
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Store/Buy.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIStoreOfferEvent.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemLiveOpsEvent.h"
#include "tests/app/samples/server/Store/Buyer.h"

namespace Quib {
namespace {

struct StoreShelfTest : testing::Test, Buyer {
  Samples::SampleServer Server;
  TestFolder Folder;

  void SetUp() override { ASSERT_TRUE(ComeHome(Folder.Path, Server.Address())); }
  void TearDown() override { App.reset(); }
  static std::string Cards() {
    std::vector<StoreFacade::Card> cards;
    Stores()->GetStoreProductList("my_store", cards);
    std::string reported;
    for (const auto& card : cards) {
      reported += card->ItemName + ": " + card->RewardAmount + " " + (card->RewardItem ? card->RewardItem->Id() : "?") +
                  " for " + card->CostAmount + "\n";
    }
    return reported;
  }
};

TEST_F(StoreShelfTest, CardsDescribeAndSellTheirProducts) {
  EXPECT_EQ(
      Cards(),
      "product_gems: 100 gems for " + Stores()->GetStoreProductCost(*Offer("offer_gems")) +
          "\nproduct_ticket: 1 ticket for 10\nproduct_wood: 10 wood for 50\nproduct_crate: 1 crate_gold for 300\n");
  std::vector<std::shared_ptr<StoreViewData>> tabs;
  Stores()->GetStoreTabList(tabs);
  ASSERT_EQ(tabs.size(), 8u);  // includes the promotions; the war's store has no tab
  EXPECT_EQ(tabs[1]->StoreId, "my_store");

  auto card = Stores()->FindActiveStoreProductViewDataByEventId("offer_tickets");
  ASSERT_TRUE(card && card->CanPurchaseFunc());
  bool isBought = false;
  EXPECT_TRUE(card->PurchaseProductAction([&](bool success) { isBought = success; }));
  EXPECT_TRUE(App->FramesUntil([&] { return isBought; }));
  EXPECT_NE(Cards().find("ticket for 20"), std::string::npos);
}

// One call requests the rewards of all products of a store; otherwise each card would send its own.
TEST_F(StoreShelfTest, ANewRegionReloadsTheProductsRewards) {
  const auto isRequestedOnce = [this] {
    const int32_t before = Server.Count("/infobutton/listProductRewardInfo");
    Cards();
    return App->FramesUntil([&] {
      return Server.Count("/infobutton/listProductRewardInfo") == before + 1 && Stores()->HasLoadedMainRewards();
    });
  };
  EXPECT_TRUE(isRequestedOnce());
  Morvent::MessageRouter::RaiseMessage(EnqueuedRegionUnlockCommand{"north"});
  EXPECT_TRUE(isRequestedOnce());
}

// Two tickets cost ten gems each; purchases for gold need no confirmation.
TEST_F(StoreShelfTest, SpendingGemsNeedsConfirmation) {
  const auto items = Locator().Resolve<InventoryFacade>();
  const int32_t gems = items->Currency.Gem, gold = items->Currency.Gold;
  std::string tried;
  const auto buy = [&](const char* offer, int32_t amount) {
    Buy(Stores()->FindActiveStoreProductViewDataByEventId(offer), amount,
        [&](bool hasBegun) { tried += hasBegun ? "begun " : "not "; });
    Wait();
  };
  buy("offer_tickets", 2);
  EXPECT_TRUE(CanRead("Spend 20 gems?"));
  Tap("No");
  WaitForResponses();
  EXPECT_EQ(items->Currency.Gem, gems);
  buy("offer_tickets", 2);
  Tap("Yes");
  EXPECT_TRUE(App->FramesUntil([&] { return items->Currency.Gem == gems - 20; }));
  WaitForResponses();
  buy("offer_ten_tickets", 1);
  EXPECT_TRUE(App->FramesUntil([&] { return items->Currency.Gold == gold - 2000; }));
  WaitForResponses();
  buy("offer_ten_tickets", 9);  // there isn't enough gold
  EXPECT_EQ(tried, "begun begun not ");
}

// Knows a single event, which both products belong to.
struct Events : LiveOpsEventFacade {
  PlayerEvent Run;
  PlayerEvent GetPlayerEventForStoreProduct(const StoreProduct& product) const override {
    return product.UniqueEventId == "sale" ? Run : nullptr;
  }
  int32_t GetRemainingPurchases(const StoreProduct&) const override { return -1; }
};

TEST_F(StoreShelfTest, AnOfferReplacesAProductDuringItsEvent) {
  Client::TStoreOffersLiveOpsEvent sale;
  sale.Id = "sale";
  sale.AllowedToHideTimer = true;
  sale.TagStoreOfferPropertiesMap["tickets"].ReplacedElementTag = "gems";
  Locator().Resolve<GameItemFacade>()->AddClientSideGameItem(MakeItem<GIStoreOfferEvent>(sale));
  const auto events = Locator().RegisterSingleton<LiveOpsEventFacade>(Engine::MakeOwned<Events>()).As<Events>();
  const auto store = Offer("offer_gems")->Store;
  for (const char* id : {"offer_gems", "offer_tickets"}) Offer(id)->UniqueEventId = "sale";

  for (auto [state, shown] : {std::pair(ELiveOpsEventState::Started, "tickets wood crate "),
                              std::pair(ELiveOpsEventState::End, "gems wood crate ")}) {
    events->Run = std::make_shared<PlayerItemLiveOpsEvent>("sale", state);
    std::string tags;
    for (const auto& product : Stores()->GetActiveStoreProducts(*store)) tags += product->Tag + " ";
    EXPECT_EQ(tags, shown);
  }
}

}  // namespace
}  // namespace Quib
