// The island of the sample's wars, and the player's visits there.
#include "engine/assets/Resources.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/Authoring/DistributionTemplateBehaviour.h"
#include "source/Features/AllianceWars/Map/Authoring/WarMapData.h"
#include "source/Features/AllianceWars/Map/Node.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Inventory/GameEnergyService.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/OpenBundles.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

// Returns the positions and connections of the map's nodes.
std::string PlacesOn(const WarMapConfig& map) {
  std::map<std::string, std::string> places;
  for (const auto& band : map.GetDistributionTemplate()->Bands) {
    std::string& place = places[band.Identifier] = Engine::EnumName(band.WarZone);
    for (const auto& point : band.BandPoints) {
      place += Engine::Format(" {0}: {1} {2} {3}", point.Order, point.Position.X, point.Position.Y, point.Position.Z);
    }
  }
  for (const auto& node : map.Nodes) {
    std::string& place = places[node->Id] = node->WarNodeBandId + " " + std::to_string(node->Order) + ":";
    for (const std::string& id : node->ConnectedNodeIds) place += " " + id;
  }
  std::string text;
  for (const auto& [id, place] : places) text += id + " " + place + "\n";
  return text;
}

// If this fails after a band was moved in war_island.scene, export the map again.
TEST(WarIslandTest, TheExportedMapMatchesTheAuthoredScene) {
  Morvent::AddFramework();
  Engine::Application app({.FirstScene = "war_island"});
  app.Start();
  app.Frames(3);
  const auto studio = Engine::Scenes::FindAll<DistributionTemplateBehaviour>();
  ASSERT_EQ(studio.size(), 1u);
  const auto island = Engine::Resources::Read<WarMapDataContainer>(
      Engine::Files::ReadText("Assets/Samples/game/AllianceWars/war_island.asset"));
  const auto laidOut = island->WarMapData.ToWarMapConfig(*studio[0]->WarZoneDistributionTemplateData());
  const Samples::War war;
  EXPECT_EQ(PlacesOn(*laidOut), PlacesOn(WarMapConfig(war.Offered.AllianceWarConfig->WarMap)));
}

struct WarMapTest : PlayedWar {
  using Controller = AllianceWarsStateController;

  static Engine::Ref<WarMapLoader> Map() {
    const auto controller = Controller::GetInstance();
    return controller ? controller->Owner().FindBelow<WarMapLoader>() : nullptr;
  }
  bool Enter() {
    Wars()->OpenScene({});
    return WaitInRealTime([] { return Map() && Map()->IsLoaded() && CanSee("ALLIANCE_WARS_INVASION"); });
  }
};

TEST_F(WarMapTest, ATappedNodeOpensItsPopup) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  for (const bool isOwn : {false, true}) {
    if (isOwn) Controller::GetInstance()->SetupPlayerNodes();
    Map()->GetNode("gate")->OnNodeClick();
    EXPECT_TRUE(App->FramesUntil([&] {
      return Shows(isOwn ? "ALLIANCE_WARS_PLAYER_NODE_POPUP" : "ALLIANCE_WARS_ENEMY_NODE_POPUP");
    })) << isOwn;
    PressBackKey();
    App->Frames(60);
  }
}

// The town must wait until the loading screen has closed.
TEST_F(WarMapTest, ALinkHomeShowsTheTownWithItsLabels) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  DeepLinkManager::Instance().OpenInternalLink("fablorn://uistate?state=HOME");
  ASSERT_TRUE(App->FramesUntil([] { return IsHome() && Engine::Scenes::FindObject("Bank"); }, 3000)) << Texts();
  Wait(1);
  Town::GoTo("Bank");
  EXPECT_TRUE(CanRead("BANKS")) << Texts();
}

TEST_F(WarMapTest, AnOpenPopupSwitchesToTheRequestedNode) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  auto& screens = Morvent::UIManager::Instance();
  for (const auto& [node, title] : {std::pair("gate", "The gate"), {"keep", "The keep"}, {"gate", "The gate"}}) {
    screens.ForceState("ALLIANCE_WARS_ENEMY_NODE_POPUP", Enemy(node));
    Wait(1);
    EXPECT_TRUE(CanRead(title)) << Texts();
  }
  screens.ForceState("ALLIANCE_WARS_PLAYER_NODE_POPUP", Wars()->GetMapData("")->GetNode("keep"));
  Wait(1);
  EXPECT_TRUE(CanRead("The keep") && !CanTap("Attack")) << Texts();
}

// Whatever is open, a lost connection or a new phase must not block it, and the screen must show the current war.
TEST_F(WarMapTest, AnEndingPhaseOrLostConnectionBlocksNoOpenScreen) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  const auto reconnect = [this] {
    const auto before = Wars()->GetWarGroupStateInfo();
    Wars()->OnRefreshConnection.Raise();
    return WaitInRealTime(
        [&] { return Wars()->GetWarGroupStateInfo() != before && !Shows("ALLIANCE_WARS_LOADING_ZIPPLET"); });
  };
  Map()->GetNode("gate")->OnNodeClick();
  Wait(1);
  ASSERT_TRUE(reconnect());
  Wait();
  ASSERT_TRUE(CanSee("ALLIANCE_WARS_ENEMY_NODE_POPUP") && CanRead("The gate")) << Texts();
  Tap("Attack");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); })) << Texts();
  EXPECT_TRUE(reconnect());
  BeginNextPhase();
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion2; }));
  EXPECT_TRUE(WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION_RESULT"); })) << Texts();
  Wait(1);
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_WARS_INVASION"); })) << Texts();
  EXPECT_TRUE(GoHome()) << Texts();
}

TEST_F(WarMapTest, TheTopBarShowsThePlayersWarCoins) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("500"); })) << Texts();
  Server.RunAsPlayer([id = Wars()->GetCurrencyId()](Samples::ServerCall& call) { Samples::Give(call, id, 77); });
  Locator().Resolve<InventoryFacade>()->UpdatePlayerModels({});
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("577"); })) << Texts();
}

TEST_F(WarMapTest, WithoutHornsTheTimeUntilTheNextOneIsShown) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(Enter());
  {
    auto world = Server.World();
    auto& items = world->Players.begin()->second.Of<Samples::Inventory>().Items;
    auto& energy = items.PlayerEnergyListResponse->PlayerEnergyList[0].PlayerEnergies[1];
    energy.CurrentAmount = 0;
    energy.LastUpdate = Server.Time() - 105'000;  // each takes two minutes to refill
  }
  Locator().Resolve<ClientServices>()->Get<GameEnergyService>()->RequestUpdatedPlayerEnergy();
  const auto horns = [] { return Texts().substr(0, Texts().find(' ')); };  // the first word on the screen
  EXPECT_TRUE(WaitInRealTime([&] { return horns().ends_with("s"); })) << Texts();
  EXPECT_TRUE(App->FramesUntil([&] { return horns() == "1/15"; }, 1500)) << Texts();
}

TEST_F(WarMapTest, AVisitLeavesNoListeners) {
  ASSERT_TRUE(GoToWar());
  const auto visit = [this] {
    EXPECT_TRUE(Enter());
    Wait(1);
    EXPECT_TRUE(GoHome());
    Wait(1);
    size_t buffs = 0;  // the listeners to the buffs, which still exist after the war was reloaded
    const auto war = Wars()->GetCurrentEventData();
    for (const auto& side : {war->GetPlayerBuffCache(), war->GetEnemyBuffCache()}) {
      for (const auto& buff : side->GetDefenseBuffs()) buffs += buff->OnBuffContributionChanged.Count();
      for (const auto& buff : side->GetAttackBuffs()) buffs += buff->OnBuffContributionChanged.Count();
    }
    return std::vector<size_t>{Engine::Scenes::FindAll<Engine::Component>(true).size(),
                               CountOpenBundles(),
                               buffs,
                               Wars()->OnAllianceStateSuccess.Count(),
                               Wars()->OnPhaseChangedEvent.Count(),
                               Wars()->OnEvaluateReturned.Count(),
                               Wars()->OnAllianceRequestError.Count(),
                               Wars()->OnRefreshConnection.Count(),
                               Wars()->OnNodeAssignUpdateDelegate.Count(),
                               Wars()->OnWarLogUpdatedEvent.Count()};
  };
  visit();
  const auto after = visit();
  for (int32_t i = 0; i < 7; ++i) visit();
  EXPECT_EQ(visit(), after);
}

}  // namespace
}  // namespace Quib
