#include "engine/ui/ScrollView.h"

#include <gtest/gtest.h>

#include "tests/support/UiScreen.h"

namespace {

// A view 400 high on content 1000 high, with its upper edge at 600.
struct ScrollViewTest : testing::Test, UiScreen {
  Engine::SceneObject& Window = Picture("window", Canvas, {100, 200, 200, 400});
  Engine::SceneObject& Column = Picture("column", Window, {0, 0, 200, 1000});
  Engine::ScrollView& View = Window.Add<Engine::ScrollView>();
  Engine::UiRect& Content = *Column.Find<Engine::UiRect>();
  std::vector<Engine::Vector2> Reported;

  ScrollViewTest() {
    Content.AnchorMin = Content.AnchorMax = Content.Pivot = {0, 1};
    Content.AnchoredPosition = {};
    View.Content = Content;
    View.Changed.Add([this](Engine::Vector2 position) { Reported.push_back(position); });
    App.Frame();
  }
  void Drag(float from, float to, int32_t frames = 1) {
    Engine::Input::Press({150, from});
    App.Frame();
    for (int32_t i = 1; i <= frames; ++i) {
      Engine::Input::Move({150, from + (to - from) * float(i) / float(frames)});
      App.Frame();
    }
  }
  void LetGo() {
    Engine::Input::Release();
    App.Frame();
  }
  float Top() const { return Content.AnchoredPosition.Y; }
};

TEST_F(ScrollViewTest, AScrollPositionIsAShareOfTheHiddenContent) {
  EXPECT_EQ(View.Place(), (Engine::Vector2{0, 1}));
  EXPECT_TRUE(Reported.empty());
  View.Velocity = {0, 50};
  View.SetPlace({0, 0.25f});
  EXPECT_FLOAT_EQ(Top(), 450);
  EXPECT_FLOAT_EQ(View.Place().Y, 0.25f);
  EXPECT_EQ(View.Velocity.Y, 50);
  ASSERT_EQ(Reported.size(), 1u);
  View.Stop();
  View.SetPlace(View.Place());
  App.Frame();
  EXPECT_EQ(Reported.size(), 1u);
  View.SetPlace({0, std::nanf("")});
  EXPECT_FLOAT_EQ(Top(), 450);
}

TEST_F(ScrollViewTest, AnEmptyListReturnsThePositionThatWasSet) {
  Content.SizeDelta.Y = 0;
  EXPECT_EQ(View.Place().Y, 1);
  View.SetPlace({0, 0});
  App.Frames(3);
  EXPECT_EQ(View.Place().Y, 0);
  EXPECT_NEAR(Top(), 0, 0.1f);  // rests at the top nevertheless
}

TEST_F(ScrollViewTest, AShortListRestsAtItsPivot) {
  Content.SizeDelta.Y = 100;
  for (float pivot : {1.0f, 0.5f, 0.0f}) {
    Content.Pivot.Y = pivot;
    Content.AnchoredPosition.Y = 37;
    View.SetPlace({0, 1});
    const float bottom = Content.WorldCorners()[0].Y;
    EXPECT_NEAR(bottom, 200 + 300 * pivot, 0.01f);
    App.Frames(5);
    EXPECT_EQ(Content.WorldCorners()[0].Y, bottom);
  }
}

TEST_F(ScrollViewTest, ScrolledContentFollowsTheFingerAndSlowsDown) {
  Drag(300, 400, 5);
  EXPECT_TRUE(View.IsDragging());
  EXPECT_FLOAT_EQ(Top(), 100);
  EXPECT_EQ(Content.AnchoredPosition.X, 0);
  LetGo();
  EXPECT_FALSE(View.IsDragging());
  float last = Top();
  float step = last - 100;
  EXPECT_GT(step, 5);
  for (int i = 0; i < 10; ++i, last = Top()) {
    App.Frame();
    EXPECT_LT(Top() - last, step);
    EXPECT_GT(Top(), last);
  }
  EXPECT_FLOAT_EQ(Reported.back().Y, View.Place().Y);
  Engine::Time::SetScale(0);  // scrolling works while the game is paused
  App.Frame();
  EXPECT_GT(Top(), last);
  last = Top();
  Engine::Input::Press({150, 300});  // a finger stops it
  App.Frames(5);
  EXPECT_EQ(Top(), last);
}

TEST_F(ScrollViewTest, ContentPulledPastItsEndsReturns) {
  Drag(500, 300, 4);
  EXPECT_LT(Top(), -50);
  EXPECT_GT(Top(), -150);
  EXPECT_GT(View.Place().Y, 1);
  LetGo();
  App.Frames(60);
  EXPECT_NEAR(Top(), 0, 0.01f);
  EXPECT_EQ(View.Velocity, Engine::Vector2());

  View.SetPlace({0, 0});
  App.Frame();
  Content.SizeDelta.Y = 700;  // some rows were removed
  App.Frames(60);
  EXPECT_NEAR(Top(), 300, 0.01f);
}

TEST_F(ScrollViewTest, EachMovementTypeTreatsTheEndsDifferently) {
  View.Movement = "Clamped";
  Drag(500, 300);
  EXPECT_EQ(Top(), 0);
  LetGo();
  View.Velocity.Y = 100000;
  App.Frame();
  EXPECT_FLOAT_EQ(Top(), 600);
  EXPECT_EQ(View.Velocity.Y, 0);
  View.Movement = "Free";
  View.HasInertia = false;
  Drag(300, 500);
  LetGo();
  App.Frames(10);
  EXPECT_NEAR(Top(), 800, 0.01f);
}

TEST_F(ScrollViewTest, OfTwoFingersTheLastOneScrolls) {
  Drag(300, 400);
  Engine::Input::Press({150, 500}, 1);
  App.Frame();
  Engine::Input::Move({150, 550}, 1);
  Engine::Input::Move({150, 410});
  App.Frame();
  EXPECT_NEAR(Top(), 160, 0.01f);  // the first finger had moved before the second one began to drag
  Engine::Input::Move({150, 300});
  App.Frame();
  LetGo();
  EXPECT_NEAR(Top(), 160, 0.01f);
  EXPECT_TRUE(View.IsDragging());
}

// Simulates a list that moves its rows from one end to the other during a drag.
TEST_F(ScrollViewTest, ADragContinuesFromAPositionSetMeanwhile) {
  Drag(300, 400);
  View.SetPlace({0, 0.5f});
  Engine::PointerEvent event = *Engine::EventSystem::LastEvent(0);
  View.HandleBeginDrag(event);
  View.HandleDrag(event);
  EXPECT_FLOAT_EQ(Top(), 300);
  Engine::Input::Move({150, 410});
  App.Frame();
  EXPECT_FLOAT_EQ(Top(), 310);
  EXPECT_TRUE(View.IsDragging());
  Window.SetActive(false);
  EXPECT_FALSE(View.IsDragging());
}

TEST_F(ScrollViewTest, AScrollViewRespectsItsViewportAndTheCanvasScale) {
  auto& frame = Picture("frame", Window, {0, 100, 200, 200});
  View.Viewport = frame.Find<Engine::UiRect>();
  Canvas.Find<Engine::Canvas>()->ReferenceSize = {640, 360};  // doubles the size on the screen
  View.SetPlace({0, 1});
  EXPECT_NEAR(Content.WorldCorners()[1].Y, View.Viewport->WorldCorners()[1].Y, 0.1f);
  View.SetPlace({0, 0.5f});
  float top = Top();
  Engine::Input::Press({250, 650});
  App.Frame();
  Engine::Input::Move({250, 700});
  App.Frame();
  EXPECT_NEAR(Top(), top + 25, 0.1f);
}

}  // namespace
