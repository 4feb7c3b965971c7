// Tests the characters in the town: when and where they walk, and when they show off.
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "source/Features/Home/Town/HomeScreenCharactersAnimationsController.h"
#include "tests/support/TestScene.h"

namespace {

using Character = Quib::HomeScreenCharacterController;

struct TownspeopleTest : testing::Test, TestScene {
  TownspeopleTest() {
    const std::string person =
        R"("SpriteRenderer": {}, "HomeScreenCharacterController": {}, "Animator": { "Controller": {
      "type": "AnimatorController", "Parameters": { "idle": "trigger", "walking": "trigger", "unlock": "trigger" }, "Layers": [{
        "Name": "Moves", "Any": [{ "To": "walking", "If": ["walking"] }, { "To": "unlock", "If": ["unlock"] }, { "To": "idle", "If": ["idle"] }],
        "States": { "idle": {}, "walking": {}, "unlock": { "Clip": { "Length": 1 }, "Next": [{ "To": "idle", "At": 1 }],
          "Behaviours": [{ "type": "StateMachineEventDispatcher" }] } } }] } })";
    Load(R"({ "name": "Eye", "at": [0, 0, -10], "Camera": {}, "HomeScreenCamera": {} },
      { "name": "A" }, { "name": "B", "at": [2, 0, 0], "turn": [0, 180, 0] }, { "name": "C", "at": [2, 0, 4] },
      { "name": "Walker", )" +
         person + R"( }, { "name": "Guard", "at": [0, 0, 3], )" + person + " }");
    App->Frame();
    Walker().Speed = 2;
    Walker().Initialize({&Object("A"), &Object("B"), &Object("C")});
    Guard().Initialize({&Object("A")});
  }
  ~TownspeopleTest() override { EXPECT_EQ(Problems(), ""); }

  static Character& Walker() { return Find<Character>("Walker"); }
  static Character& Guard() { return Find<Character>("Guard"); }
  static std::string Does(const char* who) {
    const auto state = Find<Engine::Animator>(who).State();
    for (const char* name : {"idle", "walking", "unlock"}) {
      if (state.IsNamed(name)) return name;
    }
    return "";
  }
  static float PlaceX() { return Object("Walker").Position().X; }
  void Pass(float seconds) { App->Frames(int32_t(seconds * 50)); }

  Quib::HomeScreenCharactersAnimationsController Moves{2, 1};
  void AddBoth() {
    Moves.AddCharacter(&Walker());
    Pass(2);
    EXPECT_EQ(Does("Walker"), "idle");  // no character moves before both have been added
    Moves.AddCharacter(&Guard());
  }
};

// Each pair of draws says who moves, and whether that character shows off.
TEST_F(TownspeopleTest, OneCharacterAtATimeWalksBetweenItsPlaces) {
  Engine::Random::Script({0, 0, 0, 0, 0, 0});
  AddBoth();
  Pass(1.5f);
  EXPECT_EQ(Does("Walker"), "walking");
  EXPECT_NEAR(Object("Walker").Forward().X, 1, 0.01);
  EXPECT_GT(PlaceX(), 0);
  EXPECT_LT(PlaceX(), 2);
  Pass(1);
  EXPECT_EQ(Does("Walker"), "idle");
  EXPECT_EQ(PlaceX(), 2);
  EXPECT_NEAR(Object("Walker").Forward().Z, -1, 0.01);
  Pass(3.5f);
  EXPECT_EQ(Object("Walker").Position().Z, 4);
  Pass(3);  // no longer than that: a second later a random character starts to walk
  EXPECT_NEAR(PlaceX(), 0, 0.01);
  EXPECT_EQ(Engine::Random::Scripted(), 0u);
}

TEST_F(TownspeopleTest, CharactersWithOnePlacePoseOnlyWhileVisible) {
  Engine::Random::Script({0.9, 0});
  AddBoth();
  Pass(1.5f);
  EXPECT_EQ(Does("Guard"), "unlock");
  Object("Walker").SetPosition({100, 0, 0});
  Object("Guard").SetPosition({100, 0, 0});
  Pass(5);
  EXPECT_EQ(Does("Guard") + Does("Walker"), "idleidle");
  Object("Guard").SetPosition({});
  Pass(0.5f);
  EXPECT_EQ(Does("Guard"), "unlock");
}

TEST_F(TownspeopleTest, CharactersAreBackInPlaceWhenHomeIsShown) {
  Engine::Random::Script({0, 0});
  AddBoth();
  Pass(1.5f);
  EXPECT_GT(PlaceX(), 0);
  Moves.OnSceneDisable();
  Moves.OnSceneEnable();
  EXPECT_EQ(PlaceX(), 0);
  Pass(0.5f);
  EXPECT_EQ(PlaceX(), 0);
}

TEST_F(TownspeopleTest, ACharacterWithoutSpeedStandsStill) {
  Walker().Speed = 0;
  Engine::Random::Script({0, 0});
  Moves.AddCharacter(&Walker());
  Moves.ExpectOneLess();  // the other character can't be loaded, and isn't waited for
  Pass(1.5f);
  EXPECT_EQ(Does("Walker"), "idle");
  Pass(1);
  EXPECT_EQ(PlaceX(), 0);
}

}  // namespace
