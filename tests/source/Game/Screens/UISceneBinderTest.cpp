// Screens whose scenes are loaded and unloaded with their states.
#include <gtest/gtest.h>

#include <random>

#include "engine/core/Text.h"
#include "engine/ui/UiRect.h"
#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Screens/UISceneBinder.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

std::string _reported;
struct ScreenViewModel : Quib::ViewModel {
  void SetData(const Engine::Any& data) override {
    if (data.ToText() == "broken") throw Engine::Error("broken");
    Item = data.ToText();
  }
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override { _reported += Owner().Name + "(" + Item + ") "; }
  std::string Item;
  DESCRIBED(ScreenViewModel)
};
DESCRIBE(ScreenViewModel, Quib::ViewModel);

struct UISceneBinderTest : testing::Test, TestScene {
  // For each name there is a state in capitals, and a scene with two views. The second view is for the popup OTHER.
  void LoadScreens(std::initializer_list<std::string> names, const std::string& popupsScene = "first") {
    std::string map;
    for (const std::string& name : names) {
      std::string state = Engine::ToUpper(name);
      map += R"({ "UIState": ")" + state + R"(", "UnloadUIState": "HOME", "Scene": ")" + name +
             R"(", "_unloadSceneDelaySeconds": 1 }, )";
      if (name == "lost") continue;
      auto view = [](const std::string& object, const std::string& shownIn) {
        return R"({ "name": ")" + object +
               R"(", "active": false, "ScreenViewModel": {}, "QuibView": {}, "CanvasGroup": {},
                  "ViewConfiguration": { "_showOnStateList": [")" +
               shownIn + "\"] } }";
      };
      AddScene(name, R"({ "name": ")" + name + R"(_ui_root", "children": [)" + view(name, state) + ", " +
                         view(name + " extra", "OTHER") + "] }");
    }
    map += R"({ "UIState": "OTHER", "UnloadUIState": "-", "Scene": ")" + popupsScene + "\" }";
    Load(R"({ "name": "Binder", "UISceneBinder": { "UISceneBindConfig": { "SceneMap": [)" + map + "] } } }");
    for (const std::string& name : names) UIManager::Instance().RegisterState(0, Engine::ToUpper(name));
    UIManager::Instance().RegisterState(0, "HOME");
    UIManager::Instance().RegisterState(0, "VADOV");
    UIManager::Instance().RegisterState(1, "OTHER");
    App->Frame();
    _reported.clear();
  }
  void Visit(const std::string& state, const Engine::Any& context = {}) {
    UIManager::Instance().ChangeState(state, context);
    App->Frames(6);
  }
  static std::string Reported() { return std::exchange(_reported, {}); }
  static bool IsLoaded(const std::string& scene) {
    auto found = Engine::Scenes::Find(scene);
    return found && found->IsLoaded();
  }
};

TEST_F(UISceneBinderTest, AStateLoadsItsSceneAndPassesItsContext) {
  LoadScreens({"shop", "map"});
  Visit("SHOP", "sword");
  EXPECT_EQ(Reported(), "shop(sword) ");
  EXPECT_FALSE(Object("shop extra").IsActive());
  Visit("OTHER", "gear");
  EXPECT_EQ(Reported(), "shop extra(gear) ");
  UIManager::Instance().DisableLayer(1);

  UIManager::Instance().ChangeState("MAP", "harbour");
  UIManager::Instance().ChangeState("HOME");
  App->Frames(2);
  UIManager::Instance().ChangeState("MAP", "cave");  // its scene is still being loaded
  App->Frames(6);
  EXPECT_EQ(Reported(), "map(cave) ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(UISceneBinderTest, APopupCanBeInTheSceneOfTheScreenBelow) {
  const auto view = [](const std::string& name, const std::string& state) {
    return R"({ "name": ")" + name + R"(", "active": false, "ScreenViewModel": {}, "QuibView": {},
                "ViewConfiguration": { "_showOnStateList": [")" +
           state + "\"] } }";
  };
  AddScene("shop",
           R"({ "name": "shop_ui_root", "children": [)" + view("shop", "SHOP") + ", " + view("price", "PRICE") + "] }");
  Folder.Write("Features/Shop/screens.asset", R"({ "type": "UISceneBinderConfig", "SceneMap": [
    { "UIState": "SHOP", "Scene": "shop" }, { "UIState": "PRICE", "Layer": 1, "Scene": "shop" } ] })");
  Load(R"({ "name": "Binder", "UISceneBinder": { "FeatureScreens": "screens" } })");
  App->Frame();
  Reported();
  UIManager::Instance().ChangeState("SHOP", "sword");
  Visit("PRICE", "20 gold");
  EXPECT_EQ(Reported(), "shop(sword) price(20 gold) ");
}

// Each view is activated for a frame. A popup would flash over the screen if it weren't transparent then.
TEST_F(UISceneBinderTest, OtherViewsStayInvisibleWhileASceneLoads) {
  LoadScreens({"shop"});
  UIManager::Instance().ChangeState("SHOP");
  int32_t alive = 0;
  for (int32_t frame = 0; frame < 8; ++frame) {
    App->Frame();
    if (!Engine::Scenes::FindObject("shop extra") || !Object("shop extra").IsActive()) continue;
    ++alive;
    EXPECT_EQ(Find<Engine::CanvasGroup>("shop extra").Alpha, 0);
  }
  EXPECT_EQ(alive, 1);
  EXPECT_EQ(Find<Engine::CanvasGroup>("shop").Alpha, 1);
}

TEST_F(UISceneBinderTest, EachFeatureHasItsOwnScreens) {
  Folder.Write("Features/Shop/screens.asset", R"({ "type": "UISceneBinderConfig", "SceneMap": [
    { "UIState": "SHOP", "Scene": "shop" }, { "UIState": "PRICE", "Layer": 1 } ] })");
  Folder.Write("Features/Map/screens.asset",
               R"({ "type": "UISceneBinderConfig", "SceneMap": [{ "UIState": "MAP", "Layer": 2, "Scene": "map" }] })");
  for (const char* name : {"shop", "map"}) AddScene(name, R"({ "name": ")" + std::string(name) + "_ui_root\" }");
  Load(R"({ "name": "Binder", "UISceneBinder": { "FeatureScreens": "screens" } })");
  App->Frame();
  for (const char* state : {"SHOP", "PRICE", "MAP"}) Visit(state);
  EXPECT_EQ(UIManager::Instance().CurrentStates(), (std::vector<std::string>{"SHOP", "PRICE", "MAP"}));
  EXPECT_TRUE(IsLoaded("shop") && IsLoaded("map"));
  UIManager::Instance().DisableLayer(2);
  EXPECT_TRUE(Quib::UISceneBinder::IsShown("shop"));
  EXPECT_FALSE(Quib::UISceneBinder::IsShown("map") || Quib::UISceneBinder::IsShown("first"));
  EXPECT_EQ(Problems(), "");
}

TEST_F(UISceneBinderTest, TheDeveloperMenuSkipsScreensWithoutContent) {
  Folder.Write("Features/Shop/screens.asset", R"({ "type": "UISceneBinderConfig", "SceneMap": [
    { "UIState": "CARD", "Layer": 1, "NeedsContext": true, "Scene": "card" }, { "UIState": "FAR", "Layer": 2 } ] })");
  AddScene("card", R"({ "name": "card_ui_root" })");
  Load(R"({ "name": "Binder", "UISceneBinder": { "FeatureScreens": "screens" } })");
  const std::string menu = UIManager::Instance().DebugState;
  UIManager::Instance().IncludeDebugStates();
  Visit(menu);
  for (const char* state : {"CARD", "FAR"}) Visit(state);
  EXPECT_EQ(UIManager::Instance().CurrentStates(), std::vector{menu});
  Visit("CARD", "ace");
  EXPECT_EQ(UIManager::Instance().CurrentStates(), (std::vector<std::string>{"CARD", menu}));
}

TEST_F(UISceneBinderTest, AFailureDoesNotAffectLaterVisits) {
  LoadScreens({"lost", "shop"});
  Visit("LOST");
  EXPECT_NE(Problems(), "");
  Visit("HOME");
  EXPECT_EQ(Problems(), "");
  Visit("LOST");
  EXPECT_NE(Problems(), "");  // each visit tries to load the scene again

  Visit("SHOP", "broken");
  EXPECT_NE(Problems(), "");
  EXPECT_EQ(Reported(), "shop() ");
  Visit("OTHER");
  Visit("HOME");
  Visit("SHOP", "sword");
  EXPECT_EQ(Reported(), "shop extra() shop(sword) ");
}

TEST_F(UISceneBinderTest, OnlyRarelyUsedScenesAreUnloaded) {
  LoadScreens({"a", "b", "c", "d", "shop"});
  for (int round = 0; round < 2; ++round) {
    for (const char* state : {"A", "B", "C", "D"}) Visit(state);
  }
  Visit("SHOP");
  Visit("HOME");
  App->Frames(3, 0.5f);
  EXPECT_TRUE(IsLoaded("shop"));  // the scenes of the last two screens stay
  Visit("C");
  Visit("D");
  Visit("HOME");
  App->Frame(0.5f);
  Visit("SHOP");  // before its scene is unloaded
  App->Frames(3, 0.5f);
  EXPECT_TRUE(IsLoaded("shop"));
  EXPECT_TRUE(Object("shop").IsActive());

  Visit("C");
  Visit("D");
  Visit("HOME");
  App->Frames(3, 0.5f);
  EXPECT_FALSE(IsLoaded("shop"));
  for (const char* scene : {"a", "b", "c", "d"}) EXPECT_TRUE(IsLoaded(scene)) << scene;
  Reported();
  Visit("SHOP", "axe");
  EXPECT_EQ(Reported(), "shop(axe) ");

  Visit("VADOV");
  Visit("HOME");  // the counts start again from here: the first four stay
  EXPECT_EQ(Problems(), "");
}

TEST_F(UISceneBinderTest, ASceneStaysLoadedWhileItsPopupIsShown) {
  LoadScreens({"a", "b", "c", "d", "shop"}, "shop");
  for (int round = 0; round < 2; ++round) {
    for (const char* state : {"A", "B", "C", "D"}) Visit(state);
  }
  for (const char* state : {"SHOP", "OTHER", "C", "D"}) Visit(state);
  App->Frames(10, 0.5f);
  Visit("HOME");
  App->Frames(3, 0.5f);
  ASSERT_TRUE(IsLoaded("shop"));
  EXPECT_TRUE(Object("shop extra").IsActive());

  UIManager::Instance().DisableLayer(1);
  for (const char* state : {"C", "D", "HOME"}) Visit(state);
  App->Frames(10, 0.5f);
  EXPECT_FALSE(IsLoaded("shop"));
}

// A change of the game's state unloads scenes, too.
TEST_F(UISceneBinderTest, AScreenCanReopenWhileItsSceneIsUnloading) {
  LoadScreens({"shop"});
  Visit("SHOP", "sword");
  Visit("HOME");
  Engine::Scenes::Unload("shop");
  Visit("SHOP", "axe");
  ASSERT_TRUE(IsLoaded("shop"));
  EXPECT_TRUE(Object("shop").IsActive());
  EXPECT_EQ(Find<ScreenViewModel>("shop").Item, "axe");
  EXPECT_EQ(Problems(), "");
}

// However quickly the player goes on: while scenes are loaded, while their views get their data, or as they are closed.
TEST_F(UISceneBinderTest, TheScreenOfTheLastStateIsShownWithItsContext) {
  const std::vector<std::string> screens{"a", "b", "c", "d", "e", "f", "g"};
  LoadScreens({"a", "b", "c", "d", "e", "f", "g"});
  std::minstd_rand random;
  const auto draw = [&random](size_t count) { return size_t(random() % count); };
  const auto shown = [&] {
    std::string text;
    for (const std::string& name : screens) {
      auto root = Engine::Scenes::FindObject(name + "_ui_root");
      for (auto* screen : root ? root->FindAllBelow<ScreenViewModel>() : std::vector<ScreenViewModel*>()) {
        text += screen->Owner().Name + screen->Item;
      }
    }
    return text;
  };
  for (int round = 0; round < 500 && !HasFailure(); ++round) {
    std::string expected;
    for (size_t visits = draw(5) + 1; visits > 0; --visits) {
      const std::string& screen = screens[draw(screens.size())];
      const std::string context = std::to_string(draw(100));
      const bool goesHome = draw(4) == 0;
      UIManager::Instance().ChangeState(goesHome ? "HOME" : Engine::ToUpper(screen), context);
      expected = goesHome ? "" : screen + context;
      App->Frames(int(draw(6)), draw(4) == 0 ? 0.3f : 0.02f);
    }
    App->Frames(12, 0.02f);
    EXPECT_EQ(shown(), expected) << "in round " << round;
  }
  EXPECT_EQ(Problems(), "");
}

}  // namespace
