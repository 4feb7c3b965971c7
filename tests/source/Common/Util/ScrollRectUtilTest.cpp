/*
 * Checks that a list scrolls to the card that accepts a given value. The fixture builds the window
 * and its row of cards, then starts the scroll routine on the view and reads the place, a share
 * from 0 to 1 of the scrollable width.
 */
#include "source/Common/Util/Unused/ScrollRectUtil.h"

#include <gtest/gtest.h>

#include "tests/support/UiScreen.h"

using namespace Quib;

namespace {
struct Card : Engine::Component, IScrollRectTarget {
  bool IsTarget(const Engine::Any& o) const override { return o == Engine::Any(Stage); }
  int32_t Stage = 0;
};

// A window with a width of 300, and a row of ten cards, each 100 apart.
struct ScrollRectUtilTest : testing::Test, UiScreen {
  Engine::SceneObject& Window = Picture("window", Canvas, {0, 0, 300, 100});
  Engine::SceneObject& Row = Picture("row", Window, {0, 0, 1000, 100});
  Engine::ScrollView& View = Window.Add<Engine::ScrollView>();

  ScrollRectUtilTest() {
    auto& content = *Row.Find<Engine::UiRect>();
    content.AnchorMin = content.AnchorMax = content.Pivot = {0, 0};
    content.AnchoredPosition = {};
    View.Content = content;
    for (int32_t i = 0; i < 10; ++i) {
      auto& card = Engine::SceneObject::Create("card", Row);
      card.SetLocalPosition({float(i) * 100, 0, 0});
      card.Add<Card>().Stage = i;
    }
    App.Frame();
  }
  float ScrolledTo(int32_t stage) {
    // The routine needs two frames, as it lets one pass before it scrolls.
    View.StartRoutine(ScrollRectUtil::ScrollToTarget<Card>(stage, View));
    App.Frame();
    App.Frame();
    return View.Place().X;
  }
};
}  // namespace

TEST_F(ScrollRectUtilTest, TheListScrollsToTheItem) {
  // The row is 700 wider than the window and card 5 starts at 500. No card accepts 42, so the
  // place stays. Card 1 is within the first 300, and the list returns to its start.
  EXPECT_FLOAT_EQ(ScrolledTo(5), 500 / 700.0f);
  EXPECT_FLOAT_EQ(ScrolledTo(42), 500 / 700.0f);
  EXPECT_FLOAT_EQ(ScrolledTo(1), 0);
}

TEST_F(ScrollRectUtilTest, ScrollingWaitsUntilTheListIsFilled) {
  View.StartRoutine(ScrollRectUtil::ScrollToTarget<Card>(5, View));
  App.Frame();
  EXPECT_FLOAT_EQ(View.Place().X, 0);
  App.Frame();
  EXPECT_GT(View.Place().X, 0);
}
