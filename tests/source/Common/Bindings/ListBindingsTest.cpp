// Lists that fill their rows over several frames, and rows that the scene already contains.
#include <gtest/gtest.h>

#include "engine/ui/Layout.h"
#include "source/Common/Bindings/ListBinding.h"
#include "source/Common/Bindings/ViewModelListBinding.h"
#include "tests/support/TestScene.h"

namespace {

struct LineViewModel : Quib::ViewModel {
  int32_t Number = -1;
  void SetData(const Engine::Any& data) override {
    Number = int32_t(data.ToInt());
    Report('d');
  }
  void OnShow() override { Report('s'); }
  void OnHide() override { Report('h'); }
  void Report(char what) const {
    if (WhenReported) WhenReported(what, Number);
  }
  static inline std::function<void(char, int32_t)> WhenReported;
  DESCRIBED(LineViewModel)
};
DESCRIBE(LineViewModel, Quib::ViewModel);

struct LinesViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::vector<int32_t>> Lines;
  void OnFilled() { ++Fills; }
  int32_t Fills = 0;
  DESCRIBED(LinesViewModel)
};
DESCRIBE(LinesViewModel, Quib::ViewModel, Lines, OnFilled);

std::vector<int32_t> Numbers(int32_t first, int32_t count) {
  std::vector<int32_t> numbers;
  for (int32_t i = 0; i < count; ++i) numbers.push_back(first + i);
  return numbers;
}

struct ListBindingsTest : testing::Test, TestScene {
  void LoadList(const std::string& components, const std::string& children) {
    Load(
        R"({ "name": "Page", "Canvas": {}, "LinesViewModel": {}, "children": [ { "name": "List", "UiRect": {}, "LineGroup": { "IsVertical": true }, )" +
        components + R"(, "children": [)" + children + "] } ] }");
    App->Frame();
  }
  static LinesViewModel& Page() { return Find<LinesViewModel>("Page"); }
  static std::vector<int32_t> Shown(const Engine::SceneObject& list = Object("List")) {
    std::vector<int32_t> numbers;
    for (auto* child : list.Children()) {
      if (child->IsActive()) numbers.push_back(child->Find<LineViewModel>()->Number);
    }
    return numbers;
  }
};

constexpr const char* _line = R"({ "name": "Line", "UiRect": {}, "LineViewModel": {} })";

TEST_F(ListBindingsTest, ALongListIsFilledInPortions) {
  LoadList(R"("ListBinding": { "_bindingProperty": "Lines", "ItemTemplate": "#Line", "_layoutGroup": "#List",
    "_onChangeDataDone": "OnFilled", "_destroyListWhenSetNull": true })",
           _line);
  const auto& layout = Find<Engine::LineGroup>("List");
  Page().Lines = Numbers(0, 30);
  for (int32_t expected : {0, 12, 24, 30}) {
    EXPECT_EQ(Page().Fills, 0);
    App->Frame();
    EXPECT_EQ(Shown(), Numbers(0, expected));
  }
  EXPECT_EQ(Page().Fills, 1);
  EXPECT_TRUE(layout.IsEnabled());
  App->Frame();
  EXPECT_FALSE(layout.IsEnabled());

  auto& binding = Find<Quib::ListBinding>("List");
  const auto first = binding.ItemsList().front();
  Page().Lines = Numbers(100, 5);
  EXPECT_EQ(binding.GetActiveElements().size(), 5);
  App->Frames(2);
  EXPECT_EQ(Shown(), Numbers(100, 5));
  EXPECT_EQ(binding.ItemsList().front(), first);
  Page().Lines = {};
  App->Frame();
  EXPECT_EQ(Shown(), Numbers(0, 0));
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  Page().Lines = Numbers(0, 2);
  App->Frames(2);
  EXPECT_EQ(Shown(), Numbers(0, 2));
  EXPECT_EQ(Problems(), "");
}

TEST_F(ListBindingsTest, AListDisabledWhileFillingContinuesLater) {
  const std::pair<const char*, int32_t> cases[] = {{"_frameDelay", 0},  // no choice made
                                                   {"_callShowElementsOnEnable", 12},
                                                   {"_keepObjectsEnabled", 12},
                                                   {"_alwaysDestroyOnDisable", 0}};
  for (const auto& [setting, atOnce] : cases) {
    SCOPED_TRACE(setting);
    App.reset();
    LoadList(R"("ListBinding": { "_bindingProperty": "Lines", "ItemTemplate": "#Line", ")" + std::string(setting) +
                 R"(": true })",
             _line);
    Page().Lines = Numbers(0, 30);
    App->Frames(2);
    EXPECT_EQ(Shown(), Numbers(0, 12));
    Object("List").SetActive(false);
    Object("List").SetActive(true);
    EXPECT_EQ(Shown(), Numbers(0, atOnce));
    App->Frames(3);
    EXPECT_EQ(Shown(), Numbers(0, 30));
    EXPECT_EQ(Problems(), "");
  }
}

TEST_F(ListBindingsTest, AListCanStartLater) {
  LoadList(
      R"("ListBinding": { "_bindingProperty": "Lines", "ItemTemplate": "#Line", "_startingIndex": 2, "_maxItemsPerFrame": 0 })",
      _line);
  Page().Lines = Numbers(0, 30);
  App->Frames(2);
  EXPECT_EQ(Shown(), Numbers(2, 28));
  Page().Lines = Numbers(0, 5);
  App->Frames(2);
  EXPECT_EQ(Shown(), Numbers(2, 3));
}

std::string Lines(int32_t count) {
  std::string lines;
  for (int32_t i = 1; i <= count; ++i) {
    const std::string name = "Line" + std::to_string(i);
    lines +=
        (i > 1 ? ", " : "") + (R"({ "name": ")" + name + R"(", "active": false, "UiRect": {}, "LineViewModel": {} })");
  }
  return lines;
}

TEST_F(ListBindingsTest, ACopyOfAFilledListKeepsNoOldItems) {
  LoadList(R"("ListBinding": { "_bindingProperty": "Lines", "ItemTemplate": "#Line" })", _line);
  Page().Lines = Numbers(0, 3);
  App->Frames(2);
  auto& copy = Engine::Copy(Object("List"), Object("Page"));
  Page().Lines = Numbers(7, 1);
  App->Frames(2);
  EXPECT_EQ(Shown(), Numbers(7, 1));
  EXPECT_EQ(Shown(copy), Numbers(7, 1));
}

TEST_F(ListBindingsTest, RowsOfTheSceneCanBeUsed) {
  LoadList(
      R"("ViewModelListBinding": { "_bindingProperty": "Lines", "_viewModelList": ["#Line1", "#Line2", "#Line3"] })",
      Lines(3));
  Page().Lines = Numbers(0, 5);
  EXPECT_EQ(Shown(), Numbers(0, 3));
  Page().Lines = Numbers(7, 2);
  EXPECT_EQ(Shown(), Numbers(7, 2));
  Object("List").SetActive(false);
  EXPECT_EQ(Shown(), Numbers(0, 0));
  Object("List").SetActive(true);  // the rows show the last list again
  EXPECT_EQ(Shown(), Numbers(7, 2));
  Page().OnHide();
  EXPECT_EQ(Shown(), Numbers(0, 0));
}

TEST_F(ListBindingsTest, RowsOfTheSceneCanGrowOverTime) {
  LoadList(
      R"("ViewModelListBinding": { "_bindingProperty": "Lines", "_viewModelList": ["#Line1"], "_expandListOnDemand": true,
    "_loadingItemDelay": 0.1, "_setOnlyEnabled": true })",
      Lines(1));
  Page().Lines = Numbers(0, 3);
  App->Frames(6);
  EXPECT_EQ(Shown(), Numbers(0, 1));
  App->Frames(12);
  EXPECT_EQ(Shown(), Numbers(0, 3));
  Object("List").SetActive(false);
  Page().Lines = Numbers(10, 1);
  Page().Lines = Numbers(20, 2);
  Object("List").SetActive(true);
  App->Frames(20);
  EXPECT_EQ(Shown(), Numbers(20, 2));
  Page().Lines = Numbers(30, 2);  // the newer list replaces the one that waited while the object was off
  Object("List").SetActive(false);
  Object("List").SetActive(true);
  App->Frames(20);
  EXPECT_EQ(Shown(), Numbers(30, 2));
  EXPECT_EQ(Problems(), "");
}

// An item that gets its data, is shown or is hidden may set another list.
TEST_F(ListBindingsTest, OnlyTheLatestListIsShown) {
  const std::pair<std::string, std::string> kinds[] = {
      {R"("ListBinding": { "ItemTemplate": "#Line", "_bindingProperty": "Lines")", _line},
      {R"("ListBinding": { "ItemTemplate": "#Line", "_maxItemsPerFrame": 2, "_bindingProperty": "Lines")", _line},
      {R"("ViewModelListBinding": { "_viewModelList": ["#Line1"], "_expandListOnDemand": true,
        "_bindingProperty": "Lines")",
       Lines(1)},
      {R"("ViewModelListBinding": { "_viewModelList": ["#Line1"], "_expandListOnDemand": true,
        "_loadingItemDelay": 0.01, "_bindingProperty": "Lines")",
       Lines(1)}};
  for (const auto& [settings, children] : kinds) {
    for (const char moment : {'d', 's', 'h'}) {
      for (const int32_t count : {0, 2, 7}) {
        SCOPED_TRACE(settings + " " + moment + std::to_string(count));
        App.reset();
        LoadList(settings + " }", children);
        Page().Lines = Numbers(0, 5);
        App->Frames(10);
        LineViewModel::WhenReported = [&](char what, int32_t number) {
          if (what != moment || number % 100 != 3) return;
          LineViewModel::WhenReported = nullptr;
          Page().Lines = Numbers(200, count);
        };
        Page().Lines = Numbers(100, 6);
        App->Frames(20);
        EXPECT_EQ(Shown(), Numbers(200, count));
        LineViewModel::WhenReported = nullptr;
      }
    }
  }
}

}  // namespace
