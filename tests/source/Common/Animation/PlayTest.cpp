#include "source/Common/Animation/Play.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

namespace Quib {
namespace {

// A chest that opens for a second and then stays open. In any state it can be shaken for half a second. When it closes,
// it must finish that before it opens again.
struct PlayTest : testing::Test, TestScene {
  Engine::Animator& LoadChest() {
    Load(R"({ "name": "Chest", "Animator": { "Controller": { "type": "AnimatorController",
      "Parameters": { "open": "trigger", "close": "trigger", "shake": "trigger", "lift": "trigger" },
      "Layers": [ { "Name": "Base", "Any": [ { "To": "Shaking", "If": ["shake"] } ], "States": {
        "Closed": { "Next": [ { "To": "Opening", "If": ["open"] } ] },
        "Opening": { "Clip": { "Length": 1 }, "Next": [ { "To": "Open", "At": 1 } ] },
        "Open": { "Next": [ { "To": "Closing", "If": ["close"] } ] },
        "Closing": { "Clip": { "Length": 1 }, "Next": [ { "To": "Opening", "At": 1, "If": ["open"] } ] },
        "Shaking": { "Clip": { "Length": 0.5 } } } } ] } } })");
    App->Frame(0.1f);
    return Find<Engine::Animator>("Chest");
  }
  // How many tenths of a second it takes.
  int32_t Tenths(const char* trigger, const char* state) {
    const auto playing = Engine::Routines::Start(Play(&Chest, trigger, state));
    int32_t tenths = 0;
    for (; playing.IsRunning() && tenths < 99; ++tenths) App->Frame(0.1f);
    return tenths;
  }
  Engine::Animator& Chest = LoadChest();
};

TEST_F(PlayTest, PlayWaitsForTheEndOfTheClipEachTime) {
  EXPECT_NEAR(Tenths("open", "Opening"), 11, 1);
  EXPECT_NEAR(Tenths("shake", "Shaking"), 6, 1);
  EXPECT_NEAR(Tenths("shake", "Shaking"), 6, 1);  // the state is still at the end of its last run
}

TEST_F(PlayTest, PlayLetsThePreviousClipEnd) {
  Tenths("open", "Opening");
  Chest.SetTrigger("close");
  App->Frames(2, 0.1f);
  EXPECT_NEAR(Tenths("open", "Opening"), 20, 2);
}

TEST_F(PlayTest, PlayDoesNotWaitForMissingClips) {
  EXPECT_LE(Tenths("lift", "Lifting"), 5);  // no state is entered by this trigger
  EXPECT_LE(Tenths("open", "Dancing"), 20);
  EXPECT_LE(Tenths("unknown", "Shaking"), 5);
  Chest.Owner().SetActive(false);
  EXPECT_LE(Tenths("shake", "Shaking"), 1);
  EXPECT_EQ(Problems(), "");
}

}  // namespace
}  // namespace Quib
