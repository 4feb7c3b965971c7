// The sample screens in Assets/Samples/screens, used like a player would.
#include <gtest/gtest.h>

#include "app/samples/screens/SkyFacade.h"
#include "engine/ui/ScrollView.h"
#include "framework/UI/UIManager.h"
#include "tests/support/ScreenTest.h"

namespace {

struct StarScreensTest : ScreenTest {
  const Quib::Samples::StarList& Stars =
      Glidan::ServiceFactory::Instance().Resolve<Quib::Samples::SkyFacade>()->Stars();

  StarScreensTest() : ScreenTest("sky") {}

  static float Alpha(const char* view) {
    const auto found = Engine::Scenes::FindObject(view);
    return found ? found->Find<Engine::CanvasGroup>()->Alpha : 0;
  }
  int32_t FirstReadable() const {
    const auto first = std::ranges::find_if(Stars, [](const auto& star) { return CanRead(star->Name); });
    return int32_t(first - Stars.begin());
  }
};

TEST_F(StarScreensTest, AWishForADistantStarAppearsInTheBook) {
  EXPECT_TRUE(CanRead("Ten thousand stars"));
  EXPECT_EQ(FirstReadable(), 0);
  for (int swipe = 0; swipe < 3; ++swipe) Swipe({600, 100}, {600, 600});
  Wait(5);
  const int32_t first = FirstReadable();
  EXPECT_GT(first, 20);

  const std::string star = Stars[size_t(first) + 5]->Name;
  Tap("[ Look ]", star);
  Wait();
  EXPECT_FALSE(CanRead("Ten thousand stars"));  // covered by the popup
  EXPECT_TRUE(CanRead(star));
  EXPECT_TRUE(CanRead("You see it as it was " + std::to_string(first + 5 + 4) + " years ago."));
  Tap("[ Make a wish ]");
  Wait();
  Tap("[ Wishes: 1 ]");
  Wait();
  EXPECT_TRUE(CanRead(star));

  Tap("[ Next door ]");
  EXPECT_FALSE(CanRead(star));
  Tap("[ Look ]", Stars[0]->Name);
  Wait();
  EXPECT_TRUE(CanRead("You see it as it was 4 years ago."));
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanRead("[ Next door ]"));
  PressBackKey();
  Wait();
  EXPECT_EQ(FirstReadable(), first);
}

TEST_F(StarScreensTest, AScreenCanReopenWhileItCloses) {
  for (int32_t frames : {25, 0, 1, 2, 3, 5, 8, 9, 10, 11, 12}) {  // the scene has to load the first time
    Tap("[ Wishes: 0 ]");
    App.Frames(frames);
    PressBackKey();
    Wait();
    ASSERT_EQ(Alpha("StarList"), 1) << frames;
    ASSERT_EQ(Alpha("StarBook"), 0) << frames;
  }
  Tap("[ Look ]", Stars[1]->Name);
  Wait();
  Tap("[ Close ]");
  App.Frames(3);
  EXPECT_LT(Alpha("Star"), 1);
  Morvent::UIManager::Instance().ChangeState("STAR", Stars[7]);
  Wait();
  EXPECT_EQ(Alpha("Star"), 1);
  EXPECT_TRUE(CanRead(Stars[7]->Name));
}

}  // namespace
