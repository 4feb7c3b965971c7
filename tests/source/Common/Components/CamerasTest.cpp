#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Components/CameraPropertiesCloner.h"
#include "source/Common/Components/Unused/CameraFollowers.h"
#include "source/Common/Components/Unused/CameraHelpers.h"
#include "source/Common/Components/WorldToCanvasPosition.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Scenes/SceneContextChangingMessage.h"
#include "tests/support/TestScene.h"

using namespace Quib;
using Morvent::MessageRouter;

struct CamerasTest : testing::Test, TestScene {};

TEST_F(CamerasTest, ACameraCanCopyAnother) {
  Load(R"({ "name": "Main", "Camera": { "FieldOfView": 40, "Depth": 2 } },
    { "name": "Mirror", "Camera": {}, "CameraPropertiesCloner": { "CloneDepth": true, "DepthIncrement": 3 } },
    { "name": "Wide", "Camera": {}, "CopyCameraFov": { "CopyTarget": "#Main" } },
    { "name": "Alone", "Camera": {}, "CopyCameraFov": {} })");
  App->Frame();
  auto& main = Find<Engine::Camera>("Main");
  auto& mirror = Find<Engine::Camera>("Mirror");
  EXPECT_FALSE(mirror.IsEnabled());
  Find<CameraPropertiesCloner>("Mirror").SetTarget(main);
  EXPECT_TRUE(mirror.IsEnabled());
  EXPECT_EQ(mirror.Depth, 5);
  main.FieldOfView = 50;
  main.SetEnabled(false);
  App->Frame();
  EXPECT_FALSE(mirror.IsEnabled());
  EXPECT_EQ(mirror.FieldOfView, 50);
  EXPECT_EQ(Find<Engine::Camera>("Wide").FieldOfView, 50);
  EXPECT_FALSE(Find<CopyCameraFov>("Alone").IsEnabled());
}

TEST_F(CamerasTest, TheInterfacesCameraKeepsTheScenesBelow) {
  const char* camera = R"({ "name": "UICamera", "Camera": {}, "UICameraClearFlagsComponent": {} })";
  AddScene("second", R"({ "name": "Second", "Camera": {}, "UICameraClearFlagsComponent": {} })");
  Load(camera);
  App->Frame();
  EXPECT_EQ(Find<Engine::Camera>("UICamera").ClearMode, "Sky");
  Engine::Scenes::Load("second", Engine::SceneMode::Additive);
  App->Frames(2);
  EXPECT_EQ(Find<Engine::Camera>("Second").ClearMode, "Depth");
}

TEST_F(CamerasTest, StatesAndTutorialStepsSwitchCameras) {
  Load(R"({ "name": "Home", "Camera": {}, "EnableCameraComponent": { "_enableOnGameState": true, "_gameState": "Home",
      "_checkUiState": true, "_uiState": "HOME" } },
    { "name": "Zoom", "Camera": {}, "EnableCameraComponent": { "_enableOnBehavior": true,
      "_tutorialMarkerBehaviour": "ZoomIn" } })");
  App->Frame();
  auto isOn = [](const char* name) { return Find<Engine::Camera>(name).IsEnabled(); };
  auto changeTo = [](GameState state) { MessageRouter::RaiseMessage(SceneContextChangingMessage{.ToState = state}); };
  changeTo(GameState::Home);
  EXPECT_FALSE(isOn("Home"));
  Morvent::UIManager::Instance().RegisterState(0, "HOME");
  Morvent::UIManager::Instance().ChangeState("HOME");
  changeTo(GameState::Home);
  EXPECT_TRUE(isOn("Home"));
  changeTo(GameState::Pranking);
  EXPECT_FALSE(isOn("Home"));

  auto step = std::make_shared<TutorialStepConfig>();
  MessageRouter::RaiseMessage(TutorialStepActivatedMessage{step});
  EXPECT_FALSE(isOn("Zoom"));
  step->Markers = {{"crate", {ETutorialMarkerBehaviour::Highlight}}, {"door", {ETutorialMarkerBehaviour::ZoomIn}}};
  MessageRouter::RaiseMessage(TutorialStepActivatedMessage{step});
  EXPECT_TRUE(isOn("Zoom"));
  MessageRouter::RaiseMessage(AdvanceTutorialOrStepConfigMessage{});
  EXPECT_FALSE(isOn("Zoom"));
}

TEST_F(CamerasTest, AnAnimationMovesACamera) {
  Load(
      R"({ "name": "Eye", "at": [0, 2, 0], "Camera": { "Depth": 1 } }, { "name": "Window", "at": [10, 2, 0], "turn": [0, 90, 0] },
    { "name": "Way", "LookAtUICamera": { "_target": "#Eye", "_referencePos": "#Window", "_startTransition": true,
      "_moveTransition": 0.5, "_lookTransition": 1, "_postTransformOffset": [0, 1, 0], "_postRotationOffset": [0, 10, 0] } },
    { "name": "Mirror", "Camera": {}, "SetDepthOnRender": { "_targetCamera": "#Eye", "_targetDepth": 7 } })");
  App->Frames(2);
  EXPECT_EQ(Object("Eye").Position(), (Engine::Vector3{5, 3, 0}));
  EXPECT_NEAR(Object("Eye").Angles().Y, 100, 0.1f);
  auto& order = Find<SetDepthOnRender>("Mirror");
  order.HandleRender(Engine::RenderStep::BeforeCull, Find<Engine::Camera>("Eye"));
  EXPECT_EQ(Find<Engine::Camera>("Eye").Depth, 1);
  order.HandleRender(Engine::RenderStep::BeforeCull, Find<Engine::Camera>("Mirror"));
  EXPECT_EQ(Find<Engine::Camera>("Eye").Depth, 7);
}

TEST_F(CamerasTest, AWorldObjectHasAPositionOnTheCanvas) {
  Load(R"({ "name": "Eye", "Camera": {} }, { "name": "UI", "Canvas": {} })");
  App->Frame();
  const auto position = WorldToCanvasPosition::ConvertWorldToCanvasPosition(*Object("UI").Find<Engine::UiRect>(),
                                                                            Find<Engine::Camera>("Eye"), {0, 0, 5});
  EXPECT_NEAR(position.X, 0, 0.01f);
  EXPECT_NEAR(position.Y, 0, 0.01f);
}
