// Long lists in rows, columns and grids: what can be seen is there, in its place, and nothing more than needed.
#include <gtest/gtest.h>

#include <cmath>
#include <numeric>
#include <random>
#include <set>

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"
#include "source/Common/Bindings/Lists/RecyclerListsManager.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"
#include "source/Common/ViewModels/RecyclableElementViewModel.h"
#include "tests/support/TestScene.h"

namespace RecyclerListTestWorld {

struct ElementViewModel : Quib::ViewModel {
  void SetData(const Engine::Any& data) override {
    Index = int32_t(data.ToInt());
    ++Bound;
    if (const auto told = std::exchange(WhenBound, nullptr)) told(Index);
  }
  void OnHide() override { ++Hidden; }
  int32_t Index = -1;
  static inline int32_t Bound = 0, Hidden = 0;
  static inline std::function<void(int32_t)> WhenBound;  // once
  DESCRIBED(ElementViewModel)
};
DESCRIBE(ElementViewModel, Quib::ViewModel);

struct ListViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::vector<int32_t>> Numbers;
  Quib::PropertyBinding<std::shared_ptr<Quib::RecyclerContext>> Context;
  Quib::PropertyBinding<Quib::BindingTemplateItem<Engine::Any>> Chosen;
  DESCRIBED(ListViewModel)
};
DESCRIBE(ListViewModel, Quib::ViewModel, Numbers, Context, Chosen);

std::vector<int32_t> Numbers(int32_t count) {
  std::vector<int32_t> numbers(static_cast<size_t>(count));
  std::iota(numbers.begin(), numbers.end(), 0);
  return numbers;
}

// A window of 500 by 600 pixels onto a list of one of three templates.
struct RecyclerListTest : testing::Test, TestScene {
  static constexpr Engine::Vector2 Window{500, 600};

  void LoadList(const std::string& property, const std::string& settings) {
    const auto element = [](const char* name, const char* size) {
      return std::string(R"({ "name": ")") + name + R"(", "active": false, "ElementViewModel": {}, "UiRect": {
        "SizeDelta": )" +
             size + " } }";
    };
    App.reset();
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "List", "ListViewModel": {},
      "UiRect": { "SizeDelta": [500, 600] }, "ScrollView": { "Content": "#Content" },
      "RecyclerListBinding": { "_bindingProperty": ")" +
         property + R"(", "_scrollRect": "#List", "_elementTemplateArray": ["#Low", "#High", "#Huge"], )" + settings +
         R"( }, "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1],
        "Pivot": [0, 1] }, "children": [ )" +
         element("Low", "[140, 37]") + ", " + element("High", "[90, 130]") + ", " + element("Huge", "[500, 600]") +
         "] } ] } ] }");
    App->Frame();
    ElementViewModel::Bound = ElementViewModel::Hidden = 0;
  }
  static ListViewModel& Screen() { return Find<ListViewModel>("List"); }
  static Quib::RecyclerListBinding& List() { return Find<Quib::RecyclerListBinding>("List"); }
  static Engine::ScrollView& View() { return Find<Engine::ScrollView>("List"); }
  static std::vector<ElementViewModel*> Elements() {  // hidden ones too
    auto all = Object("Content").FindAllBelow<ElementViewModel>(true);
    std::erase_if(all, [](ElementViewModel* element) { return element->Index < 0; });
    return all;
  }
  static std::string NameOf(const ElementViewModel* element) { return element->Owner().Name; }
  // Of all that can be seen, from the window's upper left corner to that of the element.
  static std::map<int32_t, Engine::Vector2> Seen() {
    const auto window = View().GetRect().WorldCorners();
    std::map<int32_t, Engine::Vector2> seen;
    for (const ElementViewModel* element : Elements()) {
      if (!element->Owner().IsActiveInScene()) continue;
      const auto corners = element->Owner().Find<Engine::UiRect>()->WorldCorners();
      const bool isOutside = corners[2].X <= window[0].X + 1 || corners[0].X >= window[2].X - 1 ||
                             corners[2].Y <= window[0].Y + 1 || corners[0].Y >= window[2].Y - 1;
      if (isOutside) continue;
      EXPECT_FALSE(seen.contains(element->Index));
      seen[element->Index] = {corners[1].X - window[1].X, window[1].Y - corners[1].Y};
    }
    return seen;
  }
  static float Scrolled() {
    const Engine::Vector2 place = Find<Engine::UiRect>("Content").AnchoredPosition;
    return List().GetNormalizedPosition() == 0 ? 0 : std::max(place.Y, -place.X);
  }
  // Through the whole list and back, in steps from a pixel to several windows.
  template <class F>
  void ScrollThrough(F check, const std::vector<float>& steps = {1, 7, 36, 333, 599, 1201, 77}) {
    const bool isVertical = View().IsVertical;
    for (const float direction : {1.0f, -1.0f}) {
      size_t step = 0;
      for (float place = direction < 0; place >= 0 && place <= 1;) {
        const Engine::UiRect& content = Find<Engine::UiRect>("Content");
        const float hidden = isVertical ? content.Size().Y - Window.Y : content.Size().X - Window.X;
        place += direction * steps[step++ % steps.size()] / hidden;
        const float limited = std::clamp(place, 0.0f, 1.0f);
        View().SetPlace(isVertical ? Engine::Vector2{0, 1 - limited} : Engine::Vector2{limited, 1});
        App->Frame();
        check();
        if (HasFailure()) FAIL() << "at " << place;
      }
    }
  }
};

TEST_F(RecyclerListTest, TenThousandElementsOfEachTemplateFromEndToEnd) {
  LoadList("Chosen", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_verticalAlignment": "Left",
    "_spacing": [0, 3], "_padding": [10, 0, 20, 30])");
  const float heights[] = {37, 130, 600};
  const char* names[] = {"Low", "High", "Huge"};
  const int64_t most[] = {31, 9, 3};  // twice what fits
  for (int32_t chosen : {0, 1, 2, 0}) {
    Screen().Chosen = {Numbers(10000), chosen};
    const float height = heights[chosen] + 3;
    ElementViewModel::Bound = 0;
    ScrollThrough([&] {
      ASSERT_LE(std::ranges::count(Elements(), names[chosen], NameOf), most[chosen]);
      const auto seen = Seen();
      const float scrolled = Scrolled();
      const int32_t first = std::max(int32_t((scrolled - 20 + 3 + 1) / height), 0);
      const int32_t last = std::min(int32_t((scrolled - 20 + 600 - 1) / height), 9999);
      ASSERT_GE(seen.size(), size_t(last - first));
      for (int32_t index = first; index <= last; ++index) {
        const float top = 20 + float(index) * height - scrolled;
        if (top + height - 3 < 2 || top > 598) continue;  // hardly to be seen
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

// Whatever the shape: every element that reaches into the window is shown, where it was before.
TEST_F(RecyclerListTest, NothingIsMissingInAnyLayout) {
  const char* row = R"("_layoutType": "Horizontal")";
  const char* grid = R"("_layoutType": "Grid", "_scrollDirection": "Vertical")";
  const char* wide = R"("_layoutType": "Grid")";
  struct Case {
    const char* Shape;
    const char* Settings;
    int32_t Template;
    int32_t Count;
  };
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
    // Where each one hangs in the content, and that none is ever missing between its neighbours.
    std::map<int32_t, Engine::Vector2> places;
    const auto check = [&](bool isComplete) {
      const Engine::Vector2 content = Find<Engine::UiRect>("Content").AnchoredPosition;
      std::map<int32_t, Engine::Vector2> seen = Seen();
      for (const auto& [index, at] : seen) {
        const Engine::Vector2 place{at.X - content.X, at.Y + content.Y};
        if (!isComplete) places.emplace(index, place);
        ASSERT_NEAR(places.at(index).X, place.X, 0.1f);
        ASSERT_NEAR(places.at(index).Y, place.Y, 0.1f);
      }
      if (!isComplete) return;
      const Engine::Vector2 size = (*Elements().begin())->Owner().Find<Engine::UiRect>()->Size();
      for (const auto& [index, place] : places) {
        const Engine::Vector2 at{place.X + content.X, place.Y - content.Y};
        const bool isInside = at.X + size.X > 2 && at.X < 498 && at.Y + size.Y > 2 && at.Y < 598;
        ASSERT_EQ(seen.contains(index), isInside || seen.contains(index)) << index;
      }
    };
    ScrollThrough([&] { check(false); }, {1, 36, 7, 90});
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
  for (const Case& one : {Case{"[20, 0]", 20, 20}, Case{"[26, 0]", 14, 26}}) {  // 500 wide, elements of 140 by 37
    LoadList("Chosen", grid + R"("_autoSpreadSpacing": true, "_minimumSpacing": )" + one.MinimumSpacing);
    Screen().Chosen = {Numbers(7), 0};
    const auto seen = Seen();
    EXPECT_EQ(seen.at(0), (Engine::Vector2{one.Edge, one.Edge}));
    EXPECT_EQ(seen.at(5), (Engine::Vector2{one.Edge + 2 * (140 + one.Gap), one.Edge + 37 + one.Gap}));
    EXPECT_EQ(seen.at(6).X, seen.at(1).X);
  }
  LoadList("Chosen", grid + R"("_childAlignment": "UpperRight")");
  Screen().Chosen = {Numbers(8), 0};
  EXPECT_EQ(Seen().at(0).X, 360);
  EXPECT_EQ(Seen().at(6).X, 290);
  EXPECT_EQ(Seen().at(7).X, 150);
}

TEST_F(RecyclerListTest, AContextSaysWhereToLook) {
  LoadList("Context",
           R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_currentElementTemplateIndex": 1)");
  auto context = std::make_shared<Quib::RecyclerContext>();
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
  context->DeltaCenterPosition = {0, -100};
  set(Quib::ERecyclerListBehavior::CenterAtTarget, 500);
  EXPECT_NEAR(topOf(500), 335, 0.01f);
  context->DeltaCenterPosition = {};

  context->Elements = Numbers(1001);
  set(Quib::ERecyclerListBehavior::KeepPositionOnUpdate);
  EXPECT_NEAR(topOf(500), 335, 0.01f);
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
  App->Frames(5);
  EXPECT_FALSE(Seen().contains(0));
  EXPECT_FALSE(Seen().contains(20));
  App->Frames(100);
  EXPECT_NEAR(topOf(20), 235, 1);

  context->ExtraPadding = {0, 0, 50, 0};
  set(Quib::ERecyclerListBehavior::Reset);
  EXPECT_EQ(topOf(0), 50);
  List().CentralizeAtIndex(5000, false);  // as far as it goes
  EXPECT_NEAR(topOf(1000), 470, 0.01f);
  List().CentralizeAtIndex(20, false, 2);
  EXPECT_NEAR(topOf(18), 235, 0.01f);
  set(Quib::ERecyclerListBehavior::Reset, 20);  // begins at the start all the same
  EXPECT_EQ(topOf(0), 50);
  EXPECT_EQ(Problems(), "");
}

TEST_F(RecyclerListTest, AGridCountsInLines) {
  LoadList("Chosen", R"("_layoutType": "Grid", "_constraint": "FixedRowCount", "_constraintCount": 4)");
  Screen().Chosen = {Numbers(400), 1};
  List().CentralizeAtIndex(42, false, 1);
  const float middle = (500 - 90) / 2;
  EXPECT_NEAR(Seen().at(38).X, middle, 0.01f);
  EXPECT_NEAR(Seen().at(42).X, middle + 90, 0.01f);
}

TEST_F(RecyclerListTest, AShortListHasWhatItNeeds) {
  LoadList("Chosen", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")");
  Screen().Chosen = {Numbers(0), 1};
  EXPECT_TRUE(Seen().empty());
  Screen().Chosen = {Numbers(2), 1};
  App->Frame();
  EXPECT_EQ(Seen().size(), 2u);
  EXPECT_EQ(Seen().at(0).Y, 0);
  Screen().Chosen = {Numbers(100), 9};  // no such template
  EXPECT_EQ(Seen().size(), 2u);
  Screen().Chosen = {Numbers(100), 0};
  Screen().Chosen = {Numbers(3), 1};  // the first template still serves
  EXPECT_EQ(Seen().size(), 3u);
  Screen().Chosen = {Numbers(0), 1};
  EXPECT_TRUE(Seen().empty());

  LoadList("Chosen", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_listMinimumSize": "Content")");
  Screen().Chosen = {Numbers(0), 1};
  EXPECT_EQ(List().GetCurrentAbsoluteIndex(), 0);
}

// An element that is just being shown may change the list or its place: both come when all are in theirs.
TEST_F(RecyclerListTest, ElementsMayChangeTheList) {
  LoadList("Numbers",
           R"("_layoutType": "Vertical", "_scrollDirection": "Vertical", "_currentElementTemplateIndex": 1)");
  const auto shown = [] {
    std::vector<int32_t> indices;
    for (const auto& [index, place] : Seen()) {
      EXPECT_EQ(place.Y, float(index * 130));
      indices.push_back(index);
    }
    return indices;
  };
  ElementViewModel::WhenBound = [](int32_t) { Screen().Numbers = Numbers(3); };
  Screen().Numbers = Numbers(100);
  EXPECT_EQ(shown(), Numbers(3));

  ElementViewModel::WhenBound = [](int32_t) { List().CentralizeAtIndex(50, false); };
  Screen().Numbers = Numbers(100);
  EXPECT_NEAR(Seen().at(50).Y, 235, 0.01f);

  ElementViewModel::WhenBound = [](int32_t) { Screen().Numbers = Numbers(99); };
  View().SetPlace({0, 0.3f});
  EXPECT_EQ(shown(), Numbers(5));

  ElementViewModel::WhenBound = [](int32_t) { throw Engine::Error("unlucky"); };
  Screen().Numbers = Numbers(100);
  EXPECT_EQ(shown(), Numbers(5));
  EXPECT_NE(Problems().find("ElementViewModel, failed: Error: unlucky"), std::string::npos);
}

// Whatever a list has been through: all that reaches into the window is shown, once, and in its place.
TEST_F(RecyclerListTest, NothingIsMissingAfterAnyChange) {
  const uint32_t rounds = std::getenv("LONG_RUNS") ? 3000 : 60;
  const Engine::Vector2 sizes[] = {{140, 37}, {90, 130}, {500, 600}};
  for (uint32_t seed = 0; seed < rounds; ++seed) {
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    const auto upTo = [&](uint32_t most) { return int32_t(random() % (most + 1)); };
    const bool isRow = seed % 3 == 0, isGrid = seed % 3 == 1;
    const int32_t chosen = upTo(isGrid ? 1 : 2), gap = upTo(30), perLine = isGrid ? 1 + upTo(2) : 1;
    LoadList("Context", std::string(isRow    ? R"("_layoutType": "Horizontal")"
                                    : isGrid ? R"("_layoutType": "Grid", "_scrollDirection": "Vertical")"
                                             : R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")") +
                            R"(, "_constraint": "FixedColumnCount", "_constraintCount": )" + std::to_string(perLine) +
                            R"(, "_currentElementTemplateIndex": )" + std::to_string(chosen) + R"(, "_spacing": [)" +
                            std::to_string(gap) + ", " + std::to_string(gap) + "]");
    View().Movement = "Clamped";
    const float length = isRow ? sizes[chosen].X : sizes[chosen].Y;
    std::string story;
    int32_t count = 0;
    for (int32_t step = 0; step < 25; ++step) {
      switch (upTo(4)) {
        case 0: {
          auto context = std::make_shared<Quib::RecyclerContext>();
          count = upTo(2) == 0 ? upTo(300) : upTo(12);
          context->Elements = Numbers(count);
          context->Behavior = Quib::ERecyclerListBehavior(upTo(4));
          context->TargetIndex = upTo(uint32_t(count + 3)) - 2;
          Screen().Context = context;
          story += " " + std::to_string(count) + " " + Engine::EnumName(context->Behavior) + " " +
                   std::to_string(context->TargetIndex);
          break;
        }
        case 1: {
          const float place = float(upTo(10)) / 10;
          View().SetPlace({place, place});
          story += " at " + std::to_string(place);
          break;
        }
        case 2:
          View().Velocity =
              isRow ? Engine::Vector2{float(upTo(8000) - 4000), 0} : Engine::Vector2{0, float(upTo(8000) - 4000)};
          story += " swipe";
          break;
        case 3:
          if (upTo(2) > 0) break;
          Object("List").SetActive(false);
          if (upTo(1) == 0) App->Frame();
          Object("List").SetActive(true);
          story += " off and on";
          break;
        default:
          List().CentralizeAtIndex(upTo(uint32_t(count)), upTo(1) == 0);
          story += " centre";
      }
      App->Frames(1 + upTo(3));
      const Engine::Vector2 content = Find<Engine::UiRect>("Content").AnchoredPosition;
      const float scrolled = isRow ? -content.X : content.Y;
      const auto seen = Seen();
      for (int32_t index = 0; index < count; ++index) {
        const float start = float(index / perLine) * (length + float(gap)) - scrolled;
        if (start + length < 3 || start > (isRow ? Window.X : Window.Y) - 3) continue;
        ASSERT_TRUE(seen.contains(index)) << index << " of " << count << " after" << story;
        ASSERT_NEAR(isRow ? seen.at(index).X : seen.at(index).Y, start, 0.5f) << index << " after" << story;
      }
      ASSERT_TRUE(seen.empty() || seen.rbegin()->first < count) << story;
    }
  }
}

TEST_F(RecyclerListTest, AListSwitchedOffAndOnStillFollows) {
  LoadList("Numbers", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")");
  Screen().Numbers = Numbers(500);
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  View().SetPlace({0, 0});
  EXPECT_TRUE(Seen().contains(499));
}

TEST_F(RecyclerListTest, AWindowOfAnotherSizeIsFilled) {
  LoadList("Numbers", R"("_layoutType": "Vertical", "_scrollDirection": "Vertical")");
  Screen().Numbers = Numbers(1000);
  View().SetPlace({0, 0.5f});
  for (const float height : {2000.0f, 100.0f, 700.0f}) {
    View().GetRect().SizeDelta = {500, height};
    App->Frame();
    const auto seen = Seen();
    ASSERT_FALSE(seen.empty());
    EXPECT_EQ(seen.rbegin()->first - seen.begin()->first + 1, int32_t(seen.size()));
    EXPECT_LE(seen.begin()->second.Y, 1);
    EXPECT_GE(seen.rbegin()->second.Y + 37, height - 1);
    EXPECT_GT(seen.begin()->first, 400);  // the player is where he was
  }
}

// Lists of different templates below each other, in one scroll view.
TEST_F(RecyclerListTest, StackedListsScrollAsOne) {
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
    Find<Quib::RecyclerListsManager>("List").RefreshRecyclerLists();
    const float height = 6000 * 37 + 3999 * 130 + 605;
    EXPECT_EQ(Find<Engine::UiRect>("All").Size().Y, height);
    EXPECT_FALSE(Object("B").IsActive());
    const float window = View().GetRect().WorldCorners()[1].Y;
    for (float scrolled = 0; scrolled < height - 600; scrolled += 555) {
      View().SetPlace({0, 1 - scrolled / (height - 600)});
      App->Frame();
      const float at = Find<Engine::UiRect>("All").AnchoredPosition.Y;
      // Row by row from the upper edge to the lower one, whichever list they are of.
      std::map<float, float> rows;
      for (auto* row : Object("All").FindAllBelow<ElementViewModel>()) {
        const auto corners = row->Owner().Find<Engine::UiRect>()->WorldCorners();
        if (corners[1].Y > window - 600 && corners[0].Y < window) rows[window - corners[1].Y] = window - corners[0].Y;
      }
      ASSERT_FALSE(rows.empty()) << at;
      ASSERT_LE(rows.begin()->first, 0.5f) << at;
      ASSERT_GE(rows.rbegin()->second, 599.5f) << at;
      for (auto row = rows.begin(); std::next(row) != rows.end(); ++row) {
        ASSERT_NEAR(row->second, std::next(row)->first, 0.5f) << at;
      }
      ASSERT_LE(Object("All").FindAllBelow<ElementViewModel>(true).size(), 60u);
    }
    EXPECT_EQ(Object("A").IsActive(), !disables);

    // Many rows give way to few while the player is at the end: the place stays the same, the rows don't.
    View().Movement = "Clamped";
    View().SetPlace({0, 0});
    App->Frame();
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

    // Wherever the view stands when the lists change, the window is filled.
    std::mt19937 random(5);
    for (int32_t round = 0; round < (std::getenv("LONG_RUNS") ? 2000 : 60); ++round) {
      float all = 0;
      std::string story;
      for (const auto& [name, rowHeight] : {std::pair{"A", 37}, {"B", 50}, {"C", 130}, {"D", 605}}) {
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
        if (top <= reach + 0.5f) reach = std::max(reach, bottom);
      }
      for (const auto& [top, bottom] : rows)
        story += std::to_string(int(top)) + "-" + std::to_string(int(bottom)) + " ";
      story += std::to_string(Find<Engine::UiRect>("All").AnchoredPosition.Y) + " of " +
               std::to_string(Find<Engine::UiRect>("All").Size().Y);
      ASSERT_GE(reach, std::min(all, 600.0f) - 0.5f) << "in round " << round << " with " << story;
    }
  }
}

}  // namespace RecyclerListTestWorld
