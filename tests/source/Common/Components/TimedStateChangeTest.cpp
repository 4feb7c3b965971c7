/*
 * Checks that a timer enters its state after 0.1 seconds of scaled time, and that it either starts
 * over whenever it is enabled or runs once from the start of the scene.
 */
#include "source/Common/Components/Unused/TimedStateChange.h"

#include <gtest/gtest.h>

#include "framework/UI/UIManager.h"
#include "tests/support/TestScene.h"

struct TimedStateChangeTest : testing::Test, TestScene {
  void LoadTimer(const std::string& trigger) {
    Load(R"({ "name": "Timer", "TimedStateChange": { "_state": "HOME", "_waitTime": 0.1, "_triggerOn": ")" + trigger +
         "\" } }");
    Morvent::UIManager::Instance().RegisterState(0, "HOME");
  }
  bool HasChangedAfter(int32_t frames) {
    App->Frames(frames);
    return !Morvent::UIManager::Instance().CurrentStates().empty();
  }
};

TEST_F(TimedStateChangeTest, TheTimerRestartsEachTimeItIsEnabled) {
  LoadTimer("Enabled");
  EXPECT_FALSE(HasChangedAfter(4));
  Object("Timer").SetActive(false);
  EXPECT_FALSE(HasChangedAfter(10));
  Object("Timer").SetActive(true);
  EXPECT_FALSE(HasChangedAfter(4));
  Engine::Time::SetScale(0);
  EXPECT_FALSE(HasChangedAfter(10));
  Engine::Time::SetScale(1);
  // At 0.02 seconds a frame, four frames and these two make 0.12 seconds; the ten at scale 0 add
  // nothing.
  EXPECT_TRUE(HasChangedAfter(2));
}

TEST_F(TimedStateChangeTest, TheTimerCanRunOnceFromTheScenesStart) {
  LoadTimer("Start");
  EXPECT_FALSE(HasChangedAfter(4));
  Object("Timer").SetActive(false);
  EXPECT_FALSE(HasChangedAfter(10));
  Object("Timer").SetActive(true);
  // Two frames alone would be too short, so enabling the object again has not restarted the wait.
  EXPECT_TRUE(HasChangedAfter(2));
}
