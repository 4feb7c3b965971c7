// Components that only scenes use. Each is created by its name and runs for some frames. Then the test reads what it
// has changed.
#include <gtest/gtest.h>

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/CardMaterials.h"
#include "source/Common/Components/InputTap.h"
#include "source/Common/Components/Shadow.h"
#include "source/Common/Components/Unused/AnimationMessages.h"
#include "source/Common/Components/Unused/AnimationRelays.h"
#include "source/Common/Components/Unused/MaterialHelpers.h"
#include "source/Common/Components/Unused/OverlappingAssets.h"
#include "source/Common/Components/Unused/RectHelpers.h"
#include "source/Common/Components/Unused/RendererHelpers.h"
#include "source/Common/Components/Unused/SetUILayoutMaxRectAfterLength.h"
#include "source/Common/Components/Unused/SwitchHelpers.h"
#include "tests/support/TestScene.h"

using namespace Quib;

// Each test passes its own objects to LoadBeside and then finds them by name. The helpers look an
// object up at each call, because some components replace the material on a renderer while the
// test runs.
struct SmallComponentsTest : testing::Test, TestScene {
  // A canvas with a group that is half transparent, a mesh with a material, an animator with a few parameters.
  void LoadBeside(const std::string& objects) {
    // The assets are written before the scene is loaded, because the scene refers to them by file
    // name.
    Folder.Write("glass.asset", R"({ "type": "Material" })");
    // The one state has no transitions, so nothing uses up a trigger. Once set, it reads as 1
    // until the test resets it.
    Folder.Write("moves.asset", R"({ "type": "AnimatorController", "Parameters": { "collect_speed": 0.5,
      "shake": "trigger", "angry": false, "instant_out": "trigger" }, "Layers": [{ "Name": "Base", "States": { "Idle": {} } }] })");
    // The objects are pasted in as children of Canvas, so the text must be a JSON list without its
    // brackets. The group's Alpha of 0.5 is what the alpha components in the table pick up from
    // above.
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "CanvasGroup": { "Alpha": 0.5 },
      "children": [)" +
         objects + "] }");
    // This frame comes before those that a test counts itself.
    App->Frame();
  }
  // The reference is to the material in the first slot at this moment. Call it again after a
  // component may have swapped the material; the old reference would show the old one.
  static Engine::Material& MaterialOf(const char* name) { return *Find<Engine::MeshRenderer>(name).SharedMaterials[0]; }
  static float ValueOf(const char* name, const char* property) { return MaterialOf(name).Get<float>(property); }
  static float Global(const char* property) { return Engine::Properties::Global().Get<float>(property); }
  static Engine::Vector2 SizeOf(const char* name) { return Object(name).Find<Engine::UiRect>()->Size(); }
};

// Pieces of JSON that the compiler joins with the string literals beside them. They hold no outer
// braces or commas, so the text around them must supply these. Two objects that use MESH start
// with the same shared material.
#define MESH R"("MeshRenderer": { "SharedMaterials": ["glass.asset"] })"
#define ANIMATOR R"("Animator": { "Controller": "moves.asset" })"

TEST_F(SmallComponentsTest, EachComponentWorksAsConfigured) {
  // One scene, one number to read from it, and the value expected. Read is a plain function
  // pointer, so its lambdas capture nothing; yes-or-no results are turned into 0 or 1.
  struct Row {
    const char* Objects;
    float (*Read)();
    float Expected;
  };
  // Some values need working out. The copy with borders is 30 + 4 wide and 20 + 6 high, together
  // 60. Halfway between 10 and 50 is 30, while the ratio 1.5 in UIRectLerpGlobal is held at 1 and
  // gives 50. UIRandomSpeed has equal limits, which makes its random result predictable.
  // RandomOffset must leave the scale of 4 in _ScratchTex1_ST alone. MaxWidth is a limit and not a
  // width to fill, so an empty LineGroup stays at 0.
  const Row rows[] = {
      {R"({ "name": "A", "Image": {}, "AnimateImageMaterial": { "Target": "#A", "SliceAmount": 0.3 } })",
       [] { return Find<Engine::Image>("A").OwnMaterial()->Get<float>("_Slice"); }, 0.3f},
      {R"({ "name": "A", )" MESH R"(, "MeshRendererAlphaComponent": {} })", [] { return ValueOf("A", "_Alpha"); },
       0.5f},
      {R"({ "name": "A", "CanvasGroup": { "Alpha": 0.2 }, "CanvasGroupAlphaComponent": {}, "children": [
          { "name": "B", )" MESH "} ] }",
       [] { return ValueOf("B", "_Alpha"); }, 0.2f},
      {R"({ "name": "A", )" MESH R"(, "MeshRendererAlphaComponent": {} },
          { "name": "B", )" MESH R"(, "CopyTargetMeshAlpha": { "TargetToCopy": "#A", "CopyThisProperty": "_Alpha",
            "SetThisProperty": "_Glow" } })",
       [] { return ValueOf("B", "_Glow"); }, 0.5f},
      {R"({ "name": "A", "UICharacterOffset": {} })", [] { return Global("_CharacterOffset"); }, 0.2f},
      {R"({ "name": "A", "SetGlobalFloatValueWhileEnabled": { "FloatName": "_Rain", "ValueEnabled": 3,
          "ValueDisabled": 1 } })",
       [] { return Global("_Rain"); }, 3},
      {R"({ "name": "A", )" MESH R"(, "RandomOffset": {} })",
       [] { return float(MaterialOf("A").Has("_ScratchTex1_ST") && MaterialOf("A").Has("_ScratchTex2_ST")); }, 1},
      {R"({ "name": "A", "RandomOffset": {}, "MeshRenderer": { "SharedMaterials": [
          { "type": "Material", "Values": { "_ScratchTex1_ST": [4, 4, 0, 0] } }] } })",
       [] { return MaterialOf("A").Get<Engine::Vector4>("_ScratchTex1_ST").X; }, 4},
      {R"({ "name": "A", )" MESH R"(, "SmokeNodeRandomizer": { "_maxRange": 0 } })",
       [] { return float(Find<Engine::MeshRenderer>("A").Overrides.Has("_NodeOffset")); }, 1},
      {R"({ "name": "A", )" ANIMATOR R"(, "UIRandomSpeed": { "minSpeed": 0.7, "maxSpeed": 0.7 } })",
       [] { return Find<Engine::Animator>("A").Get("collect_speed"); }, 0.7f},
      {R"({ "name": "A", "TimeDeactivation": {} })", [] { return float(Object("A").IsActive()); }, 0},
      {R"({ "name": "A", "UIDeactivateWhenStart": {} })", [] { return float(Object("A").IsActive()); }, 0},
      {R"({ "name": "A", "ActivateObjectAfterDelay": { "_timer": 0.3, "_songLoopReference": "#B" } },
          { "name": "B", "active": false })",
       [] { return float(Object("B").IsActive()); }, 1},
      {R"({ "name": "A", "CanvasGroup": {}, "HideMeWhenEnabled": {} })",
       [] { return Find<Engine::CanvasGroup>("A").Alpha; }, 0},
      {R"({ "name": "A", "PlayLegacyAnimationWhenEnabled": {}, "ClipPlayer": { "Clip": { "type": "Clip", "Length": 9 } } })",
       [] { return float(Find<Engine::ClipPlayer>("A").IsPlaying()); }, 1},
      {R"({ "name": "A", "UiRect": { "SizeDelta": [30, 20] } },
          { "name": "B", "UIRectCopyWithBorder": { "_rectReference": "#A", "_borders": [4, 6] } })",
       [] { return SizeOf("B").X + SizeOf("B").Y; }, 60},
      {R"({ "name": "A", "UiRect": { "AnchoredPosition": [70, 0] } },
          { "name": "B", "UIRectTransformCopy": { "_rectReference": "#A", "framesToWait": 3 } })",
       [] { return Object("B").Find<Engine::UiRect>()->AnchoredPosition.X; }, 70},
      {R"({ "name": "A", "UiRect": { "AnchoredPosition": [10, 0] } }, { "name": "B", "UiRect": { "AnchoredPosition": [50, 0] } },
          { "name": "C", "UIRectLerp": { "positionStart": "#A", "positionEnd": "#B", "followRatio": 0.5 } })",
       [] { return Object("C").LocalPosition().X; }, 30},
      {R"({ "name": "A", "UiRect": { "AnchoredPosition": [10, 0] } }, { "name": "B", "UiRect": { "AnchoredPosition": [50, 0] } },
          { "name": "C", "UIRectLerpGlobal": { "positionStart": "#A", "positionEnd": "#B", "followRatio": 1.5 } })",
       [] { return Object("C").LocalPosition().X; }, 50},
      {R"({ "name": "A", "LineGroup": {}, "SetUILayoutMaxRectAfterLength": { "MaxWidth": 40 } })",
       [] { return SizeOf("A").X; }, 0},
      {R"({ "name": "A", )" MESH R"(, "LiquidWobble": {} })", [] { return float(MaterialOf("A").Has("_WobbleX")); }, 1},
      {R"({ "name": "A", )" MESH
       R"(, "TVScreenUIHelper": { "_referenceMaterial": "glass.asset", "blendValue": 0.4 } })",
       [] { return ValueOf("A", "_BlendMainTex"); }, 0.4f},
      {R"({ "name": "A", "LocalizedObjectActivation": { "_languageToHandleActivation": ["Korean"] } })",
       [] { return float(Object("A").IsActive()); }, 0},
      {R"({ "name": "A", "LocalizedObjectActivation": { "_languageToHandleActivation": ["Korean"], "_inverse": true } })",
       [] { return float(Object("A").IsActive()); }, 1},
  };
  for (const Row& row : rows) {
    // Names the scene in a failure message, since the rows share one check.
    SCOPED_TRACE(row.Objects);
    LoadBeside(row.Objects);
    // At 0.02 seconds a frame this is 0.6 seconds: longer than the delay of 0.3 and the three
    // frames that UIRectTransformCopy waits, but far shorter than the clip of 9 seconds, which
    // must still be playing.
    App->Frames(30);
    EXPECT_NEAR(row.Read(), row.Expected, 0.001f);
    // Ends the application, so that the next row starts with a new one. The rows use the same
    // object names, and what one leaves behind must not reach the next.
    App.reset();
  }
}

// ---- Calls from animations and buttons

TEST_F(SmallComponentsTest, AnimationEventsReachOtherAnimatorsAndTheGame) {
  // Balloon is inactive and Plain has an animator without a controller, so the relay also has to
  // cope with targets that are not ready for a call.
  LoadBeside(R"({ "name": "Camera", )" ANIMATOR
             R"(, "UICameraController": { "ShakeParameter": "shake" }, "AnimateWholeUI": {} },
    { "name": "Balloon", "active": false, )" ANIMATOR R"( }, { "name": "Plain", "Animator": {} },
    { "name": "Relay", "UICameraEventDispatcher": {}, "AnimateUIDispatcher": {}, "AnimationMessageInvoker": {},
      "RemoteAnimatorParameter": { "AnimatorsRemoteControl": ["#Balloon", "#Plain"] } })");
  auto& relay = Object("Relay");
  const auto value = [](const char* name, const char* parameter) {
    return Find<Engine::Animator>(name).Get(parameter);
  };
  EXPECT_TRUE(relay.Call("ShakeCamera"));
  EXPECT_EQ(value("Camera", "shake"), 1);
  relay.Call("DispatchUIAnimationTrigger", std::string("instant_out"));
  EXPECT_EQ(value("Camera", "instant_out"), 1);

  // The argument is an index into AnimatorsRemoteControl, a space and a parameter. These are an
  // index past the two animators, a negative one, one that is no number, a missing parameter and
  // an empty text. None of them may set anything on Balloon.
  for (const char* wrong : {"7 shake", "-1 shake", "x shake", "0", ""})
    relay.Call("TriggerAnimator", std::string(wrong));
  EXPECT_EQ(value("Balloon", "shake"), 0);
  // A third word gives the value, and capitals are accepted. Balloon is still inactive here, but
  // its parameter is set all the same.
  relay.Call("BoolAnimator", std::string("0 angry TRUE"));
  EXPECT_EQ(value("Balloon", "angry"), 1);
  // Activates the object as well as setting the trigger. The trigger has to be there afterwards,
  // so the activation must not wipe it out.
  relay.Call("ActiveAndTriggerAnimator", std::string("0 shake"));
  EXPECT_TRUE(Object("Balloon").IsActive());
  EXPECT_EQ(value("Balloon", "shake"), 1);
  // Takes no index or parameter: the trigger instant_out is fixed in the call.
  relay.Call("CloseBalloonsAndTexts");
  EXPECT_EQ(value("Balloon", "instant_out"), 1);

  // Both listeners append to one string, so a single comparison shows that each message came once
  // and in the right order.
  std::string received;
  using Morvent::MessageRouter;
  MessageRouter::AddListener<ToggleOnAnimationMessage>([&received](const auto&) { received += "on "; });
  MessageRouter::AddListener<ToggleOffAnimationMessage>([&received](const auto&) { received += "off"; });
  relay.Call("ToggleOn");
  relay.Call("ToggleOff");
  EXPECT_EQ(received, "on off");
}

TEST_F(SmallComponentsTest, AnimatorsAreTriggeredOneByOne) {
  // The animator in the middle is on an inactive object and has to be skipped without stopping the
  // row.
  LoadBeside(R"({ "name": "First", )" ANIMATOR R"( }, { "name": "Off", "active": false, )" ANIMATOR R"( },
    { "name": "Third", )" ANIMATOR R"( },
    { "name": "Row", "TriggerAnimatorListInterval": { "_animatorList": ["#First", "#Off", "#Third"], "_trigger": "shake" } })");
  const auto isSet = [](const char* name) { return Find<Engine::Animator>(name).Get("shake") == 1; };
  App->Frames(20);  // 0.02 seconds each
  // After about 0.4 seconds the first has been triggered and the third still waits.
  EXPECT_TRUE(isSet("First") && !isSet("Third"));
  App->Frames(30);
  // After about 1 second the row has reached its end.
  EXPECT_TRUE(isSet("Third") && !isSet("Off"));
  // Cleared by hand, because a trigger that is still set could not show that it is set a second
  // time.
  Find<Engine::Animator>("First").ResetTrigger("shake");
  App->Frames(180);
  // About 4.6 seconds have passed and the row has not begun again. Fifty frames later, at about
  // 5.6 seconds, it has, so the pause between cycles ends between the two checks.
  EXPECT_FALSE(isSet("First"));
  App->Frames(50);
  EXPECT_TRUE(isSet("First"));  // the next cycle
}

// ---- Materials

TEST_F(SmallComponentsTest, ACardBendsIndependently) {
  LoadBeside(R"({ "name": "Card", )" MESH R"(, "CardBendHelper": { "_bendPower": 2 } }, { "name": "Other", )" MESH
             " }");
  // Other uses the same asset and has no helper, so it still holds the shared material. Keeping it
  // here allows comparisons by address after Card has changed its own.
  const auto shared = Find<Engine::MeshRenderer>("Other").SharedMaterials[0];
  EXPECT_EQ(ValueOf("Card", "_BendPower"), 2);
  EXPECT_EQ(MaterialOf("Card").Name, "glass (Instanced)");
  // The bend must be written to the copy. In the shared material it would bend every object that
  // uses glass.asset.
  EXPECT_FALSE(shared->Has("_BendPower"));
  Object("Card").SetActive(false);
  // Disabling puts the shared material back, and enabling replaces it with a copy again.
  EXPECT_EQ(&MaterialOf("Card"), shared.Get());
  Object("Card").SetActive(true);
  EXPECT_NE(&MaterialOf("Card"), shared.Get());
}

TEST_F(SmallComponentsTest, AMaterialCanBeAddedToACharacterAndRemoved) {
  // Bones has no renderer, so the search below Character has to pass over children without one.
  LoadBeside(R"({ "name": "Character", "children": [{ "name": "Body", )" MESH R"( }, { "name": "Bones" }] },
    { "name": "Ice", "AnimateCharacterMaterial": { "CharacterHolder": "#Character", "TargetMaterial": "glass.asset",
      "ColorString": "_Ice", "AnimatedColor": "#0000FF" } })");
  // A reference to the renderer's own list, so it shows later additions and removals without
  // another search.
  const auto& materials = Find<Engine::MeshRenderer>("Body").SharedMaterials;
  auto& ice = Object("Ice");
  ice.Call("ApplyMaterial");
  App->Frame();
  // Stops the test here if the material was not added, because the next line reads the second
  // entry.
  ASSERT_EQ(materials.size(), 2u);
  // The color string gives no alpha, which then counts as 1.
  EXPECT_EQ(materials[1]->Get<Engine::Color>("_Ice"), (Engine::Color{0, 0, 1, 1}));
  ice.Call("DisableMaterial");
  // Removal takes effect at once, without a frame in between, and leaves the body's own material.
  EXPECT_EQ(materials.size(), 1u);
}

TEST_F(SmallComponentsTest, ObjectsThatBlockTheViewFadeOut) {
  LoadBeside(R"({ "name": "Tree", "BoxCollider": {}, "MeshRenderer": { "SharedMaterials": [
        { "type": "Material", "Values": { "_Color": "#00FF00" } }] },
      "AssetOverlapperCandidate": { "OpaqueAssetRenderers": ["#Tree"], "FadeSpeed": 2, "_currentAlpha": 1 } },
    { "name": "Room", "DetectOverlappingAssets": {} })");
  // Held from before the fade, to check at the end that the same material returns and was not
  // altered.
  const auto original = Find<Engine::MeshRenderer>("Tree").SharedMaterials[0];
  auto& room = Find<DetectOverlappingAssets>("Room");
  const auto alpha = [] { return MaterialOf("Tree").Get<Engine::Color>("_Color").A; };
  // The contact is reported by hand, so the test does not depend on physics or on where the
  // objects stand.
  room.HandleContact(Engine::Contact::TriggerEnter, Find<Engine::BoxCollider>("Tree"));
  App->Frames(10);
  // FadeSpeed is alpha per second: 10 frames are 0.2 seconds, so 1 - 2 * 0.2 = 0.6. One frame
  // changes it by 0.04, which the tolerance allows for.
  EXPECT_NEAR(alpha(), 0.6f, 0.05f);
  App->Frames(20);
  // By now 2 * 0.6 = 1.2 would have been taken away, so the alpha has to stop at exactly 0.
  EXPECT_EQ(alpha(), 0);
  room.SetOpaque();
  // The way back takes 0.5 seconds, so 0.6 are enough. Then the tree must have its first material
  // again, not a copy at full alpha.
  App->Frames(30);
  EXPECT_EQ(&MaterialOf("Tree"), original.Get());
  EXPECT_EQ(original->Get<Engine::Color>("_Color").A, 1);
}

TEST_F(SmallComponentsTest, AShadowShrinksDuringAJumpAndVanishesBelowGround) {
  LoadBeside(R"({ "name": "Hero", "at": [3, 1, 0] }, { "name": "Shadow", "scale": [2, 2, 2], "MeshRenderer": {},
    "Shadow": { "Target": "#Hero", "MinScale": 0.5 } })");
  // Moves Hero up or down only, lets one frame pass and returns the shadow's new scale.
  const auto jumpTo = [&](float height) {
    Object("Hero").SetLocalPosition({3, height, 0});
    App->Frame();
    return Object("Shadow").LocalScale().X;
  };
  // Hero starts at height 1, where the shadow has its full scale of 2. One unit higher it has
  // shrunk to 1.3, at 9 it is held at MinScale, and at 0.8 it does not grow beyond 2.
  EXPECT_NEAR(jumpTo(2), 1.3f, 0.001f);
  EXPECT_EQ(jumpTo(9), 0.5f);
  EXPECT_EQ(jumpTo(0.8f), 2);
  EXPECT_TRUE(Find<Engine::MeshRenderer>("Shadow").IsEnabled());
  // A drop of 0.2 left the shadow visible, but 0.6 below the start hides it by disabling the
  // renderer.
  jumpTo(0.4f);
  EXPECT_FALSE(Find<Engine::MeshRenderer>("Shadow").IsEnabled());
}

TEST_F(SmallComponentsTest, ALongShadowIsDrawnBelowTheLetters) {
  LoadBeside(
      R"({ "name": "A", "Image": {}, "LongShadow": { "Iterations": 3, "Distance": [3, -3], "Color": "#FF0000" } })");
  const auto& quads = Find<Engine::Image>("A").Mesh().Quads;
  // Four corners each for three shadows and the picture itself: 4 * 4 = 16.
  ASSERT_EQ(quads.size(), 16u);
  for (size_t i = 0; i < 4; ++i) {
    // Later quads are drawn over earlier ones, so the farthest shadow comes first and the picture
    // last, with its first corner at index 12. A distance of 3 in three steps gives offsets of 3,
    // 2, 1 and 0.
    EXPECT_NEAR(quads[i * 4].Position.X - quads[12].Position.X, 3 - float(i), 0.001f);
    EXPECT_EQ(quads[i * 4].Color == (Engine::Color{1, 0, 0, 1}), i < 3);
  }
}

// ---- Touches

TEST_F(SmallComponentsTest, AMarkShowsEachTap) {
  // Mark is a child of the first controller and is shown when a touch comes. The second controller
  // must not take over as the instance.
  LoadBeside(R"({ "name": "Taps", "InputTapController": { "_clickInput": "#Mark", "_canvas": "#Canvas" }, "children": [
      { "name": "Mark", "active": false, "ClipPlayer": { "Clip": { "type": "Clip", "Name": "ring", "Length": 1 } },
        "InputTapData": { "_animation": "#Mark" } }] },
    { "name": "Second", "InputTapController": {} })");
  EXPECT_TRUE(InputTapController::Instance());
  EXPECT_EQ(InputTapController::Instance()->Owner().Name, "Taps");
  // Press and release get a frame each, so that the next press counts as a new touch.
  const auto touch = [&](float x) {
    Engine::Input::Press({x, 100});
    App->Frame();
    Engine::Input::Release();
    App->Frame();
  };
  touch(200);
  // Only the difference between two touches is checked, so the test need not know how the canvas
  // maps screen points: 260 - 200 = 60.
  const float place = Object("Mark").Position().X;
  EXPECT_TRUE(Object("Mark").IsActive());
  App->Frames(20);
  touch(260);
  EXPECT_NEAR(Object("Mark").Position().X - place, 60, 0.1f);
  // The clip lasts 1 second. More than 1.2 have passed since the first touch but about 0.8 since
  // the second, so the mark is visible only if the clip was restarted.
  App->Frames(40);
  EXPECT_TRUE(Object("Mark").IsActive());  // the second touch has started the clip again
  // Now more than 1.1 seconds have passed since the second touch, and the mark must have hidden
  // itself.
  App->Frames(15);
  EXPECT_FALSE(Object("Mark").IsActive());
}

TEST_F(SmallComponentsTest, AWindowFitsItsRowsUpToItsMaximumHeight) {
  LoadBeside(
      R"({ "name": "Window", "UiRect": { "SizeDelta": [300, 500] }, "GrowWithRows": { "_list": "#List", "_least": 200 },
    "children": [{ "name": "List", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, -60] },
      "ScrollView": { "Content": "#Rows" }, "children": [{ "name": "Rows", "UiRect": { "SizeDelta": [300, 0] } }] }] })");
  // The list is 60 lower than the window, so the window needs the rows plus 60. No rows give 60,
  // raised to _least, 200; 300 give 360; 900 would give 960, held at the 500 the window has in the
  // scene. The last step repeats 300 to show that the window can shrink again after reaching its
  // limit.
  for (const auto& [rows, window] : {std::pair(0.0f, 200.0f), {300.0f, 360.0f}, {900.0f, 500.0f}, {300.0f, 360.0f}}) {
    // Axis 1 is the height.
    Object("Rows").Find<Engine::UiRect>()->SetSize(1, rows);
    App->Frame();
    EXPECT_EQ(SizeOf("Window").Y, window) << rows;
  }
}
