// Tests touches in the town.
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Home/Town/CameraInputManager.h"
#include "source/Features/Home/Town/IInteractable.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "tests/support/TestScene.h"

namespace {

using Engine::Input;
using Engine::Vector2;
using Morvent::MessageRouter;

static std::string _reported;

struct NotingTarget : Engine::Component, Quib::IInteractable {
  void NotifyFocus() override { _reported += "focus "; }
  void NotifyLostFocus() override { _reported += "lost "; }
  void NotifyClick() override { _reported += "click "; }
  DESCRIBED(NotingTarget)
};
DESCRIBE(NotingTarget, Engine::Component);

struct Tutorial : Quib::TutorialFacade {
  bool IsTutorialCompleted() const override { return false; }
};

struct CameraInputTest : testing::Test, TestScene {
  CameraInputTest() {
    _reported.clear();
    Load(R"({ "name": "Events", "EventSystem": {} },
      { "name": "Screen", "Canvas": {}, "children": [{ "name": "Button", "Image": {}, "UiRect": {
          "AnchorMin": [0, 0], "AnchorMax": [0, 0], "AnchoredPosition": [50, 50] } }] },
      { "name": "Rig", "children": [{ "name": "Camera", "at": [0, 0, -10], "Camera": {} }] },
      { "name": "Left", "at": [-5, 0, 0] }, { "name": "Right", "at": [5, 0, 0] },
      { "name": "House", "BoxCollider": {}, "NotingTarget": {} },
      { "name": "Input", "CameraInputManager": { "_camera": "#Camera", "_cameraParent": "#Rig", "_minPosTransform": "#Left",
        "_maxPosTransform": "#Right", "_delayAndDistanceCurve": [[0, 1], [100, 1]] } })");
    App->Frames(2);
    const auto& device = Engine::Device();
    Middle = {float(device.ScreenWidth) / 2, float(device.ScreenHeight) / 2};
  }
  Vector2 Middle;

  std::string Drag(Vector2 from, float pixels) {  // to the right
    Input::Press(from);
    App->Frame();
    Input::Move(from + Vector2{pixels, 0});
    App->Frame();
    Input::Release();
    App->Frames(2);
    return std::exchange(_reported, "");
  }
  static float Place() { return Object("Rig").Position().X; }
  static Quib::CentralizeCameraMessage To(float x, const char* arrived) {
    return {{x, 0, 0}, [arrived] { _reported += arrived; }};
  }
};

TEST_F(CameraInputTest, ATouchTapsAHouseUnlessItDrags) {
  EXPECT_EQ(Drag(Middle, 24), "focus click ");
  App->Frames(50);
  EXPECT_LT(Place(), 0);  // the town has followed the finger
  Object("Rig").SetPosition({});
  EXPECT_EQ(Drag(Middle, 25), "focus lost ");
  Object("Rig").SetPosition({});
  EXPECT_EQ(Drag({50, 50}, 200), "");  // the drag begins on a button of the interface
  EXPECT_EQ(Place(), 0);
}

// Something else opens while the player's finger is on a house.
TEST_F(CameraInputTest, AnInterruptedTouchDoesNotTapTheHouseLater) {
  Input::Press(Middle);
  App->Frame();
  MessageRouter::RaiseMessage(Quib::SetInputMessage{Quib::EInputSystem::MissionsInput});
  Input::Release();
  App->Frames(2);
  MessageRouter::RaiseMessage(Quib::SetInputMessage{Quib::EInputSystem::HomeInput});
  App->Frames(2);
  EXPECT_EQ(std::exchange(_reported, ""), "focus lost ");
  EXPECT_EQ(Drag({Middle.X, 10}, 0), "");  // the sky
}

TEST_F(CameraInputTest, DraggingStopsAtTheEndsOfTheStreet) {
  for (int32_t i = 0; i < 60; ++i) Drag({200, 600}, 300);
  App->Frames(100);
  EXPECT_GE(Place(), -5);
  EXPECT_LT(Place(), -2);  // a step beyond the end of the street isn't taken
}

TEST_F(CameraInputTest, TheCameraPositionIsRestoredWithTheScene) {
  Drag({200, 600}, 100);
  App->Frames(200);
  const float left = Place();
  Engine::Scenes::Load("first", Engine::SceneMode::Single);
  App->Frames(3);
  EXPECT_TRUE(left < 0 && Place() == left) << left << " " << Place();
}

TEST_F(CameraInputTest, EachRequestedMoveIsReportedOnce) {
  MessageRouter::RaiseMessage(To(3, "first "));
  App->Frames(10);
  MessageRouter::RaiseMessage(To(40, "second "));
  EXPECT_EQ(_reported, "first ");
  Drag(Middle, 100);  // drags are ignored while the camera glides
  App->Frames(60);
  EXPECT_EQ(Place(), 5);
  EXPECT_EQ(_reported, "second ");
}

TEST_F(CameraInputTest, TheCameraDoesNotMoveDuringATutorial) {
  Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::TutorialFacade>(Engine::MakeOwned<Tutorial>());
  EXPECT_EQ(Drag(Middle, 100), "focus click ");
  EXPECT_EQ(Place(), 0);
}

TEST_F(CameraInputTest, ADragWhileTimeIsPausedIsHarmless) {
  Engine::Time::SetScale(0);
  Drag({200, 600}, 30);
  Engine::Time::SetScale(1);
  App->Frames(5);
  EXPECT_TRUE(std::isfinite(Place()));
  MessageRouter::RaiseMessage(Quib::SetInputMessage{Quib::EInputSystem::MissionsInput});
  EXPECT_EQ(Drag(Middle, 0), "");
  MessageRouter::RaiseMessage(Quib::SetInputMessage{Quib::EInputSystem::HomeInput});
  EXPECT_EQ(Drag(Middle, 0), "focus click ");
}

}  // namespace
