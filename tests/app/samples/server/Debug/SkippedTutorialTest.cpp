// Developers can skip the tutorial.
#include "tests/support/Newcomer.h"

namespace Quib {
namespace {

using SkippedTutorialTest = Newcomer;

TEST_F(SkippedTutorialTest, TheMenuCanSkipTheTutorialAtAnyTime) {
  ASSERT_TRUE(PlayTo("first_battle 0")) << Story;
  Engine::Input::PressKey("[");
  App->FramesUntil([] { return CanTap("Next page"); });
  for (int32_t page = 0; page < 6 && !CanTap("Tutorial"); ++page) {
    Tap("Next page");
    Wait();
  }
  Tap("Tutorial");
  Wait();
  Tap("Skip it");
  EXPECT_TRUE(App->FramesUntil([this] { return Tutorial->IsTutorialCompleted(); }, 5000)) << Place();
  EXPECT_TRUE(GoHome());
  EXPECT_TRUE(CanTap("Heroes")) << Texts();
}

}  // namespace
}  // namespace Quib
