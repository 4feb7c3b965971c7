// Lists whose elements are copies of a template: shown at once, one by one, or as a wheel.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/ui/ScrollView.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Bindings/AnimatedCollectionBinding.h"
#include "source/Common/Bindings/AnimatedCollectionContext.h"
#include "source/Common/Bindings/CollectionBinding.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/Util/AnimatedCollectionList.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "tests/support/TestScene.h"

namespace {

using Names = std::vector<std::string>;
using Context = std::shared_ptr<Quib::AnimatedCollectionContext>;

struct CollectedViewModel : Quib::ViewModel {
  Quib::PropertyBinding<bool> IsNew;
  std::string Name, Calls;
  void SetData(const Engine::Any& data) override {
    Name = data.ToText();
    if (Name == "broken") throw Engine::Error("A row that fails");
    IsNew = Name.starts_with("new");
  }
  void OnShow() override { Calls += "+"; }
  void OnHide() override { Calls += "-"; }
  void OnBuyClicked() { Calls += "buy"; }
  DESCRIBED(CollectedViewModel)
};
DESCRIBE(CollectedViewModel, Quib::ViewModel, IsNew, OnBuyClicked);

struct CollectionsViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Names> Rows;
  Quib::PropertyBinding<Quib::BindingTemplateItem<Engine::Any>> Kinds;
  Quib::PropertyBinding<Quib::AnimatedCollectionList<std::string>> Timed;
  Quib::PropertyBinding<Context> Rewards;
  void OnSelected(int32_t index) { Selected += std::to_string(index); }
  std::string Selected;
  DESCRIBED(CollectionsViewModel)
};
DESCRIBE(CollectionsViewModel, Quib::ViewModel, Rows, Kinds, Timed, Rewards, OnSelected);

// The names of the visible rows, in their order.
std::string Shown(std::string_view list = "List") {
  std::string names;
  for (auto* child : TestScene::Object(list).Children()) {
    const auto row = child->Find<CollectedViewModel>();
    if (row && child->IsActive()) names += (names.empty() ? "" : " ") + row->Name;
  }
  return names;
}

struct CollectionBindingsTest : testing::Test, TestScene {
  void LoadList(const std::string& list) {
    Folder.Write("Other.template",
                 R"({ "type": "Template", "name": "Other", "UiRect": {}, "CollectedViewModel": {} })");
    Load(
        R"({ "name": "Screen", "Canvas": {}, "CollectionsViewModel": {}, "children": [ { "name": "List", "UiRect": {}, )" +
        list + "} ] }");
    App->Frame();
  }
  static CollectionsViewModel& Screen() { return Find<CollectionsViewModel>("Screen"); }
  static CollectedViewModel& Row(size_t index) { return *Object("List").Children()[index]->Find<CollectedViewModel>(); }
};

constexpr const char* _row =
    R"("children": [ { "name": "Head", "UiRect": {} }, { "name": "Row", "UiRect": {}, "CollectedViewModel": {},
  "children": [ { "name": "Buy", "UiRect": {} }, { "name": "New", "active": false, "UiRect": {}, "ActiveBinding": { "_bindingProperty": "IsNew" } } ] } ])";

TEST_F(CollectionBindingsTest, RowsAreReused) {
  LoadList(std::string(R"("CollectionBinding": { "_bindingProperty": "Rows", "ItemTemplate": "#Row" }, )") + _row);
  EXPECT_EQ(Shown(), "");
  Screen().Rows = Names{"a", "new b", "c", "d", "e"};
  EXPECT_EQ(Shown(), "a new b c d e");
  CollectedViewModel& second = Row(2);
  EXPECT_TRUE(second.Owner().Child("New")->IsActive());
  EXPECT_FALSE(Row(1).Owner().Child("New")->IsActive());

  Screen().Rows = Names{"f", "g", "h"};
  Screen().Rows = Names{"f", "g", "h"};
  EXPECT_EQ(Shown(), "f g h");
  EXPECT_EQ(second.Name, "g");
  EXPECT_EQ(second.Calls, "+++");
  EXPECT_EQ(Row(4).Calls, "+-");  // the spare row was hidden once, not for each new list
  Screen().OnHide();
  EXPECT_EQ(second.Calls, "+++-");
  EXPECT_EQ(Row(4).Calls, "+-");
  EXPECT_EQ(Problems(), "");

  Screen().Rows = Names{"i", "broken", "j"};  // a row that fails doesn't affect the others
  EXPECT_EQ(Shown(), "i broken j");
  EXPECT_NE(Problems().find("A row that fails"), std::string::npos);
}

TEST_F(CollectionBindingsTest, RowsDisappearWithTheirListIfConfigured) {
  LoadList(std::string(R"("CollectionBinding": { "_bindingProperty": "Rows", "ItemTemplate": "#Row",
    "_destroyElementsOnDisable": true, "ForceReordering": true }, )") +
           _row);
  Screen().Rows = Names{"a", "b"};  // `ForceReordering` disables and enables the list
  EXPECT_EQ(Shown(), "a b");
  Object("List").SetActive(false);
  App->Frame();
  EXPECT_EQ(Object("List").Children().size(), 2);
  Object("List").SetActive(true);
  Screen().Rows = Names{"c"};
  EXPECT_EQ(Shown(), "c");
}

TEST_F(CollectionBindingsTest, AButtonInARowPassesItsElement) {
  LoadList(std::string(R"("CollectionBinding": { "_bindingProperty": "Rows", "ItemTemplate": "#Row" }, )") + _row);
  Screen().Rows = Names{"a", "b"};
  auto& list = Find<Quib::CollectionBinding>("List");
  const Engine::Ref<Engine::SceneObject> button = Row(2).Owner().Child("Buy");
  for (const char* name : {"OnBuyClicked", "Rows.OnBuyClicked"}) {
    const auto command = list.GetCommandBinding(*button, name);
    ASSERT_TRUE(command) << name;
    EXPECT_EQ(command->Target, Engine::Ref<Engine::Object>(Row(2)));
  }
  EXPECT_FALSE(list.GetCommandBinding(*button, "OnSellClicked"));
  EXPECT_FALSE(list.GetCommandBinding(Object("Screen"), "OnBuyClicked"));
}

TEST_F(CollectionBindingsTest, TheValueCanSelectTheTemplate) {
  LoadList(
      R"("CollectionBinding": { "_bindingProperty": "Kinds", "_itemTemplateArray": ["#Row", "Other.template"] }, )" +
      std::string(_row));
  Screen().Kinds = {Names{"a", "b"}, 0};
  EXPECT_EQ(Shown(), "a b");
  Screen().Kinds = {Names{"c", "d", "e"}, 1};
  EXPECT_EQ(Shown(), "c d e");
  EXPECT_FALSE(Row(1).Owner().Child("Buy"));
  Screen().Kinds = {Names{"f"}, 2};
  EXPECT_EQ(Shown(), "");
  Screen().Kinds = {Names{"f"}, 0};
  EXPECT_EQ(Shown(), "f");
  EXPECT_TRUE(Row(1).Owner().Child("Buy"));
  EXPECT_EQ(Problems(), "");
}

// ---- One by one

constexpr const char* _animatedRow =
    R"("children": [ { "name": "Row", "UiRect": {}, "CollectedViewModel": {}, "Animator": { "Controller": { "type": "AnimatorController",
  "Parameters": { "item_in": "trigger" }, "Layers": [ { "Name": "Base", "Any": [ { "To": "In", "If": ["item_in"] } ], "States": { "Out": {}, "In": {} } } ] } } } ])";

struct RevealTest : CollectionBindingsTest {
  static size_t Revealed() {
    size_t count = 0;
    for (auto* child : Object("List").Children()) {
      const auto animator = child->Find<Engine::Animator>();
      count += child->IsActive() && animator && animator->State().IsNamed("In");
    }
    return count;
  }
  void Run(float seconds) {
    for (const double end = Engine::Time::Now() + seconds; Engine::Time::Now() < end;) App->Frame();
  }
};

TEST_F(RevealTest, ATimedListAppearsRowByRow) {
  LoadList(
      R"("AnimatedCollectionBinding": { "_bindingProperty": "Timed", "ItemTemplate": "#Row", "InitialDelay": 0.5 }, )" +
      std::string(_animatedRow));
  std::string seen;
  Quib::AnimatedCollectionList<std::string> list(Names{"a", "b", "c"});
  list.Interval = 0.2f;
  list.OnRevealItem = [&](const Engine::Any& item) { seen += item.ToText(); };
  Screen().Timed = list;
  Run(0.4f);
  EXPECT_EQ(seen, "");
  Run(0.2f);
  EXPECT_EQ(seen, "a");
  EXPECT_EQ(Revealed(), 1);
  Run(0.2f);
  EXPECT_EQ(seen, "ab");
  Run(1);
  EXPECT_EQ(seen, "abc");
  list.push_back("d");  // the three existing rows aren't revealed again
  Screen().Timed = list;
  Run(1);
  EXPECT_EQ(seen, "abcd");
  EXPECT_EQ(Revealed(), 4);
}

TEST_F(RevealTest, TriggersFollowTheLastRow) {
  LoadList(
      R"("Animator": { "Controller": { "type": "AnimatorController", "Parameters": { "all": "trigger" }, "Layers": [
      { "Name": "Base", "Any": [ { "To": "Full", "If": ["all"] } ], "States": { "Empty": {}, "Full": {} } } ] } },
    "LegacyAnimatedCollectionBinding": { "_bindingProperty": "Rows", "ItemTemplate": "#Row", "InitialDelay": 0.5,
      "TriggerAnimatorsOnFinish": [ { "Animator": "#List", "delay": 0.3, "Trigger": "all" } ] }, "children": [
      { "name": "Row", "UiRect": {}, "CollectedViewModel": {}, "ClipPlayer": { "Clip": { "type": "Clip", "Name": "in",
        "Curves": [ { "Field": "UiRect.Depth", "Curve": [[0, 1]] } ] } } } ])");
  Screen().Rows = Names{"a", "b", "c", "d"};
  const auto count = [] {
    return std::ranges::count_if(Object("List").Children(), [](auto* row) { return row->LocalPosition().Z == 1; });
  };
  const double start = Engine::Time::Now();
  const double frame = 1.5 * Engine::Time::Delta();
  for (int32_t row = 0; row < 4; ++row) {
    ASSERT_TRUE(App->FramesUntil([&] { return count() > row; }));
    EXPECT_NEAR(Engine::Time::Now() - start, 0.5 + 0.13 * row, frame);
  }
  const auto& list = Find<Engine::Animator>("List");
  EXPECT_TRUE(list.State().IsNamed("Empty"));
  ASSERT_TRUE(App->FramesUntil([&] { return list.State().IsNamed("Full"); }));
  EXPECT_NEAR(Engine::Time::Now() - start, 0.5 + 0.39 + 0.3, 2 * frame);
}

TEST_F(RevealTest, ATapOnTheBackgroundSkipsTheRest) {
  LoadList(R"("AnimatedCollectionBindingV2": { "_bindingProperty": "Rewards", "ItemTemplate": "#Row" }, )" +
           std::string(_animatedRow));
  std::string seen;
  auto context = std::make_shared<Quib::AnimatedCollectionContext>();
  context->Elements = Names{"a", "b", "c", "d"};
  context->Interval = 0.5f;
  context->ScaleMultiplier = 0.5f;
  context->OnRevealItem.Add([&](const Engine::Any& item) { seen += item.ToText(); });
  context->OnSkipAnimation.Add([&](const Engine::Any&) { seen += "-"; });
  context->OnFinishAllAnimations.Add([&] { seen += "!"; });
  Screen().Rewards = context;
  Run(0.2f);
  EXPECT_EQ(seen, "a");
  Run(0.5f);
  EXPECT_EQ(seen, "ab");
  for (int32_t tap = 0; tap < 2; ++tap) {
    Morvent::MessageRouter::RaiseMessage(Quib::RewardScreenBackgroundClickMessage());
  }
  Run(0.7f);
  EXPECT_EQ(seen, "ab----cd!");
  Screen().Rewards = context;  // the rows begin at the same size as the first time
  EXPECT_EQ(Row(0).Owner().LocalScale(), (Engine::Vector3{0.5f, 0.5f, 0.5f}));
  EXPECT_EQ(Find<Engine::UiRect>("List").Size(), (Engine::Vector2{50, 50}));
  Run(0.7f);
  EXPECT_EQ(seen, "ab----cd!");
  EXPECT_EQ(Problems(), "");
}

// ---- A wheel

struct WheelListTest : CollectionBindingsTest {
  void LoadWheel() {
    Load(R"({ "name": "Screen", "Canvas": {}, "CollectionsViewModel": {}, "EventSystem": {}, "children": [
      { "name": "Wheel", "UiRect": { "SizeDelta": [100, 100] }, "Image": {}, "ScrollView": { "Content": "#List", "IsHorizontal": false }, "children": [
        { "name": "List", "UiRect": {}, "LineGroup": { "IsVertical": true }, "SizeFitter": { "FitsHeight": true },
          "CyclingCollectionBinding": { "_bindingProperty": "Rows", "ItemTemplate": "#Row", "IndexSelectionMethod": "OnSelected" },
          "children": [ { "name": "Row", "UiRect": {}, "CollectedViewModel": {}, "LayoutElement": { "Min": [100, 100], "Preferred": [100, 100] } } ] } ] } ] })");
    App->Frame();
  }
  std::string Turn(float slots) {  // returns what this has selected
    Screen().Selected.clear();
    auto& wheel = Find<Engine::ScrollView>("Wheel");
    wheel.SetPlace({0, wheel.Place().Y + slots / float(Screen().Rows.Value().size() - 1)});
    App->Frame();
    return Screen().Selected;
  }
};

TEST_F(WheelListTest, RowsLeavingOneEndReturnAtTheOther) {
  LoadWheel();
  Screen().Rows = Names{"0", "1", "2", "3", "4", "5", "6"};
  Screen().Rows = Names{"0", "1", "2", "3"};
  App->Frames(2);
  EXPECT_EQ(Shown(), "3 0 1 2");
  EXPECT_NEAR(Find<Engine::ScrollView>("Wheel").Place().Y, 0.5f + 1 / 6.0f, 1e-3f);
  Screen().Rows = Names{"0", "1", "2", "3", "4"};
  App->Frames(2);
  EXPECT_EQ(Shown(), "3 4 0 1 2");
  EXPECT_EQ(Screen().Selected, "000");
  EXPECT_EQ(Turn(0.4f), "");
  EXPECT_EQ(Turn(0.6f), "4");
  EXPECT_EQ(Shown(), "2 3 4 0 1");
  EXPECT_NEAR(Find<Engine::ScrollView>("Wheel").Place().Y, 0.5f, 1e-3f);
  EXPECT_EQ(Turn(-1), "0");
  EXPECT_EQ(Turn(-2), "2");  // a fling over several slots
  EXPECT_EQ(Shown(), "0 1 2 3 4");
  Screen().Rows = Names{"0"};
  App->Frames(2);
  EXPECT_EQ(Turn(1), "");
  EXPECT_EQ(Problems(), "");
}

TEST_F(WheelListTest, ADragContinuesAcrossASlot) {
  LoadWheel();
  Screen().Rows = Names{"0", "1", "2", "3", "4"};
  App->Frames(2);
  Engine::Input::Press({640, 360}, 0);
  App->Frame();
  for (int32_t y = 365; y <= 660; y += 5) {  // three slots up
    Engine::Input::Move({640, float(y)}, 0);
    App->Frame();
  }
  EXPECT_EQ(Screen().Selected, "0123");
  const float offset = (Find<Engine::ScrollView>("Wheel").Place().Y - 0.5f) * 400;
  EXPECT_LT(std::abs(offset), 15);  // the view has moved by the rest of the drag, without a jump
  Engine::Input::Release(0);
  App->Frames(2);
  EXPECT_EQ(Problems(), "");
}

}  // namespace
