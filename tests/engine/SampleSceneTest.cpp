// Uses the sample scene like a player. Its classes are compiled in this file, since the engine doesn't contain them.
#include <gtest/gtest.h>

#include "app/samples/Shelf.cpp"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/ui/ScrollView.h"

namespace {

struct SampleSceneTest : testing::Test {
  Engine::Application App{{.FirstScene = "shelf"}};

  SampleSceneTest() {
    App.Start();
    App.Frame();
  }
  static Engine::SceneObject& Object(std::string_view name) { return *Engine::Scenes::FindObject(name); }
  static std::string Text(std::string_view name) { return Object(name).Find<Engine::Label>()->Text; }
  void Tap(std::string_view name) {
    Engine::EventSystem::Tap(Object(name));
    App.Frames(2);
  }
};

TEST_F(SampleSceneTest, ABookCanBeOpenedReadAndPutBack) {
  EXPECT_TRUE(Engine::Log::Lines().empty());
  EXPECT_EQ(Text("Count"), "0 of 14 read");
  EXPECT_FALSE(Engine::Scenes::FindObject("Card"));

  Tap("The Friend Who Left");
  App.Frame(0);
  EXPECT_EQ(Text("Title"), "The Friend Who Left");
  auto card = Object("Card").Find<Engine::UiRect>();
  App.Frame(0.15f);
  EXPECT_GT(card->AnchoredPosition.X, 656);  // still sliding in
  EXPECT_EQ(Text("Count"), "0 of 14 read");
  App.Frame(0.15f);
  EXPECT_NEAR(card->AnchoredPosition.X, 656, 0.01f);
  EXPECT_EQ(card->Owner().Find<Engine::CanvasGroup>()->Alpha, 1);
  EXPECT_EQ(Text("Count"), "1 of 14 read");

  Tap("PutBack");
  App.Frame();
  EXPECT_FALSE(Engine::Scenes::FindObject("Card"));
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(SampleSceneTest, TheListScrollsAndClipsTaps) {
  auto view = Object("List").Find<Engine::ScrollView>();
  auto& last = Object("The Last Book");
  EXPECT_EQ(view->Place().Y, 1);
  Tap("The Last Book");  // below the window
  EXPECT_EQ(Text("Count"), "0 of 14 read");
  EXPECT_FALSE(Engine::Scenes::FindObject("Card"));

  Engine::Input::Press({300, 200});
  App.Frame();
  for (float y = 250; y <= 500; y += 50) {
    Engine::Input::Move({300, y});
    App.Frame();
  }
  Engine::Input::Release();
  EXPECT_TRUE(App.FramesUntil([&] { return view->Velocity == Engine::Vector2() && !view->IsDragging(); }));
  EXPECT_NEAR(view->Place().Y, 0, 0.01f);
  EXPECT_FALSE(Engine::Scenes::FindObject("Card"));  // a drag doesn't open a card
  EXPECT_EQ(Engine::EventSystem::HitsAt({300, 90})[0], &last);
  Tap("The Last Book");
  App.Frames(20);
  EXPECT_EQ(Object("The Last Book").Find<Engine::Label>()->Text, "* The Last Book");
}

}  // namespace
