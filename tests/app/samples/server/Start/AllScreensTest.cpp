// Checks the data of all screens after the game has loaded them.
#include "engine/assets/Resources.h"
#include "engine/ui/ScrollView.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct AllScreensTest : PlayedModes {
  void LoadAll() {
    std::set<std::string> scenes;
    for (const auto* feature : Engine::Resources::LoadEach<UISceneBinderConfig>("screens")) {
      for (const UISceneMap& screen : feature->SceneMap) scenes.insert(screen.Scene);
    }
    scenes.erase("");
    for (const std::string& scene : scenes) {
      if (!Engine::Scenes::Find(scene)) Engine::Scenes::Load(scene, Engine::SceneMode::Additive);
    }
    App->Frames(10);
  }
};

TEST_F(AllScreensTest, NoScreenContainsUnknownNames) {
  LoadAll();
  EXPECT_EQ(UnknownNames(), std::set<std::string>());
}

TEST_F(AllScreensTest, ColumnsDoNotScrollSideways) {
  LoadAll();
  const auto lists = Engine::Scenes::FindAll<Engine::ScrollView>(true);
  EXPECT_FALSE(lists.empty());
  for (const Engine::ScrollView* list : lists) {
    const auto& content = list->Content;
    const bool isAsWideAsItsView = content && content->AnchorMin.X == 0 && content->AnchorMax.X == 1;
    EXPECT_FALSE(isAsWideAsItsView && list->IsHorizontal) << list->Owner().Name << " with " << content->Owner().Name;
  }
}

TEST_F(AllScreensTest, TheBattleContainsNoUnknownNames) {
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("VADOV"); }, 3000));
  EXPECT_EQ(UnknownNamesIn("VADOV"), std::set<std::string>());
}

}  // namespace
}  // namespace Quib
