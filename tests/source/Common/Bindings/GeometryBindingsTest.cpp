// Positions, sizes and layouts that follow a value.
#include <gtest/gtest.h>

#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/PositionBinding.h"
#include "source/Common/Bindings/Unused/PositionInterpolatorBinding.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

using Engine::Vector2;
using Engine::Vector3;

struct PlaceViewModel : Quib::ViewModel {
  Quib::PropertyBinding<float> Share;
  Quib::PropertyBinding<int32_t> Count;
  Quib::PropertyBinding<Vector3> Place;
  Quib::PropertyBinding<Vector2> Flat;
  Quib::PropertyBinding<Engine::Padding> Padding;
  Quib::PropertyBinding<std::string> Text;
  DESCRIBED(PlaceViewModel)
};
DESCRIBE(PlaceViewModel, Quib::ViewModel, Share, Count, Place, Flat, Padding, Text);

struct GeometryBindingsTest : testing::Test, TestScene {
  void LoadWith(const std::string& objects) {
    Load(R"({ "name": "Screen", "UiRect": { "SizeDelta": [400, 200] }, "PlaceViewModel": {}, "children": [ )" +
         objects + "] }");
    App->Frame();
  }
  static PlaceViewModel& Screen() { return Find<PlaceViewModel>("Screen"); }
  static Engine::UiRect& Rect(const char* name) { return Find<Engine::UiRect>(name); }
};

TEST_F(GeometryBindingsTest, LayoutsUseTheBoundSettings) {
  LoadWith(
      R"({ "name": "Grid", "GridGroup": { "CellSize": [100, 50] }, "GridLayoutCellSizeMultiplierBinding": { "_bindingProperty": "Share" },
      "GridLayoutGroupConstraintBinding": { "_bindingProperty": "Count" }, "GridLayoutGroupConstraintCountBinding": { "_bindingProperty": "Count" } },
    { "name": "Row", "LineGroup": {}, "HorizontalLayoutGroupSpacingBinding": { "_bindingProperty": "Share" }, "LayoutGroupPaddingBinding": { "_bindingProperty": "Padding" },
      "BindingBasedLayoutGroupUpdate": { "_bindingProperty": "Text" }, "children": [ { "name": "Cell",
        "LayoutElement": {}, "LayoutElementResizerBinding": [ { "_bindingProperty": "Share" }, { "_bindingProperty": "Text", "_inputType": "MinHeight" } ] } ] })");
  const auto& grid = Find<Engine::GridGroup>("Grid");
  Screen().Share = 2.0f;
  EXPECT_EQ(grid.CellSize, (Vector2{200, 100}));
  Screen().Share = 0.5f;
  EXPECT_EQ(grid.CellSize, (Vector2{50, 25}));
  Screen().Count = 2;
  EXPECT_EQ(grid.Constraint + grid.ConstraintCount, 4);

  Screen().Padding = Engine::Padding{1, 2, 3, 4};
  EXPECT_EQ(Find<Engine::LineGroup>("Row").Padding.Top, 3);
  EXPECT_EQ(Find<Engine::LineGroup>("Row").Spacing.X, 0.5f);
  EXPECT_EQ(Find<Engine::LayoutElement>("Cell").Preferred, (Vector2{0.5f, -1}));
  Screen().Text = "12.5";
  EXPECT_EQ(Find<Engine::LayoutElement>("Cell").Min, (Vector2{-1, 12.5f}));
  App->Frame();
  const Vector2 placed = Rect("Cell").AnchoredPosition;
  Rect("Cell").AnchoredPosition = {77, 77};
  App->Frame();
  EXPECT_EQ(Rect("Cell").AnchoredPosition, (Vector2{77, 77}));
  Screen().Text = "12.5";
  App->Frame();
  EXPECT_EQ(Rect("Cell").AnchoredPosition, placed);
}

TEST_F(GeometryBindingsTest, RectanglesArePlacedAndSized) {
  LoadWith(
      R"({ "name": "Filtered", "UiRect": { "AnchoredPosition": [7, 8] }, "RectFilteredLocalPositionBinding": { "_bindingProperty": "Place", "_ignoreY": true } },
    { "name": "Moved", "UiRect": {}, "RectTransformLocalPositionBinding": { "_bindingProperty": "Flat" } },
    { "name": "Pivot", "UiRect": {}, "RectTransformPivotBinding": { "_bindingProperty": "Share", "_floatPivotAxis": "Y" } },
    { "name": "Tall", "UiRect": { "SizeDelta": [10, 20] }, "RectTransformResizerBinding": { "_bindingProperty": "Count", "_propertyToChange": "SizeDelta", "_inputType": "YValue", "_relativeToStart": true } },
    { "name": "Anchored", "UiRect": {}, "RectTransformResizerBinding": { "_bindingProperty": "Flat", "_propertyToChange": "AnchorMax", "_inputType": "Vector" } },
    { "name": "Quarter", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [-30, -10] }, "RectNormalizedSizeDeltaBinding": { "_bindingProperty": "Share", "_updateX": true } },
    { "name": "Wide", "UiRect": { "SizeDelta": [300, 30] }, "WidthAppendBinding": { "_bindingProperty": "Share" } },
    { "name": "Scaled", "scale": [5, 5, 5], "ScaleBinding": [ { "_bindingProperty": "Place", "_updateZ": false } ] },
    { "name": "Mesh", "MeshRenderer": {}, "RendererOrderInLayerBinding": { "_bindingProperty": "Count" } })");
  Screen().Place = Vector3{1, 2, 3};
  EXPECT_EQ(Object("Filtered").LocalPosition(), (Vector3{1, 8, 3}));
  EXPECT_EQ(Object("Scaled").LocalScale(), (Vector3{1, 2, 5}));
  Screen().Flat = Vector2{0.5f, 0.25f};
  EXPECT_EQ(Object("Moved").LocalPosition(), (Vector3{0.5f, 0.25f, 0}));
  EXPECT_EQ(Rect("Anchored").AnchorMax, (Vector2{0.5f, 0.25f}));
  Screen().Share = 0.25f;
  EXPECT_EQ(Rect("Pivot").Pivot, (Vector2{0.5f, 0.25f}));
  EXPECT_EQ(Rect("Quarter").Size(), (Vector2{100, 190}));
  Screen().Share = 20.0f;
  Screen().Share = 40.0f;
  EXPECT_EQ(Rect("Wide").SizeDelta, (Vector2{340, 30}));
  Screen().Count = 3;
  EXPECT_EQ(Rect("Tall").SizeDelta, (Vector2{10, 60}));
  EXPECT_EQ(Find<Engine::Renderer>("Mesh").SortingOrder, 3);
  EXPECT_EQ(Problems(), "");
}

TEST_F(GeometryBindingsTest, AHealthBarChangesItsColour) {
  Folder.Write("Health.asset",
               R"({ "type": "CharacterHealthBarSetup", "HealthGradient": [[0, "#FF0000"], [1, "#00FF00"]] })");
  LoadWith(
      R"({ "name": "Health", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 1] }, "Image": {}, "HealthBarBinding": { "_bindingProperty": "Share", "_updateX": true,
      "_healthBarSetupScriptable": "Health.asset", "_healthBarImage": "#Health", "_textToColor": "#Words" } },
    { "name": "Words", "Label": {} })");
  Screen().Share = 0.5f;
  EXPECT_EQ(Rect("Health").Size().X, 200);
  EXPECT_EQ(Find<Engine::Graphic>("Health").Color, (Engine::Color{0.5f, 0.5f, 0, 1}));
  EXPECT_EQ(Find<Engine::Graphic>("Words").Color, (Engine::Color{0.5f, 0.5f, 0, 1}));
}

TEST_F(GeometryBindingsTest, ABarIsDividedIntoEqualParts) {
  LoadWith(
      R"({ "name": "Battles", "UiRect": { "SizeDelta": [300, 20] }, "Image": {}, "BarMarksBinding": { "_bindingProperty": "Count" } },
    { "name": "Defeats", "UiRect": { "SizeDelta": [300, 20] }, "Image": {}, "BarMarks": { "_width": 2, "_mostParts": 255 }, "BarMarksBinding": { "_bindingProperty": "Share" } })");
  const auto edges = [](const char* name) {  // left and right ones of all lines
    std::vector<float> places;
    const auto corners = Find<Engine::Image>(name).Mesh().Quads;
    for (size_t i = 0; i < corners.size(); i += 2) places.push_back(std::round(corners[i].Position.X));
    return places;
  };
  Screen().Count = 3;
  EXPECT_EQ(edges("Battles"), (std::vector<float>{-52, -48, 48, 52}));
  for (auto [parts, lines] : {std::pair(0, 0), {1, 0}, {30, 29}, {31, 0}}) {
    Screen().Count = parts;
    EXPECT_EQ(edges("Battles").size(), size_t(2 * lines)) << parts;
  }
  Screen().Share = 3.f / 255;
  EXPECT_EQ(edges("Defeats"), (std::vector<float>{-51, -49, 49, 51}));
}

TEST_F(GeometryBindingsTest, AnObjectGlidesToItsPosition) {
  LoadWith(
      R"({ "name": "Fixed", "PositionBinding": { "_bindingProperty": "Place", "_updateZ": false, "_appendPosZ": 5 } },
    { "name": "Ship", "PositionInterpolatorBinding": { "_bindingProperty": "Place", "_durationType": "FixedDuration", "_setPositionOnEnable": true, "_curve": [[0, 0, 1, 1], [1, 1, 1, 1]] } })");
  const auto place = [] { return Object("Ship").LocalPosition().X; };
  EXPECT_EQ(Object("Fixed").LocalPosition().Z, 5);
  Screen().Place = Vector3{100, 0, 9};
  EXPECT_EQ(Object("Fixed").LocalPosition(), (Vector3{100, 0, 10}));
  EXPECT_EQ(place(), 100);
  Screen().Place = Vector3{200, 0, 0};
  App->Frames(63);
  EXPECT_NEAR(place(), 150, 2);
  Screen().Place = Vector3{50, 0, 0};
  App->Frames(63);
  EXPECT_NEAR(place(), 100, 2);
  App->Frames(65);
  EXPECT_EQ(place(), 50);
  Screen().Place = Vector3{0, 0, 0};
  App->Frames(50);
  Screen().Place = Quib::PositionInterpolatorBinding::StayHere;
  const float stopped = place();
  App->Frames(50);
  EXPECT_EQ(place(), stopped);
  EXPECT_LT(stopped, 40);
}

}  // namespace
