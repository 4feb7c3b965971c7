#include "source/Features/Missions/Unused/UIRandomParameters.h"

#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/HomeMessages.h"
#include "tests/support/TestScene.h"

using namespace Quib;

struct UIRandomParametersTest : testing::Test, TestScene {
  void SetUp() override {
    Folder.Write("drop.asset",
                 R"({ "type": "AnimatorController", "Parameters": { "collect": "trigger", "drop_speed": 0.5 },
      "Layers": [{ "Name": "Base", "States": { "Idle": {} } }] })");
    Load(R"({ "name": "Drop", "Canvas": {}, "Animator": { "Controller": "drop.asset" },
      "UIRandomParameters": { "CanvasPriority": 4.7 } })");
    App->Frames(2);
  }
  static bool IsCollected() { return Find<Engine::Animator>("Drop").Get("collect") == 1; }
};

TEST_F(UIRandomParametersTest, ADropIsCollectedAutomaticallyAfterAWhile) {
  EXPECT_GE(Find<Engine::Animator>("Drop").Get("drop_speed"), 0.85f);
  EXPECT_EQ(Find<Engine::Canvas>("Drop").SortingOrder, 4);
  App->Frames(95);  // 1.9 seconds
  EXPECT_FALSE(IsCollected());
  App->Frames(60);
  EXPECT_TRUE(IsCollected());
}

TEST_F(UIRandomParametersTest, ADropIsCollectedOnceWhenThePlayerLeaves) {
  Morvent::MessageRouter::RaiseMessage(SetInputMessage{EInputSystem::MissionsInput});
  EXPECT_FALSE(IsCollected());
  Morvent::MessageRouter::RaiseMessage(SetInputMessage{EInputSystem::HomeInput});
  EXPECT_TRUE(IsCollected());
  Find<Engine::Animator>("Drop").ResetTrigger("collect");
  App->Frames(160);
  EXPECT_FALSE(IsCollected());
}
