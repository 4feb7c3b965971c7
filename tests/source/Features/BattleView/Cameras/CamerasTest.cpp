// Which cameras show the battle, and how they shake.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Cameras/CameraShakeManager.h"
#include "source/Features/BattleView/Cameras/CameraShakePresets.h"
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"
#include "source/Features/BattleView/Cameras/MirrorCamera.h"
#include "source/Features/BattleView/Cameras/MirrorCameraController.h"
#include "source/Features/BattleView/Cameras/StageComponent.h"
#include "source/Features/BattleView/Cameras/Unused/SelectableObjectComponent.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/CameraManager.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/BattleStage.h"

namespace Quib {

using enum Battle::EVadovTeam;
using Morvent::MessageRouter;

// A value with # names another object of the scene. Wide is at x 3 and the plane at x 1, so the
// mirrored camera belongs at 2 * 1 - 3 = -1. Near1 doesn't ask for a mirror camera and starts
// disabled.
static constexpr const char* _cameras = R"(
  { "name": "Shaken", "CameraShakeManager": {} }, { "name": "Plane", "at": [1, 0, 0] },
  { "name": "Row", "StageComponent": { "_stageIdentifier": "Stage1", "_mainCamera": "#Wide", "_defaultCameraReference": "#Plane" } },
  { "name": "CloseUp", "StageComponent": { "_stageIdentifier": "Stage2", "_mainCamera": "#Near1" } },
  { "name": "Cameras", "MaestroCameraComponent": { "_particleCamera": "#Sparks", "_particleCameraMirror": "#Sparks2" },
    "children": [
      { "name": "Wide", "tag": "VadovCamera", "at": [3, 5, -9], "Camera": { "FieldOfView": 40 },
        "MirrorCamera": { "MirrorByDefault": false },
        "CameraHelperComponent": { "_type": "StageCamera", "_useMirrorCamera": true } },
      { "name": "Near1", "tag": "VadovCamera", "at": [0, 1, -2], "Camera": { "enabled": false },
        "CameraHelperComponent": { "_type": "Camera1" } },
      { "name": "Mirror", "Camera": {}, "MirrorCamera": {}, "CameraPropertiesCloner": {}, "MirrorTransform": {},
        "MirrorCameraHelperComponent": { "_type": "MirrorCamera" } },
      { "name": "Sparks", "Camera": {}, "VadovParticleCamera": {} },
      { "name": "Sparks2", "Camera": {}, "VadovParticleCamera": {} } ] })";

// Commands and SetCamera find the cameras by name, so the two are registered as scene objects
// here. The tests then switch cameras through the view and compare the text from On, which names
// those of the five scene cameras that are enabled.
struct CamerasTest : testing::Test, BattleStage {
  MaestroCameraComponent& Cameras = Find<MaestroCameraComponent>("Cameras");

  CamerasTest() : BattleStage(_cameras) {
    The<NewVadovFacade>()->VadovView = *View;
    for (const char* name : {"Wide", "Near1"}) View->Objects->AddSceneObject(name, Find<BaseSceneObject>(name));
  }
  std::string On() const {  // "Wide at 3 5 -9, Mirror at -1 5 -9 mirrored"
    // Lets the components that copy or follow a camera catch up before positions are read.
    App->Frames(2);
    std::string text;
    for (const char* name : {"Wide", "Near1", "Mirror", "Sparks", "Sparks2"}) {
      const auto& camera = Find<Engine::Camera>(name);
      if (!camera.IsEnabled()) continue;
      const Engine::Vector3 at = camera.Owner().Position();
      text += Engine::Format("{0}{1} at {2:0.#} {3:0.#} {4:0.#}", text.empty() ? "" : ", ", name, at.X, at.Y, at.Z);
      if (camera.IsMirrored) text += " mirrored";
    }
    return text;
  }
};

TEST_F(CamerasTest, DefendersAreShownByAMirroredCamera) {
  EXPECT_EQ(On(), "Wide at 3 5 -9, Sparks at 3 5 -9");  // until the stage is set up there is no mirror
  const auto plane = Find<StageComponent>("Row").MirrorCameraReference();
  View->Cameras->SetCamera("Wide", plane);
  // Each particle camera follows the camera it belongs to: Sparks is where Wide is, and Sparks2 is
  // where Mirror is and mirrored like it. The lens is copied as well, hence the 40 below.
  EXPECT_EQ(On(), "Wide at 3 5 -9, Mirror at -1 5 -9 mirrored, Sparks at 3 5 -9, Sparks2 at -1 5 -9 mirrored");
  EXPECT_EQ(Find<Engine::Camera>("Sparks2").FieldOfView, 40);
  EXPECT_EQ(Cameras.CurrentMirrorReference(), plane);
  View->Cameras->SetCamera("Near1", plane);
  // The plane is passed here too, but Near1 doesn't use the mirror camera, so Mirror and its
  // particle camera go off.
  EXPECT_EQ(On(), "Near1 at 0 1 -2, Sparks at 0 1 -2");
}

TEST_F(CamerasTest, APropsCameraReplacesTheSceneCameras) {
  Cameras.HideSceneCameras();
  EXPECT_EQ(On(), "");
  Cameras.ShowSceneCameras();
  EXPECT_EQ(On(), "Wide at 3 5 -9, Sparks at 3 5 -9");
  Cameras.HideSceneCameras();
  // A camera chosen while the scene cameras are hidden has to be remembered, so that showing them
  // again brings up Near1 and not Wide.
  View->Cameras->SetCamera("Near1", Object("Plane"));
  Cameras.ShowSceneCameras();
  EXPECT_EQ(On(), "Near1 at 0 1 -2, Sparks at 0 1 -2");
}

TEST_F(CamerasTest, InACloseUpTheAttackerIsOnTheLeft) {
  View->Cameras->SetCamera("Wide", Object("Plane"));
  // The flag swaps the roles: Wide, which is normally plain, becomes mirrored and Mirror becomes
  // plain. The next message leaves the flag out and so has to restore both.
  MessageRouter::RaiseMessage(StageChangeMessage{EStage::Stage2, /*ShouldMirrorImage=*/true});
  EXPECT_TRUE(Find<Engine::Camera>("Wide").IsMirrored);
  EXPECT_FALSE(Find<Engine::Camera>("Mirror").IsMirrored);
  MessageRouter::RaiseMessage(StageChangeMessage{EStage::Stage1});
  EXPECT_FALSE(Find<Engine::Camera>("Wide").IsMirrored);
  EXPECT_TRUE(Find<Engine::Camera>("Mirror").IsMirrored);

  auto& bob = Fighter("bob", Team2);
  auto& carried = bob.Owner().Child("Prop")->Add<Engine::Camera>();
  // Starts the carried camera unmirrored, so the final check can succeed only if it is flipped for
  // Bob, a fighter of the second team who attacks.
  bob.Owner().Child("Prop")->Add<MirrorCamera>().SetMirror(false);
  View->Characters->SetVadovAttacker("bob");
  View->MirrorCameras->TrySetMirrorCamera(bob);
  EXPECT_TRUE(carried.IsMirrored);
}

TEST_F(CamerasTest, AClipCanUseTheAttackersOwnCamera) {
  Place(EHelper::Attacker);
  // The test adds no camera itself. The child's name is enough for the fighter to have a camera of
  // its own after a few frames.
  auto& own = Engine::SceneObject::Create("camera_char", Fighter("ann", Team1).Owner());
  App->Frames(3);
  View->SetAttacker("ann");
  View->Commands->HandleCommand("show attacker", {});
  // The attacker's camera isn't one of the five that On lists, so it shows only through Sparks,
  // which has moved to Ann's place at x 6. The scene cameras must be off.
  EXPECT_EQ(On(), "Sparks at 6 0 0");
  EXPECT_TRUE(own.Find<Engine::Camera>()->IsEnabled());
  View->Commands->HandleCommand("show Near1", {});
  EXPECT_FALSE(own.Find<Engine::Camera>()->IsEnabled());
}

TEST_F(CamerasTest, TheCloseUpIsMirroredAtTheDefender) {
  // CloseUp has no default reference in the scene, unlike Row. It depends on the defender's place
  // and has nothing to mirror at until that exists.
  EXPECT_EQ(Find<StageComponent>("CloseUp").MirrorCameraReference(), nullptr);
  auto& place = Place(EHelper::Defender, {2, 0, 0});
  EXPECT_EQ(Find<StageComponent>("CloseUp").MirrorCameraReference(), Engine::Ref(place.Owner()));
}

// ---- Shakes

struct ShakeTest : CamerasTest {
  Engine::SceneObject& Shaken = Object("Shaken");

  static Engine::Ref<ShakePresetData> Preset(float fadeIn, float fadeOut) {
    const auto preset = Engine::CreateAsset<ShakePresetData>();
    preset->PositionInfluence = {1, 1, 1};
    preset->RotationInfluence = {5, 5, 5};
    preset->Magnitude = 1;
    preset->Roughness = 10;
    preset->FadeInDelay = fadeIn;
    preset->FadeOutDelay = fadeOut;
    return preset;
  }
  bool IsAtRest() const {
    // The exact comparison is intended: a finished shake has to leave no remainder that would
    // shift the camera for good.
    return Shaken.LocalPosition() == Engine::Vector3() && Shaken.LocalRotation() == Engine::Quaternion();
  }
  float SecondsUntilRest() const {
    int32_t frames = 0;
    // At least one frame is run before the check, and the limit of 500 frames caps the result at
    // 10 seconds.
    do App->Frame();
    while (++frames < 500 && !IsAtRest());
    return float(frames) * 0.02f;
  }
};

TEST_F(ShakeTest, AShakeLastsHalfItsTimesAndANewOneRestartsIt) {
  View->Cameras->ShakeStageCamera(Preset(0, 1));
  EXPECT_FALSE(IsAtRest());
  // A shake lasts half the sum of its two times: (0 + 1) / 2 = 0.5 here and (0.4 + 1) / 2 = 0.7
  // below.
  EXPECT_NEAR(SecondsUntilRest(), 0.5f, 0.05f);
  View->Cameras->ShakeStageCamera(Preset(0.4f, 1));
  App->Frames(20);
  // By now 0.4 of the 0.7 seconds are over. The new shake has to take its full 0.7 from here, not
  // the remaining 0.3.
  View->Cameras->ShakeStageCamera(Preset(0.4f, 1));
  EXPECT_NEAR(SecondsUntilRest(), 0.7f, 0.08f);
}

TEST_F(ShakeTest, AShakeWithoutFadesEndsAtOnce) {
  View->Cameras->ShakeStageCamera(Preset(0, 0));
  // No frame has run since the call, so a shake without any length must not move the object at
  // all.
  EXPECT_TRUE(IsAtRest());
  View->Cameras->ShakeStageCamera(Preset(0.1f, 0));  // holds until it is switched off
  // The shake is still going when SecondsUntilRest gives up at 10 seconds.
  EXPECT_FALSE(SecondsUntilRest() < 9);
  // Switching the object off has to put it back in place at once, as no frame follows before the
  // check.
  Shaken.SetActive(false);
  EXPECT_TRUE(IsAtRest());
}

}  // namespace Quib
