// The player gets one ticket a day while they have fewer than five.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "protocol/game_models.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/ClockedGame.h"

namespace Quib {
namespace {

using Samples::Fault;

struct PeriodicRewardTest : ClockedGame {
  static constexpr const char* Path = "/reward/periodic/executeScheduledPeriodicReward";

  void SetUp() override {  // the campaign energy uses the same call
    const auto owned = Server.Player().Of<Samples::Inventory>();
    for (auto& token : owned->Items.PlayerTokenListResponse->PlayerTokenList) {
      if (token.ItemId == "campaign_energy") token.Quantity = 78;
    }
  }

  static int32_t Tickets() { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("ticket"); }
  int32_t TicketsAtServer(int32_t spent = 0) {
    auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    auto& tickets = items.PlayerTokenListResponse->PlayerTokenList.at(0);
    return tickets.Quantity = tickets.Quantity - spent;
  }
  void Spend(int32_t tickets) {
    TicketsAtServer(tickets);
    Service<InventoryService>()->UpdatePlayerModels({});
    Play(1);
  }
  void WaitForTheNextDay() {
    Sleep(Day - Server.Time() % Day - 5 * Second);
    Play(80);  // a refused reward is requested again after a while
  }
};

TEST_F(PeriodicRewardTest, AFullStockIsRefilledOnlyAfterSpending) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  for (int32_t tickets : {4, 5, 5}) {
    WaitForTheNextDay();
    EXPECT_EQ(Tickets(), tickets);
  }
  EXPECT_EQ(Server.Count(Path), 2);
  Spend(2);
  EXPECT_EQ(Tickets(), 4);
  EXPECT_EQ(Server.Count(Path), 3);
}

TEST_F(PeriodicRewardTest, ARewardWithoutAPeriodArrivesAtEachStart) {
  Server.World()
      ->Of<Samples::Catalogue>()
      .Models.PeriodicRewardTypeListResponse->PeriodicRewardTypeList.at(0)
      .PeriodicReward->Period = 0;
  Server.InjectFault(Path, Fault::Broken);  // the first ticket is given, but the response is lost
  for (auto [hour, tickets] : {std::pair(1, 4), {2, 5}, {3, 5}}) {
    ASSERT_TRUE(Begin(Midnight + hour * Hour));
    Play(3);
    EXPECT_EQ(Tickets(), tickets);
  }
}

TEST_F(PeriodicRewardTest, AfterAnyErrorTheRewardArrivesOnce) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  ASSERT_TRUE(Begin(Midnight + Hour));
  for (Fault fault : Engine::EnumValues<Fault>()) {
    Server.InjectFault(Path, fault);
    WaitForTheNextDay();
    EXPECT_EQ(TicketsAtServer(), 4) << Engine::EnumName(fault);
    EXPECT_EQ(Tickets(), 4) << Engine::EnumName(fault);
    Spend(1);
  }
}

TEST_F(PeriodicRewardTest, TwoRefusedRewardsAreNotRequestedEndlessly) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "campaign_energy", 50); });
  Service<InventoryService>()->UpdatePlayerModels({});
  const int32_t before = Server.Count(Path);
  Server.Refuse(Path, Client::TECustomErrorType::ERROR_PERIODIC_REWARD_TIME_REQUIREMENT, 100);
  WaitForTheNextDay();  // both rewards are due
  EXPECT_GE(Server.Count(Path), before + 2);
  EXPECT_LE(Server.Count(Path), before + 10);
  Server.ClearFaults();
  Play(60);
  EXPECT_EQ(Tickets(), 4);
}

TEST_F(PeriodicRewardTest, ARefusedRewardIsRequestedLessAndLessOften) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  Server.Refuse(Path, Client::TECustomErrorType::ERROR_PERIODIC_REWARD_TIME_REQUIREMENT, 100);
  Sleep(Day - Server.Time() % Day - 5 * Second);
  std::vector<int64_t> minutes;  // after midnight
  App->FramesUntil(
      [&, before = Server.Count(Path)] {
        if (Server.Count(Path) > before + int32_t(minutes.size())) minutes.push_back(Server.Time() % Day / Minute);
        return minutes.size() == 7;
      },
      2000, 1);
  EXPECT_EQ(minutes, (std::vector<int64_t>{0, 1, 2, 4, 7, 12, 17}));
}

TEST_F(PeriodicRewardTest, ARewardTakenOnAnotherDeviceIsClaimedWhenNextDue) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  const auto owned = [this] { return Server.Player().Of<Samples::Inventory>(); };
  for (auto& reward : owned()->Items.ScheduledPeriodicRewardListResponse->ScheduledPeriodicRewardList) {
    reward.LastUpdate = Midnight + 10 * Minute;
  }
  Service<InventoryService>()->UpdatePlayerModels({});
  const int32_t before = Server.Count(Path);
  WaitForTheNextDay();
  Play(15 * 60);
  EXPECT_EQ(Server.Count(Path), before + 2);
  EXPECT_EQ(Tickets(), 4);
}

TEST_F(PeriodicRewardTest, SpentEnergyRefillsOverTime) {
  ASSERT_TRUE(Begin(Midnight + Hour));
  const auto energy = [] { return Locator().Resolve<InventoryFacade>()->GetItemQuantity("campaign_energy"); };
  Sleep(2 * Hour);  // there is enough of it: this time doesn't count
  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "campaign_energy", 50); });
  Service<InventoryService>()->UpdatePlayerModels({});
  Play(2);
  EXPECT_EQ(energy(), 29);
  Sleep(Hour);
  Play(5 * 60);
  EXPECT_EQ(energy(), 42);
  Sleep(6 * Hour);
  Play(5 * 60);
  EXPECT_EQ(energy(), Locator().Resolve<InventoryFacade>()->PlayerExperience.CampaignEnergyTotal);
}

TEST_F(PeriodicRewardTest, AnEmptyStockRefillsEvenIfTheServerOmitsIt) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* items = dynamic_cast<Client::TListPlayerModelsResponse*>(&record);
    if (!items) return;
    const auto isNone = [](const auto& item) { return item.Quantity == 0; };
    std::erase_if(items->PlayerTokenListResponse->PlayerTokenList, isNone);
    std::erase_if(items->PlayerCurrencyListResponse->PlayerCurrencyList, isNone);
  });
  ASSERT_TRUE(Begin(Midnight + Hour));
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    for (const char* id : {"campaign_energy", "ticket", "gold", "gems", "trophies"}) {
      Samples::Take(call, id, Samples::AmountOf(call, id));
    }
  });
  Service<InventoryService>()->UpdatePlayerModels({});
  Play(2);
  const auto inventory = Locator().Resolve<InventoryFacade>();
  EXPECT_EQ(inventory->Currency.Gold, 0);
  EXPECT_EQ(inventory->Token.Tickets, 0);
  EXPECT_EQ(inventory->Token.CampaignEnergy, 0);
  Sleep(Hour);
  Play(5 * 60);
  EXPECT_EQ(inventory->Token.CampaignEnergy, 13);
}

}  // namespace
}  // namespace Quib
