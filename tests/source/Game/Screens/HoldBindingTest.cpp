// Buttons that are held, pressed and released.
#include <gtest/gtest.h>

#include "source/Common/Bindings/ClickBinding.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "tests/support/TestScene.h"

namespace {

struct CardViewModel : Quib::ViewModel {
  void Hold() { Reported += "hold "; }
  void Release() { Reported += "release "; }
  void Press() { Reported += "press "; }
  void Click() { Reported += "click "; }
  std::string Reported;
  DESCRIBED(CardViewModel)
};
DESCRIBE(CardViewModel, Quib::ViewModel, Hold, Release, Press, Click);

struct Tutorial : Quib::TutorialManagerV2 {
  void Play(bool isPlaying) { _currentStepEntry = isPlaying ? std::make_shared<Quib::TutorialStepEntry>() : nullptr; }
  DESCRIBED(Tutorial)
};
DESCRIBE(Tutorial, Quib::TutorialManagerV2);

struct HoldBindingTest : testing::Test, TestScene {
  void LoadCard(const std::string& hold = "") {
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Tutorial", "Tutorial": {} },
      { "name": "Canvas", "Canvas": {}, "children": [ { "name": "Card", "Image": {}, "CardViewModel": {},
        "ClickBinding": { "_methodName": "Click" }, "ReleaseBinding": { "_methodName": "Release" },
        "HoldBinding": { "_methodName": "Hold")" +
         hold + "} } ] }");
    App->Frame();
  }
  void Press(int32_t frames) const {  // of 0.02 seconds
    Engine::Input::Press({float(Engine::Device().ScreenWidth) / 2, float(Engine::Device().ScreenHeight) / 2});
    App->Frames(frames);
  }
  std::string Release() const {  // the calls to the view model since the last time
    Engine::Input::Release();
    App->Frames(3);
    return std::exchange(Find<CardViewModel>("Card").Reported, "");
  }
  std::string PressAndRelease(int32_t frames) const {
    Press(frames);
    return Release();
  }
};

TEST_F(HoldBindingTest, ALongPressIsNoClick) {
  LoadCard();
  EXPECT_EQ(PressAndRelease(55), "click ");
  EXPECT_EQ(PressAndRelease(65), "hold release ");
  EXPECT_EQ(PressAndRelease(2), "click ");
  Press(0);
  App->Frame(5);  // a long frame, before the press is noticed
  EXPECT_EQ(Release(), "click ");
  EXPECT_FALSE(Engine::EventSystem::Current()->Selected());
  EXPECT_EQ(Problems(), "");
}

TEST_F(HoldBindingTest, HoldBindingsCanShareTheirSettings) {
  Folder.Write("hold.asset", R"({ "type": "HoldBindingDataProvider", "AlsoInvokeOnRelease": true })");
  LoadCard(R"(, "HoldTime": 9, "HoldBindingDataProvider": "Assets/hold.asset")");
  EXPECT_EQ(PressAndRelease(25), "click ");
  EXPECT_EQ(PressAndRelease(35), "hold hold release ");
}

TEST_F(HoldBindingTest, AClickAfterAnInterruptedHoldCounts) {
  LoadCard(R"(, "AlsoInvokeOnRelease": true)");
  auto& tutorial = Find<Tutorial>("Tutorial");
  Press(65);
  tutorial.Play(true);
  EXPECT_EQ(Release(), "hold ");
  EXPECT_EQ(PressAndRelease(65), "click ");  // during the tutorial a hold counts as a click
  tutorial.Play(false);
  EXPECT_EQ(PressAndRelease(2), "click ");

  Press(30);
  tutorial.Play(true);  // ends the hold, whose time must not go on after the tutorial
  EXPECT_EQ(Release(), "click ");
  tutorial.Play(false);
  App->Frames(65);
  EXPECT_EQ(Release(), "");

  Press(65);
  Engine::Application::SetPause(true);
  EXPECT_EQ(std::exchange(Find<CardViewModel>("Card").Reported, ""), "hold hold release ");
  Engine::Application::SetPause(false);
  EXPECT_EQ(Release(), "");
  EXPECT_EQ(PressAndRelease(2), "click ");

  Press(65);
  Object("Card").SetActive(false);
  Object("Card").SetActive(true);
  App->Frames(65);
  EXPECT_EQ(Release(), "hold ");
  EXPECT_EQ(PressAndRelease(2), "click ");
  EXPECT_EQ(Problems(), "");
}

TEST_F(HoldBindingTest, APressActsAtOnceAndShrinksItsElement) {
  Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [
      { "name": "Card", "Image": {}, "CardViewModel": {}, "PressBinding": { "_methodName": "Press" },
        "PressableFeedback": { "_transform": "#Face" }, "children": [ { "name": "Face", "scale": [2, 2, 2] } ] } ] })");
  App->Frame();
  const auto size = [] { return Object("Face").LocalScale().X; };
  Press(1);
  EXPECT_EQ(Find<CardViewModel>("Card").Reported, "press ");
  EXPECT_FLOAT_EQ(size(), 1.8f);
  Release();
  EXPECT_EQ(size(), 2);
  Press(1);
  Object("Card").SetActive(false);
  EXPECT_EQ(size(), 2);
}

}  // namespace
