// Values that start animations, and animations that call commands.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/AnimationCurveBinding.h"
#include "source/Common/Bindings/BaseLoadingWheelBinding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

struct MotionViewModel : Quib::ViewModel {
  Quib::PropertyBinding<bool> IsOpen, IsLoading;
  Quib::PropertyBinding<int32_t> Step;
  Quib::PropertyBinding<std::string> Trigger;
  Quib::PropertyBinding<float> Left;
  void Note() { Notes += "-"; }
  void NoteState(Engine::Animator&, const Engine::StateInfo& state, int32_t) {
    Notes += state.IsNamed("on") ? "+" : "?";
  }
  std::string Notes;
  DESCRIBED(MotionViewModel)
};
DESCRIBE(MotionViewModel, Quib::ViewModel, IsOpen, IsLoading, Step, Trigger, Left, Note, NoteState);

struct PictureBinding : Quib::BaseLoadingWheelBinding {
  void SetValue(const Engine::Any& value) override { LoadingWheelSetActive(value.ToBool()); }
  Engine::Vector3 LoadingWheelLocalScale() const override { return {2, 2, 2}; }
  void OnLoadingWheelInstantiated() override { AddDisableLoadingWheelComponent(); }
  DESCRIBED(PictureBinding)
};
DESCRIBE(PictureBinding, Quib::BaseLoadingWheelBinding);

struct AnimationBindingsTest : testing::Test, TestScene {
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "UiRect": {}, "MotionViewModel": {}, "children": [ )" + objects + "] }");
    App->Frame();
  }
  static MotionViewModel& Screen() { return Find<MotionViewModel>("Screen"); }
  static bool Shows(const char* name, const char* state) { return Find<Engine::Animator>(name).State().IsNamed(state); }
  // Goes from "off" to "on" by "go", and back by "back".
  static std::string Animator(const std::string& states = R"("on": { "Next": [ { "To": "off", "If": ["back"] } ] })") {
    return R"("Animator": { "Controller": { "type": "AnimatorController",
      "Parameters": { "go": "trigger", "back": "trigger", "open": false, "step": 0, "share": 0.0 },
      "Layers": [ { "Name": "Base", "States": { "off": { "Next": [ { "To": "on", "If": ["go"] } ] }, )" +
           states + " } } ] } }";
  }
};

TEST_F(AnimationBindingsTest, AnimatorsGetTheirParameters) {
  LoadWith(R"({ "name": "Door", )" + Animator() + R"(, "AnimatorParameterBinding": [
      { "_bindingProperty": "IsOpen", "_parameterName": "go" },
      { "_bindingProperty": "IsOpen", "_parameterName": "open", "_parameterType": "Boolean", "_inverseBoolean": true, "_keepParameterCached": true },
      { "_bindingProperty": "Step", "_parameterName": "step", "_parameterType": "Integer" },
      { "_bindingProperty": "Step", "_parameterName": "share", "_parameterType": "Float" } ] })");
  auto& animator = Find<Engine::Animator>("Door");
  App->Frames(2);
  EXPECT_TRUE(Shows("Door", "off"));
  EXPECT_EQ(animator.Get("open"), 1);
  Object("Door").SetActive(false);
  Screen().Step = 3;
  Screen().IsOpen = true;
  EXPECT_EQ(animator.Get("step"), 0);
  Object("Door").SetActive(true);
  EXPECT_EQ(animator.Get("step"), 3);
  EXPECT_EQ(animator.Get("share"), 3);
  EXPECT_EQ(animator.Get("open"), 0);
  App->Frames(2);
  EXPECT_TRUE(Shows("Door", "on"));

  animator.SetBool("open", true);
  animator.SetInt("step", 8);
  Object("Door").SetActive(false);
  Object("Door").SetActive(true);
  // The binding that caches its value sets "open" again. "step" stays as the animator had it.
  EXPECT_EQ(animator.Get("open"), 0);
  EXPECT_EQ(animator.Get("step"), 8);
}

TEST_F(AnimationBindingsTest, TriggersCanBeSetByNameAndByIndex) {
  LoadWith(
      R"({ "name": "Named", )" + Animator() +
      R"(, "AnimatorTriggerBinding": { "_bindingProperty": "Trigger", "_resetTriggers": true } },
    { "name": "Counted", "active": false, )" +
      Animator() +
      R"(, "children": [ { "name": "Inner", "IndexBasedTriggerAnimation": { "_bindingProperty": "Step", "_items": ["", "back", "go"] } } ] },
    { "name": "Any", "TriggerBinding": { "_bindingProperty": "Step", "_onChangeValue": [["#Screen", "Note"]] } })");
  Screen().Trigger = "go";
  Screen().Trigger = "back";  // resets the trigger "go" before the animator has seen it
  App->Frames(2);
  EXPECT_TRUE(Shows("Named", "off"));
  Screen().Trigger = "go";
  App->Frames(2);
  EXPECT_TRUE(Shows("Named", "on"));

  Object("Counted").SetActive(true);
  Screen().Step = 1;
  Screen().Step = 2;  // the animator hasn't been updated yet, so only this value counts
  App->Frames(3);
  EXPECT_TRUE(Shows("Counted", "on"));
  Screen().Step = -1;
  Screen().Step = 3;
  EXPECT_EQ(Screen().Notes, "-----");

  Object("Counted").SetActive(false);
  Screen().Step = 1;
  Engine::Destroy(Object("Inner"));
  App->Frames(2);
  Object("Counted").SetActive(true);
  App->Frames(2);
  EXPECT_EQ(Problems(), "");
}

TEST_F(AnimationBindingsTest, StatesCallCommands) {
  LoadWith(R"({ "name": "Page", "MotionViewModel": {}, "children": [ { "name": "Lamp", )" +
           Animator(R"("on": { "Behaviours": [ { "type": "StateMachineEventDispatcher" },
        { "type": "StateNotifierBinding", "_onStateEnterMethodBinding": "NoteState", "_onStateExitMethodBinding": "Note" } ],
        "Next": [ { "To": "off", "If": ["back"] } ] })") +
           R"(, "AnimatorStateEnterCommandBinding": { "_methodName": "Note", "_stateNames": ["off", "on", "on"] },
        "AnimatorStateExitCommandBinding": { "_methodName": "Note", "_stateNames": ["off"] } } ] })");
  Find<Engine::Animator>("Lamp").SetTrigger("go");
  App->Frames(2);
  EXPECT_EQ(Find<MotionViewModel>("Page").Notes, "-+");
  EXPECT_EQ(Screen().Notes, "+");
  Find<Engine::Animator>("Lamp").SetTrigger("back");
  App->Frames(2);
  EXPECT_EQ(Find<MotionViewModel>("Page").Notes, "-+-");
  EXPECT_EQ(Screen().Notes, "+-");
}

TEST_F(AnimationBindingsTest, ClipsCanPlayWithoutAnAnimator) {
  const auto clip = [](const char* name, int32_t size) {
    return R"({ "type": "Clip", "Name": ")" + std::string(name) +
           R"(", "Curves": [ { "Field": "UiRect.Depth", "Curve": [[0, )" + std::to_string(size) + "]] } ] }";
  };
  LoadWith(
      R"({ "name": "Star", "UiRect": { "Depth": 9 }, "ClipPlayer": { "Clip": )" + clip("default", 1) +
      R"(, "Clips": [)" + clip("small", 2) + ", " + clip("large", 3) +
      R"(] }, "LegacyAnimationBinding": [ { "_bindingProperty": "Trigger" }, { "_bindingProperty": "IsOpen" }, { "_bindingProperty": "Step" } ] })");
  const auto& shown = Find<Engine::UiRect>("Star").Depth;
  EXPECT_EQ(shown, 2);  // the first clip, for step 0
  Screen().Trigger = "large";
  EXPECT_EQ(shown, 3);
  Screen().IsOpen = true;
  EXPECT_EQ(shown, 1);
  Screen().Step = 1;
  EXPECT_EQ(shown, 3);
  Screen().Step = 2;
  Screen().IsOpen = false;
  Screen().Trigger = "unknown";
  EXPECT_EQ(shown, 3);
}

struct CurveTest : AnimationBindingsTest {
  void LoadCurve(const std::string& settings) {
    LoadWith(R"({ "name": "Box", "at": [10, 0, 0], "AnimationCurveBinding": { "_bindingProperty": "IsOpen", )" +
             settings +
             R"(, "_position": { "Play": true, "CurveAxisX": [[0, 0, 100, 100], [1, 100, 100, 100]] },
        "_scale": { "Play": true, "IsSingleCurve": true, "SingleCurve": [[0, 1, 1, 1], [1, 2, 1, 1]] } } })");
  }
  static float Place() { return Object("Box").LocalPosition().X; }
  static float Size() { return Object("Box").LocalScale().Y; }
};

TEST_F(CurveTest, ACurveRunsAndReturns) {
  LoadCurve(R"("_time": 1)");
  App->Frames(10);
  EXPECT_EQ(Place(), 10);
  Screen().IsOpen = true;
  App->Frames(25);
  EXPECT_NEAR(Place(), 60, 0.1f);
  EXPECT_NEAR(Size(), 1.5f, 0.01f);
  Screen().IsOpen = false;
  App->Frames(20);
  EXPECT_NEAR(Place(), 100, 0.1f);
  App->Frames(10);
  EXPECT_LT(Place(), 105);
  App->Frames(60);
  EXPECT_NEAR(Place(), 9, 0.1f);
  EXPECT_NEAR(Size(), 1, 0.01f);
  Screen().IsOpen = true;
  Screen().IsOpen = false;
  Screen().IsOpen = true;  // only the last value counts
  App->Frames(200);
  EXPECT_EQ(Size(), 2);
}

TEST_F(CurveTest, AnInterruptedCurveReversesFromItsPosition) {
  LoadCurve(R"("_time": 1, "_waitAnimation": false)");
  Screen().IsOpen = true;
  App->Frames(35);
  EXPECT_NEAR(Size(), 1.7f, 0.01f);
  Screen().IsOpen = false;
  App->Frames(25);
  EXPECT_NEAR(Size(), 1.2f, 0.01f);
  Screen().IsOpen = true;
  App->Frames(5);
  EXPECT_NEAR(Size(), 1.3f, 0.01f);
  Engine::Destroy(Object("Box"));
  App->Frames(5);
  EXPECT_EQ(Problems(), "");
}

TEST_F(CurveTest, WithoutADurationTheValueChangesAtOnce) {
  LoadCurve(R"("_time": 0)");
  for (const auto& [isOpen, size] : {std::pair(true, 2.0f), {false, 1.0f}}) {
    Screen().IsOpen = isOpen;
    App->Frame();
    EXPECT_EQ(Size(), size);
  }
}

struct LoadingWheelTest : AnimationBindingsTest {
  void LoadPicture(const std::string& wheel = "LoadingWheelSmall") {
    Folder.Write("BuiltIn/LoadingWheelSmall.template",
                 R"({ "type": "Template", "name": "Wheel", "UiRect": { "AnchoredPosition": [5, 5] } })");
    LoadWith(
        R"({ "name": "Picture", "UiRect": {}, "Image": {}, "PictureBinding": { "_bindingProperty": "IsLoading", "_loadingWheelTemplateName": ")" +
        wheel +
        R"(", "_gameObjsListHideWithLoadingWheel": ["#Frame"], "_gameObjsListShowWithLoadingWheel": ["#Hint"] } },
      { "name": "Frame" }, { "name": "Hint", "active": false })");
  }
  static std::string Shown() {
    std::string names;
    for (const char* name : {"Frame", "Hint"}) {
      if (Object(name).IsActive()) names += name + std::string(" ");
    }
    const auto wheel = Object("Picture").Child("Wheel");
    return names + (wheel && wheel->IsActive() ? "Wheel" : "");
  }
};

TEST_F(LoadingWheelTest, TheLoadingWheelTurnsWhileItIsActive) {
  LoadPicture();
  Screen().IsLoading = true;
  Screen().IsLoading = false;
  App->Frames(2);
  EXPECT_EQ(Shown(), "Frame ");
  Screen().IsLoading = true;
  App->Frames(2);
  EXPECT_EQ(Shown(), "Hint Wheel");
  EXPECT_EQ(Object("Wheel").Parent(), Engine::Ref(Object("Picture")));
  EXPECT_EQ(Object("Wheel").LocalScale().X, 2);
  EXPECT_EQ(Find<Engine::UiRect>("Wheel").AnchoredPosition, Engine::Vector2());
  App->Frames(2);
  EXPECT_TRUE(Object("Wheel").IsActive());
  auto picture = Engine::CreateAsset<Engine::Texture>();
  Find<Engine::Image>("Picture").Sprite = Engine::Sprite::Of(picture);
  App->Frames(2);
  EXPECT_FALSE(Object("Wheel").IsActive());
}

TEST(BuiltInLoadingWheelTest, TheBuiltInLoadingWheelTurns) {
  Engine::Application app({.Assets = "Assets"});
  app.Start();
  const auto wheel = Engine::Resources::Load<Engine::SceneObject>("LoadingWheelSmall");
  ASSERT_TRUE(wheel);
  auto& canvas = Engine::SceneObject::Create("canvas");
  canvas.Add<Engine::Canvas>();
  const Engine::SceneObject& shown = Engine::Copy(*wheel, canvas);
  app.Frames(12);
  const float turned = shown.LocalAngles().Z;
  app.Frames(12);
  EXPECT_NE(shown.LocalAngles().Z, turned);
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(LoadingWheelTest, TheLoadingWheelIsOptional) {
  LoadPicture("Nothing");
  Screen().IsLoading = true;
  App->Frames(3);
  EXPECT_TRUE(Object("Frame").IsActive());
  EXPECT_EQ(Problems(), "There is no SceneObject Assets/BuiltIn/Nothing.\n");
}

}  // namespace
