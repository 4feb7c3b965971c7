// Tests the town's camera: when it is on, what it shows, and which components use it.
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/ui/UiRect.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"
#include "source/Features/Home/Town/HomeScreenFOVFitter.h"
#include "source/Features/Home/Town/HomeScreenTransitionController.h"
#include "source/Features/Home/Town/Unused/CameraOverride.h"
#include "source/Features/Home/Town/Unused/StoredTransform.h"
#include "tests/support/TestScene.h"

namespace {

using Morvent::UIManager;

struct Sight : Engine::Component {
  std::string Of;
  void See(Engine::Ref<Engine::Camera> camera) { Of = camera->Owner().Name; }
  DESCRIBED(Sight)
};
DESCRIBE(Sight, Engine::Component, See);

struct HomeCameraTest : testing::Test, TestScene {
  void Begin(const std::string& objects) {
    Load(objects);
    for (const char* state : {"HOME", "SHOP"}) UIManager::Instance().RegisterState(0, state);
    UIManager::Instance().RegisterState(1, "POPUP");
  }
  static bool IsOn() { return Find<Engine::Camera>("Eye").IsEnabled(); }
  static void GoTo(const char* state) { UIManager::Instance().ForceState(state); }
};

TEST_F(HomeCameraTest, TheCameraIsOnAtHomeAndHalfASecondLonger) {
  Begin(
      R"({ "name": "Eye", "Camera": {}, "HomeScreenCamera": {} }, { "name": "Town", "HomeScreenTransitionController": {} })");
  App->Frame();
  const auto& town = Find<Quib::HomeScreenTransitionController>("Town");
  GoTo("HOME");
  GoTo("POPUP");
  App->Frames(50);
  EXPECT_TRUE(IsOn() && town.OnHomeVisible);
  GoTo("SHOP");
  App->Frames(20);
  EXPECT_TRUE(IsOn());
  GoTo("HOME");  // back before the half second is over
  App->Frames(20);
  EXPECT_TRUE(IsOn());
  GoTo("SHOP");
  App->Frames(30);
  EXPECT_FALSE(IsOn() || town.OnHomeVisible);
  GoTo("HOME");
  EXPECT_TRUE(IsOn() && town.OnHomeVisible);
}

TEST_F(HomeCameraTest, TheFieldOfViewFitsTheScreen) {
  Begin(R"({ "name": "Mast", "at": [0, 2, -9], "children": [{ "name": "Eye", "Camera": {}, "HomeScreenFOVFitter": {
    "_camera": "#Eye", "_cameraPosition": "#Eye", "_fovCurve": [[1, 50], [3, 30]], "_distanceCurve": [[1, -4], [3, -2]] } }] })");
  auto& device = Engine::Device();
  device.ScreenWidth = device.ScreenHeight;
  App->Frame();
  const auto& eye = Find<Engine::Camera>("Eye");
  EXPECT_EQ(eye.FieldOfView, 50);
  EXPECT_EQ(eye.Owner().LocalPosition().Z, -4);
  device.ScreenWidth *= 3;
  GoTo("HOME");
  EXPECT_EQ(eye.FieldOfView, 30);
  Find<Quib::HomeScreenFOVFitter>("Eye").AnimFovToHome(1);
  App->Frames(25);
  EXPECT_NEAR(eye.FieldOfView, 25, 0.5);
  EXPECT_NEAR(eye.Owner().LocalPosition().Z, -1, 0.1);
  App->Frames(30);
  EXPECT_EQ(eye.FieldOfView, 30);
}

TEST_F(HomeCameraTest, OtherObjectsUseTheHomeCamera) {
  Begin(R"({ "name": "Sign", "Canvas": { "Mode": "World" }, "HomeCanvasSetup": {} },
    { "name": "Eye", "Camera": {}, "HomeScreenCamera": {} }, { "name": "UICamera", "Camera": {} },
    { "name": "Sky", "Sight": {}, "CameraOverride": { "OnCameraOverride": [["#Sky:Sight", "See"]] } },
    { "name": "Sea", "Sight": {}, "CameraOverride": {
      "ECameraOption": "DefaultHomeScreenCamera", "OnCameraOverride": [["#Sea:Sight", "See"]] } })");
  App->Frame();
  EXPECT_EQ(Find<Engine::Canvas>("Sign").Camera.Get(), &Find<Engine::Camera>("Eye"));
  EXPECT_EQ(Find<Sight>("Sky").Of + " " + Find<Sight>("Sea").Of, "UICamera Eye");
}

TEST_F(HomeCameraTest, AStoredTransformIsRestored) {
  Begin(R"({ "name": "Crate", "active": false })");
  App->Frame();
  auto& crate = Object("Crate");
  Quib::StoredTransform{&crate, true, {1, 2, 3}, {0, 90, 0}}.ResetValues();
  EXPECT_EQ(crate.Position(), (Engine::Vector3{1, 2, 3}));
  EXPECT_NEAR(crate.Forward().X, 1, 0.01);
  EXPECT_TRUE(crate.IsActive());
}

}  // namespace
