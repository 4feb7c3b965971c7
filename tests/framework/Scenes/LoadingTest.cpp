/*
 * Plays whole scene changes through a headless application and checks the order of loaded scenes,
 * the refusals and the logged problems. The fixture writes small scene files into a temporary
 * folder, starts the application on it and records each loaded scene in one string, which the
 * tests compare after running a number of frames. Most tests first load the scene holding the
 * loading screen, whose manager outlives the scene changes it makes. Time advances only through
 * the frame calls, so the delays can be checked exactly.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "framework/Scenes/Unused/LoadSceneOnStart.h"
#include "framework/Scenes/Unused/LoadingManager.h"
#include "tests/support/TestFolder.h"

namespace {

using Morvent::LoadingManager;

// The screen is covered 0.1 s after its parameter was set, and visible again 0.1 s after it was reset.
constexpr const char* _screenScene = R"({ "type": "Scene", "objects": [ { "name": "Screen",
  "LoadingManager": { "LoadingModes": [
    { "LoadingModeKey": "slow", "InBool": "Curtain", "EmptyTransitionSceneName": "empty", "DelayBeforeLoad": 0.5, "DelayBeforeHide": 0.3 },
    { "LoadingModeKey": "slow", "InBool": "Show" } ] },
  "Animator": { "Controller": { "type": "AnimatorController", "Parameters": { "Show": false, "Curtain": false },
    "Layers": [ { "Name": "Base", "States": {
      "Off":  { "Next": [ { "To": "In", "If": ["Curtain"] }, { "To": "In", "If": ["Show"] } ] },
      "In":   { "Clip": { "Length": 0.1, "Events": [ { "Time": 0.1, "Function": "SetLoadScreenOn" } ] },
                "Next": [ { "To": "Out", "At": 1, "If": ["!Curtain", "!Show"] } ] },
      "Out":  { "Clip": { "Length": 0.1, "Events": [ { "Time": 0.1, "Function": "SetLoadScreenOff" } ] },
                "Next": [ { "To": "Off", "At": 1 } ] } } } ] } } } ] })";

struct LoadingTest : testing::Test {
  LoadingTest() {
    Folder.Write("project.asset", R"({ "type": "Project", "FirstScene": "screen" })");
    Folder.Write("screen.scene", _screenScene);
    for (const char* name : {"empty", "home", "ui", "map"}) {
      Folder.Write(std::string(name) + ".scene", R"({ "type": "Scene", "objects": [{ "name": "Content" }] })");
    }
    Folder.Write("boot.scene", R"({ "type": "Scene", "objects": [{ "LoadSceneOnStart": {
        "SceneToLoad": "ui", "LoadMode": "Additive", "UseLoadingManager": false, "UnloadThisSceneAfterLoad": true } }] })");
    Folder.Write("start.scene",
                 R"({ "type": "Scene", "objects": [{ "LoadSceneOnStart": { "SceneToLoad": "home" } }] })");
    App.emplace(Engine::ApplicationSettings{.Assets = Folder.Path});
    App->Start();
    // An additive load is marked with a plus, so home followed by ui on top of it reads "home +ui
    // ". The trailing space belongs to every entry and must appear in the expected texts.
    Engine::Scenes::Loaded().Add([this](Engine::Scene& scene, Engine::SceneMode mode) {
      Story += (mode == Engine::SceneMode::Additive ? "+" : "") + scene.Name + " ";
    });
  }
  // The frame lets the requested load take place. Clearing the story afterwards makes it begin
  // with the loads of the test itself.
  void LoadScreen() {
    Engine::Scenes::Load("screen");
    App->Frame();
    Story.clear();
  }
  // Rounding matters because 0.3f / 0.02f need not be exactly 15, and cutting off the fraction
  // could lose a frame.
  void RunFor(float seconds) { App->Frames(int32_t(std::lround(seconds / 0.02f))); }
  // The log isn't cleared here, so a comparison covers everything logged so far, not just what is
  // new since the last call.
  static std::vector<std::string> Problems() {
    std::vector<std::string> texts;
    for (const auto& line : Engine::Log::Lines()) texts.push_back(line.Text);
    return texts;
  }
  // Declared before the application so that it is destroyed after it. The application is optional
  // because the files must be written before it is constructed.
  TestFolder Folder;
  std::optional<Engine::Application> App;
  std::string Story;
};

TEST_F(LoadingTest, ScenesChangeWhileTheScreenIsCovered) {
  LoadScreen();
  Engine::Time::SetScale(1);
  // Two modes share the key "slow", and the first one applies. Covering takes 0.1 s and the delay
  // before loading 0.5 s, so nothing is loaded at 0.4 s. By 0.9 s all scenes are there, but the
  // 0.3 s before hiding keep the load running.
  auto load = LoadingManager::Load("slow", "home", {"ui", "map"}, [this] { Story += "end "; });
  EXPECT_TRUE(load.IsRunning());
  EXPECT_FALSE(LoadingManager::Load("", "map").IsRunning());
  EXPECT_EQ(Problems(),
            std::vector<std::string>{
                "[LoadingManager::InternalLoad] Trying to load another scene before being done with the first."});
  RunFor(0.4f);
  Engine::Time::SetScale(0);  // the delays are real time
  EXPECT_EQ(Story, "");
  RunFor(0.5f);
  EXPECT_EQ(Story, "empty home +ui +map end ");
  EXPECT_TRUE(load.IsRunning());
  RunFor(0.3f);
  EXPECT_FALSE(load.IsRunning());
  EXPECT_EQ(Engine::Scenes::FindObject("Screen")->Find<Engine::Animator>()->Get("Curtain"), 0);
  EXPECT_TRUE(LoadingManager::Load("unknown mode", "map").IsRunning());  // even while the screen is still covered
  Engine::Time::SetScale(1);
  RunFor(1);
  EXPECT_EQ(Story, "empty home +ui +map end map ");
}

TEST_F(LoadingTest, AFailedOrStoppedLoadFreesTheManager) {
  LoadScreen();
  auto manager = LoadingManager::Instance();
  // The scene is loaded before the callback throws, so "home" still enters the story. The error
  // and the missing scene below give one log line each.
  LoadingManager::Load("", "home", {}, [] { throw Engine::Error("unwilling"); });
  RunFor(1);
  LoadingManager::Load("", "nowhere");
  RunFor(1);
  LoadingManager::Load("", "map");
  // Stopping the routines before a frame has run means that "map" is not loaded, and the manager
  // accepts the next load at once.
  manager->StopAllRoutines();
  EXPECT_TRUE(LoadingManager::Load("", "ui").IsRunning());
  RunFor(1);
  EXPECT_EQ(Story, "home ui ");
  EXPECT_EQ(Problems().size(), 2u);

  manager->Owner().SetActive(false);
  EXPECT_FALSE(LoadingManager::Load("", "map").IsRunning());
  manager->Owner().SetActive(true);
  EXPECT_TRUE(LoadingManager::Load("", "map").IsRunning());
}

TEST_F(LoadingTest, TheFirstLoadingManagerIsKept) {
  LoadScreen();
  auto first = LoadingManager::Instance();
  // The scene brings a second manager, which has to give way to the one that survived from the
  // first load.
  Engine::Scenes::Load("screen");
  App->Frame();
  EXPECT_EQ(LoadingManager::Instance(), first);
  EXPECT_EQ(Engine::Scenes::FindAll<LoadingManager>().size(), 1u);
  // The instance must be gone at once, or the bare manager created next would count as the second
  // one and be dropped.
  Engine::DestroyNow(first);
  auto& bare = Engine::SceneObject::Create("bare").Add<LoadingManager>();
  EXPECT_EQ(LoadingManager::Instance(), &bare);
  LoadingManager::Load("", "home");  // without an animator there is nothing to wait for
  App->Frames(10);
  EXPECT_EQ(Story, "screen home ");
}

TEST_F(LoadingTest, ASceneMayLoadTheNext) {
  // This scene loads "ui" beside itself without a manager, then unloads itself. The scene "start"
  // further down leaves everything but its target at the defaults.
  Engine::Scenes::Load("boot");
  App->Frames(3);
  EXPECT_FALSE(Engine::Scenes::Find("boot"));
  EXPECT_TRUE(Engine::Scenes::Find("ui"));

  LoadScreen();
  Engine::Scenes::Load("start");
  RunFor(1);
  EXPECT_TRUE(Engine::Scenes::Find("home"));
  Engine::SceneObject::Create("unset").Add<Morvent::LoadSceneOnStart>();
  RunFor(1);
  EXPECT_TRUE(Engine::Scenes::Find("home"));
  EXPECT_EQ(Problems(), std::vector<std::string>{"unset doesn't set the scene to load."});
}

}  // namespace
