// The data of all screens, as the game loads them.
#include "engine/assets/Resources.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

TEST_F(StartedGame, NobodyNamesWhatNobodyHas) {
  Start();
  ASSERT_TRUE(GoHome());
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

}  // namespace
}  // namespace Quib
