// The backgrounds of the main screens.
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Components/UIBackgroundController.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Home/ZanrickBackgroundHelper.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct BackgroundsTest : StartedGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  // Returns the visible backgrounds after the transition: "North".
  std::string At(const std::string& state) {
    Morvent::UIManager::Instance().ChangeState(state);
    return Shown();
  }
  std::string Shown() {
    App->Frames(240);
    std::string names;
    for (const auto* background : Engine::Scenes::FindAll<UIBackgroundController>()) names += background->Owner().Name;
    return names;
  }
  static std::string Top(const char* background) {
    return Engine::ColorText(Engine::Scenes::FindObject(background)->Find<Engine::Image>()->Mesh().Quads[0].Color);
  }
};

TEST_F(BackgroundsTest, EachScreenHasItsOwnBackground) {
  EXPECT_EQ(Shown(), "");  // at home the town is visible
  EXPECT_EQ(At("ACHIEVEMENTS"), "Common");
  The<CollectionFacade>()->SelectRegion("region_north");
  EXPECT_EQ(At("COLLECTION"), "North");
  EXPECT_EQ(At("ARENA_TOURNAMENT_HUB"), "Event1");
  EXPECT_EQ(Top("Event1"), "4A66F4");
  // The two event backgrounds alternate, so that one colour can fade into the other.
  EXPECT_EQ(At("ZAPH_EVENT_HUB"), "Event2");
  ZanrickBackgroundHelper::ChangeBackgroundColor("#FF0000", "#00FF00", "#0000FF");
  EXPECT_EQ(Shown(), "Event1");
  EXPECT_EQ(Top("Event1"), "FF0000");
  EXPECT_EQ(At("LEADERBOARDS"), "Common");  // this screen sets its own background
  ZanrickBackgroundHelper::ChangeBackgroundColor("#00FF00", "#00FF00", "#0000FF");  // as a screen does when it opens
  EXPECT_EQ(At("ACHIEVEMENTS"), "Event2");
  ZanrickBackgroundHelper::SetDefaultBackground();
  EXPECT_EQ(Shown(), "Common");
  EXPECT_EQ(At("EVENT_QUESTS"), "Common");
  EXPECT_TRUE(Engine::Scenes::FindObject("Mask")->IsActiveInScene());
  EXPECT_EQ(At("HOME"), "");
}

}  // namespace
}  // namespace Quib
