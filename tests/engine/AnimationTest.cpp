#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "tests/support/TestFolder.h"

namespace {

struct Panel : Engine::Component {
  void HandleOpened(const std::string& text) { Calls += text; }
  void HandleTick() { Calls += "t"; }
  void HandleEvent(const Engine::ClipEvent& event) { Calls += std::to_string(event.Integer); }
  std::string Calls;
  float Alpha = 1;
  Engine::Color Tint;
  DESCRIBED(Panel)
};
DESCRIBE(Panel, Engine::Component, Alpha, Tint, HandleOpened, HandleTick, HandleEvent);

struct Reporter : Engine::StateBehaviour {
  void HandleStateEnter(Engine::Animator& animator, const Engine::StateInfo& info, int32_t) override {
    animator.Owner().Find<Panel>()->Calls += info.IsNamed("Base.Show") ? "+Show " : "+ ";
  }
  void HandleStateExit(Engine::Animator& animator, const Engine::StateInfo&, int32_t) override {
    animator.Owner().Find<Panel>()->Calls += "- ";
  }
  DESCRIBED(Reporter)
};
DESCRIBE(Reporter, Engine::StateBehaviour);

struct Curtain : Engine::Component {
  static inline Engine::Ref<Engine::Bundle> Content;
  void Close() { Content->Unload(true); }
  DESCRIBED(Curtain)
};
DESCRIBE(Curtain, Engine::Component, Close);

struct AnimationTest : testing::Test {
  Engine::Application App;
  Panel* Shown = nullptr;

  AnimationTest() { App.Start(); }
  Engine::Animator& Show(std::string_view controller) {
    auto& object = Engine::SceneObject::Create("panel");
    Engine::SceneObject::Create("lamp", object).Add<Panel>();
    Shown = &object.Add<Panel>();
    auto& animator = object.Add<Engine::Animator>();
    animator.SetController(Engine::Resources::Read<Engine::AnimatorController>(controller));
    return animator;
  }
};

constexpr std::string_view _showController = R"({ "type": "AnimatorController",
  "Parameters": { "state": 0, "busy": false, "speed": 1.0, "Show": "trigger" },
  "Layers": [ { "Name": "Base", "Any": [ { "To": "Show", "If": ["Show", "!busy"] } ], "States": {
    "off":  { "Behaviours": [ { "type": "Reporter" } ] },
    "Show": { "Clip": { "Length": 0.1, "Events": [{ "Time": 0.1, "Function": "HandleOpened", "Text": "open " }],
                        "Curves": [{ "Field": "Panel.Alpha", "Curve": [[0, 0], [0.1, 1]] },
                                   { "Field": "lamp:Panel.Tint.G", "Curve": [[0, 0], [0.1, 0.5]] },
                                   { "Field": "at.X", "Curve": [[0, 4]] }] },
              "Behaviours": [ { "type": "Reporter" } ], "Next": [ { "To": "End", "At": 1 } ] },
    "End":  { "Clip": { "Length": 0.1 }, "Next": [ { "To": "off", "If": ["state == 2"] } ] } } } ] })";

TEST_F(AnimationTest, AnAnimatorStillWorksAfterItsBundleIsUnloaded) {
  TestFolder folder;
  folder.Write("curtain.asset", R"({ "type": "AnimatorController", "Layers": [{ "Name": "Base", "States": {
    "open": { "Clip": { "Length": 0.1, "Events": [{ "Time": 0.1, "Function": "Close" }] },
              "Next": [{ "To": "closed", "At": 1 }] }, "closed": {} } }] })");
  Engine::Bundle::Pack(folder.Path + "/content", {folder.Path + "/curtain.asset"});
  Curtain::Content = Engine::Bundle::Open(folder.Path + "/content");
  auto& object = Engine::SceneObject::Create("curtain");
  object.Add<Curtain>();
  auto& animator = object.Add<Engine::Animator>();
  animator.SetController(Curtain::Content->Load<Engine::AnimatorController>("curtain"));
  App.Frame(0.1f);  // an event of the running clip closes the bundle that contains the clip
  EXPECT_FALSE(Curtain::Content);
  App.Frame();
  animator.Play("open");
  EXPECT_FALSE(animator.State().IsNamed("closed"));
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

// The sum of the frame times may differ slightly from the clip's length.
TEST_F(AnimationTest, AnEventAtTheEndOfAClipFiresOnceForAnyLength) {
  for (int32_t frames = 1; frames <= 100; ++frames) {
    const std::string length = std::to_string(float(frames) * 0.02f);
    Show(R"({ "type": "AnimatorController", "Layers": [{ "Name": "Base", "States": {
      "open": { "Clip": { "Length": )" +
         length + R"(, "Events": [{ "Time": )" + length +
         R"(, "Function": "HandleTick" }] }, "Next": [{ "To": "on", "At": 1 }] },
      "on": {} } }] })");
    for (int32_t frame = 0; frame < frames + 3; ++frame) App.Frame(0.02f);
    EXPECT_EQ(Shown->Calls, "t") << frames;
  }
}

TEST_F(AnimationTest, AnAnimatorFollowsTheTransitionsOfItsController) {
  Engine::Animator& animator = Show(_showController);
  EXPECT_FALSE(animator.IsInitialized());
  App.Frame();
  EXPECT_EQ(Shown->Calls, "+ ");
  animator.SetBool("busy", true);
  animator.SetTrigger("Show");
  App.Frame();
  EXPECT_TRUE(animator.State().IsNamed("off"));  // the trigger remains set
  animator.SetBool("busy", false);
  App.Frame();
  EXPECT_TRUE(animator.State().IsNamed("Show"));
  EXPECT_EQ(animator.Get("Show"), 0);
  App.Frame(0.05f);
  EXPECT_NEAR(Shown->Alpha, 0.5f, 1e-5f);
  EXPECT_NEAR(Shown->Owner().Child("lamp")->Find<Panel>()->Tint.G, 0.25f, 1e-5f);
  EXPECT_EQ(Shown->Owner().LocalPosition(), (Engine::Vector3{4, 0, 0}));
  App.Frame(0.05f);
  EXPECT_EQ(Shown->Calls, "+ - +Show open - ");
  EXPECT_TRUE(animator.State().IsNamed("End"));
  animator.SetInt("state", 2);
  App.Frame();
  EXPECT_TRUE(animator.State().IsNamed("Base.off"));
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(AnimationTest, DeactivationRestartsAnAnimatorButKeepsItsNumbers) {
  Engine::Animator& animator = Show(_showController);
  animator.Play("End");
  animator.SetInt("state", 1);
  App.Frame();
  EXPECT_TRUE(animator.State().IsNamed("End"));
  animator.SetTrigger("Show");
  animator.Owner().SetActive(false);
  animator.Owner().SetActive(true);
  App.Frame();
  EXPECT_TRUE(animator.State().IsNamed("off"));
  EXPECT_EQ(animator.Get("state"), 1);
  EXPECT_EQ(Shown->Calls, "+ ");
  animator.KeepsStateWhileInactive = true;
  animator.SetTrigger("Show");
  App.Frame();
  animator.Owner().SetActive(false);
  animator.Owner().SetActive(true);
  App.Frame();
  EXPECT_TRUE(animator.State().IsNamed("Show"));
}

// Each mistake in the data is logged only once, however long the clip is played.
TEST_F(AnimationTest, MissingPartsOfAnAnimationAreReportedOnce) {
  Engine::Animator& animator = Show(R"({ "type": "AnimatorController", "Layers": [ { "Name": "Base", "States": {
    "one": { "Clip": { "Length": 0.1, "Curves": [{ "Field": "Panel.Size", "Curve": [[0, 0]] }] },
             "Next": [ { "To": "none" }, { "To": "Base.two", "At": 1 } ] },
    "two": { "Next": [ { "To": "one", "If": ["again"] }, { "To": "one", "If": ["Again"] } ] } } } ],
    "Parameters": { "Again": "trigger" } })");
  App.Frames(3);
  EXPECT_TRUE(animator.State().IsNamed("one"));
  App.Frames(9);
  EXPECT_TRUE(animator.State().IsNamed("two"));
  animator.SetTrigger("Again");
  App.Frames(9);
  EXPECT_EQ(Engine::Log::Lines().size(), 3u);  // the field, the state and the parameter
}

TEST_F(AnimationTest, AClipPlayerFiresEachEventOnceARound) {
  Panel& panel = Engine::SceneObject::Create("x").Add<Panel>();
  auto& player = panel.Owner().Add<Engine::ClipPlayer>();
  player.Clips = {
      Engine::Resources::Read<Engine::Clip>(R"({ "type": "Clip", "Name": "spin", "Length": 0.1,
    "IsLooping": true, "Events": [{ "Time": 0, "Function": "HandleTick" },
                                  { "Time": 0.05, "Function": "HandleEvent", "Integer": 3 }] })"),
      Engine::Resources::Read<Engine::Clip>(
          R"({ "type": "Clip", "Name": "pose", "Curves": [{ "Field": "Panel.Alpha", "Curve": [[0, 0.25]] }] })")};
  EXPECT_FALSE(player.Play("none"));
  EXPECT_TRUE(player.Play("spin"));
  App.Frame(0.04f);
  EXPECT_EQ(panel.Calls, "t");
  App.Frame(0.2f);  // two loops of the clip
  EXPECT_EQ(panel.Calls, "t3t3t");
  EXPECT_TRUE(player.IsPlaying());
  EXPECT_TRUE(player.Play("pose"));
  EXPECT_EQ(panel.Alpha, 0.25f);
  EXPECT_FALSE(player.IsPlaying());
}

TEST(Curve, ACurveIsInterpolatedBetweenItsKeys) {
  Engine::Curve flat =
      Engine::FromAny<Engine::Curve>(Engine::ValueList{Engine::ValueList{0, 0}, Engine::ValueList{1, 2}});
  EXPECT_EQ(flat.At(-1), 0);
  EXPECT_EQ(flat.At(0.5f), 1);
  EXPECT_LT(flat.At(0.1f), 0.1f);  // the curve is flat at its first key
  EXPECT_EQ(flat.At(5), 2);
  EXPECT_NEAR(Engine::Curve::Linear(0, 0, 2, 4).At(0.5f), 1, 1e-6);
  EXPECT_EQ(Engine::Curve().At(1), 0);
}

}  // namespace
