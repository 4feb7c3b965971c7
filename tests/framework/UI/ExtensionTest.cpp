// Tests controls that affect others, and texts on a circle, defined only by scene data.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/ui/Controls.h"
#include "framework/UI/Extension/Unused/CurveText.h"
#include "framework/UI/Extension/Unused/UIEventSystem.h"
#include "tests/support/TestScene.h"

namespace {

struct ExtensionTest : testing::Test, TestScene {
  void LoadControls(const std::string& controls) {
    Load(R"({ "name": "UI", "EventSystem": {}, "Canvas": {}, "children": [)" + controls + "] }");
    App->Frames(2);
  }
  // Returns an animator that enters the state of each trigger and stays there.
  static std::string Animator(std::initializer_list<const char*> triggers) {
    std::string parameters = R"("isOn": false)";
    std::string transitions;
    std::string states = R"("Start": {})";
    for (std::string trigger : triggers) {
      parameters += ", \"" + trigger + R"(": "trigger")";
      transitions +=
          (transitions.empty() ? "" : ", ") + (R"({ "To": ")" + trigger + R"(", "If": [")" + trigger + "\"] }");
      states += ", \"" + trigger + "\": {}";
    }
    return R"("Animator": { "Controller": { "type": "AnimatorController", "Parameters": { )" + parameters +
           R"( }, "Layers": [ { "Name": "Base", "Any": [)" + transitions + R"(], "States": { )" + states + " } } ] } }";
  }
  std::string State(std::string_view name) {
    App->Frames(2);
    for (const char* state : {"Start", "press", "release", "show", "hide", "normal", "over", "down", "open"}) {
      if (Find<Engine::Animator>(name).State().IsNamed(state)) return state;
    }
    return "?";
  }
};

TEST_F(ExtensionTest, APointerEventControlsAnotherAnimator) {
  LoadControls(R"({ "name": "Buy", "Image": {}, "Button": {}, "PointerEventDispatcher": { "_eventList": [
      { "EventType": "buy", "PointerEventType": "PointerDown" }, { "EventType": "buy", "PointerEventType": "PointerUp" } ] } },
    { "name": "Lamp", )" +
               Animator({"press", "release"}) +
               R"(, "PointerEventListener": { "_eventList": [
      { "EventType": "buy", "PointerEventType": "PointerDown", "Animation": "press" },
      { "EventType": "buy", "PointerEventType": "PointerUp", "Animation": "release" } ] } },
    { "name": "Dark", "PointerEventListener": {} })");
  EXPECT_EQ(Problems(), "Unable to find a Animator\n");
  auto middle = Object("Buy").Find<Engine::UiRect>()->WorldCorners()[0] + Engine::Vector3{50, 50};
  Engine::Input::Press({middle.X, middle.Y});
  EXPECT_EQ(State("Lamp"), "press");
  Engine::Input::Release();
  EXPECT_EQ(State("Lamp"), "release");
  Find<Engine::Button>("Buy").Interactable = false;
  Engine::Input::Press({middle.X, middle.Y});
  EXPECT_EQ(State("Lamp"), "release");
}

TEST_F(ExtensionTest, AToggleControlsItsListeners) {
  LoadControls(R"({ "name": "Switch", "Image": {}, "Toggle": {}, "ToggleEventDispatcher": { "_eventType": "light" } },
    { "name": "Lamp", "Toggle": {}, )" +
               Animator({"show", "hide"}) +
               R"(, "ToggleTrigger": {},
      "ToggleEventListenerOnAnimator": { "_eventList": [
        { "EventType": "light", "OnBehavior": "show", "OffBehavior": "hide" } ] },
      "ToggleEventListenerOnToggle": { "_eventList": [
        { "EventType": "light", "OnBehavior": "ON", "OffBehavior": "NONE" } ] } })");
  auto& toggle = Find<Engine::Toggle>("Switch");
  toggle.SetIsOn(true, true);  // a silent change, noticed in the next frame
  EXPECT_EQ(State("Lamp"), "show");
  EXPECT_TRUE(Find<Engine::Toggle>("Lamp").IsOn());
  EXPECT_EQ(Find<Engine::Animator>("Lamp").Get("isOn"), 1);
  toggle.SetIsOn(false);
  EXPECT_EQ(State("Lamp"), "hide");
  EXPECT_TRUE(Find<Engine::Toggle>("Lamp").IsOn());
  EXPECT_EQ(Problems(), "");
}

TEST_F(ExtensionTest, ADropDownIsAnimatedByThePointer) {
  LoadControls(R"({ "name": "Language", "Image": {}, "DropDown": { "Options": ["en", "de"] }, )" +
               Animator({"normal", "over", "down", "open"}) +
               R"(, "DropdownAnimatorTrigger": { "_active": "open", "_normal": "normal", "_highlight": "over",
                                                 "_pressed": "down" } })");
  auto middle = Object("Language").Find<Engine::UiRect>()->WorldCorners()[0] + Engine::Vector3{50, 50};
  Engine::Vector2 at{middle.X, middle.Y};
  Engine::Input::Move(at, -1);
  EXPECT_EQ(State("Language"), "over");
  Engine::Input::Press(at, -1);
  EXPECT_EQ(State("Language"), "down");
  Engine::Input::Move({0, 0}, -1);
  EXPECT_EQ(State("Language"), "normal");
  Engine::Input::Release(-1);
  App->Frame();
  Tap("Language");
  EXPECT_EQ(State("Language"), "open");
  Find<Engine::DropDown>("Language").Hide();
  EXPECT_EQ(State("Language"), "normal");
}

TEST_F(ExtensionTest, ATextIsBentAlongACircle) {
  LoadControls(R"({ "name": "Title", "Label": { "Text": "AB" }, "CurveText": {} })");
  auto& curve = Find<Morvent::CurveText>("Title");
  auto bend = [&](float x, float y) {
    Engine::VertexList mesh;
    mesh.Quads.resize(4);
    mesh.Quads[0].Position = {x, y, 3};
    mesh.Quads[3].Position = {20, 0, 0};
    mesh.Quads[0].Uv[1] = mesh.Quads[0].Uv[2] = {1, 2, 3, 4};
    curve.ModifyMesh(mesh);
    EXPECT_EQ(mesh.Triangles()[0].Uv[1].W, 4);
    EXPECT_EQ(mesh.Triangles()[0].Uv[2].W, 0);
    return mesh.Triangles()[0].Position;
  };
  auto expect = [](Engine::Vector3 position, float x, float y) {
    EXPECT_NEAR(position.X, x, 1e-3f);
    EXPECT_NEAR(position.Y, y, 1e-3f);
    EXPECT_EQ(position.Z, 0);
  };
  const float quarter = 50 * float(M_PI);
  expect(bend(0, 0), 0, 0);
  expect(bend(quarter, 0), 100, -100);
  expect(bend(quarter, 10), 110, -100);
  curve.Offset = 90;
  expect(bend(0, 0), -100, -100);
  curve.Offset = 0;
  Find<Engine::Label>("Title").Alignment = "UpperLeft";
  expect(bend(20, 0), 0, 0);  // the start of the first character
  Find<Engine::Label>("Title").Alignment = "Justified";
  EXPECT_THROW(bend(0, 0), Engine::OutOfRangeError);
}

}  // namespace
