// Moving and tapping the war's map, and the screens over it.
#include "engine/render/Camera.h"
#include "source/Features/AllianceWars/Camera/TrackedZoom.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/IWarNode.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/AllianceWars/Models/WarOverallScoreStateInfo.h"
#include "source/Features/AllianceWars/WarRankingItems.h"
#include "source/Features/AllianceWars/Zones/AllianceWarsInvasionZoneItemViewModel.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/RandomLives.h"
#include "tests/support/RandomTaps.h"

namespace Quib {
namespace {

using Engine::Input;
using Engine::Vector2;

struct WarCameraTest : PlayedWar {
  using Controller = AllianceWarsStateController;

  bool Enter() {
    Wars()->OpenScene({});
    return App->FramesUntil([] { return State() == GameState::AllianceWars && Controller::GetInstance(); }, 3000);
  }
  bool EnterInvasion() {
    return Enter() && WaitInRealTime([] { return CanSee("ALLIANCE_WARS_INVASION") && Level() == EZoomLevel::Far; }) &&
           Rest();
  }
  bool ComesHome() {  // also waits until the town's scene is loaded
    return GoHome() && App->FramesUntil(
                           [] {
                             return State() == GameState::Home && IsHome() &&
                                    Locator().Resolve<QuibSceneManager>()->AreScenesLoadedForGameState(GameState::Home);
                           },
                           3000);
  }
  static bool Rest() {  // waits until the camera has stopped and taps are accepted again
    Wait(1);
    return !TrackedZoom::Camera()->IsZooming();
  }
  static EZoomLevel Level() {
    return TrackedZoom::Camera() ? TrackedZoom::Camera()->ZoomLevel() : EZoomLevel::InBetween;
  }
  static Vector2 PlaceOfText(const std::string& text) {
    return Engine::EventSystem::MiddleOf(Kestrix::Pandrel::TargetFinder::Labels(text).at(0)->GetRect());
  }
  static IWarNode& NodeOf(const std::string& nodeId) {
    for (auto* node : Controller::GetInstance()->Owner().FindAllBelow<IWarNode>(true)) {
      if (node->Id() == nodeId) return *node;
    }
    throw Engine::MissingError("The map has no " + nodeId + ".");
  }
  static Vector2 PlaceOf(const std::string& nodeId) {
    return Engine::Camera::Main()->ToScreen(NodeOf(nodeId).GroundPivotPosition() + Engine::Vector3{0, 0.5f, 0});
  }
  static std::string OpenedNode() {  // "" if there is none
    const auto node = UIManagerUtils::GetContextForState("ALLIANCE_WARS_ENEMY_NODE_POPUP").As<WarNodeStateInfo>();
    return Shows("ALLIANCE_WARS_ENEMY_NODE_POPUP") && node ? node->Id : "";
  }
  static void CloseNode() {
    Morvent::UIManager::Instance().DisableLayer(1);
    Wait(1);
  }
};

TEST_F(WarCameraTest, ATapOpensTheTappedZoneAndThenItsNodes) {
  ASSERT_TRUE(GoToWar());
  for (const float aspect : {16.0f / 9, 4.0f / 3}) {
    SCOPED_TRACE(aspect);
    Engine::Device().ScreenWidth = int32_t(float(Engine::Device().ScreenHeight) * aspect);
    ASSERT_TRUE(EnterInvasion()) << Texts();
    TapAt(PlaceOf("forge"));  // nodes can't be tapped when zoomed out
    ASSERT_TRUE(Rest());
    EXPECT_EQ(OpenedNode(), "");
    Tap("Zoom");
    ASSERT_TRUE(Rest());
    static constexpr std::pair<const char*, const char*> zones[] = {{"The heart", "well"},
                                                                    {"Snowfields", "peak"},
                                                                    {"Old wood", "hunter"},
                                                                    {"Purple rocks", "cave"},
                                                                    {"The sands", "camp"}};
    for (const auto& [zone, node] : zones) {
      ASSERT_EQ(Level(), EZoomLevel::Far) << zone;
      Tap(zone);
      ASSERT_TRUE(Rest());
      EXPECT_EQ(Level(), EZoomLevel::Near) << zone;
      TapAt(PlaceOf(node));
      EXPECT_EQ(OpenedNode(), node);
      CloseNode();
      PressBackKey();
      ASSERT_TRUE(Rest());
    }
    PressBackKey();
    ASSERT_TRUE(App->FramesUntil([] { return IsHome(); }, 3000)) << Texts();
  }
}

TEST_F(WarCameraTest, TheMapFollowsTheFingerAndKeepsGliding) {
  ASSERT_TRUE(GoToWar());
  for (const float aspect : {16.0f / 9, 4.0f / 3}) {
    SCOPED_TRACE(aspect);
    Engine::Device().ScreenWidth = int32_t(float(Engine::Device().ScreenHeight) * aspect);
    ASSERT_TRUE(EnterInvasion()) << Texts();
    Tap("Zoom");
    ASSERT_TRUE(Rest());
    const auto drag = [&](Vector2 from, Vector2 to) {
      Input::Press(from);
      App->Frame();
      for (int32_t step = 1; step <= 5; ++step) Input::Move(from + (to - from) * (float(step) / 5)), App->Frame();
    };
    const Vector2 node = PlaceOf("well");
    const Vector2 aside = node + Vector2{-80, 40};
    drag(node, aside);
    // The map doesn't follow the first steps, because they could still be a tap.
    EXPECT_LT((PlaceOf("well") - aside).Length(), 12);
    Input::Release();
    App->Frames(2);
    const float soon = PlaceOf("well").X;
    EXPECT_LT(soon, aside.X - 12);
    Wait(1.2f);
    const Vector2 late = PlaceOf("well");
    EXPECT_LE(late.X, soon);
    Wait();
    EXPECT_EQ(PlaceOf("well"), late);
    EXPECT_EQ(OpenedNode(), "");

    for (int32_t i = 0; i < 12; ++i) drag({200, 300}, {900, 300}), Input::Release(), App->Frames(10);
    Wait(1.2f);
    const Vector2 edge = PlaceOf("grove");
    EXPECT_GT(edge.X, 0);  // the map can't be dragged out of the screen
    EXPECT_LT(edge.X, float(Engine::Device().ScreenWidth));

    Input::Press(PlaceOf("grove"));  // a long press is no tap
    Wait(1);
    Input::Release();
    App->Frames(2);
    EXPECT_EQ(OpenedNode(), "");

    drag({600, 300}, Vector2{600, 300} + PlaceOfText("Log") - PlaceOf("mill"));  // moves a node under the button "Log"
    Wait(0.1f);
    Input::Release();
    Wait(1);
    Tap("Log");
    Wait();
    EXPECT_EQ(OpenedNode(), "");
    EXPECT_TRUE(Shows("ALLIANCE_WARS_WAR_LOG"));
    ASSERT_TRUE(ComesHome()) << Texts();
  }
}

TEST_F(WarCameraTest, ZonesShowTheStateOfTheVisibleMap) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(EnterInvasion());
  const auto seesZones = [] {
    const bool isOwn = Controller::GetInstance()->IsWarMapPlayerView();
    const auto war = Wars()->GetWarGroupStateInfo();
    const auto map = isOwn ? war->GetPlayerMapData() : war->GetEnemyMapData();
    int32_t missing = 0;
    for (const EWarZone zone : Engine::EnumValues<EWarZone>()) {
      int32_t left = 0, total = 0;
      for (const auto& node : map->Nodes) {
        if (node->Config->WarZone != zone) continue;
        total += node->Config->TotalDefeatsPerNode();
        left += node->Config->TotalDefeatsPerNode() - node->NumberOfDefeats;
      }
      missing += !CanRead(std::to_string(left) + "/" + std::to_string(total));
    }
    return missing == 0;
  };
  EXPECT_TRUE(seesZones()) << Texts();
  for (int32_t i = 0; i < 8; ++i) {  // attacks begin, and end
    auto world = Server.World();
    Samples::MoveResidents(*world.operator->(), Server.Channel, Server.Time());
  }
  const auto before = Wars()->GetWarGroupStateInfo();
  EXPECT_TRUE(WaitInRealTime([&] { return Enemy("keep")->NumberOfDefeats + Enemy("gate")->NumberOfDefeats > 0; }));
  EXPECT_TRUE(seesZones()) << Texts();
  for (int32_t way = 0; way < 2; ++way) {  // there and back while the bars are still moving
    Tap("Zoom");
    ASSERT_TRUE(Rest());
  }
  for (const auto* zone : Engine::Scenes::FindAll<AllianceWarsInvasionZoneItemViewModel>()) {
    float left = 0, total = 0;
    std::sscanf(zone->NodesBeatenText->c_str(), "%f/%f", &left, &total);
    EXPECT_FLOAT_EQ(zone->HpBarFillPercent, left / total);
  }
  Wars()->Evaluate({}, {}, true);
  ASSERT_TRUE(WaitInRealTime([&] { return Wars()->GetWarGroupStateInfo() != before; }));
  EXPECT_TRUE(seesZones()) << Texts();

  Tap("Defend");
  EXPECT_TRUE(App->FramesUntil([] { return Controller::GetInstance()->IsWarMapPlayerView(); }));
  Morvent::UIManager::Instance().DisableLayer(2);  // closes the loading screen that covers the map
  App->Frames(2);
  EXPECT_TRUE(seesZones()) << Texts();
}

TEST_F(WarCameraTest, TheResultScreenNamesTheWinnerAndCanBeClosed) {
  ASSERT_TRUE(GoToWar());
  ASSERT_TRUE(EnterInvasion());
  const auto end = [this](int32_t wins, int32_t enemyWins, int64_t lastWin) {
    auto world = Server.World();
    auto& invasion = world->Of<Samples::War>().Invasions.back();
    const bool isA = invasion.AllianceA == Wars()->GetPlayerAllianceId();
    auto &own = isA ? *invasion.ScoreA : *invasion.ScoreB, &enemy = isA ? *invasion.ScoreB : *invasion.ScoreA;
    own.Wins = wins, own.LastWinTimestamp = lastWin;
    enemy.Wins = enemyWins, enemy.LastWinTimestamp = 1000;
    Samples::BeginNextWarPhase(*world.operator->(), Server.Channel, Server.Time());
  };
  end(7, 7, 999);  // the same number of victories, but reached earlier
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Victory!") && CanRead("Foxes") && CanRead("7"); })) << Texts();
  EXPECT_TRUE(CanRead("It's a tie on wins, but you got there first."));
  std::string crowned;
  Wars()->GetOverallScore([&](const auto& score) {
    for (const auto& row : score->AlliancesRanking) {
      if (row->InvasionsWon > 0) crowned += std::to_string(row->RankPosition) + " " + row->AllianceId;
    }
  });
  EXPECT_TRUE(WaitInRealTime([&] { return crowned == "1 Owls"; })) << crowned;
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_WARS_INVASION"); }));
  end(12, 31, 0);
  EXPECT_TRUE(WaitInRealTime([] { return CanRead("Defeat") && CanRead("12") && CanRead("31"); })) << Texts();
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_WARS_INVASION"); }));
  Server.InjectFault("/alliancewar/overallScore", Samples::Fault::Refused, 9);
  end(1, 0, 0);
  EXPECT_TRUE(WaitInRealTime([] { return Shows("ALLIANCE_WARS_INVASION_RESULT") && CanTap("OK"); })) << Texts();
  Tap("OK");
  Wait();
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ALLIANCE_WARS_CELEBRATION"); })) << Texts();
}

// Random taps during the war: zoomed out the zones must be visible, zoomed in the nodes, and there is always a way
// home.
TEST_F(WarCameraTest, RandomTapsAlwaysLeaveAWayHome) {
  ForEachLife(3, 60, [this](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    ASSERT_TRUE(GoToWar()) << Texts();
    ASSERT_TRUE(Enter());
    for (int32_t step = 0; step < 60; ++step) {
      if (State() == GameState::Home) {
        Server.ClearFaults();
        ASSERT_TRUE(ComesHome() && Enter()) << story << ": " << Texts();
      }
      story +=
          TapAnything(random, {"The heart", "Snowfields", "Old wood", "Purple rocks", "The sands", "Zoom", "Zoom",
                               "Defend", "Attack", "Score", "Log", "Blessings", "Chat", "Close", "OK", "Continue"});
      const bool isOver = Server.World()->Of<Samples::War>().Phase == EAllianceWarsPhase::Celebration;
      if (!isOver && random() % 20 == 0) BeginNextPhase(), story += ", next phase";
      if (random() % 20 == 0) Server.InjectFault("/alliancewar/", Samples::Fault::Refused), story += ", refused";
      Wait(float(random() % 8) / 10);
      if (!CanSee("ALLIANCE_WARS_INVASION") || !Rest() || !CanSee("ALLIANCE_WARS_INVASION")) continue;
      if (!IsInvasion(Wars()->GetWarPhase())) continue;  // the screen of the next phase is still loading
      const bool isFar = Level() == EZoomLevel::Far;
      ASSERT_EQ(CanTap("The heart"), isFar) << story;
      ASSERT_EQ(NodeOf("forge").SceneObject().IsActiveInScene(), !isFar) << story;
    }
    Server.ClearFaults();
    ASSERT_TRUE(ComesHome()) << story << ": " << Texts();
  });
}

}  // namespace
}  // namespace Quib
