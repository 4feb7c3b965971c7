/*
 * Checks how the player's energies refill with server time, how listeners and the top bar hear of
 * it, and which reminders of full energy are scheduled. A test puts a model into the catalogue
 * with AddEnergy and hands the player an amount with Own, which goes through the message router.
 * It then moves the server clock and runs frames, in which the service adds what has fallen due.
 * Times are in milliseconds, except for the seconds given to Pass.
 */
#include "framework/Messaging/MessageRouter.h"
#include "protocol/energies.h"
#include "protocol/notifications.h"
#include "protocol/player_models.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Catalogue/Models/GILocalNotification.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

constexpr int64_t _period = 600'000, Begin = 50'000'000;

// Ends of the running events by energy id. The callback below reads the map whenever it is asked,
// so a test changes the events by changing the map. It outlives a single test, so the fixture
// clears it.
GameEnergyNotificationManager::Ends Running;
const GameEnergyNotificationManager::Events _events([](GameEnergyNotificationManager::Ends& ends) {
  for (const auto& [energy, end] : Running) GameEnergyNotificationManager::AddEnd(ends, energy, end);
});

struct GameEnergyTest : OwnedItemsTest {
  GameEnergyService Energies{Services, Inventory, Catalogue};
  Engine::Ref<GlobalTimeService> Time;

  GameEnergyTest() {
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.RegisterSingleton<ClientServices>(Engine::Ref<ClientServices>(Services));
    Services.RegisterService<GlobalTimeService>(Engine::MakeOwned<GlobalTimeService>(Services));
    Time = Services.Get<GlobalTimeService>();
    locator.Resolve<GlobalTimeFacade>()->SetService(Time);
    Time->ForceServerTime(Begin);
    Running.clear();
    Facade.Initialize();
    Energies.Start();
  }
  void AddEnergy(const std::string& id, int32_t step = 1, int64_t period = _period) {
    Client::TGameEnergy energy;
    energy.Id = energy.Name = id;
    energy.DefaultCap = 5;
    energy.RechargePeriod = period;
    energy.RechargeAmount = step;
    AddModel<GIGameEnergy>(energy);
  }
  // Delivers the energy as a server response would, turned into items and raised as a message. The
  // next refill is counted from lastUpdate, not from the moment of delivery.
  void Own(const std::string& id, int32_t amount, int64_t lastUpdate) {
    Client::TListPlayerModelsResponse response;
    auto& entry = response.PlayerEnergyListResponse->PlayerEnergyList.emplace_back().PlayerEnergies.emplace_back();
    entry.Id = "my_" + id;
    entry.ItemId = id;
    entry.CurrentAmount = amount;
    entry.LastUpdate = lastUpdate;
    Morvent::MessageRouter::RaiseMessage(InventoryItemsMessage{.Items = Receive(response), .RemovedItemIds = {}});
  }
  void Sleep(int64_t milliseconds) { Time->ForceServerTime(Time->ServerTime() + milliseconds); }
  // Runs frames after each second, so refills are noticed as they fall due. Sleep alone moves the
  // clock without a frame.
  void Pass(int32_t seconds) {
    for (int32_t i = 0; i < seconds; ++i) {
      Sleep(1000);
      App.Frames(1, 1);
    }
  }
  // Only hashes of the energies are stored, so each is looked up in the catalogue to get a
  // readable id. The ids come in stored order, each followed by a space.
  std::string Reminders() {
    std::string names;
    for (int32_t id : PlayerPrefsPersistenceService::GetObject<std::vector<int32_t>>(
             EPersistentDataKey::ScheduledGameEnergyNotifications)) {
      for (const auto& energy : CatalogueFacade.GetGameItemsByType<GIGameEnergy>()) {
        if (energy->HashId() == id) names += energy->Id() + " ";
      }
    }
    return names;
  }
};

TEST_F(GameEnergyTest, EnergyRefillsStepByStepUpToItsLimit) {
  AddEnergy("arena");
  Own("arena", 3, Begin - 1000);
  int32_t reportCount = 0;
  Energies.AddListenerToEnergyUpdate("arena", [&] { ++reportCount; });
  // Two of five are missing and come one at a time, so two periods are needed from the last
  // update.
  EXPECT_EQ(Energies.GetFillTimestamp("arena"), Begin - 1000 + 2 * _period);
  // The update was already a second old: now 599 seconds have gone by, one short of a period, and
  // after two more it is 601.
  Pass(598);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 3);
  Pass(2);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 4);
  EXPECT_EQ(reportCount, 1);
  Pass(601);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 5);
  Pass(601);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 5);
  // Three reports have come although the amount rose only twice, so a report doesn't always mean a
  // gain.
  EXPECT_EQ(reportCount, 3);

  Own("arena", 0, Time->ServerTime());
  // Three periods pass without a frame, and the next one has to add all three steps at once.
  Sleep(3 * _period);
  App.Frames(1);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 3);
  Pass(601);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 4);
  Own("arena", 5, Time->ServerTime());
  EXPECT_FALSE(Energies.GetFillTimestamp("arena"));
  EXPECT_EQ(Energies.GetEnergyAmount("unknown"), 0);
}

TEST_F(GameEnergyTest, EnergyWithoutAPeriodIsNotRefilled) {
  AddEnergy("arena");
  Own("arena", 3, Begin);
  // The period becomes 0 only after the energy is owned, so a refill already under way has to stop
  // too.
  AddEnergy("arena", 1, 0);
  Pass(601);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 3);
  Own("arena", 3, Begin);
  EXPECT_FALSE(Energies.GetFillTimestamp("arena"));
}

TEST_F(GameEnergyTest, EnergyRefillsEvenIfTheCatalogueArrivesLater) {
  Own("arena", 3, Begin);
  AddEnergy("arena");
  // The amount came before its model, which holds the limit and the period. This event tells the
  // service that the model is there now.
  Catalogue.OnGameEnergyUpdated.Raise();
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 3);
  Pass(601);
  EXPECT_EQ(Energies.GetEnergyAmount("arena"), 4);
}

TEST_F(GameEnergyTest, TheTopBarShowsWarEnergyThatArrivesLate) {
  Energies.Dispose();  // the bar would find this service instead of the one registered below
  Services.RegisterService<GameEnergyService>(Engine::MakeOwned<GameEnergyService>(Services, Inventory, Catalogue));
  Services.Get<GameEnergyService>()->Start();
  TopBarPreviewFacade bar{Engine::Ref<InventoryFacade>(Facade)};
  int32_t reportCount = 0;
  // Counts only the reports that name WarEnergy and nothing else.
  bar.OnPreviewChanged.Add(
      [&reportCount](const auto& types) { reportCount += types == std::vector{UIRewardType::WarEnergy}; });
  Facade.Token.WarEnergyId = "wars";
  AddEnergy("wars");
  // The player doesn't own this energy yet, so the bar is told of an item that can't be found.
  Morvent::MessageRouter::RaiseMessage(WarEnergyItemUpdatedMessage{"wars"});
  Own("wars", 3, Begin);
  // Repeated messages must not make the bar listen twice, or the single refill from 3 to 4 would
  // be reported more than once.
  for (int32_t i = 0; i < 2; ++i) Morvent::MessageRouter::RaiseMessage(WarEnergyItemUpdatedMessage{"wars"});
  reportCount = 0;
  Pass(601);
  EXPECT_EQ(bar.WarEnergy(), 4);
  EXPECT_EQ(reportCount, 1);
}

TEST_F(GameEnergyTest, TheTopBarKnowsWarEnergyFromBeforeTheWar) {
  TopBarPreviewFacade bar{Engine::Ref<InventoryFacade>(Facade)};
  AddEnergy("wars");
  Own("wars", 3, Begin);
  // Owning the energy isn't enough: the bar learns from the message which one belongs to the war.
  EXPECT_EQ(bar.WarEnergy(), 0);
  Morvent::MessageRouter::RaiseMessage(WarEnergyItemUpdatedMessage{"wars"});
  EXPECT_EQ(bar.WarEnergy(), 3);
}

TEST_F(GameEnergyTest, RemindersOfFullEnergyNeedARunningEvent) {
  for (const char* id : {"arena", "tower", "daily"}) {
    AddEnergy(id, 2);
    // Each energy has two reminders but must still be listed only once.
    for (const char* version : {"first", "second"}) {
      Client::TLocalNotification reminder;
      reminder.Id = std::string(version) + id;
      reminder.Category = Client::TELocalNotificationCategory::GAME_ENERGY;
      reminder.EnergyId = id;
      reminder.NotificationConfigList = std::vector<std::string>{"text"};
      AddModel<GILocalNotification>(reminder);
    }
  }
  const int64_t full = Begin + 2 * _period;  // three are missing, and two come at a time
  // An event must end after the energy is full. The one of arena ends at that very moment and gets
  // no reminder, the one of tower ends a millisecond later and does, and daily has no event.
  Running = {{"arena", full}, {"tower", full + 1}};
  for (const char* id : {"arena", "tower", "daily"}) Own(id, 2, Begin);
  EXPECT_EQ(Reminders(), "tower ");
  Running["arena"] = full + 1;
  Energies.UpdateNotifications();
  EXPECT_EQ(Reminders(), "arena tower ");
  // Full energy leaves nothing to wait for, so its reminder goes away.
  Own("tower", 5, Begin);
  EXPECT_EQ(Reminders(), "arena ");
  PlayerPrefsPersistenceService::SetInt(EPersistentDataKey::EnableNotification, 0);  // the player wants none
  Energies.UpdateNotifications();
  EXPECT_EQ(Reminders(), "");
}

}  // namespace
}  // namespace Quib
