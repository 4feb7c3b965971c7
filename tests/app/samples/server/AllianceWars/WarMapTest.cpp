// The island of the sample's wars, and the player's visits there.
#include "engine/assets/Resources.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/Authoring/DistributionTemplateBehaviour.h"
#include "source/Features/AllianceWars/Map/Authoring/WarMapData.h"
#include "source/Features/AllianceWars/Map/Node.h"
#include "source/Features/AllianceWars/Map/WarMapLoader.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/OpenBundles.h"

namespace Quib {
namespace {

// Where nodes stand and what they are connected to, by a map.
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

// Whoever moves a band in war_island.scene exports it anew.
TEST(WarIslandTest, IsFoughtForAsItWasLaidOut) {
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
    return UntilHeard([] { return Map() && Map()->IsLoaded() && Sees("ALLIANCE_WARS_INVASION"); });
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

TEST_F(WarMapTest, NothingRemainsOfAVisit) {
  ASSERT_TRUE(GoToWar());
  const auto visit = [this] {
    EXPECT_TRUE(Enter());
    App->Frames(60);
    EXPECT_TRUE(GoHome());
    App->Frames(60);
    return std::vector<size_t>{Engine::Scenes::FindAll<Engine::Component>(true).size(), CountOpenBundles(),
                               Wars()->OnAllianceStateSuccess.Count(), Wars()->OnPhaseChangedEvent.Count()};
  };
  visit();
  const auto after = visit();
  for (int32_t i = 0; i < 7; ++i) visit();
  EXPECT_EQ(visit(), after);
}

}  // namespace
}  // namespace Quib
