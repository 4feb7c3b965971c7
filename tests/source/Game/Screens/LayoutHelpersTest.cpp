// Components that place, size or order parts of the interface.
#include "source/Game/Screens/DetectOnClickOutside.h"
#include "source/Game/Screens/Unused/LayoutHelpers.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/Unused/LayerOrderSetter.h"
#include "tests/support/TestScene.h"

using namespace Quib;
using Morvent::UIManager;

struct LayoutHelpersTest : testing::Test, TestScene {
  void LoadBeside(const std::string& objects) {
    Folder.Write("moves.asset",
                 R"({ "type": "AnimatorController", "Parameters": { "in": "trigger", "MoveDown": "trigger",
      "Highlight": "trigger" }, "Layers": [{ "Name": "Base", "States": { "Idle": {} } }] })");
    Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": {}, "children": [
      { "name": "Model", "UiRect": { "AnchoredPosition": [40, 10], "SizeDelta": [200, 80] } }, )" +
         objects + "] }");
    App->Frames(3);
  }
  static Engine::UiRect& Rect(const char* name) { return *Object(name).Find<Engine::UiRect>(); }
  static Engine::Canvas& CanvasOf(const char* name) { return Find<Engine::Canvas>(name); }
};

TEST_F(LayoutHelpersTest, EachHelperWorksAsConfigured) {
  struct Row {
    const char* Objects;
    const char* Operation;  // called by a button or an animation; "": it needs only frames
    float (*Read)();
    float Expected;
  };
  const Row rows[] = {
      {R"({ "name": "A", "UIAligner": { "ReferenceElement": "#Model", "OffsetPosition": [5, 0] } })", "",
       [] { return Rect("A").AnchoredPosition.X; }, 45},
      {R"({ "name": "A", "UIAligner": { "ReferenceElement": "#Model", "Mode": "Vertical", "OffsetSize": [0, 7] } })",
       "", [] { return Rect("A").Size().Y; }, 87},
      {R"({ "name": "A", "LayoutElement": {}, "UIRectResizerX": { "ReferenceElement": "#Model" } })", "UpdateSize",
       [] { return Find<Engine::LayoutElement>("A").Preferred.X; }, 970},
      {R"({ "name": "A", "LayoutElement": {}, "UIRectResizerX": {} })", "UpdateSize",
       [] { return Find<Engine::LayoutElement>("A").Preferred.X; }, 0},
      {R"({ "name": "A", "LayoutElement": {}, "UIRectResizerY": { "ReferenceElement": "#Model", "KeepUpdating": true } })",
       "", [] { return Find<Engine::LayoutElement>("A").Preferred.Y; }, 850},
      {R"({ "name": "A", "UIRectResizerY": { "ReferenceElement": "#Model", "KeepUpdating": true, "_rectTransform": "#B" } },
          { "name": "B", "LayoutElement": {} })",
       "", [] { return Find<Engine::LayoutElement>("B").Preferred.Y; }, 850},
      {R"({ "name": "A", "CopyRectSize": { "TargetToCopy": "#Model", "AutoPaste": true, "Multiplier": [0.5, 1] } })",
       "", [] { return Rect("A").Size().X; }, 100},
      {R"({ "name": "A", "UIScrollCamera": { "referenceTransform": "#Model" } })", "",
       [] { return Object("A").LocalPosition().X; }, -40},
      {R"({ "name": "A", "Canvas": { "SortingOrder": 3 }, "ChangeOrderInLayer": {} })", "ChangeOrder",
       [] { return float(CanvasOf("A").SortingOrder); }, 7},
      {R"({ "name": "A", "Canvas": {}, "UIChangeCanvasSorting": { "TargetCanvas": "#A" } })", "ChangeCanvasSortOrder",
       [] { return float(CanvasOf("A").OverrideSorting ? CanvasOf("A").SortingOrder : -1); }, 7},
      {R"({ "name": "A", "LineGroup": { "Padding": [1, 2, 3, 4] }, "UIAnimateLayoutElement": { "Target": "#A" } })", "",
       [] { return float(Find<UIAnimateLayoutElement>("A").Bottom); }, 4},
      {R"({ "name": "A", "UIAnimateLayoutElement": {} })", "", [] { return float(Object("A").IsActive()); }, 0},
      {R"({ "name": "Eye", "Camera": {} }, { "name": "Thing", "at": [0, 0, 5] },
          { "name": "A", "UiRect": { "AnchoredPosition": [9, 9] },
            "WorldSpaceToCanvasSpace": { "WorldReference": "#Thing", "Canvas": "#Canvas", "TargetCamera": "#Eye" } })",
       "", [] { return Rect("A").AnchoredPosition.Y < 9 ? 1.0f : 0.0f; }, 1},
  };
  for (const Row& row : rows) {
    SCOPED_TRACE(row.Objects);
    LoadBeside(row.Objects);
    if (*row.Operation) EXPECT_TRUE(Object("A").Call(row.Operation, 7));
    EXPECT_NEAR(row.Read(), row.Expected, 0.001f);
    App.reset();
  }
}

TEST_F(LayoutHelpersTest, NarrowScreensGetLargerParts) {
  for (const auto& [width, scale] : {std::pair(1330, 1.25f), {1550, 1.125f}, {1770, 1.0f}, {2400, 1.0f}}) {
    Load("");
    Engine::Device().ScreenWidth = width;
    Engine::Device().ScreenHeight = 1000;
    auto& part = Engine::SceneObject::Create("Part");
    part.Add<ScreenRatioScale>();
    EXPECT_NEAR(part.LocalScale().X, scale, 0.001f) << width;
    App.reset();
  }
}

TEST_F(LayoutHelpersTest, AnObjectIsRaisedAndDisabledOnOneScreen) {
  LoadBeside(
      R"({ "name": "Bar", "Canvas": { "SortingOrder": 2 }, "LayerOrderSetter": { "_uiState": "SHOP", "_layerOrder": 10,
      "_disableInteractivity": true, "_objectsToDisable": ["#Plus"] },
      "children": [{ "name": "Gems", "Canvas": { "SortingOrder": 4, "OverrideSorting": true }, "Button": {} },
        { "name": "Plus" }] })");
  for (const char* state : {"HOME", "SHOP"}) UIManager::Instance().RegisterState(0, state);
  const auto now = [&](const char* state) {
    UIManager::Instance().ChangeState(state);
    App->Frame();
    return std::tuple(CanvasOf("Bar").SortingOrder, CanvasOf("Bar").OverrideSorting, CanvasOf("Gems").SortingOrder,
                      Find<Engine::Button>("Gems").Interactable, Object("Plus").IsActive());
  };
  const std::tuple down(2, false, 4, true, true), up(12, true, 14, false, false);
  EXPECT_EQ(now("HOME"), down);
  EXPECT_EQ(now("SHOP"), up);
  Object("Bar").SetActive(false);
  EXPECT_EQ(CanvasOf("Bar").SortingOrder, 2);
  Object("Bar").SetActive(true);
  EXPECT_EQ(now("SHOP"), up);
  EXPECT_EQ(now("HOME"), down);
}

TEST_F(LayoutHelpersTest, TheLastEntryOfAListCanBeHighlighted) {
  LoadBeside(R"({ "name": "List", "RectLerpReordableList": {}, "children": [
    { "name": "Top", "Animator": { "Controller": "moves.asset" }, "UIRectLerpGlobal": { "positionStart": "#Model", "positionEnd": "#Model" } },
    { "name": "Last", "Animator": { "Controller": "moves.asset" }, "UIRectLerpGlobal": { "positionStart": "#List", "positionEnd": "#List" },
      "HighlightThisRectLerp": { "RectListContainer": "#List", "Target": "#Last" } }] })");
  Object("Last").Call("HighlightNow");
  EXPECT_EQ(Find<RectLerpReordableList>("List").IndexToHighlight, 1);
  EXPECT_EQ(Find<UIRectLerpGlobal>("Last").positionEnd.Get(), &Rect("Model"));
  EXPECT_EQ(Find<Engine::Animator>("Last").Get("Highlight"), 1);
  EXPECT_EQ(Find<Engine::Animator>("Top").Get("MoveDown"), 0);
}

TEST_F(LayoutHelpersTest, OneElementIsHighlightedAndTouchesOutsideAreDetected) {
  LoadBeside(R"({ "name": "Dim", "active": false, "Animator": { "Controller": "moves.asset" } },
    { "name": "Target", "Canvas": { "SortingOrder": 5, "OverrideSorting": true }, "DetectOnClickOutside": {} },
    { "name": "Guide", "HighlightUIElement": { "Targets": ["#Target"], "HighlightObject": "#Dim" } })");
  Object("Guide").Call("Highlight", 0);
  EXPECT_EQ(CanvasOf("Target").SortingOrder, 51);
  EXPECT_TRUE(Object("Dim").IsActive());
  Object("Guide").Call("HighlightOut", 0);
  EXPECT_EQ(CanvasOf("Target").SortingOrder, 5);

  int32_t received = 0;
  Find<DetectOnClickOutside>("Target").OnClickOutside.Add([&received] { ++received; });
  const Engine::Vector2 middle = Engine::EventSystem::MiddleOf(Rect("Target"));
  for (const auto& [beside, times] : {std::pair(0.0f, 0), {300.0f, 1}}) {
    Engine::Input::Press({middle.X + beside, middle.Y});
    App->Frames(3);  // it stays there
    Engine::Input::Release();
    App->Frames(2);
    EXPECT_EQ(received, times);
  }
}
