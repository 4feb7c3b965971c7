/*
 * Checks pooled scene objects, stepped routines and waiting for messages inside a running
 * application. The fixture starts the application, and the tests move time on with App.Frame() or
 * App.Frames(). The routines append marks to a string, so its content shows how far they have
 * come.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "source/Common/Util/SceneObjectPool.h"
#include "source/Common/Util/Unused/StepRoutine.h"
#include "source/Common/Util/WaitForMessage.h"

using namespace Quib;

namespace {
struct SceneUtilitiesTest : testing::Test {
  SceneUtilitiesTest() { App.Start(); }
  Engine::Application App;
};

Engine::Routine Nested(std::string& steps) {
  steps += "a";
  co_await Engine::NextFrame();
  steps += "b";
}
Engine::Routine Walk(std::string& steps) {
  steps += "1";
  co_await Engine::Seconds(100);
  steps += "2";
  co_await Nested(steps);
  steps += "3";
  co_await Engine::EndOfFrame();
  steps += "4";
}
struct Arrival {};
Engine::Routine WaitForIt(std::string& steps, float maxSeconds) {
  co_await WaitForMessage<Arrival>(maxSeconds);
  steps += "here";
}
}  // namespace

TEST_F(SceneUtilitiesTest, ATemplatesCopiesAreReused) {
  auto spark = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": "Spark" })");
  auto first = SceneObjectPool::GetObjectFromPool(spark);
  auto second = SceneObjectPool::GetObjectFromPool(spark);
  EXPECT_NE(first, second);
  SceneObjectPool::Recycle(first);
  EXPECT_FALSE(first->IsActive());
  SceneObjectPool::Recycle(second);
  EXPECT_EQ(SceneObjectPool::GetObjectFromPool(spark, true), second);
  EXPECT_TRUE(second->IsActive());
  // A pooled object can be destroyed from outside, so the pool has to pass over it and still
  // return a live one.
  Engine::DestroyNow(first);  // destroyed with its scene
  auto third = SceneObjectPool::GetObjectFromPool(spark);
  EXPECT_TRUE(third);
  EXPECT_EQ(SceneObjectPool::GetObjectFromPool(nullptr), nullptr);
  SceneObjectPool::ClearAllPools();
  // Clearing also forgets which pool a copy came from, so a copy still in use can't be recycled
  // afterwards.
  EXPECT_THROW(SceneObjectPool::Recycle(third), Engine::KeyNotFoundError);
}

TEST_F(SceneUtilitiesTest, ARoutineAdvancesOncePerFrame) {
  std::string steps;
  Engine::Ref<StepRoutine> runner = StepRoutine::CreateRoutine(Walk(steps));
  std::string seen;
  // The wait of 100 seconds takes a single step. When Nested ends in the second frame, Walk goes
  // on in that same frame, hence "b3". The dot shows that the runner is gone after the last step.
  for (int i = 0; i < 4; ++i) {
    App.Frame();
    seen += steps + (runner ? " " : ".");
  }
  EXPECT_EQ(seen, "12a 12ab3 12ab34.12ab34.");
  steps.clear();
  StepRoutine::CreateRoutine(Walk(steps)).Run();
  EXPECT_EQ(steps, "12ab34");
}

TEST_F(SceneUtilitiesTest, ARoutineWaitsForAMessageUntilItsTimeout) {
  std::string steps;
  auto& runner = Engine::SceneObject::Create("Runner").Add<StepRoutine>();
  runner.SetEnabled(false);
  // A timeout of 0 means no limit: 900 frames of 0.1 seconds pass without a result.
  runner.StartRoutine(WaitForIt(steps, 0));
  App.Frames(900, 0.1f);
  EXPECT_EQ(steps, "");
  Morvent::MessageRouter::RaiseMessage(Arrival());
  App.Frame();
  EXPECT_EQ(std::exchange(steps, ""), "here");

  runner.StartRoutine(WaitForIt(steps, 2));
  App.Frames(18, 0.1f);
  EXPECT_EQ(steps, "");
  // 21 frames make 2.1 seconds, so the routine goes on without a message.
  App.Frames(3, 0.1f);
  EXPECT_EQ(steps, "here");
}
