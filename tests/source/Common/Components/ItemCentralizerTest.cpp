#include "source/Common/Components/GenericScrollRectItemCentralizerComponent.h"

#include <gtest/gtest.h>

#include "tests/support/TestScene.h"

namespace Quib {

struct ListedRow : Engine::Component {
  bool IsMine = false;
  DESCRIBED(ListedRow)
};
DESCRIBE(ListedRow, Engine::Component, IsMine);

struct MyRowCentralizer : GenericScrollRectItemCentralizerComponent<ListedRow> {
  bool Evaluate(const ListedRow& row) const override { return row.IsMine; }
  DESCRIBED(MyRowCentralizer)
};
DESCRIBE(MyRowCentralizer, ScrollRectItemCentralizer);

struct ItemCentralizerTest : testing::Test, TestScene {
  // Twenty rows of 100 in a list of 300.
  void LoadList(int32_t mine) {
    std::string rows;
    for (int32_t i = 0; i < 20; ++i) {
      rows += Engine::Format(
          R"({0} {{ "name": "Row{1}", "UiRect": {{ "AnchorMin": [0, 1], "AnchorMax": [1, 1], "Pivot": [0.5, 1],
            "AnchoredPosition": [0, {2}], "SizeDelta": [0, 100] }}, "ListedRow": {{ "IsMine": {3} }} }})",
          i == 0 ? "" : ",", i, -100 * i, i == mine ? "true" : "false");
    }
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [
      { "name": "List", "UiRect": { "SizeDelta": [400, 300] }, "Image": {},
        "QuibScrollRect": { "Content": "#Content", "IsHorizontal": false }, "MyRowCentralizer": { "ScrollItems": "#List" },
        "children": [{ "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [1, 1], "Pivot": [0.5, 1],
          "SizeDelta": [0, 2000] }, "children": [)" +
         rows + "] }] }] }, { \"name\": \"Events\", \"EventSystem\": {} }");
  }
  static float Scrolled() { return Find<Engine::UiRect>("Content").AnchoredPosition.Y; }
};

TEST_F(ItemCentralizerTest, TheListGlidesToItsRow) {
  struct Case {
    int32_t Mine;
    float Scrolled;
  };
  for (const Case one : {Case{-1, 0}, {0, 0}, {7, 550}, {19, 1700}}) {  // none; at the top; in the middle; at the end
    LoadList(one.Mine);
    App->Frames(20);
    App->Frame(0);  // no time passes in this frame, as when a test waits for a response
    App->Frames(130);
    EXPECT_NEAR(Scrolled(), one.Scrolled, 2) << one.Mine;
    EXPECT_EQ(Find<Engine::ScrollView>("List").Movement, "Elastic");
    App = nullptr;
  }
}

TEST_F(ItemCentralizerTest, TheUsersDragStopsTheCentring) {
  LoadList(15);
  App->Frames(20);
  const Engine::Vector2 middle = Engine::EventSystem::MiddleOf(Find<Engine::UiRect>("List"));
  Engine::Input::Press(middle);
  App->Frame();
  Engine::Input::Move(middle + Engine::Vector2{0, 60});
  App->Frames(2);
  Engine::Input::Release();
  App->Frames(150);
  EXPECT_LT(Scrolled(), 1000);
  Find<MyRowCentralizer>("List").MoveToHighlightPosition();  // as when the player asks for it
  App->Frames(150);
  EXPECT_NEAR(Scrolled(), 1350, 2);
}

}  // namespace Quib
