// Values that are animated: counting numbers, level bars, countdowns.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "source/Common/Bindings/LevelProgressModel.h"
#include "source/Common/Bindings/RollingValueBinding.h"
#include "source/Common/Bindings/Unused/RollingValueTextBinding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

struct RollingViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Any> Amount;
  Quib::PropertyBinding<Quib::LevelProgressModel> Level;
  Quib::PropertyBinding<float> Left;
  void OnRolled() { ++Rolled; }
  int32_t Rolled = 0;
  DESCRIBED(RollingViewModel)
};
DESCRIBE(RollingViewModel, Quib::ViewModel, Amount, Level, Left, OnRolled);

struct RollingBindingsTest : testing::Test, TestScene {
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "UiRect": {}, "RollingViewModel": {}, "children": [ )" + objects + "] }");
    App->Frame();
  }
  void LoadRolling(const std::string& settings = "", const std::string& companions = "") {
    LoadWith(R"({ "name": "Gold", "Label": {}, )" + companions +
             R"("RollingValueBinding": { "_bindingProperty": "Amount", "OnFinished": [["#Screen", "OnRolled"]])" +
             settings + " } }");
  }
  void Passes(float seconds) { App->Frames(int(std::lround(seconds * 50))); }
  static RollingViewModel& Screen() { return Find<RollingViewModel>("Screen"); }
  static std::string Text(const char* name = "Gold") { return Find<Engine::Label>(name).Text; }
};

TEST_F(RollingBindingsTest, ANumberRollsLongerForALargerChange) {
  LoadRolling();
  struct Case {
    float From, To, Seconds;
  };
  for (const auto& [from, to, seconds] : {Case{0, 50, 3}, {100, 50150, 6.5f}, {0, 200000, 10}}) {
    Screen().Amount = Quib::RollingValueContext(from, true);
    Screen().Rolled = 0;
    Screen().Amount = to;
    Passes(seconds - 0.1f);
    EXPECT_EQ(Screen().Rolled, 0) << to;
    Passes(0.2f);
    EXPECT_EQ(Screen().Rolled, 1) << to;
    EXPECT_FALSE(Find<Quib::RollingValueBinding>("Gold").IsEnabled());
  }
  EXPECT_EQ(Text(), "200k");
}

TEST_F(RollingBindingsTest, ARollingNumberSupportsSignCapAndRounding) {
  LoadRolling(R"(, "PositiveStringFormat": "+{0}", "NegativeOutlineColor": "#FF0000")");
  const auto outline = [] {
    return Find<Engine::Label>("Gold").SharedFontMaterial->Get<Engine::Color>("_OutlineColor");
  };
  const auto show = [](float value, float cap) { Screen().Amount = Quib::RollingValueContext(value, true, cap); };
  show(3.5f, 100);
  EXPECT_EQ(Text(), "+4/100");
  EXPECT_EQ(outline(), Engine::Color());
  show(2.5f, -1);
  EXPECT_EQ(Text(), "+2");
  show(-0.2f, 5);
  EXPECT_EQ(Text(), "0/5");
  Screen().Amount = -7;  // a number without a context doesn't change the cap
  Passes(4);
  EXPECT_EQ(Text(), "-7/5");
  EXPECT_EQ(outline(), (Engine::Color{1, 0, 0, 1}));
  Screen().Amount = std::string("none of my values");
  EXPECT_EQ(Text(), "-7/5");
  show(float(INT32_MAX), -1);
  EXPECT_EQ(Text(), "+2147.4M");
}

TEST_F(RollingBindingsTest, AHiddenNumberChangesAtOnce) {
  LoadRolling();
  Object("Gold").SetActive(false);
  Screen().Amount = 20;
  EXPECT_EQ(Text(), "20");
  Object("Gold").SetActive(true);
  Passes(1);
  EXPECT_EQ(Screen().Rolled, 0);
  Find<Quib::RollingValueBinding>("Gold").WaitForActiveToAnimate = true;
  Object("Gold").SetActive(false);
  Screen().Amount = 30;
  Passes(5);
  EXPECT_EQ(Text(), "20");
  Object("Gold").SetActive(true);
  Passes(1.5f);
  EXPECT_EQ(Text(), "25");
  Engine::Time::SetScale(0);
  Passes(1);
  Engine::Time::SetScale(1);
  Passes(1.6f);
  EXPECT_EQ(Text(), "30");
}

TEST_F(RollingBindingsTest, ASliderRollsAlong) {
  LoadRolling(R"(, "RoundValue": false)", R"("Slider": { "Max": 2000, "Value": 10 }, )");
  Screen().Amount = 12.5f;
  EXPECT_EQ(Text(), "10");
  Passes(1.5f);
  EXPECT_NEAR(Find<Engine::Slider>("Gold").Value(), 11.25f, 0.1f);
  Passes(2);
  EXPECT_EQ(Text(), "12.5");
  Screen().Amount = Quib::RollingValueContext(1234.5f, true);
  EXPECT_EQ(Text(), "1.2k");
}

TEST_F(RollingBindingsTest, ATextCountsForASecond) {
  LoadWith(
      R"({ "name": "Count", "Label": {}, "RollingValueTextBinding": { "_bindingProperty": "Amount", "CountingTime": 5, "Format": "{0} won" } })");
  Screen().Amount = 7;
  EXPECT_EQ(Text("Count"), "0 won");
  Passes(0.2f);
  EXPECT_NE(Text("Count"), "7 won");
  EXPECT_EQ(Text("Count").find('.'), std::string::npos);
  Passes(0.9f);
  EXPECT_EQ(Text("Count"), "7 won");
  Object("Count").SetActive(false);
  Object("Count").SetActive(true);
  EXPECT_EQ(Text("Count"), "0 won");
}

TEST_F(RollingBindingsTest, ALevelBarRunsThroughItsLevels) {
  LoadWith(
      R"({ "name": "Bar", "UiRect": {}, "LevelProgressBarBinding": { "_bindingProperty": "Level", "Curve": [[0, 0.02]] } })");
  const auto& edge = Find<Engine::UiRect>("Bar").AnchorMax.X;
  Screen().Level = Quib::LevelProgressModel{3, 0.5f};
  Passes(2);
  EXPECT_EQ(edge, 0.5f);
  Screen().Level = Quib::LevelProgressModel{5, 0.2f};
  int32_t falls = 0;
  for (float before = edge; edge != 0.2f || falls < 2; before = edge) {
    App->Frame();
    if (edge < before) ++falls;
    ASSERT_LT(Engine::Time::Now(), 10);
  }
  EXPECT_EQ(falls, 2);
  Screen().Level = Quib::LevelProgressModel{9, 0.05f, 2};
  App->Frame();
  Object("Bar").SetActive(false);
  EXPECT_EQ(edge, 0.1f);
  Object("Bar").SetActive(true);
  Screen().Level = Quib::LevelProgressModel{9, 0.9f};
  Passes(2);
  EXPECT_EQ(edge, 0.9f);
}

TEST_F(RollingBindingsTest, ALevelBarIsEquallyFastOnSlowDevices) {
  LoadWith(
      R"({ "name": "Bar", "UiRect": {}, "LevelProgressBarBinding": { "_bindingProperty": "Level", "Curve": [[0, 0.02]] } })");
  for (const auto& [frames, seconds] : {std::pair(60, 1 / 120.0f), {15, 1 / 30.0f}, {5, 0.1f}}) {
    Screen().Level = Quib::LevelProgressModel{3, 0.9f};
    App->Frames(frames, seconds);
    EXPECT_NEAR(Find<Engine::UiRect>("Bar").AnchorMax.X, 0.37f, 0.04f) << seconds;
    Object("Bar").SetActive(false);
    Object("Bar").SetActive(true);
  }
}

TEST_F(RollingBindingsTest, ACountdownFiresItsTriggers) {
  LoadWith(
      R"({ "name": "Clock", "Animator": { "Controller": { "type": "AnimatorController", "Parameters": { "soon": "trigger", "now": "trigger" },
      "Layers": [ { "Name": "Base", "Any": [ { "To": "soon", "If": ["soon"] }, { "To": "now", "If": ["now"] } ], "States": { "calm": {}, "soon": {}, "now": {} } } ] } },
    "TimerAnimationBinding": { "_bindingProperty": "Left", "_timerAnimationParams": [ { "TimeToPlayInSeconds": 5, "AnimatorParameter": "now" }, { "TimeToPlayInSeconds": 10, "AnimatorParameter": "soon" } ] } })");
  const auto state = [] {
    for (const char* name : {"calm", "soon", "now"}) {
      if (Find<Engine::Animator>("Clock").State().IsNamed(name)) return name;
    }
    return "";
  };
  Screen().Left = 30.0f;
  Passes(19.9f);
  EXPECT_STREQ(state(), "calm");
  Passes(0.2f);
  EXPECT_STREQ(state(), "soon");
  Passes(4.8f);
  EXPECT_STREQ(state(), "soon");
  Passes(0.2f);
  EXPECT_STREQ(state(), "now");
  Screen().Left = 8.0f;  // the trigger "soon" at 10 seconds is overdue and fires at once
  Passes(0.1f);
  EXPECT_STREQ(state(), "soon");
  Passes(3);
  EXPECT_STREQ(state(), "now");
  Screen().Left = 12.0f;
  Passes(1);
  Screen().Left = 0.0f;  // the previous countdown goes on
  Passes(4);
  EXPECT_STREQ(state(), "soon");
  Passes(3);
  EXPECT_STREQ(state(), "now");
}

}  // namespace
