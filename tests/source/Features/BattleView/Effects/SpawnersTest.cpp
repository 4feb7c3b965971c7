/*
 * Checks two ways to place the objects of a team: evenly along a line, or at the positions of a
 * preset chosen by the number of objects. Both are asked for an object by its index, and the tests
 * ask for a later index first, to see whether objects that already stand must move.
 */
#include <gtest/gtest.h>

#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"
#include "tests/support/TestScene.h"

namespace Quib {

struct SpawnersTest : testing::Test, TestScene {
  SpawnersTest() {
    // Near is at X 0, the default. The first preset has one position and the second one has two.
    Load(R"({ "name": "Near" }, { "name": "Far", "at": [12, 0, 0] }, { "name": "Side", "at": [3, 0, 0] },
      { "name": "Line", "layer": 5, "LineObjectSpawner": { "_first": "#Near", "_last": "#Far" } },
      { "name": "Presets", "PresetObjectSpawner": { "_positioningPresets": [
        { "SpawnCenter": "#Near", "Positions": ["#Near"] }, { "SpawnCenter": "#Side", "Positions": ["#Side", "#Far"] }] } })");
    App->Frame();
  }
  static float X(const Engine::SceneObject& object) { return object.Position().X; }
};

TEST_F(SpawnersTest, ALineReservesPlacesForLaterObjects) {
  auto& line = Find<LineObjectSpawner>("Line");
  EXPECT_EQ(line.SpawnCenterPosition().X, 6);
  const auto& last = line.SpawnObject(2);
  // Index 2 needs three places, and they divide the line from 0 to 12 into four parts: 3, 6 and 9.
  EXPECT_EQ(X(last), 9);
  EXPECT_EQ(last.Layer, 5);
  EXPECT_EQ(X(line.SpawnObject(0)), 3);
  // The first place was already reserved, so filling it does not move the object at 9.
  EXPECT_EQ(X(last), 9);
}

TEST_F(SpawnersTest, PresetsPlaceATeamByItsSize) {
  auto& presets = Find<PresetObjectSpawner>("Presets");
  const auto& second = presets.SpawnObject(1);
  // One object exists, so the preset with one position is used, whatever the index is.
  EXPECT_EQ(X(second), 0);
  const auto& first = presets.SpawnObject(0);
  EXPECT_EQ(X(first), 3);
  // The second object brings in the second preset, and the one that already stood at 0 is moved to
  // its place there.
  EXPECT_EQ(X(second), 12);
  EXPECT_EQ(presets.SpawnCenterPosition().X, 3);
  EXPECT_THROW(presets.SpawnObject(1), Engine::Error);
  // No preset has room for a third object.
  EXPECT_THROW(presets.SpawnObject(2), Engine::Error);
}

}  // namespace Quib
