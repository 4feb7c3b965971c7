// The popup that sells energy: its price, the time until some is refilled for free, and every way out.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct EnergyTest : ClockedGame {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 10 * Hour)); }
};

TEST_F(EnergyTest, EnergyCanBeBoughtForGems) {
  OfferEnergy("campaign_energy");
  Wait();
  EXPECT_TRUE(CanRead("Energy") && CanRead("Get 20 now") && CanRead("15")) << Texts();
  OfferEnergy("campaign_energy", 70);  // for a battle that costs more than the player has
  Wait();
  EXPECT_TRUE(CanRead("Not enough energy")) << Texts();
  Tap("Buy");
  WaitForResponses();
  Wait(1);
  EXPECT_TRUE(App->FramesUntil([frame = 0]() mutable {
    if (++frame % 10 == 0 && CanTap("Continue")) Touch("Continue");
    return IsHome();
  })) << Texts();
  EXPECT_EQ(The<InventoryFacade>()->Token.CampaignEnergy, 50);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

// The counter has its own id; `ItemId` names its product.
TEST_F(EnergyTest, ThePriceCanFallWhileThePopupIsOpen) {
  {
    auto world = Server.World();
    auto& products = world->Of<Samples::Catalogue>().Models.ConversionProductListResponse->ConversionProductList;
    auto& steps =
        std::ranges::find(products, "product_energy", &Client::TConversionProduct::Id)->PaymentItemsCurve->PaymentItems;
    auto dearer = steps.at(1);
    dearer[0].ItemAmount = 45;
    steps[2] = dearer;
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    auto& counter = items.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList.emplace_back();
    counter.Id = "my_counter";
    counter.ItemId = "product_energy";
    counter.Value = 1;
    counter.CounterNextReset = Server.Time() + 30 * Second;
    world->Of<Samples::Catalogue>().Publish();
  }
  Reset();
  App->FramesUntil([] { return !IsHome(); });
  ASSERT_TRUE(GoHome());
  OfferEnergy("campaign_energy");
  Wait();
  EXPECT_TRUE(CanRead("45")) << Texts();
  Play(31);
  EXPECT_TRUE(CanRead("15")) << Texts();
}

TEST_F(EnergyTest, ThePriceIncludesPurchasesOnAnotherDevice) {
  {
    const auto player = Server.Player();
    auto& items = player->Of<Samples::Inventory>().Items;
    auto& counter = items.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList.emplace_back();
    counter.Id = "my_counter";
    counter.ItemId = "product_energy";
    counter.Value = 1;
    counter.CounterNextReset = Server.Time() + Hour;
  }
  OfferEnergy("campaign_energy");
  Wait();
  EXPECT_TRUE(CanRead("25")) << Texts();
}

TEST_F(EnergyTest, WithoutEnoughGemsThePlayerIsLedToThem) {
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 90); });
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  OfferEnergy("campaign_energy");
  Wait();
  Tap("Buy");
  Wait(1);
  EXPECT_FALSE(Shows("BUY_ENERGY_POPUP") || IsHome()) << Texts();
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(EnergyTest, ThePopupShowsWhenEnergyRefills) {
  OfferEnergy("energy_arena");
  Wait();
  EXPECT_TRUE(CanRead("-") && CanRead("One more every 10 min")) << Texts();
  EXPECT_FALSE(CanTap("Buy"));  // this energy isn't sold
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome());
}

TEST_F(EnergyTest, TheRefillIsShownOnceTheEnergyIsLoaded) {
  decltype(Server.Player()->Of<Samples::Inventory>().Items.PlayerEnergyListResponse) owned;
  const auto exchange = [&] {
    std::swap(owned, Server.Player()->Of<Samples::Inventory>().Items.PlayerEnergyListResponse);
  };
  exchange();
  ASSERT_TRUE(Begin(Midnight + 11 * Hour));
  OfferEnergy("energy_arena");
  Wait();
  EXPECT_FALSE(CanRead("One more every 10 min")) << Texts();
  exchange();
  The<InventoryFacade>()->UpdatePlayerModels({});
  WaitForResponses();
  Wait();
  EXPECT_TRUE(CanRead("One more every 10 min")) << Texts();
}

}  // namespace
}  // namespace Quib
