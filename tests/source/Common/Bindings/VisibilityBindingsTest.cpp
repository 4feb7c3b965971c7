// Values that show, hide, enable and fade objects.
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "source/Common/Util/Orientations.h"
#include "source/Common/ViewModels/Binding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

struct ShowViewModel : Quib::ViewModel {
  Quib::PropertyBinding<int32_t> Step;
  Quib::PropertyBinding<std::string> Title;
  Quib::PropertyBinding<bool> IsOpen, IsReady;
  Quib::PropertyBinding<std::vector<int32_t>> Rows;
  Quib::PropertyBinding<Quib::Orientations> Side;
  Quib::PropertyBinding<std::pair<int32_t, bool>> Change;
  DESCRIBED(ShowViewModel)
};
DESCRIBE(ShowViewModel, Quib::ViewModel, Step, Title, IsOpen, IsReady, Rows, Side, Change);

struct VisibilityBindingsTest : testing::Test, TestScene {
  // A row of five objects, and the given ones beside it.
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "UiRect": {}, "ShowViewModel": {}, "children": [ { "name": "0" }, { "name": "1" },
      { "name": "2" }, { "name": "3" }, { "name": "4" }, )" +
         objects + "] }");
    App->Frame();
  }
  static std::string Active() {
    std::string names;
    for (const char* name : {"0", "1", "2", "3", "4"}) {
      if (Object(name).IsActive()) names += name;
    }
    return names;
  }
  static ShowViewModel& Screen() { return Find<ShowViewModel>("Screen"); }
  static constexpr const char* Items = R"("_items": ["#0", "#1", "#2", "#3", "#4"])";
};

TEST_F(VisibilityBindingsTest, AVisibilityBindingToATextIsReported) {
  LoadWith(R"({ "name": "Mistaken", "ActiveBinding": { "_bindingProperty": "Title" } },
    { "name": "Right", "ActiveBinding": { "_bindingProperty": "IsOpen" } })");
  App->Frames(3);
  ASSERT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_NE(Engine::Log::Lines()[0].Text.find("Mistaken"), std::string::npos);
  Engine::Log::Clear();
}

TEST_F(VisibilityBindingsTest, ARowComparesItsPositionsWithANumber) {
  struct Case {
    const char* Behavior;
    int32_t Value;
    const char* Expected;
  };
  std::string objects;
  const Case cases[] = {{"Equal", 2, "2"},
                        {"LessOrEqual", 2, "012"},
                        {"LessThan", 2, "01"},
                        {"GreaterOrEqual", 2, "234"},
                        {"GreaterThan", -1, "01234"},
                        {"EqualOrLast", 7, "4"},
                        {"EqualOrLast", 2, "2"}};
  int32_t place = 0;
  for (const Case& one : cases) {
    // Each binding is on an inactive object, so that only the one in use changes the row in the loop below.
    objects +=
        (place ? ", " : "") + std::string(R"({ "name": "Case)") + std::to_string(place) +
        R"(", "active": false, "ActivatorBinding": { "_bindingProperty": "Unknown", "_indexBased": true, "_behavior": ")" +
        one.Behavior + "\", " + Items + " } }";
    ++place;
  }
  LoadWith(objects);
  for (place = 0; const Case& one : cases) {
    Object("Case" + std::to_string(place++)).Find<Quib::Binding>()->SetValue(one.Value);
    EXPECT_EQ(Active(), one.Expected) << one.Behavior;
  }
}

TEST_F(VisibilityBindingsTest, DelayedChangesAreAppliedOneByOne) {
  LoadWith(
      R"({ "name": "Slow", "DelayedActivatorBinding": { "_bindingProperty": "IsOpen", "_items": ["#0", "#1", "#2"] } })");
  const auto passes = [this](float seconds) { App->Frames(int(seconds * 50)); };
  passes(3.5f);
  EXPECT_EQ(Active(), "34");
  Screen().IsOpen = true;
  passes(1.5f);
  EXPECT_EQ(Active(), "034");
  Engine::Destroy(Object("1"));
  Engine::Destroy(Object("Slow"));
  passes(2);
  EXPECT_TRUE(Object("2").IsActive());
  EXPECT_EQ(Problems(), "");
}

TEST_F(VisibilityBindingsTest, AnObjectShowsItselfAgain) {
  LoadWith(R"({ "name": "Open", "active": false, "ActiveBinding": { "_bindingProperty": "IsOpen" } },
    { "name": "Both", "ActiveBinding": [ { "_bindingProperty": "IsOpen", "_useConditionIfMoreThanOneBinding": true },
      { "_bindingProperty": "IsReady", "_inverse": true, "_useConditionIfMoreThanOneBinding": true } ] },
    { "name": "Any", "ActiveBinding": [ { "_bindingProperty": "IsOpen", "_useConditionIfMoreThanOneBinding": true, "_conditionOperator": "Or" },
      { "_bindingProperty": "IsReady", "_useConditionIfMoreThanOneBinding": true, "_conditionOperator": "Or" } ] },
    { "name": "Full", "ActiveByCollectionCountBinding": { "_bindingProperty": "Rows", "_collectionMinCount": 2 } },
    { "name": "Few", "ActiveByEnumBinding": { "_bindingProperty": "Side", "_enumValues": [2, 3] } },
    { "name": "Left", "ActiveByOrientationBinding": { "_bindingProperty": "Side", "ValidOrientation": "Left" } },
    { "name": "Pick", "ActiveByIndexBinding": { "_bindingProperty": "Change", "_objectsToActivate": ["#0", "#1"] } })");
  const auto shown = [] {
    std::string names;
    for (const char* name : {"Open", "Both", "Any", "Full", "Few", "Left"}) {
      if (Object(name).IsActive()) names += name + std::string(" ");
    }
    return names;
  };
  EXPECT_EQ(shown(), "");
  Screen().IsOpen = true;
  Screen().Rows = std::vector{1, 2};
  Screen().Side = Quib::Orientations::Left;
  EXPECT_EQ(shown(), "Open Both Any Full Few Left ");
  Screen().IsReady = true;
  Screen().Rows = std::vector{1};
  Screen().Side = Quib::Orientations::Top;
  EXPECT_EQ(shown(), "Open Any Few ");
  Screen().IsOpen = false;
  EXPECT_EQ(shown(), "Any Few ");

  Screen().Change = std::pair(1, false);
  Screen().Change = std::pair(2, false);
  EXPECT_EQ(Active(), "0234");  // the first value was (0, false), and 2 is not its own
}

TEST_F(VisibilityBindingsTest, ComponentsAndControlsCanBeSwitched) {
  LoadWith(
      R"({ "name": "Picture", "UiRect": {}, "Image": {}, "ComponentActivatorBinding": { "_bindingProperty": "IsOpen", "_component": "#Picture:Image" } },
    { "name": "Kept", "UiRect": {}, "Image": {}, "ActiveBehaviourBinding": { "_bindingProperty": "IsOpen", "behaviour": "#Kept:Image", "_inverse": true } },
    { "name": "Many", "ConditionalActivatorBinding": { "_bindingProperty": "Step", "_conditions": { "Condition": "GreaterOrEqual", "Value": "3" }, "_items": ["#4", "#Touch:Image"] } },
    { "name": "Buy", "UiRect": {}, "Button": {}, "InteractiveBinding": [ { "_bindingProperty": "IsOpen", "_useAndConditionIfMoreThanOneBinding": true },
      { "_bindingProperty": "IsReady", "_useAndConditionIfMoreThanOneBinding": true } ] },
    { "name": "Touch", "UiRect": {}, "Image": {}, "RaycastTargetBinding": { "_bindingProperty": "IsReady" } })");
  const auto isOn = [](const char* name) { return Find<Engine::Image>(name).IsEnabled(); };
  EXPECT_FALSE(isOn("Picture"));
  EXPECT_FALSE(Object("4").IsActive());
  EXPECT_FALSE(isOn("Touch"));
  EXPECT_FALSE(Find<Engine::Image>("Touch").ReceivesPointer);
  Screen().IsOpen = true;
  Screen().Step = 3;
  EXPECT_TRUE(isOn("Picture"));
  EXPECT_TRUE(Object("4").IsActive());
  EXPECT_TRUE(isOn("Touch"));
  EXPECT_FALSE(Find<Engine::Button>("Buy").Interactable);
  Screen().IsReady = true;
  EXPECT_TRUE(Find<Engine::Button>("Buy").Interactable);

  EXPECT_FALSE(isOn("Kept"));
  Find<Engine::Image>("Kept").SetEnabled(true);
  Object("Kept").SetActive(false);
  Object("Kept").SetActive(true);
  EXPECT_FALSE(isOn("Kept"));
}

TEST_F(VisibilityBindingsTest, AnInterruptedFadeReversesFromItsPosition) {
  LoadWith(
      R"({ "name": "Panel", "UiRect": {}, "CanvasGroup": {}, "CanvasGroupAlphaActivatorBinding": { "_bindingProperty": "IsOpen",
      "_canvasGroup": "#Panel", "_smoothTransition": true, "_transitionDelay": 1 } },
    { "name": "Without", "CanvasGroupAlphaActivatorBinding": { "_bindingProperty": "IsOpen" } })");
  const auto& alpha = Find<Engine::CanvasGroup>("Panel").Alpha;
  EXPECT_EQ(alpha, 0);
  Screen().IsOpen = true;
  App->Frames(35);
  EXPECT_NEAR(alpha, 0.7f, 0.001f);
  Screen().IsOpen = false;
  EXPECT_NEAR(alpha, 0.7f, 0.001f);
  App->Frames(25);
  EXPECT_NEAR(alpha, 0.2f, 0.001f);
  App->Frames(20);
  EXPECT_EQ(alpha, 0);
  Object("Panel").SetActive(false);
  Screen().IsOpen = true;  // nobody sees it: no fade
  EXPECT_EQ(alpha, 1);
  EXPECT_EQ(Problems(), "Without has no canvas group to fade\n");
}

TEST_F(VisibilityBindingsTest, AlphaCanChangeWithoutAFade) {
  LoadWith(R"({ "name": "Group", "CanvasGroup": {}, "CanvasGroupAlphaBinding": { "_bindingProperty": "Step" } },
    { "name": "Picture", "Image": {}, "CanvasRendererAlphaBinding": { "_bindingProperty": "IsOpen", "_canvasRenderer": "#Picture", "_inverse": true, "_inactiveAlpha": 0.5 } })");
  EXPECT_EQ(Find<Engine::CanvasGroup>("Group").Alpha, 0);
  EXPECT_EQ(Find<Engine::Image>("Picture").Alpha, 1);
  Screen().Step = 1;
  Screen().IsOpen = true;
  EXPECT_EQ(Find<Engine::CanvasGroup>("Group").Alpha, 1);
  EXPECT_EQ(Find<Engine::Image>("Picture").Alpha, 0.5f);
}

}  // namespace
