// Long lists in rows, columns and grids: all visible elements exist, in their places, and hardly any others.
#include <random>
#include <set>

#include "source/Common/Bindings/Lists/RecyclerListsManager.h"
#include "tests/source/Common/Bindings/Lists/RecyclerList.h"

namespace RecyclerListTestWorld {

// Scrolls through lists and checks at each stop which elements exist and where they are, against
// positions worked out from template size, spacing and padding. The scene offers three templates,
// chosen by index: 140 by 37, 90 by 130 and 500 by 600 pixels. `ScrollThrough` moves the view and
// calls a check at its stops, while `Bound` counts how often elements are filled. Contexts and
// `CentralizeAtIndex` set the scroll position directly. The last test stacks four lists in one
// outer view, where `RefreshRecyclerLists` has to follow each change of their elements.
TEST_F(RecyclerListTest, TenThousandElementsCanBeScrolled) {
  LoadList("Chosen", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_verticalAlignment": "Left",
    "_spacing": [0, 3], "_padding": [10, 0, 20, 30])");
  const float heights[] = {37, 130, 600};
  const char* names[] = {"Low", "High", "Huge"};
  const int64_t most[] = {31, 9, 3};  // how many views may exist: twice what fits into the window
  // Template 0 comes again at the end, so that a list also returns to a template it has used
  // before.
  for (int32_t chosen : {0, 1, 2, 0}) {
    Screen().Chosen = {Numbers(10000), chosen};
    const float height = heights[chosen] + 3;
    // Reset after the assignment, so the elements bound by it are not counted. That is why the
    // lower limit below is a little under 20000.
    ElementViewModel::Bound = 0;
    ScrollThrough([&] {
      ASSERT_LE(std::ranges::count(Elements(), names[chosen], NameOf), most[chosen]);
      const auto seen = Seen();
      const float scrolled = Scrolled();
      // The padding above is 20, and adding 3 + 1 passes over an element of which only the gap is
      // left at the edge. Scrolled by 100 with a height of 40, this is 84 / 40, so element 2,
      // whose top is at 20 + 80 - 100 = 0.
      const int32_t first = std::max(int32_t((scrolled - 20 + 3 + 1) / height), 0);
      // In the same example 679 / 40 gives element 16 with its top at 560; element 17 would start
      // at 600, just outside.
      const int32_t last = std::min(int32_t((scrolled - 20 + 600 - 1) / height), 9999);
      // One less than the whole range, because the element at an edge may be hidden by rounding.
      ASSERT_GE(seen.size(), size_t(last - first));
      for (int32_t index = first; index <= last; ++index) {
        const float top = 20 + float(index) * height - scrolled;
        if (top + height - 3 < 2 || top > 598) continue;  // hardly visible
        ASSERT_TRUE(seen.contains(index)) << index;
        ASSERT_NEAR(seen.at(index).Y, top, 0.5f);
        ASSERT_NEAR(seen.at(index).X, 10, 0.01f);
      }
    });
    EXPECT_GT(ElementViewModel::Bound, 19900);  // each of them once on the way down and once on the way up
    EXPECT_LE(ElementViewModel::Bound, 20000);
  }
  EXPECT_EQ(Problems(), "");
}

// In every layout, each element that overlaps the window is shown, and always in the same place.
TEST_F(RecyclerListTest, AllElementsAreShownInAnyLayout) {
  const char* row = R"("_layoutType": "Horizontal")";
  const char* grid = R"("_layoutType": "Grid", "_scrollDirection": "Vertical")";
  const char* wide = R"("_layoutType": "Grid")";
  struct Case {
    const char* Shape;
    const char* Settings;
    int32_t Template;
    int32_t Count;
  };
  // The four grids with a fixed number per line end in an incomplete line: 1000 in threes leaves
  // 1, 501 in fives leaves 1, 402 in fours leaves 2 and 99 in pairs leaves 1.
  const Case cases[] = {
      {row, R"("_spacing": [12, 0], "_padding": [300, 100, 0, 0])", 1, 100},
      {row, R"("_horizontalAlignment": "Bottom")", 2, 40},
      {grid, R"("_constraint": "FixedColumnCount", "_constraintCount": 3, "_spacing": [5, 5])", 0, 1000},
      {grid, R"("_constraint": "FixedColumnCount", "_constraintCount": 5, "_childAlignment": "UpperCenter")", 1, 501},
      {grid, R"("_spacing": [10, 170], "_childAlignment": "UpperRight", "_offset": 1)", 1, 333},
      {wide, R"("_constraint": "FixedRowCount", "_constraintCount": 4, "_spacing": [40, 10])", 1, 402},
      {wide, R"("_constraint": "FixedRowCount", "_constraintCount": 2, "_spacing": [200, 10])", 0, 99},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(std::string(one.Shape) + one.Settings);
    LoadList("Chosen", std::string(one.Shape) + ", " + one.Settings);
    Screen().Chosen = {Numbers(one.Count), one.Template};
    // The place of each element in the content, which must not change; no element may be missing between its
    // neighbours.
    std::map<int32_t, Engine::Vector2> places;
    // Called in two passes. The first records where each element is seen, the second also demands
    // that each recorded element is shown whenever its place is in the window.
    const auto check = [&](bool isComplete) {
      const Engine::Vector2 content = Find<Engine::UiRect>("Content").AnchoredPosition;
      std::map<int32_t, Engine::Vector2> seen = Seen();
      for (const auto& [index, at] : seen) {
        // Takes the scrolling out of the position. An element 200 below the window's upper edge in
        // content moved up by 1000 is at 1200 in the content, wherever the view stands.
        const Engine::Vector2 position{at.X - content.X, at.Y + content.Y};
        // `emplace` keeps the position recorded first, so later sightings are compared with it
        // rather than replacing it.
        if (!isComplete) places.emplace(index, position);
        ASSERT_NEAR(places.at(index).X, position.X, 0.1f);
        ASSERT_NEAR(places.at(index).Y, position.Y, 0.1f);
      }
      if (!isComplete) return;
      const Engine::Vector2 size = (*Elements().begin())->Owner().Find<Engine::UiRect>()->Size();
      for (const auto& [index, place] : places) {
        const Engine::Vector2 at{place.X + content.X, place.Y - content.Y};
        const bool isInside = at.X + size.X > 2 && at.X < 498 && at.Y + size.Y > 2 && at.Y < 598;
        // Fails only for an element that is inside but not shown. Elements outside may exist or
        // not.
        ASSERT_EQ(seen.contains(index), isInside || seen.contains(index)) << index;
      }
    };
    ScrollThrough([&] { check(false); }, {1, 36, 7, 90});
    // Without this, an element that never appeared would be unknown to the second pass and go
    // unnoticed.
    EXPECT_EQ(places.size(), size_t(one.Count));
    ScrollThrough([&] { check(true); });
  }
}

TEST_F(RecyclerListTest, AGridCanSpreadItsColumnsAndCentreItsLastLine) {
  const std::string grid = R"("_layoutType": "Grid", "_scrollDirection": "Vertical", "_constraint": "FixedColumnCount",
    "_constraintCount": 3, "_centralizeLastLine": true, )";
  struct Case {
    const char* MinimumSpacing;
    float Gap, Edge;
  };
  // Three columns leave 500 - 3 * 140 = 80 pixels. Shared by two edges and two gaps, that is 20
  // each. A minimum of 26 is kept at the edges, which leaves (80 - 52) / 2 = 14 for each gap.
  for (const Case& one : {Case{"[20, 0]", 20, 20}, Case{"[26, 0]", 14, 26}}) {  // 500 wide, elements of 140 by 37
    LoadList("Chosen", grid + R"("_autoSpreadSpacing": true, "_minimumSpacing": )" + one.MinimumSpacing);
    Screen().Chosen = {Numbers(7), 0};
    const auto seen = Seen();
    EXPECT_EQ(seen.at(0), (Engine::Vector2{one.Edge, one.Edge}));
    EXPECT_EQ(seen.at(5), (Engine::Vector2{one.Edge + 2 * (140 + one.Gap), one.Edge + 37 + one.Gap}));
    // Element 6 is alone in the last line and therefore stands below the middle column.
    EXPECT_EQ(seen.at(6).X, seen.at(1).X);
  }
  LoadList("Chosen", grid + R"("_childAlignment": "UpperRight")");
  Screen().Chosen = {Numbers(8), 0};
  // Columns are filled from the right: the first starts at 500 - 140 = 360 and the whole line
  // covers 80 to 500. The two elements of the last line are 280 wide and centred in that range, so
  // they cover 150 to 430, again from right to left.
  EXPECT_EQ(Seen().at(0).X, 360);
  EXPECT_EQ(Seen().at(6).X, 290);
  EXPECT_EQ(Seen().at(7).X, 150);
}

TEST_F(RecyclerListTest, AContextSetsTheScrollPosition) {
  LoadList("Context",
           R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_currentElementTemplateIndex": 1)");
  auto context = std::make_shared<Quib::RecyclerContext>();
  // The same context object is changed and assigned again, so the list has to react even though
  // the pointer stays equal.
  const auto set = [&](Quib::ERecyclerListBehavior behavior, int32_t target = 0) {
    context->Behavior = behavior;
    context->TargetIndex = target;
    Screen().Context = context;
  };
  const auto topOf = [](int32_t index) { return Seen().at(index).Y; };
  context->Elements = Numbers(1000);
  set(Quib::ERecyclerListBehavior::CenterAtTarget, 500);
  EXPECT_NEAR(topOf(500), 235, 0.01f);  // 130 high, in the middle of 600
  EXPECT_EQ(List().GetCurrentAbsoluteIndex(), 500);
  // A negative vertical shift moves the target down, from 235 to 335.
  context->DeltaCenterPosition = {0, -100};
  set(Quib::ERecyclerListBehavior::CenterAtTarget, 500);
  EXPECT_NEAR(topOf(500), 335, 0.01f);
  context->DeltaCenterPosition = {};

  context->Elements = Numbers(1001);
  set(Quib::ERecyclerListBehavior::KeepPositionOnUpdate);
  EXPECT_NEAR(topOf(500), 335, 0.01f);
  // What counts is the behavior assigned after the list is enabled again.
  // `KeepPositionOnUpdateAndDisable` finds the old position, while `KeepPositionOnUpdate` below
  // starts at the top, although it keeps the position as long as the list stays enabled.
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  set(Quib::ERecyclerListBehavior::KeepPositionOnUpdateAndDisable);
  EXPECT_NEAR(topOf(500), 335, 0.01f);
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  set(Quib::ERecyclerListBehavior::KeepPositionOnUpdate);
  EXPECT_EQ(topOf(0), 0);

  set(Quib::ERecyclerListBehavior::CenterAtTargetSmooth, 20);
  EXPECT_EQ(topOf(0), 0);
  // Five frames into the movement the view is between the two ends: element 0 is gone after 130
  // pixels, and element 20 appears only after 20 * 130 - 600 = 2000.
  App->Frames(5);
  EXPECT_FALSE(Seen().contains(0));
  EXPECT_FALSE(Seen().contains(20));
  App->Frames(100);
  EXPECT_NEAR(topOf(20), 235, 1);

  context->ExtraPadding = {0, 0, 50, 0};
  set(Quib::ERecyclerListBehavior::Reset);
  EXPECT_EQ(topOf(0), 50);
  List().CentralizeAtIndex(5000, false);  // there is no such element: the list scrolls to its end
  // The last of the 1001 elements touches the lower edge: 600 - 130 = 470.
  EXPECT_NEAR(topOf(1000), 470, 0.01f);
  // The third argument moves the target back, here from element 20 to 18.
  List().CentralizeAtIndex(20, false, 2);
  EXPECT_NEAR(topOf(18), 235, 0.01f);
  set(Quib::ERecyclerListBehavior::Reset, 20);  // `Reset` ignores the target element
  EXPECT_EQ(topOf(0), 50);
  EXPECT_EQ(Problems(), "");
}

TEST_F(RecyclerListTest, AGridCountsInLines) {
  LoadList("Chosen", R"("_layoutType": "Grid", "_constraint": "FixedRowCount", "_constraintCount": 4)");
  Screen().Chosen = {Numbers(400), 1};
  // Element 42 is in the column of 40 to 43. One line back is the column of 36 to 39, so 38 is
  // centred and 42 is one width of 90 further right. Counting in elements would have centred 41,
  // which is in the same column as 42.
  List().CentralizeAtIndex(42, false, 1);
  const float middle = (500 - 90) / 2;
  EXPECT_NEAR(Seen().at(38).X, middle, 0.01f);
  EXPECT_NEAR(Seen().at(42).X, middle + 90, 0.01f);
}

TEST_F(RecyclerListTest, AShortListCreatesOnlyTheCellsItNeeds) {
  LoadList("Chosen", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")");
  Screen().Chosen = {Numbers(0), 1};
  EXPECT_TRUE(Seen().empty());
  Screen().Chosen = {Numbers(2), 1};
  App->Frame();
  EXPECT_EQ(Seen().size(), 2u);
  EXPECT_EQ(Seen().at(0).Y, 0);
  // An unknown template leaves the two elements shown before as they are.
  Screen().Chosen = {Numbers(100), 9};  // no such template
  EXPECT_EQ(Seen().size(), 2u);
  Screen().Chosen = {Numbers(100), 0};
  Screen().Chosen = {Numbers(3), 1};  // the template that was shown first is used again
  EXPECT_EQ(Seen().size(), 3u);
  Screen().Chosen = {Numbers(0), 1};
  EXPECT_TRUE(Seen().empty());

  LoadList("Chosen", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_listMinimumSize": "Content")");
  // An empty list has no element to report, and the index is 0 all the same.
  Screen().Chosen = {Numbers(0), 1};
  EXPECT_EQ(List().GetCurrentAbsoluteIndex(), 0);
}

// Lists of different templates below each other, in one scroll view.
TEST_F(RecyclerListTest, StackedListsScrollTogether) {
  // Each list has a view, a content and a row template of its own. The name is part of all of
  // theirs, because the bindings refer to objects by name.
  const auto list = [](const std::string& name, int32_t height) {
    return R"({ "name": ")" + name + R"(", "ListViewModel": {}, "UiRect": { "SizeDelta": [500, 600],
      "AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1] }, "ScrollView": {}, "RecyclerListBinding": {
      "_bindingProperty": "Numbers", "_scrollRect": "#)" +
           name + R"(", "_elementTemplate": "#Row)" + name + R"(", "_layoutType": "Vertical",
      "_scrollDirection": "Vertical", "_listMinimumSize": "Content" }, "children": [ { "name": "Content)" +
           name +
           R"(", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1] }, "children": [ {
      "name": "Row)" +
           name + R"(", "ElementViewModel": {}, "UiRect": { "SizeDelta": [500, )" + std::to_string(height) +
           "] } } ] } ] }";
  };
  for (const bool disables : {false, true}) {
    App.reset();
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "List", "UiRect": { "SizeDelta": [500, 600] },
      "ScrollView": { "Content": "#All", "IsHorizontal": false }, "RecyclerListsManager": { "_scrollRect": "#List",
      "_disableListWhenOutOfContext": )" +
         std::string(disables ? "true" : "false") + R"( }, "children": [ { "name": "All", "UiRect": {
        "AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1], "SizeDelta": [500, 600] }, "children": [ )" +
         list("A", 37) + ", " + list("B", 50) + ", " + list("C", 130) + ", " + list("D", 605) + "] } ] } ] }");
    App->Frame();
    const std::pair<const char*, int32_t> counts[] = {{"A", 6000}, {"B", 0}, {"C", 3999}, {"D", 1}};
    for (const auto& [name, count] : counts) Find<ListViewModel>(name).Numbers = Numbers(count);
    Find<Quib::RecyclerListsManager>("List").RefreshRecyclerLists();
    // A second refresh without any change must leave the same total height.
    Find<Quib::RecyclerListsManager>("List").RefreshRecyclerLists();
    const float height = 6000 * 37 + 3999 * 130 + 605;
    EXPECT_EQ(Find<Engine::UiRect>("All").Size().Y, height);
    // A list without elements is switched off whether or not `_disableListWhenOutOfContext` is
    // set.
    EXPECT_FALSE(Object("B").IsActive());
    const float window = View().GetRect().WorldCorners()[1].Y;
    // Steps of 555 are shorter than the window, so neighbouring stops overlap and no row is passed
    // over.
    for (float scrolled = 0; scrolled < height - 600; scrolled += 555) {
      View().SetPlace({0, 1 - scrolled / (height - 600)});
      App->Frame();
      const float at = Find<Engine::UiRect>("All").AnchoredPosition.Y;
      // Row by row from the upper edge to the lower one, whichever list they belong to.
      std::map<float, float> rows;
      for (auto* row : Object("All").FindAllBelow<ElementViewModel>()) {
        const auto corners = row->Owner().Find<Engine::UiRect>()->WorldCorners();
        // Maps the top of a row to its bottom, both measured downwards from the window's upper
        // edge. The map is sorted by the top, so neighbours in it are neighbours on the screen
        // even across two lists.
        if (corners[1].Y > window - 600 && corners[0].Y < window) rows[window - corners[1].Y] = window - corners[0].Y;
      }
      ASSERT_FALSE(rows.empty()) << at;
      ASSERT_LE(rows.begin()->first, 0.5f) << at;
      ASSERT_GE(rows.rbegin()->second, 599.5f) << at;
      for (auto row = rows.begin(); std::next(row) != rows.end(); ++row) {
        ASSERT_NEAR(row->second, std::next(row)->first, 0.5f) << at;
      }
      // Limits the views of all four lists together, although they hold 10000 rows.
      ASSERT_LE(Object("All").FindAllBelow<ElementViewModel>(true).size(), 60u);
    }
    // The view is near the end, far below the 222000 pixels of list A.
    EXPECT_EQ(Object("A").IsActive(), !disables);

    // Many rows are replaced by a few while the player is at the end. The view stays at the end, where it now shows
    // other rows.
    View().Movement = "Clamped";
    View().SetPlace({0, 0});
    App->Frame();
    // The new heights are 444, 250 and 390, together 1084. At the end the window covers 484 to
    // 1084, which is below list A and shows the rows of B and C.
    const std::pair<const char*, int32_t> fewer[] = {{"A", 12}, {"B", 5}, {"C", 3}, {"D", 0}};
    for (const auto& [name, count] : fewer) Find<ListViewModel>(name).Numbers = Numbers(count);
    Find<Quib::RecyclerListsManager>("List").RefreshRecyclerLists();
    App->Frames(60);
    std::set<std::string> seen;
    for (auto* row : Object("All").FindAllBelow<ElementViewModel>()) {
      const auto corners = row->Owner().Find<Engine::UiRect>()->WorldCorners();
      if (corners[1].Y > window - 600 && corners[0].Y < window) seen.insert(row->Owner().Name);
    }
    std::string names;
    for (const auto& name : seen) names += name + " ";
    EXPECT_EQ(names, "RowB RowC ");

    // Whatever the scroll position when the lists change, the window is filled.
    std::mt19937 random(5);
    for (int32_t round = 0; round < (std::getenv("LONG_RUNS") ? 2000 : 60); ++round) {
      float all = 0;
      std::string story;
      for (const auto& [name, rowHeight] : {std::pair{"A", 37}, {"B", 50}, {"C", 130}, {"D", 605}}) {
        // About a third of the lists have up to 299 rows, the others at most 5, including none.
        const auto count = int32_t(random() % (random() % 3 == 0 ? 300 : 6));
        Find<ListViewModel>(name).Numbers = Numbers(count);
        all += float(count * rowHeight);
        story += name + std::to_string(count) + " ";
      }
      Find<Quib::RecyclerListsManager>("List").RefreshRecyclerLists();
      if (random() % 2 == 0) View().SetPlace({0, float(random() % 11) / 10});
      App->Frames(2);
      float reach = 0;
      std::map<float, float> rows;
      for (auto* row : Object("All").FindAllBelow<ElementViewModel>()) {
        const auto corners = row->Owner().Find<Engine::UiRect>()->WorldCorners();
        rows[window - corners[1].Y] = window - corners[0].Y;
      }
      for (const auto& [top, bottom] : rows) {
        // Extends the filled part from the upper edge as long as rows follow without a gap. Rows 0
        // to 37 and 37 to 87 give 87; a row starting at 100 then adds nothing, and neither can a
        // later one, because the rows are sorted.
        if (top <= reach + 0.5f) reach = std::max(reach, bottom);
      }
      for (const auto& [top, bottom] : rows)
        story += std::to_string(int(top)) + "-" + std::to_string(int(bottom)) + " ";
      story += std::to_string(Find<Engine::UiRect>("All").AnchoredPosition.Y) + " of " +
               std::to_string(Find<Engine::UiRect>("All").Size().Y);
      // Lists that are shorter than the window together only have to fill their own height.
      ASSERT_GE(reach, std::min(all, 600.0f) - 0.5f) << "in round " << round << " with " << story;
    }
  }
}

}  // namespace RecyclerListTestWorld
