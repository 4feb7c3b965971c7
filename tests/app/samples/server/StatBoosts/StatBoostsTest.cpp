// Boosts that the player buys for groups of characters, several at once, with a server that refuses some requests and
// loses responses.
#include <random>

#include "app/samples/server/Inventory.h"
#include "app/samples/server/StatBoosts.h"
#include "client/QuibPlatformFacade.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/stat_boost_operations.h"
#include "source/Battle/BattleUtils.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Samples::Fault;
using Things = std::vector<std::string>;
using Tab = EStatBoostTabType;

constexpr const char* _upgrades = "/statboost/upgrade";
const std::string Cube(InventoryFacade::TokenFilter::STAT_BOOST_V1_ARENA_MATERIAL_ID),
    SpecialCube(InventoryFacade::TokenFilter::STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID);
constexpr auto _refusal = Client::TECustomErrorType::ERROR_STAT_BOOST_UPGRADE;

struct StatBoostsTest : StartedGame {
  Engine::Ref<StatBoostFacade> Boosts;

  void Begin(int32_t cubes = 1000) {
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& item : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) {
      if (item.ItemId == Cube || item.ItemId == SpecialCube) item.Quantity = cubes;
    }
    // The clock advances with each call, so that the game can tell which of two responses is newer.
    Server.SetClock([time = Server.Time()]() mutable { return ++time; });
    Start();
    ASSERT_TRUE(GoHome());
    EngineRequestExecutor::TransferTimeoutSeconds = 1;
    Resolve();
  }
  void Resolve() {
    Boosts = Locator().Resolve<StatBoostFacade>();
    ASSERT_TRUE(App->FramesUntil([&] { return Boosts->GetPlayerInfo() != nullptr; }));
  }
  static bool IsRequesting() { return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) > 0; }
  int32_t LevelOf(const std::string& group, const std::string& category) {
    return Boosts->GetPlayerInfo()->GetLevel(group, category);
  }
  bool Raise(const std::string& group, const std::string& category) {  // whether there is a next level
    const auto level = int16_t(LevelOf(group, category));
    const auto* next = Boosts->GetConfig()->GetGroup(group)->GetLevel(category, level + 1);
    if (next) Boosts->Upgrade(next->Cost, group, category, level, int16_t(level + 1));
    return next != nullptr;
  }
  static int32_t Has(const std::string& itemId) {
    return Locator().Resolve<InventoryFacade>()->GetItemQuantity(itemId);
  }

  static std::string Reported(const std::string& character, const Battle::BattleUtils::BoostNumbers& boosts) {
    std::string all = character;
    for (const auto& [stat, amount] : boosts) all += " " + std::to_string(stat) + "=" + std::to_string(amount);
    return all;
  }
  // Returns the cubes, the levels and the characters' gains: first those of the game, then the server's.
  std::pair<Things, Things> Compared() {
    Things own, servers;
    auto compare = [&](const std::string& what, int32_t mine, int32_t theirs) {
      own.push_back(what + " " + std::to_string(mine));
      servers.push_back(what + " " + std::to_string(theirs));
    };
    const auto player = Server.Player();
    for (const auto& item : player->Of<Samples::Inventory>().Items.PlayerMaterialListResponse->PlayerMaterialList) {
      compare(item.ItemId, Has(item.ItemId), item.Quantity);
    }
    auto levels = player->Of<Samples::PlayerStatBoosts>().Levels;  // a copy, because access adds missing entries
    for (const auto& group : Boosts->GetConfig()->Groups) {
      for (const auto& [category, steps] : group->BoostsMap) {
        compare(group->Identifier + " " + category, LevelOf(group->Identifier, category),
                levels[group->Identifier][category]);
      }
      for (const std::string& character : group->AffectedCharacters) {
        own.push_back(
            Reported(character, Battle::BattleUtils::ParseBoostDictionary(Boosts->GetCharacterBoosts(character))));
        servers.push_back(Reported(character, Samples::StatBoostsOf(*player, character)));
      }
    }
    return {own, servers};
  }
  void ExpectTheServers() {
    const auto [own, servers] = Compared();
    EXPECT_EQ(own, servers);
  }
};

TEST_F(StatBoostsTest, UpgradesAfterARefusedOneAreUndoneWithIt) {
  Begin(20);
  Server.InjectFault(_upgrades, Fault::Silence);  // the first call fails, after the others were made
  for (int32_t i = 0; i < 3; ++i) EXPECT_TRUE(Raise("north_attackers", "attack"));
  EXPECT_EQ(LevelOf("north_attackers", "attack"), 3);
  EXPECT_EQ(Has(Cube), 20 - 2 - 4 - 6);
  WaitForResponses();
  EXPECT_EQ(LevelOf("north_attackers", "attack"), 0);
  EXPECT_EQ(Has(Cube), 20);
  EXPECT_EQ(Server.Count(_upgrades), 1);

  Raise("north_attackers", "attack");
  WaitForResponses();
  Server.Refuse(_upgrades, _refusal);
  for (int32_t i = 0; i < 2; ++i) Raise("north_attackers", "attack");
  WaitForResponses();
  EXPECT_EQ(LevelOf("north_attackers", "attack"), 1);
  EXPECT_EQ(Has(Cube), 18);
  EXPECT_EQ(Server.Count(_upgrades), 3);
  ExpectTheServers();
}

TEST_F(StatBoostsTest, AnUpgradeWithAHigherPriceStaysAndFurtherOnesAreUndone) {
  Begin(20);
  for (const auto owned = Server.Player().Of<Samples::Inventory>();
       auto& item : owned->Items.PlayerMaterialListResponse->PlayerMaterialList) {
    if (item.ItemId == Cube) item.Quantity = 15;  // as if the player had spent some on another device
  }
  for (int32_t i = 0; i < 3; ++i) Raise("north_attackers", "attack");
  WaitForResponses();
  EXPECT_EQ(LevelOf("north_attackers", "attack"), 1);
  EXPECT_EQ(Has(Cube), 13);
  ExpectTheServers();

  auto inventory = Service<InventoryService>();
  inventory->SetItemAmount(Cube, 3);
  Raise("north_attackers", "attack");
  EXPECT_EQ(LevelOf("north_attackers", "attack"), 1);
  EXPECT_EQ(Has(Cube), 3);
}

TEST_F(StatBoostsTest, ReloadingTheItemsKeepsPendingUpgradesPaid) {
  Begin(20);
  Service<InventoryService>()->ForceRequestPlayerModels({});
  Raise("north_attackers", "attack");
  Raise("south_supporters", "critical_damage");
  App->FramesUntil(
      [&] { return Has(SpecialCube) != 18 || LevelOf("south_supporters", "critical_damage") != 1 || !IsRequesting(); });
  EXPECT_EQ(Has(SpecialCube), 18);
  WaitForResponses();
  ExpectTheServers();
}

TEST_F(StatBoostsTest, AnUpgradeBoughtDuringARefundIsKept) {
  Begin(20);
  Raise("north_attackers", "attack");
  WaitForResponses();
  Boosts->RefundBoostCubes("tab_arena", {});
  Raise("north_attackers", "health");
  WaitForResponses();
  EXPECT_EQ(LevelOf("north_attackers", "health"), 1);
  ExpectTheServers();
}

TEST_F(StatBoostsTest, AfterRandomErrorsTheBoostsMatchTheServer) {
  Begin(100'000);
  EngineRequestExecutor::TransferTimeoutSeconds = 20;  // late responses of a busy machine don't count as lost
  std::mt19937 random(14);
  auto any = [&](size_t count) { return size_t(random() % count); };
  const Things groups{"north_attackers", "south_supporters"}, categories{"attack", "health", "critical_damage"};
  int32_t lastFault = 0, bought = 0;
  const int32_t actions = getenv("LONG_RUNS") ? 50'000 : 2'000;
  for (int32_t i = 0; i < actions; ++i) {
    const int32_t next = Server.Count(_upgrades) + 1;
    if (next > lastFault) {
      lastFault = next;
      if (next % 7 == 0) {
        Server.InjectFault(_upgrades, Fault::Broken);
      } else if (next % 4 == 0) {
        Server.Refuse(_upgrades, _refusal);
      }
    }
    const std::string &group = groups[any(2)], &category = categories[any(3)];
    switch (any(8)) {
      case 0:
        Boosts->GetStatBoostConfig();
        break;
      case 1:
        if (!Boosts->CanRefundTab(Tab::StatBoostV1Arena)) break;
        Boosts->RefundBoostCubes("tab_arena", {});
        break;
      default:
        for (int32_t tap = 0; tap < 3; ++tap) bought += Raise(group, category);
    }
    App->Frames(int32_t(any(4)));
    if (i % 500 == 250) {  // the game restarts, whatever requests are pending
      Reset();
      ASSERT_TRUE(GoHome());
      Resolve();
    }
    if (i % 500 != 499) continue;
    Server.ClearFaults();
    WaitForResponses();
    ExpectTheServers();
    if (HasFailure()) FAIL() << "after " << i << " actions";
  }
  EXPECT_GT(bought, 100);
  EXPECT_GT(Server.Count("/statboost/refund"), 3);
}

TEST_F(StatBoostsTest, TheRefundPriceRisesAndIsResetLater) {
  Server.SetTime(Server.Time());
  Begin(20);
  Raise("north_attackers", "attack");
  Raise("south_supporters", "critical_damage");
  WaitForResponses();
  EXPECT_TRUE(Boosts->CanRefundTab(Tab::StatBoostV1Arena));
  EXPECT_FALSE(Boosts->CanRefundTab(Tab::StatBoostV2AllianceWars));
  std::string drops;
  auto refund = [&] {
    Boosts->RefundBoostCubes("tab_arena", [&](const StatBoostFacade::Drops& given) {
      for (const auto& drop : given) drops += drop->ItemId + " " + std::to_string(drop->Amount) + ";";
    });
    Boosts->RefundBoostCubes("tab_arena", {});  // a second tap
    WaitForResponses();
  };
  const int32_t gold = Has("gold");
  for (int32_t price : {10, 20, 20}) {
    Raise("north_attackers", "attack");
    WaitForResponses();
    EXPECT_EQ(Boosts->GetTabRefundCost(Tab::StatBoostV1Arena)->Amount, price);
    refund();
  }
  EXPECT_TRUE(Boosts->GetCharacterBoosts("chief").empty());  // the boost for all characters doesn't apply either
  EXPECT_EQ(drops, Cube + " 6;" + Cube + " 2;" + Cube + " 2;");
  EXPECT_EQ(Has("gold"), gold - 50);
  EXPECT_EQ(Has(Cube), 20);
  EXPECT_FALSE(Boosts->CanRefundTab(Tab::StatBoostV1Arena));
  ExpectTheServers();

  const int32_t loaded = Server.Count("/statboost/get");
  Server.Refuse("/statboost/get", _refusal);
  Server.SetTime(Boosts->GetPlayerInfo()->NextRefundCounterReset + 1000);
  WaitForResponses();
  ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/statboost/get") > loaded; }, 100'000));
  WaitForResponses();
  EXPECT_EQ(Boosts->GetTabRefundCost(Tab::StatBoostV1Arena)->Amount, 20);
  Server.AdvanceTime(600'000);  // by then the failed call is repeated
  WaitForResponses();
  ASSERT_TRUE(App->FramesUntil([&] { return Boosts->GetTabRefundCost(Tab::StatBoostV1Arena)->Amount == 10; }, 100'000));
}

TEST_F(StatBoostsTest, AMissingResetTimeCausesNoRequests) {
  for (const int64_t never : {INT64_MAX, int64_t(0)}) {
    SCOPED_TRACE(never);
    Server.AlterResponses([never](Client::TBase& record) {
      auto* boosts = dynamic_cast<Client::TStatBoostGetResponse*>(&record);
      if (boosts) boosts->NextRefundCounterReset = never;
    });
    Begin();
    const int32_t loaded = Server.Count("/statboost/get");
    Play(60);
    EXPECT_EQ(Server.Count("/statboost/get"), loaded);
  }
}

TEST_F(StatBoostsTest, BoostsThatFailToLoadAreReported) {
  Begin();
  std::string reported;
  const Engine::Callback<void(const ErrorNotificationMessage&)> listener = [&](const auto&) { reported += "player "; };
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(listener);
  Server.Refuse("/statboost/get", _refusal);
  PlayedGame::Service<StatBoostServiceOnline>()->RequestGet({}, [&] { reported += "caller"; });
  WaitForResponses();
  EXPECT_EQ(reported, "player caller");
  Morvent::MessageRouter::RemoveListener<ErrorNotificationMessage>(listener);
}

TEST_F(StatBoostsTest, ATabHasABadgeUntilItIsSeenEvenAfterARestart) {
  Begin(20);
  EXPECT_EQ(Boosts->GetBadgeNotificationValue(Tab::StatBoostV1Arena), 1);
  EXPECT_EQ(Boosts->GetBadgeNotificationValue(Tab::StatBoostV2AllianceWars), 1);
  EXPECT_EQ(Boosts->GetBadgeNotificationValue(Tab::InvalidType), 0);
  Boosts->MarkNotificationBadgeAsSeen(Tab::StatBoostV1Arena);
  EXPECT_EQ(Boosts->GetBadgeNotificationValue(Tab::StatBoostV1Arena), 0);
  Morvent::EventProxy::OnApplicationLostFocus.Dispatch();
  const std::string seen = PlayerPrefsPersistenceService::GetString(EPersistentDataKey::StatBoostBadgeData);
  EXPECT_NE(seen.find("north_attackers|attack&0&critical_damage&-1"), std::string::npos) << seen;

  PlayerPrefsPersistenceService::SetString(EPersistentDataKey::StatBoostBadgeDataV2,
                                           "a|b&c|&&&|south_supporters|critical_damage&x&speed");
  App.reset();
  Begin(20);
  EXPECT_EQ(Boosts->GetBadgeNotificationValue(Tab::StatBoostV1Arena), 0);
  EXPECT_EQ(Boosts->GetBadgeNotificationValue(Tab::StatBoostV2AllianceWars), 1);
}

}  // namespace
}  // namespace Quib
