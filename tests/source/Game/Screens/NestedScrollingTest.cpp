// Nested lists and layout groups.
#include <gtest/gtest.h>

#include "engine/ui/ScrollView.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Screens/ScreenMessages.h"
#include "source/Game/Screens/ScrollRectHelpers.h"
#include "source/Game/Screens/Unused/NestedLayoutGroups.h"
#include "tests/support/TestScene.h"

namespace {

struct NestedScrollingTest : testing::Test, TestScene {
  void Show(const std::string& objects) {
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [)" + objects +
         "] }");
    App->Frames(2);
  }
  static float Place() { return Find<Engine::ScrollView>("List").Place().Y; }
};

const std::string _list = R"({ "name": "List", "UiRect": { "SizeDelta": [100, 100] }, "Image": {},
  "ScrollView": { "Content": "#Content", "IsHorizontal": false }, "ScrollRectReset": {}, "children": [
    { "name": "Content", "UiRect": { "SizeDelta": [100, 500] } }, )";

TEST_F(NestedScrollingTest, AListReturnsToItsStart) {
  Show(_list + R"({ "name": "Last" } ] })");
  Find<Engine::ScrollView>("List").SetPlace({0, 0});
  Morvent::MessageRouter::RaiseMessage(Quib::ScrollRectResetMessage{.ResetScrollPosition = true});
  EXPECT_EQ(Place(), 1);
  App->Frames(2);
  EXPECT_FALSE(Find<Engine::ScrollView>("List").IsEnabled());
  Morvent::MessageRouter::RaiseMessage(Quib::ScrollRectResetMessage{.EnableScrollMovement = true});
  App->Frames(2);
  EXPECT_TRUE(Find<Engine::ScrollView>("List").IsEnabled());
}

TEST_F(NestedScrollingTest, ARowPassesDragsOnToItsList) {
  Show(_list + R"({ "name": "Row", "UiRect": { "SizeDelta": [100, 50] }, "Image": {},
    "ScrollRectDragTransfer": { "Parent": "#List", "TransferVertical": true } } ] })");
  const float before = Place();
  Engine::Input::Press({640, 360});
  App->Frame();
  for (const float y : {380.0f, 400.0f, 420.0f}) {
    Engine::Input::Move({640, y});
    App->Frame();
  }
  EXPECT_LT(Place(), before);
}

TEST_F(NestedScrollingTest, AnOuterGroupFollowsTheSizeOfAnInnerOne) {
  Show(
      R"({ "name": "Outer", "UiRect": {}, "NestedVerticalLayoutGroup": { "ControlsHeight": true, "ExpandsHeight": false }, "children": [
      { "name": "Page", "UiRect": { "SizeDelta": [100, 10] }, "LayoutElement": {}, "children": [
        { "name": "Inner", "UiRect": {}, "NestedVerticalLayoutGroup": { "parent": "#Outer", "innerNode": true }, "children": [
          { "name": "Text", "UiRect": { "SizeDelta": [100, 30] } } ] } ] } ] })");
  Engine::UiRect& page = Find<Engine::UiRect>("Page");
  const Engine::Vector2 position = page.AnchoredPosition;
  page.AnchoredPosition = {5, 5};
  App->Frames(3);
  EXPECT_EQ(page.AnchoredPosition.X, 5);
  Find<Engine::UiRect>("Text").SizeDelta = {100, 80};
  App->Frames(3);
  EXPECT_EQ(page.AnchoredPosition.X, position.X);  // the layout was updated
}

}  // namespace
