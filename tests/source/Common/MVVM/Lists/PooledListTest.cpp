// Lists whose content places a few views that move from end to end: nothing on the screen may jump.
#include <gtest/gtest.h>

#include <cmath>
#include <numeric>

#include "engine/ui/Layout.h"
#include "source/Common/MVVM/Bindings/PooledScroll/FixedScrollScrollableVerticalStrategy.h"
#include "source/Common/MVVM/Bindings/PooledScroll/IndexCenteredPooledScrollableBinding.h"
#include "source/Common/MVVM/Bindings/PooledScroll/RowContainerViewModel.h"
#include "source/Common/MVVM/Bindings/Util/QuibScrollRect.h"
#include "tests/support/TestScene.h"

namespace PooledListTestWorld {

std::string _told;

// A view for one number of the list. Its size follows from the number, so neighbours differ: 100
// gives 60 + 3700 % 60 = 100 pixels, 101 gives 77 and 102 gives 114. A binding that took all items
// to be equally long would place them wrongly.
struct ItemViewModel : Quib::ViewModel {
  void SetData(const Engine::Any& data) override {
    Index = int32_t(data.ToInt(-1));
    // Index is already set when this throws, but the item has neither taken its new size nor noted
    // its data.
    if (Index == 13) throw Engine::Error("unlucky");
    const float length = 60 + float(Index * 37 % 60);  // 60 to 119
    // Width and height are the same, so the item works in a row as well as in a column.
    Owner().Find<Engine::UiRect>()->SizeDelta = {length, length};
    Note("data");
  }
  void OnShow() override { Note("show"); }
  void OnHide() override { Note("hide"); }
  void Note(const char* what) const { _told += what + std::to_string(Index) + " "; }
  int32_t Index = -1;
  DESCRIBED(ItemViewModel)
};
DESCRIBE(ItemViewModel, Quib::ViewModel);

struct ItemsBinding : Quib::PooledScrollableBinding<ItemViewModel, int32_t> {
  DESCRIBED(ItemsBinding)
};
DESCRIBE(ItemsBinding, Quib::PooledScrollableBindingBase);

struct CenteredBinding : Quib::IndexCenteredPooledScrollableBinding<ItemViewModel, int32_t> {
  DESCRIBED(CenteredBinding)
};
DESCRIBE(CenteredBinding, Quib::IndexCenteredPooledScrollableBindingBase);

struct StayingBinding : Quib::PooledScrollableBinding<ItemViewModel, int32_t> {
  Engine::Owned<Quib::BasePooledScrollableBindingStrategy> InstantiateStrategy() override {
    return Engine::MakeOwned<Quib::FixedScrollScrollableVerticalStrategy>();
  }
  DESCRIBED(StayingBinding)
};
DESCRIBE(StayingBinding, Quib::PooledScrollableBindingBase);

struct ItemsViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Any> Items;  // a list, one more item, or a list with an index
  DESCRIBED(ItemsViewModel)
};
DESCRIBE(ItemsViewModel, Quib::ViewModel, Items);

// Both ends are included: 100 to 1099 gives 1000 numbers. A last of first - 1 gives an empty list;
// anything lower would turn into a huge size.
std::vector<int32_t> Numbers(int32_t first, int32_t last) {
  std::vector<int32_t> numbers(static_cast<size_t>(last - first + 1));
  std::iota(numbers.begin(), numbers.end(), first);
  return numbers;
}

// A window of 500 by 500 pixels.
struct PooledListTest : testing::Test, TestScene {
  // Builds a new application with one list, as a row or a column. The settings are pasted behind
  // the last setting of the binding, so they must be empty or begin with a comma. Anchors and
  // pivot of the content are at its upper left corner, so it grows to the right and downwards as
  // items are added.
  void LoadList(const std::string& binding, const std::string& settings, bool isRow = false) {
    App.reset();
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "Events", "EventSystem": {} },
      { "name": "List", "ItemsViewModel": {}, "UiRect": { "SizeDelta": [500, 500] }, "Image": {},
      "QuibScrollRect": { "Content": "#Content", "IsVertical": )" +
         std::string(isRow ? "false" : "true") + R"(, "IsHorizontal": )" + (isRow ? "true" : "false") + R"( }, ")" +
         binding + R"(": { "_bindingProperty": "Items", "ViewModelTemplate": "#Item", "MaximumItemsActive": 14)" +
         settings + R"( }, "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1],
        "Pivot": [0, 1] }, "LineGroup": { "IsVertical": )" +
         (isRow ? "false" : "true") + R"(, "Spacing": [7, 7], "ExpandsWidth": false, "ExpandsHeight": false },
        "SizeFitter": { "FitsWidth": true, "FitsHeight": true },
        "children": [ { "name": "Item", "ItemViewModel": {}, "UiRect": { "SizeDelta": [100, 100] } } ] } ] } ] })");
    // The first frame lets the scene start; what the items note during it is dropped.
    App->Frame();
    _told.clear();
  }
  void Set(Engine::Any value) {
    Find<ItemsViewModel>("List").Items = std::move(value);
    App->Frames(6);  // laid out, and moved to its end if it starts there
  }
  static Quib::QuibScrollRect& View() { return Find<Quib::QuibScrollRect>("List"); }
  static Engine::UiRect& Content() { return Find<Engine::UiRect>("Content"); }
  // Inactive children are passed over, and the indices of the others must rise by one: 3, 4, 5
  // gives "3-5", while 3, 5 gives "disorder". A single item gives "3-3" and no item an empty text.
  static std::string Shown() {  // "3-9", in the order of the children
    std::vector<int32_t> shown;
    for (auto* child : Content().Owner().Children()) {
      if (child->IsActive()) shown.push_back(child->Find<ItemViewModel>()->Index);
    }
    for (size_t i = 1; i < shown.size(); ++i) {
      if (shown[i] != shown[i - 1] + 1) return "disorder";
    }
    return shown.empty() ? "" : std::to_string(shown.front()) + "-" + std::to_string(shown.back());
  }
  // Y is turned round so that it grows downwards from the top of the window. Positions along a row
  // and along a column then both grow towards the end of the list.
  static std::map<int32_t, Engine::Vector2> Places() {  // upper left corners, from that of the window
    const Engine::Vector3 window = View().GetRect().WorldCorners()[1];
    std::map<int32_t, Engine::Vector2> places;
    for (auto* item : Content().Owner().FindAllBelow<ItemViewModel>()) {
      const Engine::Vector3 corner = item->Owner().Find<Engine::UiRect>()->WorldCorners()[1];
      places[item->Index] = {corner.X - window.X, window.Y - corner.Y};
    }
    return places;
  }
};

TEST_F(PooledListTest, NothingJumpsWhileItScrollsFromEndToEnd) {
  struct Case {
    bool IsRow;
    const char* Start;
  };
  for (const Case& one : {Case{false, "Top"}, Case{false, "Bottom"}, Case{true, "Left"}, Case{true, "Right"}}) {
    SCOPED_TRACE(one.Start);
    LoadList("ItemsBinding",
             std::string(R"(, "ScrollStartingPosition": ")") + one.Start + R"(", "ScrollOrientation": ")" +
                 (one.IsRow ? "Horizontal" : "Vertical") + "\"",
             one.IsRow);
    Set(Numbers(100, 1099));
    const bool startsAtEnd = one.Start == std::string("Bottom") || one.Start == std::string("Right");
    // At most 14 items are active, so the list opens with the first 14 numbers or, from the end,
    // with 1099 - 13 = 1086 and up.
    EXPECT_EQ(Shown(), startsAtEnd ? "1086-1099" : "100-113");
    View().Movement = "Clamped";
    // With inertia the view could move on by itself, and the shift in a frame would no longer
    // equal the step set below.
    View().HasInertia = false;
    const auto along = [&](Engine::Vector2 place) { return one.IsRow ? place.X : place.Y; };
    // Scrolls away from the starting end first, then back to it.
    for (const bool toEnd : {!startsAtEnd, startsAtEnd}) {
      // Small and large steps alternate, with an average of 37.75 pixels. In 4000 frames they add
      // up to 151000, more than the list can measure: 1000 items of at most 119 pixels with gaps
      // of 7 stay below 126000.
      const float steps[] = {3, 41, 90, 17};
      for (int frame = 0; frame < 4000; ++frame) {
        const auto before = Places();
        const float step = steps[frame % 4] * (toEnd ? -1.0f : 1.0f);  // of what the window shows
        (one.IsRow ? Content().AnchoredPosition.X : Content().AnchoredPosition.Y) += one.IsRow ? step : -step;
        App->Frame();
        const auto after = Places();
        ASSERT_LE(Content().Owner().FindAllBelow<ItemViewModel>(true).size(), 15u);  // the template too
        // Once the last items on this side are active, the clamp may shorten a step, so the exact
        // shift is no longer checked. Going back, the first half of the condition is true for any
        // text and the second half decides.
        const bool isAtEnd = Shown().ends_with(toEnd ? "-1099" : "") && (toEnd || Shown().starts_with("100-"));
        for (const auto& [index, place] : after) {
          // An item that was not there before the frame has no earlier place to compare with.
          if (isAtEnd || !before.contains(index)) continue;
          ASSERT_NEAR(along(place) - along(before.at(index)), step, 0.05f) << index << " in frame " << frame;
        }
        // The map is sorted by index, so its first and last entries are the outer items. The first
        // must begin at or before the window's edge, and the last, counted as 120 long, must reach
        // the far edge at 500. A gap at either end fails here.
        ASSERT_LE(along(after.begin()->second), 0.1f);
        ASSERT_GE(along(after.rbegin()->second) + 120, 499);
      }
      EXPECT_EQ(Shown(), toEnd ? "1086-1099" : "100-113");
    }
    EXPECT_EQ(Problems(), "");
  }
}

}  // namespace PooledListTestWorld
