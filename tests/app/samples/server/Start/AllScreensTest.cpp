// The data of all screens, as the game loads them.
#include "engine/assets/Resources.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

using AllScreensTest = PlayedModes;

TEST_F(AllScreensTest, NobodyNamesWhatNobodyHas) {
  std::set<std::string> scenes;
  for (const auto* feature : Engine::Resources::LoadEach<UISceneBinderConfig>("screens")) {
    for (const UISceneMap& screen : feature->SceneMap) scenes.insert(screen.Scene);
  }
  scenes.erase("");
  for (const std::string& scene : scenes) {
    if (!Engine::Scenes::Find(scene)) Engine::Scenes::Load(scene, Engine::SceneMode::Additive);
  }
  App->Frames(10);
  EXPECT_EQ(UnknownNames(), std::set<std::string>());
}

TEST_F(AllScreensTest, TheBattleNamesNothingThatNobodyHas) {
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("VADOV"); }, 3000));
  EXPECT_EQ(UnknownNamesIn("VADOV"), std::set<std::string>());
}

}  // namespace
}  // namespace Quib
