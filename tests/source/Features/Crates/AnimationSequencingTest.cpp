// Crates and rewards that are animated one after the other.
#include <gtest/gtest.h>

#include "source/Features/Crates/Unused/CrateAnimations.h"
#include "source/Features/Crates/Unused/LevelUpAnimationHelper.h"
#include "tests/support/TestScene.h"

namespace {

struct AnimationSequencingTest : testing::Test, TestScene {
  AnimationSequencingTest() {
    // An item that reports when it has appeared, and a screen that waits for that.
    Folder.Write("item.controller", R"({ "type": "AnimatorController", "Parameters": { "show": "trigger" }, "Layers": [
      { "Name": "Item", "States": { "Hidden": { "Next": [{ "To": "In", "If": ["show"] }] },
        "In": { "Behaviours": [{ "type": "SendMessageOnState", "Receiver": "FinishReward" }] } } } ] })");
    Folder.Write("screen.controller", R"({ "type": "AnimatorController",
      "Parameters": { "next": "trigger", "Start": "trigger", "exit": "trigger", "move": false },
      "Layers": [ { "Name": "Screen", "States": { "Waits": { "Next": [{ "To": "Goes on", "If": ["next"] },
        { "To": "Starts", "If": ["Start"] }, { "To": "Leaves", "If": ["exit"] }, { "To": "Moves", "If": ["move"] }] },
        "Goes on": {}, "Starts": {}, "Leaves": {}, "Moves": {} } } ] })");
  }
  static bool IsAt(const std::string& object, const char* state) {
    return Find<Engine::Animator>(object).State().IsNamed(state);
  }
};

TEST_F(AnimationSequencingTest, TheScreenContinuesAfterTheLastReward) {
  const std::string item = R"("Animator": { "Controller": "item.controller" } })";
  Load(R"({ "name": "Screen", "Animator": { "Controller": "screen.controller" }, "LevelUpAnimationHelper": {
      "Rewards": ["#A", "#B"], "NextString": "next", "ItemsShow": "show", "RewardInterval": 0.1 } },
    { "name": "A", )" +
       item + R"(, { "name": "B", )" + item);
  App->Frames(2);
  Object("Screen").Call("PlayItem", 0);
  App->Frames(3);
  EXPECT_TRUE(IsAt("A", "In"));
  EXPECT_TRUE(IsAt("B", "Hidden"));
  EXPECT_TRUE(IsAt("Screen", "Waits"));
  App->Frames(10);
  EXPECT_TRUE(IsAt("Screen", "Goes on"));
}

TEST_F(AnimationSequencingTest, WithoutRewardsTheScreenContinuesAtOnce) {
  Load(R"({ "name": "Screen", "Animator": { "Controller": "screen.controller" },
    "LevelUpAnimationHelper": { "NextString": "next" } })");
  App->Frames(2);
  Object("Screen").Call("PlayItem", 1);
  App->Frames(2);
  EXPECT_TRUE(IsAt("Screen", "Goes on"));
}

TEST_F(AnimationSequencingTest, CratesStartLeaveAndMove) {
  Load(R"({ "name": "Maestro", "PlayVadovCrateAnimation": {}, "DispatchExitCrate": {
      "CrateParent": "#Crates", "ExitString": "exit", "TransitionString": "move" } },
    { "name": "Crate", "Animator": { "Controller": "screen.controller" }, "VadovCrateAnimation": { "CrateAnimator": "#Crate" } },
    { "name": "Crates", "children": [{ "name": "Other", "Animator": { "Controller": "screen.controller" } }] })");
  App->Frames(2);
  Object("Maestro").Call("PlayCrateChains");
  App->Frames(40);
  EXPECT_TRUE(IsAt("Crate", "Waits"));
  App->Frames(20);
  EXPECT_TRUE(IsAt("Crate", "Starts"));
  Object("Maestro").Call("CrateToHolderTransition");
  App->Frames(2);
  EXPECT_TRUE(IsAt("Other", "Moves"));
}

TEST_F(AnimationSequencingTest, AStateCanDisableItsObjectOrItsAnimator) {
  Folder.Write("off.controller", R"({ "type": "AnimatorController", "Layers": [ { "Name": "L", "States": {
    "Only": { "Behaviours": [{ "type": "SendMessageOnState", "Receiver": "DeactivateNow" }] } } } ] })");
  Folder.Write("still.controller", R"({ "type": "AnimatorController", "Layers": [ { "Name": "L", "States": {
    "Only": { "Behaviours": [{ "type": "ArenaHomeScreenStateController" }, { "type": "AnimatorStateDisabler" }] } } } ] })");
  Load(R"({ "name": "Off", "Animator": { "Controller": "off.controller" }, "DeactivateObjectOnState": {} },
    { "name": "Still", "Animator": { "Controller": "still.controller" } })");
  App->Frames(3);
  EXPECT_FALSE(Object("Off").IsActive());
  EXPECT_FALSE(Find<Engine::Animator>("Still").IsEnabled());
  EXPECT_EQ(Find<Engine::Animator>("Still").LayerWeights, (std::vector<float>{1, 0}));
}

}  // namespace
