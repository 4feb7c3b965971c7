// The parts of popups and their controls.
#include <gtest/gtest.h>

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Components/CustomUiSlider.h"
#include "source/Common/Components/Unused/ComponentActivationRefresher.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Screens/Unused/BackgroundClickBehaviour.h"
#include "tests/support/TestScene.h"

using namespace Quib;

namespace {
struct Tutorial : TutorialFacade {
  bool IsTutorialCompleted() const override { return IsCompleted; }
  bool IsCompleted = true;
};

struct PopupComponentsTest : testing::Test, TestScene {
  void LoadPopup(const std::string& background) {
    App.reset();
    Load(R"({ "name": "UI", "EventSystem": {}, "Canvas": {}, "children": [
      { "name": "Popup", "active": false, "Image": {}, "ObjectDestructor": {}, "BackgroundClickBehaviour": { "DelaySecondsToActivate": 0.1, )" +
         background + " } } ] }");
    App->Frame();
    auto& manager = Morvent::UIManager::Instance();
    manager.RegisterState(0, "HOME");
    manager.RegisterState(1, "POPUP");
    manager.ChangeState("POPUP");
  }
  void Open() {
    Object("Popup").SetActive(true);
    App->Frames(10);
  }
  void TapAt(float x, float y) {
    Engine::Input::Press({x, y});
    Engine::Input::Release();
    App->Frames(2);
  }
  static std::vector<std::string> Shown() { return Morvent::UIManager::Instance().CurrentStates(); }
};
}  // namespace

TEST_F(PopupComponentsTest, ATapBesideAPopupClosesIt) {
  LoadPopup(R"("_action": { "_type": "DisableLayer", "_disableLayer": 1 })");
  auto guide = Glidan::ServiceFactory::Instance().RegisterSingleton<TutorialFacade>(Engine::MakeOwned<Tutorial>());
  guide->IsCompleted = false;
  Open();
  TapAt(5, 5);
  EXPECT_EQ(Shown(), std::vector<std::string>{"POPUP"});  // taps beside the popup don't count during the tutorial

  guide->IsCompleted = true;
  Object("Popup").SetActive(false);
  Object("Popup").SetActive(true);
  TapAt(5, 5);  // the popup has only just opened
  EXPECT_EQ(Shown(), std::vector<std::string>{"POPUP"});
  App->Frames(10);
  TapAt(640, 360);
  EXPECT_EQ(Shown(), std::vector<std::string>{"POPUP"});
  TapAt(1275, 715);
  EXPECT_EQ(Shown(), std::vector<std::string>());
  EXPECT_EQ(Problems(), "");
}

TEST_F(PopupComponentsTest, ATapBesideAPopupCanOpenAStateOrCallAFunction) {  // also without a TutorialFacade
  LoadPopup(R"("_action": { "_changeState": "HOME" }, "_callExecuteActionAtEndOfFrame": false)");
  Open();
  TapAt(5, 5);
  EXPECT_EQ(Shown(), (std::vector<std::string>{"HOME", "POPUP"}));

  LoadPopup(R"("_action": { "_type": "CallMethod", "_callEvent": [["#Popup", "DestroyObject"]] })");
  Open();
  TapAt(5, 5);
  EXPECT_THROW(Object("Popup"), Engine::Error);
}

TEST_F(PopupComponentsTest, ComponentsCanBeDisabledForSomeFrames) {
  Load(R"({ "name": "A", "Canvas": {}, "Image": {}, "ComponentActivationRefresher": { "_framesToWait": 1.5,
      "_targetComponents": ["#A:Image", null] } },
    { "name": "B", "Canvas": {}, "Image": {}, "ComponentActivationRefresher": { "_framesToWait": 0,
      "_targetComponents": ["#B:Image"] } })");
  App->Frame();
  auto& image = Find<Engine::Image>("A");
  auto& refresher = Find<ComponentActivationRefresher>("A");
  EXPECT_TRUE(Find<Engine::Image>("B").IsEnabled());
  App->Frames(3);
  refresher.Refresh();
  std::string seen;
  for (int i = 0; i < 4; ++i) {
    seen += image.IsEnabled() ? '+' : '-';
    App->Frame();
  }
  EXPECT_EQ(seen, "--++");
  refresher.Refresh();
  refresher.SetEnabled(false);
  App->Frames(3);
  EXPECT_FALSE(image.IsEnabled());
}

TEST_F(PopupComponentsTest, ASliderReportsPressAndRelease) {
  Load(R"({ "name": "UI", "EventSystem": {}, "Canvas": {}, "children": [
    { "name": "Volume", "Image": {}, "CustomUiSlider": {} } ] })");
  App->Frame();
  auto& slider = Find<CustomUiSlider>("Volume");
  std::string reported;
  slider.PointerDownEvent.Add([&] { reported += "down at " + std::to_string(slider.Value()).substr(0, 4); });
  slider.PointerUpEvent.Add([&] { reported += ", up"; });
  Tap("Volume");
  EXPECT_EQ(reported, "down at 0.50, up");
}
