// Errors that a screen must survive: mistakes in its data, an early end, and parts that never become active.
#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "app/samples/screens/SkyFacade.h"
#include "engine/files/Files.h"
#include "framework/Frames/EventProxy.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/ActiveBinding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/ScreenTest.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

std::shared_ptr<Quib::Samples::Star> AStar() {
  return Glidan::ServiceFactory::Instance().Resolve<Quib::Samples::SkyFacade>()->Stars()[3];
}

std::vector<std::string> AllMatches(const std::string& text, const char* pattern) {
  const std::regex regex(pattern);
  std::vector<std::string> matches;
  for (std::sregex_iterator match(text.begin(), text.end(), regex), end; match != end; ++match) {
    matches.push_back((*match)[1]);
  }
  return matches;
}

// ---- Mistakes

// Opens each screen. Returns the visible texts by the name of the scene.
std::map<std::string, std::string> VisitAll(Player& player) {
  std::map<std::string, std::string> texts;
  const std::pair<const char*, Engine::Any> states[] = {{"STAR_BOOK", {}}, {"STAR", AStar()}, {"HOME", {}}};
  for (const auto& [state, context] : states) {
    UIManager::Instance().ChangeState(state, context);
    player.Wait(0.3f);
    for (const auto* label : Engine::Scenes::FindAll<Engine::Label>()) {
      texts[label->Owner().GetScene()->Name] += label->Text + "\n";
    }
  }
  return texts;
}

// Replaces each name in the sample's files by a wrong one: keys, classes, fields, states, objects, assets.
TEST(BrokenScreensTest, AWrongNameAffectsOneScreenAndIsLoggedBriefly) {
  const std::string path = "Samples/screens/";
  TestFolder folder;
  std::map<std::string, std::string> files;
  for (const auto& file : std::filesystem::directory_iterator("Assets/" + path)) {
    const std::string name = file.path().filename();
    files[name] = Engine::Files::ReadText(file.path());
    folder.Write(path + name, files[name]);
  }
  const auto expected = VisitAll(*std::make_unique<Player>("sky", folder.Path));
  ASSERT_EQ(expected.size(), 3u);

  for (const auto& [file, text] : files) {
    const std::string scene = file.substr(0, file.find('.'));
    size_t place = 0;
    for (const std::string& name : AllMatches(text, "\"([^\"]*)\"")) {
      place = text.find('"' + name + '"', place) + 1;
      SCOPED_TRACE(file + ": " + name + " at " + std::to_string(place));
      std::string broken = text;
      folder.Write(path + file, broken.replace(place, name.size(), name.starts_with('#') ? "#Nobody" : "Nobody"));
      place += name.size() + 1;

      Player player("sky", folder.Path);
      const auto shown = VisitAll(player);
      const auto lines = Engine::Log::Lines();
      std::set<std::string> different;
      for (const auto& line : lines) different.insert(line.Text);
      EXPECT_LE(different.size(), 5u);
      EXPECT_LE(lines.size(), 25u);  // each row of a list may add one
      // An error on the screen must also be reported, except in texts, an object's own name and a trigger.
      const bool isFree = name.find(' ') != std::string::npos || name == "Tab" || name == "Leave";
      EXPECT_TRUE(shown == expected || isFree || !lines.empty() || !UnknownNames().empty());
      if (!expected.contains(scene)) continue;
      for (const auto& [other, texts] : expected) {
        if (other != scene) EXPECT_EQ(shown.contains(other) ? shown.at(other) : "", texts);
      }
    }
    folder.Write(path + file, text);
  }
}

// Also finds wrong names that only matter when a button is tapped.
TEST(BrokenScreensTest, UnknownNamesAreListed) {
  TestScene scene;
  scene.Load(R"({ "name": "Screen", "Canvas": {}, "StarViewModel": {}, "children": [
      { "name": "Look", "Label": {}, "TextBinding": { "_bindingProperty": "Nmae" }, "ClickBinding": { "_methodName": "OnLokClicked" } },
      { "name": "Slider", "Slider": {}, "SliderBinding": { "_bindingProperty": "LightYears", "_onChangeValue": "OnMvoed" } },
      { "name": "Tab", "Button": {}, "ChangeStateComponent": { "_state": "STRA" } },
      { "name": "Page", "ViewConfiguration": { "_showOnStateList": ["STAR", "STARS"] } },
      { "name": "Good", "TextBinding": { "_bindingProperty": "Name" }, "ClickBinding": { "_methodName": "StarViewModel.OnWishClicked" } } ] })");
  UIManager::Instance().RegisterState(1, "STAR");
  scene.App->Frame();
  EXPECT_EQ(UnknownNames(),
            (std::set<std::string>{"No scene has an EventSystem, so nobody can tap anything.",
                                   "Nobody has the UI state STARS that Page names in its ViewConfiguration.",
                                   "Nobody has the UI state STRA that Tab names in its ChangeStateComponent.",
                                   "Nobody has the command OnLokClicked that Look names in its ClickBinding.",
                                   "Nobody has the operation OnMvoed that Slider names in its SliderBinding.",
                                   "Nobody has the property Nmae that Look names in its TextBinding."}));
}

TEST(BrokenScreensTest, BindingsUseTheNearestViewModelOfAClass) {
  TestScene scene;
  scene.Load(R"({ "name": "Events", "EventSystem": {} },
    { "name": "Outer", "Canvas": {}, "StarViewModel": {}, "children": [ { "name": "Inner", "UiRect": {}, "StarViewModel": {}, "children": [
      { "name": "Look", "Label": {}, "TextBinding": { "_bindingProperty": "Name" },
        "ClickBinding": { "_methodName": "StarViewModel.OnLookClicked" } } ] } ] })");
  UIManager::Instance().RegisterState(1, "STAR");
  scene.App->Frame();
  const auto inner = AStar();
  TestScene::Find<Quib::ViewModel>("Inner").SetData(inner);
  TestScene::Find<Quib::ViewModel>("Outer").SetData(std::make_shared<Quib::Samples::Star>());
  EXPECT_EQ(TestScene::Find<Engine::Label>("Look").Text, inner->Name);
  scene.Tap("Look");
  EXPECT_EQ(UIManager::Instance().CurrentStateContextMap().at(0).second, Engine::Any(inner));
  EXPECT_EQ(TestScene::Problems(), "");
}

// ---- An early end

TEST(BrokenScreensTest, TheFirstSceneCanBeReloadedAtAnyMoment) {  // while scenes load, while views are bound or fade
  Player player("sky");
  for (int32_t frames = 0; frames < 40; ++frames) {
    SCOPED_TRACE(frames);
    UIManager::Instance().ChangeState("STAR_BOOK");
    player.App.Frames(frames / 2);
    UIManager::Instance().ChangeState("STAR", AStar());
    player.App.Frames(frames - frames / 2);
    UIManager::Instance().DisableLayer(1);
    Engine::Scenes::Load("sky");
    player.Wait();
    EXPECT_TRUE(Player::CanRead("Ten thousand stars"));
    EXPECT_EQ(Player::Problems(), "");
  }
}

struct BusyViewModel : Quib::ViewModel {
  static inline Engine::Operation<int32_t> Reply;
  static inline int32_t Calls;

  void OnShow() override {
    Reply.WhenDone(Engine::Bind<&BusyViewModel::HandleReply>(this));
    Engine::Scenes::Load("other", Engine::SceneMode::Additive)
        .WhenDone(Engine::Bind(this, [this](const Engine::Ref<Engine::Scene>&) { Count(); }));
    StartRoutine(Work());
    Morvent::EventProxy::StartCoroutine(Work());
    CallLater(0, Engine::Bind<&BusyViewModel::Count>(this));
  }
  void HandleReply(int32_t) { Count(); }
  void Count() { Calls += 1 + int32_t(Owner().Name.size()); }
  Engine::Routine Work() {
    co_await Engine::NextFrame();
    Count();
  }
  DESCRIBED(BusyViewModel)
};
DESCRIBE(BusyViewModel, Quib::ViewModel);

TEST(BrokenScreensTest, CallbacksForDestroyedScreensAreIgnored) {
  const auto callsAfter = [](const Engine::Callback<void()>& end) {
    BusyViewModel::Reply = {};
    BusyViewModel::Calls = 0;
    TestScene scene;
    scene.AddScene("other", "");
    scene.Load(R"({ "name": "Screen", "BusyViewModel": {} })");
    scene.App->Frame();
    TestScene::Find<BusyViewModel>("Screen").OnShow();
    end();
    scene.App->Frame();
    BusyViewModel::Reply.Finish(200);
    scene.App->Frames(3);
    EXPECT_EQ(TestScene::Problems(), "");
    return BusyViewModel::Calls;
  };
  EXPECT_EQ(callsAfter({}), 5 * 7);
  EXPECT_EQ(callsAfter([] { Engine::Destroy(TestScene::Object("Screen")); }), 0);
  EXPECT_EQ(callsAfter([] { Engine::DestroyNow(TestScene::Object("Screen")); }), 0);
  EXPECT_EQ(callsAfter([] { Engine::Scenes::Unload("first"); }), 0);
}

// ---- Parts that never become active

struct AllKindsViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::string> Text;
  Quib::PropertyBinding<int32_t> Number;
  Quib::PropertyBinding<bool> Flag;
  Quib::PropertyBinding<std::vector<std::string>> List;
  DESCRIBED(AllKindsViewModel)
};
DESCRIBE(AllKindsViewModel, Quib::ViewModel, Text, Number, Flag, List);

bool CanBeMade(const Engine::Type& type) {
  try {
    return type.Make() != nullptr;
  } catch (const Engine::NotSupportedError&) { return false; }
}

TEST(BrokenScreensTest, BindingsOnInactiveObjectsAreHarmless) {
  std::string objects;
  int32_t count = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator("source/Common/Bindings")) {
    if (file.path().extension() != ".cpp") continue;
    for (const std::string& name : AllMatches(Engine::Files::ReadText(file.path()), R"(DESCRIBE\((\w+Binding),)")) {
      const Engine::Type& type = *Engine::Type::Find(name);
      if (!type.FindField("_bindingProperty") || !CanBeMade(type)) continue;
      ++count;
      for (const std::string property : {"Text", "Number", "Flag", "List"}) {
        if (property == "Text" && type.IsA(Quib::ActiveBinding::OwnType)) continue;  // these log that a text is no flag
        objects += R"({ "active": false, ")" + name + R"(": { "_bindingProperty": ")" + property + "\" } },";
      }
    }
  }
  EXPECT_GT(count, 50);
  TestScene scene;
  scene.Load(R"({ "name": "Screen", "AllKindsViewModel": {}, "children": [)" + objects + "{} ] }");
  scene.App->Frame();
  auto& screen = TestScene::Find<AllKindsViewModel>("Screen");
  screen.Text = "text";
  screen.Number = 3;
  screen.Flag = true;
  screen.List = {"a", "b"};
  scene.App->Frames(2);
  Engine::Destroy(TestScene::Object("Screen"));
  scene.App->Frames(2);
  EXPECT_EQ(TestScene::Problems(), "");
}

}  // namespace
