#include <gtest/gtest.h>

#include "source/Game/Scenes/InputHelper.h"
#include "source/Game/Scenes/SceneInitializationBase.h"
#include "tests/support/TestScene.h"

namespace Quib {

struct ArenaReady {
  std::string Name;
};
struct ArenaInitialization : SceneInitializationBase<ArenaReady> {
  static inline Engine::Callback<void()> Finish;
  void Initialize(Engine::Callback<void()> onInitCompleted) override { Finish = onInitCompleted; }
  ArenaReady CreateMessageFinishMessage() override { return {Owner().Name}; }
  DESCRIBED(ArenaInitialization)
};
DESCRIBE(ArenaInitialization, Engine::Component);

struct Receiver : Engine::Object {
  std::string Ready;
  void Receive(const ArenaReady& message) { Ready += message.Name; }
};

TEST(SceneInitializationTest, AReadySceneIsReported) {
  TestScene scene;
  scene.Load(R"({ "name": "Arena", "ArenaInitialization": {} })");
  Receiver receiver;
  Morvent::MessageRouter::AddListener<ArenaReady>(Engine::Bind<&Receiver::Receive>(&receiver));
  scene.App->Frames(1);
  EXPECT_EQ(receiver.Ready, "") << scene.Problems();
  ArenaInitialization::Finish();
  EXPECT_EQ(receiver.Ready, "Arena") << scene.Problems();
  ArenaInitialization::Finish = {};
}

TEST(InputHelperTest, TwoTouchesEndOneAfterTheOther) {
  std::vector<InputHelper::TouchData> touches(2);
  touches[1].Phase = Engine::TouchPhase::Moved;
  EXPECT_EQ(InputHelper::CleanUp(touches, 2), 2);
  EXPECT_EQ(touches[1].Phase, Engine::TouchPhase::Ended);
  EXPECT_EQ(InputHelper::CleanUp(touches, 2), 1);
}

}  // namespace Quib
