// Values, texts and pictures that code animates.
#include <gtest/gtest.h>

#include "framework/Framework.h"
#include "source/Common/Animation/AnimationEventDispatcher.h"
#include "source/Common/Animation/ProgressBarUtils.h"
#include "source/Common/Animation/UIAnimationTransition.h"
#include "source/Common/Animation/Unused/ParticleUnscaledTime.h"
#include "source/Common/Animation/Unused/TriggerAnimatorOnEnable.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

using namespace Quib;

struct TransitionsTest : testing::Test, TestScene {
  // The number of frames until the condition is false.
  template <class F>
  int Count(F holds) const {
    int frames = 0;
    for (; holds() && frames < 1000; ++frames) App->Frame(0.05f);
    return frames;
  }
};

struct BarViewModel : ViewModel {
  PropertyBinding<float> Progress;
  int Steps = 0;
  void OnStep() { ++Steps; }
  DESCRIBED(BarViewModel)
};
DESCRIBE(BarViewModel, ViewModel, Progress, OnStep);

TEST_F(TransitionsTest, TheNumberOfStepsDependsOnTheFirstFrame) {
  Load(R"({ "name": "Bar", "BarViewModel": {} })");
  App->Frame();
  auto& bar = Find<BarViewModel>("Bar");
  App->Frame(0);
  auto routine = bar.StartRoutine(ProgressBarUtils::DoAnimatedProgress(bar.Progress, 2, 4));
  App->Frame(1 / 32.0f);
  EXPECT_EQ(bar.Progress, 2.0f);
  App->Frames(24, 9);
  EXPECT_FLOAT_EQ(bar.Progress, 3);
  EXPECT_NEAR(Count([&] { return routine.IsRunning(); }), 24, 1);
  EXPECT_EQ(bar.Progress, 4.0f);
}

TEST_F(TransitionsTest, APictureFadesInAndTwiceAsLongOut) {
  Load(R"({ "name": "A", "Canvas": {}, "Image": {}, "UIAnimationTransition": { "_targetImage": "#A:Image",
      "_imageTransitionCurve": [[0, 0], [1, 1]] } })");
  App->Frame();
  auto& transition = Find<UIAnimationTransition>("A");
  auto& image = Find<Engine::Image>("A");
  auto isOn = [&] { return transition.IsEnabled(); };
  transition.DoTransition(true);
  EXPECT_NEAR(Count(isOn), 20, 1);
  EXPECT_EQ(image.Color.A, 1);
  transition.DoTransition(false);
  EXPECT_NEAR(Count(isOn), 40, 1);
  EXPECT_EQ(image.Color.A, 0);
}

TEST_F(TransitionsTest, ClipsCanCallViewModels) {
  Load(R"({ "name": "A", "BarViewModel": {}, "AnimationEventDispatcher": {},
      "AnimationEventDispatcherBinding": { "_methodName": "OnStep" },
      "ParticleSystem": {}, "ParticleUnscaledTime": { "Target": "#A:ParticleSystem" },
      "TriggerAnimatorOnEnable": { "TriggerName": "go" },
      "Animator": { "Controller": { "type": "AnimatorController", "Parameters": { "go": "trigger" }, "Layers": [ {
        "Name": "Base", "Any": [ { "To": "gone", "If": ["go"] } ], "States": { "here": {}, "gone": { "Clip": { "Length": 1,
          "Events": [ { "Time": 0.1, "Function": "AnimationEvent", "Text": "step" },
                      { "Time": 0.1, "Function": "Dispatch" } ] } } } } ] } } })");
  Engine::Time::SetScale(0);
  App->Frame(0.25f);
  std::string reported;
  Find<AnimationEventDispatcher>("A").AddHandler([&](const std::string& name) { reported += name; });
  EXPECT_EQ(Find<Engine::ParticleSystem>("A").Age, 0.25f);
  Engine::Time::SetScale(1);
  App->Frames(10, 0.05f);
  EXPECT_EQ(reported, "step");
  EXPECT_EQ(Find<BarViewModel>("A").Steps, 1);
  EXPECT_EQ(Problems(), "");
}

}  // namespace
