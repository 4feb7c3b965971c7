// Values that move a scroll view.
#include <gtest/gtest.h>

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"
#include "source/Common/ViewModels/ScrollRectData.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

// Binds values of a view model to a horizontal scroll view and checks where the view stands,
// either as a share of the way from 0 to 1 or as the offset of the content in pixels. `LoadWith`
// places the binding under test on the same object as the view model and the view. A test then
// assigns a property and runs as many frames as the binding needs: some move the view at once,
// others in a later frame or over a period of time.
struct PlaceViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Quib::ScrollRectData> Place;
  Quib::PropertyBinding<std::vector<int32_t>> Rows;
  Quib::PropertyBinding<int32_t> Target;
  DESCRIBED(PlaceViewModel)
};
DESCRIBE(PlaceViewModel, Quib::ViewModel, Place, Rows, Target);

// Needs no properties, because only the positions of rows are examined.
struct RowViewModel : Quib::ViewModel {
  DESCRIBED(RowViewModel)
};
DESCRIBE(RowViewModel, Quib::ViewModel);

// A window of 500 pixels on a row of 1500.
struct ScrollRectBindingsTest : testing::Test, TestScene {
  // The binding is pasted into the JSON of the view object, so it has to be one or more complete
  // members without a trailing comma.
  void LoadWith(const std::string& binding) {
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "View", "PlaceViewModel": {},
      "UiRect": { "SizeDelta": [500, 500] }, "ScrollView": { "Content": "#Content", "IsVertical": false }, )" +
         binding + R"(, "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1],
        "Pivot": [0, 1], "SizeDelta": [1500, 500] }, "children": [ { "name": "Row", "RowViewModel": {}, "UiRect": {} }
      ] } ] } ] })");
    App->Frames(3);
  }
  static PlaceViewModel& Screen() { return Find<PlaceViewModel>("View"); }
  static Engine::ScrollView& View() { return Find<Engine::ScrollView>("View"); }
};

TEST_F(ScrollRectBindingsTest, ANewValueScrollsBackToTheStart) {
  LoadWith(R"("ScrollRectResetBinding": { "_bindingProperty": "Rows" })");
  View().SetPlace({0.5f, 0.5f});
  App->Frames(2);
  EXPECT_EQ(View().Place().X, 0.5f);
  Screen().Rows = std::vector<int32_t>{1};
  // The assignment alone does not move the view yet; that happens in one of the next frames.
  EXPECT_EQ(View().Place().X, 0.5f);
  App->Frames(2);
  EXPECT_EQ(View().Place().X, 0);
}

TEST_F(ScrollRectBindingsTest, AViewGlidesToItsPlace) {
  LoadWith(R"("SetScrollRectNormalizedPositionBinding": { "_bindingProperty": "Place" })");
  App->Frames(30);
  Screen().Place = {0.8f, Quib::EScrollRectOrientation::Horizontal};
  float last = View().Place().X;
  EXPECT_LT(last, 0.1f);
  // The place has to grow in each of these 13 frames, so a jump to the target would fail here.
  // Together with the two frames below, 15 frames make 0.3 seconds, or 0.02 seconds each.
  for (int frame = 0; frame < 13; ++frame) {
    App->Frame();
    EXPECT_GT(View().Place().X, last);
    last = View().Place().X;
  }
  App->Frames(2);  // 0.3 seconds in all
  EXPECT_NEAR(View().Place().X, 0.8f, 0.001f);

  // A value assigned while the view is disabled waits until it is enabled. The movement is then
  // interrupted after 5 of its 15 frames and still has to reach the new place.
  Object("View").SetActive(false);
  Screen().Place = {0.2f, Quib::EScrollRectOrientation::Horizontal};
  App->Frames(20);
  EXPECT_NEAR(View().Place().X, 0.8f, 0.001f);
  Object("View").SetActive(true);
  App->Frames(5);
  Object("View").SetActive(false);
  Object("View").SetActive(true);
  App->Frames(20);
  EXPECT_NEAR(View().Place().X, 0.2f, 0.001f);
}

TEST_F(ScrollRectBindingsTest, AShortRowIsCentred) {
  LoadWith(R"("HorizontalPivotAlignmentBinding": { "_bindingProperty": "Rows", "_scrollRect": "#View",
    "_rectTransform": "#Content" })");
  const auto leftOf = [&](size_t count) {
    // No list sets the width in this scene, so it is set by hand, before the assignment that
    // triggers the binding.
    Find<Engine::UiRect>("Content").SizeDelta.X = float(count) * 110;
    Screen().Rows = std::vector<int32_t>(count);
    App->Frame();
    return Find<Engine::UiRect>("Content").WorldCorners()[0].X - View().GetRect().WorldCorners()[0].X;
  };
  // Four elements take 440 pixels and leave 30 on each side. Five take 550, more than the window,
  // and start at its left edge. Two leave 140.
  EXPECT_NEAR(leftOf(4), 30, 0.01f);
  EXPECT_NEAR(leftOf(5), 0, 0.01f);
  EXPECT_NEAR(leftOf(2), 140, 0.01f);
}

TEST_F(ScrollRectBindingsTest, AListScrollsToTheRequestedElement) {
  // Ends with a comma so that the binding of each case can follow it directly.
  const std::string list = R"("RecyclerListBinding": { "_bindingProperty": "Rows", "_scrollRect": "#View",
    "_elementTemplate": "#Row" }, )";
  const std::pair<const char*, int32_t> cases[] = {
      // This binding stops one element before the target.
      {R"("RecyclerListScrollTargetBinding": { "_bindingProperty": "Target" })", 19},
      {R"("RecyclerCentralizeAtIndexBinding": { "_bindingProperty": "Target", "_recyclerListBinding": "#View" })", 20}};
  for (const auto& [binding, expected] : cases) {
    App.reset();
    LoadWith(list + binding);
    Screen().Rows = std::vector<int32_t>(100);
    Screen().Target = 20;
    // Rows are 100 wide, so the centre of row n is at 100 * n + 50 and has to meet the window's
    // centre at 250. For row 20 the content is at -1800, for row 19 at -1700.
    EXPECT_EQ(Find<Engine::UiRect>("Content").AnchoredPosition.X, 250 - 50 - 100 * float(expected));
  }
}

}  // namespace
