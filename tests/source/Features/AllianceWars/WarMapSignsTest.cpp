// What the nodes of a war's map show, and which of them an update redraws.
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "source/Features/AllianceWars/Camera/WarMapInputDetector.h"
#include "source/Features/AllianceWars/Map/Authoring/NodeDebug.h"
#include "source/Features/AllianceWars/Map/Node.h"
#include "source/Features/AllianceWars/Map/NodeConnection.h"
#include "source/Features/AllianceWars/Map/NodeViewModel.h"
#include "tests/source/Features/AllianceWars/TestWarMap.h"

namespace Quib {
namespace {

using enum EAllianceWarsPhase;

struct WarMapSignsTest : testing::Test, SeenWar {
  NodeViewModel& Sign(const std::string& id) const { return *Map->GetNode(id)->Owner().FindBelow<NodeViewModel>(true); }
  // All flags of a node's sign that are on, and what stands there.
  std::string Shown(const std::string& id) const {
    std::string shown;
    NodeViewModel& sign = Sign(id);
    for (const Engine::Field* field : sign.GetPropertyBindingFields()) {
      if (sign.GetPropertyBinding(field->Name)->UntypedValue() == Engine::Any(true))
        shown += std::string(field->Name) + " ";
    }
    for (const char* part : {"Standing", "Place", "Ruin"}) {
      if (IsSeen(Map->GetNode(id)->Owner(), part)) shown += part;
    }
    return shown;
  }
  static bool IsSeen(const Engine::SceneObject& object, const std::string& name) {
    for (const Engine::SceneObject* child : object.Children()) {
      if (child->Name == name ? child->IsActive() : IsSeen(*child, name)) return true;
    }
    return false;
  }
  bool IsBuffed(const std::string& from) const {  // the first line that begins there
    return Map->GetNode(from)->GetConnections().front()->Owner().Find<Engine::LineRenderer>()->StartColor.B == 0;
  }
};

TEST_F(WarMapSignsTest, EachNodeStateShowsOnlyItsOwnSign) {
  Place("gate").WarNodeType->NodeVisualType = 1;
  const std::string labels = "ShowTopLabel ShowBottomLabel ";
  struct Case {
    Phase Phase;
    Client::TWarNodeState Node;
    std::string Shown;
  };
  Client::TWarNodeState leaders = Defended(""), attacked = Defended("eve", 3);
  leaders.MinimumDefenderRoleId = 0;
  attacked.AttackerId = "bob";
  const std::vector<Case> cases{
      {Preparation, Defended(""), "AnimateAvailableIn ShowAvailableIcon Place"},
      {Preparation, leaders, "ShowLockedIcon "},
      {Preparation, Defended("ann", 3),
       "ShowHealthBar MoveBuffUp AnimateAssignedIn " + labels + "ShowAssignedIcon Standing"},
      {Preparation, Defended("eve", 1),
       "ShowHealthBar MoveBuffUp AnimateOtherAssignedIn " + labels + "ShowAssignedIcon ShowNotificationBadge Standing"},
      {Invasion1, Defended("eve", 3, 5),
       "ShowHealthBar MoveBuffUp AnimateOtherAvailableToAttackIn " + labels + "ShowAssignedIcon Standing"},
      {Invasion1, attacked, "MoveBuffUp AnimateUnderAttackIn ShowUnderAttackIcon Standing"},
      {Invasion1, Defended("eve", 3, 6), "AnimateMaxDefeatsReachedIn AnimateDefeatedIn Ruin"}};
  for (const Phase phase : {Preparation, Invasion1}) {
    Build(phase, "owls");
    for (const Case& before : cases) {
      for (const Case& now : cases) {
        if (before.Phase != phase || now.Phase != phase) continue;
        Update(Own("gate"), before.Node);
        Update(Own("gate"), now.Node);
        EXPECT_EQ(Shown("gate"), "IsOwn " + now.Shown) << "after " << before.Shown;
      }
    }
  }
}

TEST_F(WarMapSignsTest, TheBuffIconMovesAsideForNames) {
  Place("gate", {}, "wind").WarNodeType->NodeVisualType = 1;
  Node("owls", "gate") = Defended("");
  Build(Preparation, "owls");
  const auto isAside = [this] {
    App.Frames(3);
    return Sign("gate").Owner().Child("Buff")->Find<Engine::UiRect>()->AnchoredPosition.X < -80;
  };
  EXPECT_FALSE(isAside());
  Own("gate").SetNodeBusyInfo("eve", "Eve", 1);  // she is choosing
  EXPECT_TRUE(isAside());
  Own("gate").SetNodeBusyInfo("", "", 2);
  EXPECT_FALSE(isAside());
  Update(Own("gate"), Defended("eve", 1));
  EXPECT_TRUE(isAside());
}

TEST_F(WarMapSignsTest, ADefeatedNodeRemovesItsBuffFromNodesBehindIt) {
  Place("keep", {"gate"}, "wind").WarNodeType->NodeVisualType = 1;
  Place("gate", {"well"}).WarNodeType->NodeVisualType = 2;
  Place("well", {"gate", "nowhere"}).WarNodeType->NodeVisualType = 2;  // in a circle
  for (const char* id : {"keep", "gate", "well"}) Node("foxes", id) = Defended("eve", 3);
  Build(Invasion1, "foxes");
  EXPECT_TRUE(IsBuffed("keep") && IsBuffed("gate"));
  EXPECT_TRUE(Sign("keep").HasBuff && !Sign("gate").HasBuff);
  const std::string power = Sign("well").BottomLabel;
  Update(Enemy("keep"), Defended("eve", 3, 5));
  EXPECT_TRUE(IsBuffed("keep") && IsBuffed("gate"));
  Update(Enemy("keep"), Defended("eve", 3, 6));
  EXPECT_FALSE(IsBuffed("keep") || IsBuffed("gate"));
  EXPECT_TRUE(Sign("keep").BuffPalette.Value().IsExhausted);
  EXPECT_NE(std::string(Sign("well").BottomLabel), power);  // without the buff the defenders are weaker
}

// A change plays on the map that shows it, and not when the player switches to a map on which it has happened before.
TEST_F(WarMapSignsTest, AttackEffectsPlayOnlyOnTheMapThatIsShown) {
  Place("gate").WarNodeType->NodeVisualType = 1;
  Node("foxes", "gate") = Defended("eve", 3, 1);
  Node("owls", "gate") = Defended("bob", 3, 4);
  Build(Invasion1, "foxes");
  const auto playing = [this] {
    App.Frames(1);
    int32_t effects = 0;
    for (const auto* effect : Map->Owner().FindAllBelow<OneShotAllianceVfx>())
      effects += effect->Owner().IsActiveInScene();
    return effects;
  };
  const auto health = [this] { return std::lround(Sign("gate").HealthFill.Value() * 6); };
  EXPECT_EQ(playing(), 0);
  EXPECT_EQ(health(), 5);
  Map->SetupNodes("owls");
  EXPECT_EQ(playing(), 0);
  EXPECT_EQ(health(), 2);
  EXPECT_TRUE(Sign("gate").IsOwn);
  Map->SetupNodes("foxes");
  EXPECT_EQ(playing(), 0);
  EXPECT_EQ(health(), 5);
  EXPECT_FALSE(Sign("gate").IsOwn);

  Update(Enemy("gate"), Defended("eve", 3, 3));
  EXPECT_EQ(playing(), 1);
  EXPECT_EQ(health(), 5);  // the bar still has to sink before the player's eyes
  EXPECT_TRUE(App.FramesUntil([&] { return health() == 3 && playing() == 0; }, 300));
  Update(Enemy("gate"), Defended("eve", 3, 4));
  App.Frames(5);
  Map->SetNodesEnabled(false);  // the camera moves away before the bar has sunk
  Map->SetNodesEnabled(true);
  EXPECT_EQ(health(), 2);
  App.FramesUntil([&] { return playing() == 0; }, 300);
  Update(Enemy("gate"), Defended("eve", 3, 6));
  EXPECT_EQ(playing(), 1);
}

TEST_F(WarMapSignsTest, UndefeatedTowersShieldTheShip) {
  for (const char* id : {"a", "b", "c", "d"}) Place(id).WarNodeType->NodeVisualType = 1;
  Place("ship").WarNodeType->NodeVisualType = 0;
  for (const char* id : {"a", "b", "c", "d", "ship"}) Node("foxes", id) = Defended("eve", 3);
  Build(Invasion1, "foxes");
  const auto shield = [this] {
    return int32_t(Map->GetNode("ship")->Owner().Find<Engine::Animator>()->Get("shield_level"));
  };
  std::string levels = std::to_string(shield());
  for (const char* id : {"a", "b", "c", "d"}) {
    Update(Enemy(id), Defended("eve", 3, 6));
    levels += std::to_string(shield());
  }
  EXPECT_EQ(levels, "33320");
}

// For those who set up the camera of a map.
TEST_F(WarMapSignsTest, TheBoxAroundATappedNodeTurnsRed) {
  Place("gate").WarNodeType->NodeVisualType = 1;
  Build(Invasion1, "foxes");
  const auto made = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "AllianceMapEditor": {
      "_camera": "#Camera", "_cameraNearPosition": "#Marker" }, "children": [
    { "copy": "Assets/Features/AllianceWars/map_camera.template" }, { "name": "Marker" },
    { "name": "Box", "MeshRenderer": { "SharedMaterials": [{ "type": "Material" }] } } ] })");
  Engine::SceneObject& studio = Engine::Copy(made);
  Engine::SceneObject& gate = Map->GetNode("gate")->Owner();
  gate.Add<NodeDebug>().SelectableTransform = *studio.Child("Box");
  App.Frames(2);
  auto& editor = *studio.Find<AllianceMapEditor>();
  editor.UpdateSimulatedNodeSize(3);
  editor.UpdateSimulatedNodeDebug(false);
  EXPECT_EQ(gate.Find<Engine::BoxCollider>()->Size, (Engine::Vector3{3, 3, 3}));
  EXPECT_FALSE(studio.Child("Box")->IsActive());
  editor.SetNearPosition();
  EXPECT_EQ(studio.Child("Marker")->Position(), studio.Child("MapCamera/Camera")->Position());

  const auto isRed = [&] {
    return studio.Child("Box")->Find<Engine::MeshRenderer>()->Materials()[0]->Get<Engine::Color>("_Color") ==
           Engine::Color{1, 0, 0, 1};
  };
  EXPECT_FALSE(isRed());
  studio.FindBelow<WarMapInputDetector>()->OnTapNode.Raise(*Map->GetNode("gate"));
  EXPECT_TRUE(isRed());
  EXPECT_TRUE(App.FramesUntil([&] { return !isRed(); }, 300));
}

}  // namespace
}  // namespace Quib
