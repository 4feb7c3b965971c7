// How characters move outside battles: their own clips, and the eyes that go with them.
#include "source/Features/Characters/Figures/EyeAnimationComponent.h"

#include "engine/assets/Resources.h"
#include "engine/render/Renderer.h"
#include "source/Features/Characters/Figures/EyeAnimationPairOverrideController.h"
#include "source/Features/Characters/Figures/Unused/HeadAnimationComponentV2.h"
#include "tests/support/BundleDevice.h"

namespace Quib {
namespace {

// The gacha's clip takes two seconds, in which the right lid closes. There is no curve for the other eye.
constexpr const char* _override = R"({ "type": "EyeAnimationPairOverrideController",
  "RuntimeAnimatorController": { "type": "AnimatorController", "Layers": [{ "Name": "Base", "States": {
    "idle": { "Clip": { "type": "Clip", "Name": "idle", "Length": 1, "IsLooping": true } } } }] },
  "OverrideEyeAnimationPairsGacha": [{
    "Clip": { "type": "Clip", "Name": "idle" },
    "OverrideClip": { "type": "Clip", "Name": "ember_idle", "Length": 2, "IsLooping": IS_LOOPING },
    "OverrideEyeCurveData": { "type": "EyeAnimationCurveData",
      "RightEyeLid": { "Curve": [[0, 0, 0.5, 0.5], [2, 1, 0.5, 0.5]] } } }] })";

// Packs the override into a bundle and runs a character with eyes on the test device. Begin comes
// first in each test, Load then applies the override, and LidAfter lets time pass and reads the
// lid from the renderer.
struct EyeAnimationTest : testing::Test {
  BundleDevice Device;
  Engine::Ref<Engine::SceneObject> Character;

  void Begin(const std::string& isLooping) {
    std::string file = _override;
    file.replace(file.find("IS_LOOPING"), 10, isLooping);
    Device.Folder.Write("Assets/animation_overrides/characters/city_builder/ember.asset", file);
    // The manifest and the file have to be complete before the device starts, as loading begins
    // there.
    Device.Manifest = R"("animations/city_builder/ember": [])";
    Device.AddFile("animations/city_builder/ember", {"Assets/animation_overrides/characters/city_builder/ember.asset"});
    Device.Start();
    // A bundle can be asked for only once the tree of bundles has arrived.
    ASSERT_TRUE(Device.App.FramesUntil([&] { return Device.Loader().BundleTree() != nullptr; }));
    auto model = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "Animator": {},
      "EyeAnimationComponent": {}, "children": [{ "name": "Head",
        "SpriteRenderer": { "SharedMaterials": [{ "type": "Material", "Name": "ember_eyes" }] } }] })");
    Character = Engine::Copy(model);
  }
  // Returns whether the callback came. It has to come in a later frame and not during the call
  // itself. The handle is gone once this returns, yet the tests go on watching the animation.
  bool Load(const std::string& name, EAnimationContext context) {
    bool isDone = false;
    const auto handle = EyeAnimationPairOverrideController::Load(name, Character->Find<Engine::Animator>(), context,
                                                                 [&] { isDone = true; });
    EXPECT_FALSE(isDone);
    return Device.App.FramesUntil([&] { return isDone; });
  }
  float Lid() const { return Character->Child("Head")->Find<Engine::Renderer>()->Overrides.Get<float>("_RightEyeLid"); }
  float LidAfter(float seconds) {
    // A frame lasts 0.02 seconds. The quotient is rounded because the division may end just below
    // a whole number, which would lose a frame.
    Device.App.Frames(int32_t(std::lround(seconds / 0.02f)));
    return Lid();
  }
};

TEST_F(EyeAnimationTest, TheEyesFollowALoopingClip) {
  Begin("true");
  EXPECT_EQ(EyeAnimationPairOverrideController::GetOverrideName("Ember"), "ember");
  ASSERT_TRUE(Load("ember", EAnimationContext::Gacha));
  // The lid closes by 0.01 in each frame, so the tolerance allows for six frames of delay in
  // starting the clip.
  EXPECT_NEAR(LidAfter(1), 0.5f, 0.06f);
  EXPECT_NEAR(LidAfter(0.8f), 0.9f, 0.06f);
  // After 2.5 seconds the clip of 2 seconds is 0.5 into its second round, where the lid is a
  // quarter closed.
  EXPECT_NEAR(LidAfter(0.7f), 0.25f, 0.06f);
}

TEST_F(EyeAnimationTest, TheEyesStayAsTheyAreAfterAClipEnds) {
  Begin("false");
  ASSERT_TRUE(Load("ember", EAnimationContext::Gacha));
  // One second past the end the lid keeps the curve's last value, and another second doesn't
  // change that.
  EXPECT_NEAR(LidAfter(3), 1, 0.06f);
  EXPECT_NEAR(LidAfter(1), 1, 0.06f);
}

TEST_F(EyeAnimationTest, WithoutAnOverrideTheAnimationIsUnchanged) {
  Begin("true");
  // The callback comes even if there is nothing to load, so a caller that waits for it isn't
  // stuck.
  ASSERT_TRUE(Load("nobody", EAnimationContext::Gacha));
  EXPECT_FALSE(Character->Find<Engine::Animator>()->Controller());
  // Without an override for this place the base's clip plays, and the eyes don't move.
  ASSERT_TRUE(Load("ember", EAnimationContext::Unlock));
  EXPECT_TRUE(Character->Find<Engine::Animator>()->Controller());
  EXPECT_EQ(LidAfter(1), 0);
}

TEST(HeadAnimationTest, EachMoodShowsItsHeadAndUnknownOnesShowNone) {
  Engine::Application app({});
  app.Start();
  auto model = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template",
    "HeadAnimationComponentV2": { "_heads": ["#Calm", "#Angry", "#Sad"] },
    "children": [{ "name": "Calm" }, { "name": "Angry", "active": false }, { "name": "Sad", "active": false }] })");
  auto& character = Engine::Copy(model);
  auto& heads = *character.Find<HeadAnimationComponentV2>();
  app.Frame();
  std::string shown;
  for (const char* mood : {"default", "angry", "busted", "bored", "scared", "sad", "default"}) {
    heads.SetCharacterHead(mood);
    // Collects every active head, so one that was left on would add a second name. Busted, bored,
    // scared and sad all share the sad head.
    for (const auto* head : character.Children()) shown += head->IsActive() ? head->Name + " " : "";
  }
  EXPECT_EQ(shown, "Calm Angry Sad Sad Sad Sad Calm ");
}

}  // namespace
}  // namespace Quib
