// Lists whose elements show lists of their own.
#include "tests/source/Common/Bindings/Lists/RecyclerList.h"

namespace {

using RecyclerListTestWorld::ElementViewModel;

struct LineViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::vector<int32_t>> Numbers;
  void SetData(const Engine::Any& data) override { Numbers = *data.As<std::vector<int32_t>>(); }
  DESCRIBED(LineViewModel)
};
struct TableViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::vector<std::vector<int32_t>>> Rows;
  DESCRIBED(TableViewModel)
};
DESCRIBE(LineViewModel, Quib::ViewModel, Numbers);
DESCRIBE(TableViewModel, Quib::ViewModel, Rows);

struct ListsInListsTest : testing::Test, TestScene {};

TEST_F(ListsInListsTest, ANewRowShowsOnlyItsOwnElements) {
  Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "Table", "TableViewModel": {},
    "UiRect": { "SizeDelta": [500, 600] }, "ScrollView": { "Content": "#Rows" },
    "RecyclerListBinding": { "_bindingProperty": "Rows", "_scrollRect": "#Table", "_elementTemplate": "#Row",
      "_layoutType": "Vertical", "_scrollDirection": "Vertical" }, "children": [
    { "name": "Rows", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1], "Pivot": [0, 1] }, "children": [
      { "name": "Row", "active": false, "LineViewModel": {}, "UiRect": { "SizeDelta": [500, 50] }, "ScrollView": { "Content": "#Cells" },
        "RecyclerListBinding": { "_bindingProperty": "Numbers", "_scrollRect": "#Row", "_elementTemplate": "#Cell" }, "children": [
        { "name": "Cells", "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [0, 1], "Pivot": [0, 0] }, "children": [
          { "name": "Cell", "active": false, "ElementViewModel": {}, "UiRect": { "SizeDelta": [50, 50] } } ] } ] } ] } ] } ] })");
  App->Frame();
  const auto shown = [this] {
    App->Frames(2);
    std::vector<int32_t> numbers;
    for (const auto* cell : Object("Rows").FindAllBelow<ElementViewModel>()) numbers.push_back(cell->Index);
    std::ranges::sort(numbers);
    return numbers;
  };
  auto& table = Find<TableViewModel>("Table");
  table.Rows = std::vector<std::vector<int32_t>>{{1, 2, 3, 4}};
  EXPECT_EQ(shown(), (std::vector<int32_t>{1, 2, 3, 4}));
  table.Rows = std::vector<std::vector<int32_t>>{{1, 2, 3, 4}, {5}, {6, 7}};
  EXPECT_EQ(shown(), (std::vector<int32_t>{1, 2, 3, 4, 5, 6, 7}));
}

}  // namespace
