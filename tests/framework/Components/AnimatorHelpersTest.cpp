#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "framework/Components/StateMachineEventDispatcher.h"
#include "framework/Components/Unused/AnimatorStatePreserver.h"

namespace {

// Writes down which states its animator enters and leaves.
struct StateMachineEventDispatcherTest : Engine::Component,
                                         Morvent::IAnimatorStateEnterHandler,
                                         Morvent::IAnimatorStateExitHandler {
  void OnStateEnter(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) override {
    Engine::Log::Info("[StateMachineEventDispatcherTest] OnStateEnter called on " + Owner().Name + " for state " +
                      GetStateName(stateInfo.Name));
  }
  void OnStateExit(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) override {
    Engine::Log::Info("[StateMachineEventDispatcherTest] OnStateExit called on " + Owner().Name + " for state " +
                      GetStateName(stateInfo.Name));
  }
  static std::string GetStateName(Engine::NameId hash) {
    for (const char* name : {"ClipA", "ClipB"}) {
      if (Engine::NameId(name) == hash) return name;
    }
    return "";
  }
  DESCRIBED(StateMachineEventDispatcherTest)
};
DESCRIBE(StateMachineEventDispatcherTest, Engine::Component);

struct AnimatorHelpersTest : testing::Test {
  AnimatorHelpersTest() { App.Start(); }
  Engine::Animator& Animate(Engine::SceneObject& object, const std::string& controller) {
    auto& animator = object.Add<Engine::Animator>();
    animator.SetController(Engine::Resources::Read<Engine::AnimatorController>(controller));
    return animator;
  }
  static std::vector<std::string> Lines() {
    std::vector<std::string> texts;
    for (const auto& line : Engine::Log::Lines()) texts.push_back(line.Text);
    Engine::Log::Clear();
    return texts;
  }
  Engine::Application App;
};

TEST_F(AnimatorHelpersTest, StatesAndParametersOfAnAnimatorAreRestored) {
  auto& animator = Animate(Engine::SceneObject::Create("object"), R"({ "type": "AnimatorController",
      "Parameters": { "count": 0, "speed": 0.5, "busy": false, "Go": "trigger" },
      "Layers": [ { "Name": "Base", "States": { "A": { "Clip": { "Length": 1 }, "Next": [{ "To": "B", "If": ["Go"] }] },
                                                "B": { "Clip": { "Length": 1 } } } },
                  { "Name": "Face", "States": { "Calm": {}, "Angry": {} } } ] })");
  Morvent::AnimatorStatePreserver preserver(animator);
  preserver.PopAnimatorState();
  App.Frame(0.25f);
  animator.SetInt("count", 3);
  animator.SetBool("busy", true);
  preserver.PushAnimatorState();

  animator.SetInt("count", 4);
  animator.SetFloat("speed", 2);
  animator.SetBool("busy", false);
  animator.SetTrigger("Go");
  animator.Play("Angry", 1);
  App.Frames(2, 0.25f);
  EXPECT_TRUE(animator.State().IsNamed("B"));
  preserver.PushAnimatorState();  // has no effect: the first stored state is kept
  preserver.PopAnimatorState();
  EXPECT_TRUE(animator.State().IsNamed("Base.A"));
  EXPECT_NEAR(animator.State().NormalizedTime, 0.25f, 1e-5f);
  EXPECT_TRUE(animator.State(1).IsNamed("Calm"));
  EXPECT_EQ(animator.Get("count"), 3);
  EXPECT_EQ(animator.Get("speed"), 0.5f);
  EXPECT_EQ(animator.Get("busy"), 1);
  preserver.PopAnimatorState();
  EXPECT_EQ(Lines(),
            (std::vector<std::string>{
                "AnimatorStatePreserver::PopAnimatorState() => Must be called after pushing an animator state!",
                "AnimatorStatePreserver::PushAnimator() => Stacking multiple states is not currently supported!",
                "AnimatorStatePreserver::PopAnimatorState() => Must be called after pushing an animator state!"}));
  EXPECT_THROW(Morvent::AnimatorParameter(animator, "count", Engine::ParameterKind(9)), Engine::OutOfRangeError);
}

TEST_F(AnimatorHelpersTest, StateEventsReachTheChosenComponents) {
  struct Case {
    std::string Fields;
    std::vector<std::string> Reported;
  };
  for (const Case& c :
       std::vector<Case>{{"", {"middle"}},
                         {R"(, "CallInChildren": true)", {"middle", "below"}},
                         {R"(, "CallInChildren": true, "CallInParents": true)", {"middle", "below", "top"}}}) {
    auto& top = Engine::SceneObject::Create("top");
    auto& middle = Engine::SceneObject::Create("middle", top);
    auto& below = Engine::SceneObject::Create("below", middle);
    for (auto* object : {&top, &middle, &below}) object->Add<StateMachineEventDispatcherTest>();
    below.SetActive(false);
    auto& animator = Animate(middle, R"({ "type": "AnimatorController", "Layers": [ { "Name": "Base", "States": {
        "ClipA": {}, "ClipB": { "Behaviours": [{ "type": "StateMachineEventDispatcher")" +
                                         c.Fields + "}] } } } ] }");
    App.Frame();
    animator.Play("ClipB");
    App.Frame();
    animator.Play("ClipA");
    App.Frame();
    std::vector<std::string> expected;
    for (const char* event : {"OnStateEnter", "OnStateExit"}) {
      for (const std::string& name : c.Reported) {
        expected.push_back("[StateMachineEventDispatcherTest] " + std::string(event) + " called on " + name +
                           " for state ClipB");
      }
    }
    EXPECT_EQ(Lines(), expected);
  }
}

}  // namespace
