// The decoration of screens: letters, meshes, backgrounds, bars, and their adaptation to the device.
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"
#include "source/Common/Bindings/ListBinding.h"
#include "source/Common/Bindings/ProgressBarOnListBindingData.h"
#include "source/Common/Components/FOVFitter.h"
#include "source/Common/Components/FontFX.h"
#include "source/Common/Components/MeshImage.h"
#include "source/Common/Components/ProgressBarBinding.h"
#include "source/Common/Components/SetMeshMaterials.h"
#include "source/Common/Components/UIBackgroundController.h"
#include "source/Common/Components/Unused/VertexEffects.h"
#include "source/Common/Components/Unused/WideScreenFitters.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

using namespace Quib;
using Engine::Color;

struct BarViewModel : ViewModel {
  PropertyBinding<float> Share;
  PropertyBinding<std::vector<int32_t>> Steps;
  PropertyBinding<std::vector<std::string>> Choices;
  PropertyBinding<ProgressBarOnListBindingData> Step;
  DESCRIBED(BarViewModel)
};
DESCRIBE(BarViewModel, ViewModel, Share, Steps, Choices, Step);

struct ScreenEffectsTest : testing::Test, TestScene {
  void LoadNow(const std::string& objects) {
    Load(objects);
    App->Frame();
  }
};

TEST_F(ScreenEffectsTest, AGradientRunsThroughEachLetterOrThroughAll) {
  LoadNow(
      R"({ "name": "Text", "UiRect": { "Pivot": [0, 0], "SizeDelta": [400, 40] }, "Label": { "Text": "HH", "Alignment": "LowerLeft" },
    "FontFX": { "UseGradient": true, "GradientStartColor": "#000000", "GradientEndColor": "#FFFFFF" } })");
  auto& effect = Find<FontFX>("Text");
  const auto reds = [] {  // of both letters: left, right
    const auto mesh = Find<Engine::Label>("Text").Mesh().Quads;
    return std::vector<float>{mesh[0].Color.R, mesh[1].Color.R, mesh[4].Color.R, mesh[5].Color.R};
  };
  EXPECT_EQ(reds(), (std::vector<float>{0, 1, 0, 1}));
  effect.GradientMode = FontFX::CharacterMode::WholeText;
  EXPECT_EQ(reds(), (std::vector<float>{0, 0.5f, 0.5f, 1}));
  effect.GradientDirection = FontFX::Direction::Vertical;
  EXPECT_EQ(reds(), (std::vector<float>{1, 1, 1, 1}));
  Find<Engine::Label>("Text").Text = "";
  EXPECT_TRUE(Find<Engine::Label>("Text").Mesh().Quads.empty());
}

TEST_F(ScreenEffectsTest, VerticesContainTheShadersData) {
  LoadNow(R"({ "name": "Picture", "UiRect": {}, "Image": {}, "SaturationAsUV2": { "Saturation": 0.25 },
    "ColorAsUV2": { "Highlight": [0.5, 1, 0, 1], "Shadow": [0.25, 1, 0, 1] },
    "CoordinatesAsOpenValues": { "Coordinates": "tangent", "ValueType": "Float", "X": 1, "W": 4 } })");
  const auto corner = Find<Engine::Image>("Picture").Mesh().Quads.front();
  EXPECT_FLOAT_EQ(corner.Uv[2].X, 5000.025f);
  EXPECT_FLOAT_EQ(corner.Uv[2].Y, 10000.1f);
  EXPECT_EQ(corner.Tangent, (Engine::Vector4{1, 0, 0, 4}));
}

TEST_F(ScreenEffectsTest, MeshesOnlyShowWithAPicture) {
  LoadNow(
      R"({ "name": "Flag", "UiRect": {}, "MeshImage": {} }, { "name": "Disc", "UiRect": {}, "SetMeshMaterials": { "m_Color": "#FF0000" } })");
  const auto picture = Engine::CreateAsset<Engine::Texture>();
  for (const char* name : {"Flag", "Disc"}) {
    auto& graphic = Find<Engine::Graphic>(name);
    EXPECT_TRUE(graphic.Mesh().Quads.empty()) << name;
    Object(name).Find<IMeshImageMaterial>()->SetTexture(picture);
    EXPECT_EQ(graphic.Mesh().Quads.size(), 4u) << name;
    EXPECT_EQ(graphic.MainTexture(), picture) << name;
  }
  EXPECT_EQ(Find<Engine::Graphic>("Disc").Mesh().Quads[0].Color, (Color{1, 0, 0, 1}));
}

TEST_F(ScreenEffectsTest, AMeshIsCutOffByTheMaskThatItNames) {
  Folder.Write("shared.asset", R"({ "type": "Material" })");
  LoadNow(R"({ "name": "Window", "UiRect": { "SizeDelta": [100, 100] }, "Mask": {} },
    { "name": "Flag", "UiRect": { "SizeDelta": [100, 100], "AnchoredPosition": [75, 0] },
      "SetMeshMaterials": { "m_material": "shared.asset", "CustomMask": "#Window", "_zSortingAmount": 3 } })");
  auto& flag = Find<SetMeshMaterials>("Flag");
  flag.SetTexture(Engine::CreateAsset<Engine::Texture>());
  const auto seen = flag.Mesh().Quads;  // upper left, upper right, …
  EXPECT_NEAR(seen[0].Position.X, -50, 0.01f);
  EXPECT_NEAR(seen[1].Position.X, -25, 0.01f);
  EXPECT_NEAR(seen[1].Uv[0].X, 0.25f, 0.001f);  // the picture is cut off, not squeezed
  EXPECT_EQ(flag.Material()->Get<float>("_ZSorting"), 3);
  flag.GetRect().AnchoredPosition.X = 500;
  for (const Engine::Vertex& corner : flag.Mesh().Quads) EXPECT_EQ(corner.Position.X, flag.Mesh().Quads[0].Position.X);
}

TEST_F(ScreenEffectsTest, AMeshCanExtendBeyondItsParentMask) {
  LoadNow(R"({ "name": "All", "Canvas": { "SortingOrder": 3 }, "EventSystem": {}, "children": [
    { "name": "Window", "UiRect": { "SizeDelta": [100, 100] }, "Mask": {}, "children": [
      { "name": "Flag", "UiRect": { "AnchoredPosition": [200, 0] }, "SetMeshMaterials": { "ReceivesPointer": true } },
      { "name": "Sign", "UiRect": { "AnchoredPosition": [-200, 0] },
        "SetMeshMaterials": { "ReceivesPointer": true, "useRectClipping": false } } ] } ] })");
  const auto isHit = [](const char* name) {
    const auto hits = Engine::EventSystem::HitsAt(Engine::EventSystem::MiddleOf(*Object(name).Find<Engine::UiRect>()));
    return std::ranges::count(hits, &Object(name)) > 0;
  };
  EXPECT_FALSE(isHit("Flag"));
  EXPECT_TRUE(isHit("Sign"));
  EXPECT_EQ(Find<Engine::Canvas>("Sign").DrawOrder(), Find<Engine::Canvas>("All").DrawOrder());
}

TEST_F(ScreenEffectsTest, OneBackgroundFadesIntoTheNext) {
  LoadNow(R"({ "name": "All", "Canvas": {}, "children": [
    { "name": "Blue", "UiRect": {}, "Image": {}, "UIBackgroundController": {} },
    { "name": "Event", "active": false, "UiRect": {}, "Image": {}, "UIBackgroundController": {} } ] })");
  const auto corners = [](const char* name) { return Find<Engine::Image>(name).Mesh().Quads; };
  App->Frames(120);
  EXPECT_NEAR(corners("Blue")[0].Color.A, 1, 0.01f);
  Find<UIBackgroundController>("Event").SetEventBackgroundColor({{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}});
  App->Frames(10);
  EXPECT_GT(corners("Event")[0].Color.A, 0.1f);
  EXPECT_LT(corners("Blue")[0].Color.A, 0.9f);
  App->Frames(240);
  EXPECT_FALSE(Object("Blue").IsActive());
  const auto event = corners("Event");
  EXPECT_GT(event.front().Color.R, 0.99f);              // above
  EXPECT_GT(event[event.size() / 2].Color.G, 0.99f);    // in the middle
  EXPECT_GT(event.back().Color.B, 0.99f);               // below
  for (size_t row = 0; row < event.size(); row += 4) {  // of one colour each, from edge to edge
    for (size_t i = 1; i < 4; ++i) EXPECT_EQ(event[row + i].Color, event[row].Color);
    if (row > 0) EXPECT_EQ(event[row].Position, event[row - 1].Position);
  }
  EXPECT_EQ(event.front().Position.Y - event.back().Position.Y, 100);
}

TEST_F(ScreenEffectsTest, WideScreensUseTheirAuthoredValues) {
  LoadNow(
      R"({ "name": "Eye", "Camera": {}, "FOVFitter": { "Camera": "#Eye", "MinAspectRatio": [4, 3], "MedAspectRatio": [2, 1],
      "MaxAspectRatio": [3, 1], "MinAspectRatioFOV": 60, "MedAspectRatioFOV": 40, "MaxAspectRatioFOV": 30 } },
    { "name": "Bar", "UiRect": { "SizeDelta": [500, 40] }, "AspectRatioFixer": { "TargetCamera": "#Eye", "TargetRectToFix": "#Bar", "Margin": 60 },
      "ChangeScaleDependingOnAspectRatio": { "_ratioXScaleList": [{ "Ratio": 1, "UniformScale": 0.5 }, { "Ratio": 2.5, "UniformScale": 0.75 }] } })");
  struct {
    int32_t Width;
    float View, Scale, Bar;
  } screens[] = {{1000, 60, 0.5f, 500},
                 {2000, 40, 0.75f, 500},
                 {2500, 35, 0.75f, 500},
                 {2600, 34, 0.75f, 440},
                 {4000, 30, 0.75f, 440}};
  for (const auto& screen : screens) {
    Engine::Device().ScreenWidth = screen.Width;
    Engine::Device().ScreenHeight = 1000;
    for (int32_t i = 0; i < 2; ++i) {  // switched on twice: the bar must not get narrower each time
      Object("Bar").SetActive(false);
      Object("Bar").SetActive(true);
    }
    App->Frame();
    EXPECT_NEAR(Find<Engine::Camera>("Eye").FieldOfView, screen.View, 0.01f) << screen.Width;
    EXPECT_EQ(Object("Bar").LocalScale().X, screen.Scale) << screen.Width;
    EXPECT_EQ(Find<Engine::UiRect>("Bar").SizeDelta.X, screen.Bar) << screen.Width;
  }
}

TEST_F(ScreenEffectsTest, BarsFillInAllDirections) {
  LoadNow(R"({ "name": "Screen", "UiRect": {}, "BarViewModel": {}, "children": [
    { "name": "Right", "UiRect": {}, "ProgressBarBinding": { "_bindingProperty": "Share", "MinValue": 0.1 } },
    { "name": "Left", "UiRect": {}, "ProgressBarBinding": { "_bindingProperty": "Share", "Direction": "RIGHT_TO_LEFT" } },
    { "name": "Wide", "UiRect": {}, "ProgressBarBinding": { "_bindingProperty": "Share", "WidthBased": true, "MaxValue": 300 } } ] })");
  Find<BarViewModel>("Screen").Share = 0.25f;
  EXPECT_EQ(Find<Engine::UiRect>("Right").AnchorMax.X, 0.25f);
  EXPECT_EQ(Find<Engine::UiRect>("Left").AnchorMin.X, 0.75f);
  Find<BarViewModel>("Screen").Share = 0.0f;
  EXPECT_EQ(Find<Engine::UiRect>("Right").AnchorMax.X, 0.1f);
  Find<BarViewModel>("Screen").Share = 250.0f;
  EXPECT_EQ(Find<Engine::UiRect>("Wide").SizeDelta.X, 250);
}

TEST_F(ScreenEffectsTest, SizesAndChoicesFollowTheirValue) {
  LoadNow(R"({ "name": "Screen", "UiRect": {}, "BarViewModel": {}, "children": [
    { "name": "Cell", "UiRect": {}, "LayoutElement": {}, "PreferredHeightBinding": { "_bindingProperty": "Share" },
      "PreferredWidthBinding": { "_bindingProperty": "Share" }, "RectTransformHeightBinding": { "_bindingProperty": "Share" } },
    { "name": "Choice", "UiRect": {}, "DropDown": { "Options": ["Old"] }, "DropDownContentBinding": { "_bindingProperty": "Choices" } } ] })");
  Find<BarViewModel>("Screen").Share = 70.0f;
  Find<BarViewModel>("Screen").Choices = std::vector<std::string>{"One", "Two"};
  EXPECT_EQ(Find<Engine::LayoutElement>("Cell").Preferred, (Engine::Vector2{70, 70}));
  EXPECT_EQ(Find<Engine::UiRect>("Cell").SizeDelta, (Engine::Vector2{100, 70}));
  EXPECT_EQ(Find<Engine::DropDown>("Choice").Options, (std::vector<std::string>{"One", "Two"}));
}

TEST_F(ScreenEffectsTest, ABarEndsBetweenTheItemsOfItsList) {
  const std::string bar = R"("UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1] }, "ProgressBarOnListBinding": {
    "_bindingProperty": "Step", "_listBinding": "#List", "_contentRect": "#List", "Direction": )";
  LoadNow(R"({ "name": "Screen", "Canvas": {}, "BarViewModel": {}, "children": [
    { "name": "List", "UiRect": { "SizeDelta": [400, 100] }, "LineGroup": {}, "ListBinding": { "_bindingProperty": "Steps", "ItemTemplate": "#Item" },
      "children": [{ "name": "Item", "active": false, "UiRect": { "SizeDelta": [100, 100] } }] },
    { "name": "Right", )" +
          bar + R"("LEFT_TO_RIGHT" } }, { "name": "Left", )" + bar + R"("RIGHT_TO_LEFT" } } ] })");
  auto& screen = Find<BarViewModel>("Screen");
  screen.Step = ProgressBarOnListBindingData{1, 0.5f};
  EXPECT_EQ(Find<Engine::UiRect>("Right").AnchorMax.X, 0);  // there is no item yet
  screen.Steps = std::vector<int32_t>{1, 2, 3, 4};
  App->Frames(5);
  EXPECT_NEAR(Find<Engine::UiRect>("Right").AnchorMax.X, 0.375f, 0.001f);
  EXPECT_NEAR(Find<Engine::UiRect>("Left").AnchorMin.X, 0.625f, 0.001f);
  screen.Step = ProgressBarOnListBindingData{9, 0.5f};
  EXPECT_EQ(Find<Engine::UiRect>("Right").AnchorMax.X, 0);
}

}  // namespace
