// What is paid with items: whatever becomes of the call, items, counters and prices are the server's.
#include "client/QuibPlatformFacade.h"
#include "protocol/endpoints/economy.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIProducts.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "tests/app/samples/server/Store/Buyer.h"

namespace Quib {
namespace {

using Samples::Mishap;

struct ConversionTest : testing::Test, Buyer {
  Samples::SampleServer Server;
  TestFolder Folder;
  int32_t Heard = 0, Bought = 0;

  ~ConversionTest() override { App.reset(); }
  StoreFacade::Ended Listener() {
    return [this](bool isBought) {
      ++Heard;
      Bought += isBought;
    };
  }
  void ExpectTheServers(const std::string& after) {
    EXPECT_TRUE(App->FramesUntil([&] { return Heard > 0; }, 5000)) << after;
    Rest();
    EXPECT_EQ(std::exchange(Heard, 0), 1) << after;
    auto world = Server.World();
    Samples::ServerPlayer& player = world->Players.begin()->second;
    const auto& owned = player.Of<Samples::Inventory>();
    auto inventory = Locator().Resolve<InventoryFacade>();
    auto expect = [&](const auto& records) {
      for (const auto& record : records) {
        EXPECT_EQ(inventory->GetItemQuantity(record.ItemId), record.Quantity) << after << " " << record.ItemId;
      }
    };
    expect(owned.Items.PlayerCurrencyListResponse->PlayerCurrencyList);
    expect(owned.Items.PlayerTokenListResponse->PlayerTokenList);
    expect(owned.Items.PlayerMaterialListResponse->PlayerMaterialList);
    EXPECT_EQ(inventory->GetItemsByType(EPlayerItemType::Crate).size(), owned.Crates.size()) << after;
    for (const char* offer : {"offer_tickets", "offer_wood", "offer_crate"}) {
      EXPECT_EQ(Offer(offer)->PurchasesCount, Samples::PurchasesOf(player, Offer(offer)->ProductId)) << after;
    }
  }
};

struct Way {
  const char* Name;
  bool (*Buy)(StoreFacade& stores, StoreFacade::Ended ended);
};
constexpr Way _ways[] = {
    {"an offer, five at once",
     [](StoreFacade& stores, StoreFacade::Ended ended) {
       auto offer = Buyer::Offer("offer_wood");
       offer->Multiplier = 5;
       return stores.TryPurchaseStoreProduct(offer, false, std::move(ended));
     }},
    {"a message",
     [](StoreFacade& stores, StoreFacade::Ended ended) {
       return stores.TryPurchaseQVTProduct("offer_tickets", Buyer::Offer("offer_tickets")->BaseProduct(),
                                           std::move(ended));
     }},
    {"a crate",
     [](StoreFacade& stores, StoreFacade::Ended ended) {
       return stores.TryPurchaseStoreProduct(Buyer::Offer("offer_crate"), false, std::move(ended));
     }},
};

TEST_F(ConversionTest, WhateverBecomesOfTheCallAllIsAsTheServerSays) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(ComeHome(Folder.Path, Server.Address()));
  for (const Way& way : _ways) {
    for (int32_t mishap = -1; mishap < 5; ++mishap) {
      const std::string after = way.Name + (mishap < 0 ? "" : " " + Engine::EnumName(Mishap(mishap)));
      if (mishap >= 0) Server.Spoil("/store/", Mishap(mishap));
      const int32_t before = Bought;
      ASSERT_TRUE(way.Buy(*Stores(), Listener())) << after;
      EXPECT_FALSE(way.Buy(*Stores(), Listener())) << after;  // one is under way
      ExpectTheServers(after);
      EXPECT_EQ(Bought - before, mishap < 0) << after;
      EXPECT_EQ(Offer("offer_wood")->Multiplier, 1);
      Server.Heal();
      ASSERT_TRUE(GoHome()) << after;
    }
  }
}

}  // namespace
}  // namespace Quib
