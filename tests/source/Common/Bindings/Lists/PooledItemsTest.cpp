// The calls to the items of a list with few views, and the objects beside them.
#include "tests/source/Common/Bindings/Lists/PooledList.h"

namespace PooledListTestWorld {

// Has the fixture of PooledListTest, but a suite name of its own.
struct PooledItemsTest : PooledListTest {};

TEST_F(PooledItemsTest, ARowHasAPlaceForFixedObjects) {
  const char* fixed = R"(, { "name": "First", "UiRect": {} }, { "name": "Middle", "UiRect": {} })";
  LoadList("ItemsBinding",
           R"(, "ScrollOrientation": "Horizontal", "AlwaysCallOnShowWhenRecycle": true, "FixedFirstItem": "#First",
    "FixedMiddleItem": "#Middle", "MaximumItemsActive": 12)",
           true, "", fixed);
  // Writes the children of the content in their order: objects without an item view model by name,
  // items by the last two digits of their index, so 105 becomes "5", and those without data as
  // "-", as their index is still -1.
  const auto order = [] {
    std::string names;
    for (auto* child : Content().Owner().Children()) {
      auto item = child->Find<ItemViewModel>();
      names += !item ? child->Name : item->Index < 0 ? "-" : std::to_string(item->Index % 100);
      names += " ";
    }
    return names;
  };
  // In the list 100 to 149, item 105 has the index 5, so the middle object belongs just before it,
  // as "4 Middle 5" checks below.
  Find<ItemsBinding>("List").SetMiddleItemIndex(5);
  Set(Numbers(100, 149));
  while (!Content().Owner().Children().back()->Find<ItemViewModel>()) App->Frame();
  _reported.clear();
  View().SetPlace({0.71f, 1});
  // Twelve views hold 100 to 111. Scrolling on takes the view of the first item, which is hidden
  // as 100 before it gets 112 and is shown again, all within SetPlace and without a frame.
  EXPECT_TRUE(_reported.starts_with("hide100 data112 show112 ")) << _reported;
  EXPECT_TRUE(order().starts_with("First - ")) << order();
  EXPECT_NE(order().find("4 Middle 5 "), std::string::npos) << order();
  for (int i = 0; i < 60; ++i) {
    App->Frame();
    View().SetPlace({0.9f, 1});
  }
  // The views now hold the end of the list, far after item 105, so the middle object stands before
  // all of them.
  EXPECT_TRUE(order().starts_with("First - Middle ")) << order();
  EXPECT_TRUE(order().ends_with("48 49 ")) << order();
}

TEST_F(PooledItemsTest, FixedObjectsStayBesideTheirItemInShortRows) {
  LoadList("ItemsBinding", R"(, "ScrollOrientation": "Horizontal", "FixedMiddleItem": "#Middle")", true, "",
           R"(, { "name": "Middle", "UiRect": {} })");
  const auto row = [] {  // the active objects of the row, in the order in which the layout places them
    std::string names;
    for (auto* child : Content().Owner().Children()) {
      if (!child->IsActive()) continue;
      const auto item = child->Find<ItemViewModel>();
      names += (item ? std::to_string(item->Index) : "|") + " ";
    }
    return names;
  };
  Find<ItemsBinding>("List").SetMiddleItemIndex(1);
  // The counts go up and down, so that views are needed again after they were left over. With a
  // count of 1 there is no item 101, and the middle object follows item 100.
  for (const int32_t count : {20, 3, 1, 14, 4}) {
    SCOPED_TRACE(count);
    Set(Numbers(100, 99 + count));
    EXPECT_TRUE(row().starts_with(count > 1 ? "100 | 101 " : "100 | ")) << row();
  }
}

TEST_F(PooledItemsTest, ANewRowStartsAtItsBeginningIfConfigured) {
  for (const char* start : {"Left", "Right"}) {
    SCOPED_TRACE(start);
    LoadList("ItemsBinding",
             std::string(R"(, "ScrollOrientation": "Horizontal", "_callOnHideOnDisable": true,
      "ScrollStartingPosition": ")") +
                 start + "\"",
             true);
    const float end = start == std::string("Left") ? 0 : 1;
    for (const bool canReset : {false, true}) {
      Find<ItemsBinding>("List").SetCanResetScrollRect(canReset);
      Set(Numbers(100, 149));
      View().SetPlace({0.5f, 1});
      Find<ItemsViewModel>("List").Items = Numbers(100, 148);
      // Place runs from 0 on the left to 1 on the right. Only a list that may reset goes from 0.5
      // to its starting end, and it does so at once, as no frame runs in between.
      EXPECT_EQ(View().Place().X == end, canReset);
    }
    _reported.clear();
    Object("List").SetActive(false);
    // Each of the 14 views must report one hide. The word "show" has an h too, so a stray show
    // would also break the count.
    EXPECT_EQ(std::ranges::count(_reported, 'h'), 14);
  }
}

TEST_F(PooledItemsTest, ARowOfSeveralShowsThemAFrameLater) {
  Load(R"({ "name": "Pair", "active": false, "PairViewModel": { "_items": ["#Left", "#Right"] }, "children": [
    { "name": "Left", "active": false, "UiRect": {}, "ItemViewModel": {} },
    { "name": "Right", "active": false, "UiRect": {}, "ItemViewModel": {} } ] })");
  App->Frame();
  auto& row = Find<PairViewModel>("Pair");
  row.SetData(std::vector<int32_t>{4});
  // SetData has already passed on the 4, so from here the string holds just the calls for showing
  // and hiding.
  _reported.clear();
  row.Owner().SetActive(true);
  EXPECT_EQ(_reported, "");
  App->Frame();
  EXPECT_EQ(std::exchange(_reported, {}), "show4 ");
  EXPECT_TRUE(Object("Left").IsActive());
  EXPECT_FALSE(Object("Right").IsActive());
  row.Owner().SetActive(false);
  // The vector has one number for two places, so the right item got no data and reports its
  // initial index of -1.
  EXPECT_EQ(_reported, "hide4 hide-1 ");
  EXPECT_FALSE(Object("Left").IsActive());
}

TEST_F(PooledItemsTest, AFailingItemDoesNotAffectOthers) {
  LoadList("ItemsBinding", "");
  Set(Numbers(10, 60));
  // Item 13 stores its index before it throws, so it still counts as shown and leaves no hole in
  // the range.
  EXPECT_EQ(Shown(), "10-23");
  EXPECT_NE(Problems().find("unlucky"), std::string::npos);
  View().SetPlace({0, 0.1f});
  App->Frame();
  EXPECT_NE(Shown(), "10-23");
  View().SetPlace({0, 1});
  App->Frame();
  View().SetPlace({0, 0.1f});  // the list still follows the scrolling after the failure
  App->Frame();
  EXPECT_NE(Shown(), "disorder");
}

// An item may change the list while it is shown. The change waits until all items are in place.
TEST_F(PooledItemsTest, ItemsCanChangeTheList) {
  LoadList("ItemsBinding", "");
  const auto set = [](Engine::Any value) { Find<ItemsViewModel>("List").Items = std::move(value); };
  ItemViewModel::WhenBound = [&] {
    set(Numbers(200, 202));
    set(203);
  };
  Set(Numbers(100, 199));
  EXPECT_EQ(Shown(), "200-203");
  Set(Numbers(100, 199));
  // The callback is gone after one call and must be set again. This time the first view that
  // SetPlace binds replaces the list in the middle of the scrolling.
  ItemViewModel::WhenBound = [&] { set(Numbers(200, 205)); };
  View().SetPlace({0, 0.1f});
  EXPECT_EQ(Shown(), "200-205");
  EXPECT_EQ(Problems(), "");
}

}  // namespace PooledListTestWorld
