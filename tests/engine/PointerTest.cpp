#include "engine/ui/Pointer.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "tests/support/UiScreen.h"

namespace {

std::string _received;

#define RECORD_EVENT(Kind) \
  void Handle##Kind(Engine::PointerEvent&) override { _received += Owner().Name + "." #Kind " "; }
struct ClickRecorder : Engine::Component, Engine::IClickHandler {
  RECORD_EVENT(Click)
};
struct PressRecorder : ClickRecorder,
                       Engine::IEnterHandler,
                       Engine::IExitHandler,
                       Engine::IDownHandler,
                       Engine::IUpHandler {
  RECORD_EVENT(Enter) RECORD_EVENT(Exit) RECORD_EVENT(Down) RECORD_EVENT(Up)
};
struct DragRecorder : Engine::Component, Engine::IBeginDragHandler, Engine::IDragHandler, Engine::IEndDragHandler {
  RECORD_EVENT(BeginDrag) RECORD_EVENT(Drag) RECORD_EVENT(EndDrag)
};
struct SelectRecorder : Engine::Component, Engine::ISelectHandler, Engine::ISubmitHandler {
  RECORD_EVENT(Select) RECORD_EVENT(Submit)
};

struct PointerTest : testing::Test, UiScreen {
  PointerTest() { _received.clear(); }
  static std::string Received() { return std::exchange(_received, ""); }
  static std::string Hits(Engine::Vector2 at) {
    std::string names;
    for (const Engine::SceneObject* hit : Engine::EventSystem::HitsAt(at)) names += hit->Name + " ";
    return names;
  }
};

TEST_F(PointerTest, ATapReachesOnlyTheTopmostElement) {
  auto& below = Picture("below", Canvas, {0, 0, 200, 200});
  auto& above = Picture("above", Canvas, {100, 0, 200, 200});
  auto& icon = Picture("icon", above, {100, 100, 50, 50});
  below.Add<ClickRecorder>();
  above.Add<ClickRecorder>();
  Tap({150, 50});
  EXPECT_EQ(Received(), "above.Click ");
  Tap({50, 50});
  EXPECT_EQ(Received(), "below.Click ");
  Tap({220, 120});  // on the icon, which has no handler, so its parent receives the tap
  EXPECT_EQ(Received(), "above.Click ");
  Tap({500, 500});
  EXPECT_EQ(Received(), "");
  EXPECT_EQ(Hits({150, 50}), "above below ");

  above.SetSiblingIndex(0);
  EXPECT_EQ(Hits({150, 50}), "below above ");
  icon.Find<Engine::Image>()->ReceivesPointer = false;
  EXPECT_EQ(Hits({220, 120}), "above ");
  auto& order = above.Add<Engine::Canvas>();
  order.OverrideSorting = true;
  order.SortingOrder = 1;
  EXPECT_EQ(Hits({150, 50}), "above below ");
  order.SetEnabled(false);  // a disabled canvas neither draws its objects nor receives taps
  EXPECT_EQ(Hits({220, 120}), "");
  order.SetEnabled(true);
  above.Add<Engine::CanvasGroup>().BlocksPointer = false;
  EXPECT_EQ(Hits({150, 50}), "below ");
  below.Find<Engine::Image>()->SetEnabled(false);
  EXPECT_EQ(Hits({150, 50}), "");
}

TEST_F(PointerTest, AMaskClipsTapsExceptOnNestedCanvases) {
  auto& window = Picture("window", Canvas, {100, 100, 100, 100});
  auto& row = Picture("row", window, {0, -50, 300, 100});
  window.Add<Engine::Mask>();
  EXPECT_EQ(Hits({150, 120}), "row window ");
  EXPECT_EQ(Hits({150, 80}), "");
  row.Add<Engine::Canvas>().OverrideSorting = true;
  EXPECT_EQ(Hits({150, 80}), "row ");
}

TEST_F(PointerTest, RectsAreHitWhereTheyAreVisible) {
  auto& camera = Engine::SceneObject::Create("camera").Add<Engine::Camera>();
  camera.Owner().SetPosition({5, 6, 7});
  camera.Owner().SetAngles({20, 30, 0});
  Canvas.Find<Engine::Canvas>()->Mode = Engine::CanvasMode::Camera;
  Canvas.Find<Engine::Canvas>()->Camera = camera;
  auto& button = Picture("button", Canvas, {900, 500, 40, 40});
  button.SetLocalAngles({0, 0, 45});  // about its lower left corner
  button.SetLocalScale({2, 1, 1});
  button.Add<ClickRecorder>();
  EXPECT_EQ(Hits({950, 555}), "button ");
  EXPECT_EQ(Hits({935, 505}), "");
  Tap(button);
  EXPECT_EQ(Received(), "button.Click ");
}

TEST_F(PointerTest, ADragCancelsThePressOfOtherElements) {
  auto& list = Picture("list", Canvas, {0, 0, 200, 200});
  auto& row = Picture("row", list, {0, 0, 200, 50});
  list.Add<DragRecorder>();
  row.Add<PressRecorder>();
  Engine::Input::Press({20, 20});
  App.Frame();
  EXPECT_EQ(Received(), "row.Enter row.Down ");
  Engine::Input::Move({20, 28});  // still a tap
  App.Frame();
  EXPECT_EQ(Received(), "");
  Engine::Input::Move({20, 40});
  App.Frame();
  EXPECT_EQ(Received(), "list.BeginDrag row.Up row.Exit list.Drag ");
  EXPECT_EQ(Engine::EventSystem::LastEvent(0)->Delta, (Engine::Vector2{0, 12}));
  EXPECT_EQ(Engine::EventSystem::LastEvent(0)->PressPosition, (Engine::Vector2{20, 20}));
  App.Frame();
  EXPECT_EQ(Received(), "");
  Engine::Input::Move({500, 500});
  Engine::Input::Release();
  App.Frame();
  EXPECT_EQ(Received(), "list.Drag list.EndDrag ");
  EXPECT_FALSE(Engine::EventSystem::LastEvent(0)->IsDragging);

  Tap({20, 20});
  EXPECT_EQ(Received(), "row.Enter row.Down row.Up row.Click row.Exit ");
  Engine::Input::Press({20, 20});
  App.Frame();
  Received();
  row.SetActive(false);  // the press ends with the row under the finger
  Engine::Input::Release();
  App.Frame();
  EXPECT_EQ(Received(), "");
}

TEST_F(PointerTest, APressElsewhereEndsTheSelection) {
  auto& field = Picture("field", Canvas, {0, 0, 100, 100});
  auto& letter = Picture("letter", field, {0, 0, 20, 20});
  field.Add<SelectRecorder>();
  Events.Select(field);
  Events.Select(field);
  Engine::Input::PressKey("return");
  App.Frame();
  EXPECT_EQ(Received(), "field.Select field.Submit ");
  Tap(letter);
  EXPECT_EQ(Events.Selected(), Engine::Ref(field));
  Tap({500, 500});
  EXPECT_FALSE(Events.Selected());
}

TEST_F(PointerTest, TheEnabledInputModuleHandlesTheInput) {
  struct Sleeper : Engine::InputModule {
    void Process() override {}
  };
  auto& button = Picture("button", Canvas, {0, 0, 100, 100});
  button.Add<ClickRecorder>();
  Events.Owner().Add<Engine::InputModule>();
  Tap(button);
  EXPECT_EQ(Received(), "button.Click ");
  Events.Owner().Find<Engine::InputModule>()->SetEnabled(false);
  auto& sleeper = Events.Owner().Add<Sleeper>();
  Tap(button);
  EXPECT_EQ(Received(), "");
  DestroyNow(sleeper);
  Events.SetEnabled(false);
  EXPECT_FALSE(Engine::EventSystem::IsOverUi({50, 50}));
  Tap(button);
  EXPECT_EQ(Received(), "");
}

TEST_F(PointerTest, AFailingClickHandlerDoesNotStopTheNextOne) {
  struct Broken : Engine::Component, Engine::IClickHandler {
    void HandleClick(Engine::PointerEvent&) override { throw std::runtime_error("broken"); }
  };
  auto& button = Picture("button", Canvas, {0, 0, 100, 100});
  button.Add<Broken>();
  button.Add<ClickRecorder>();
  Tap(button);
  EXPECT_EQ(Received(), "button.Click ");
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);
}

TEST_F(PointerTest, AMouseHoversOverElements) {
  Picture("a", Canvas, {0, 0, 100, 100}).Add<PressRecorder>();
  Picture("b", Canvas, {100, 0, 100, 100}).Add<PressRecorder>();
  Engine::Input::Move({50, 50}, -1);
  App.Frame();
  Engine::Input::Move({150, 50}, -1);
  App.Frame();
  Engine::Input::Press({150, 50}, -2);
  App.Frame();
  EXPECT_EQ(Received(), "a.Enter a.Exit b.Enter b.Enter b.Down ");  // each mouse button is a separate pointer
  EXPECT_EQ(Engine::EventSystem::LastEvent(-2)->Button, 1);
  EXPECT_TRUE(Engine::Input::WentDown(1));
  EXPECT_TRUE(Engine::Input::Touches().empty());
}

TEST_F(PointerTest, AQuickPressAndReleaseTakeOneFrameEach) {
  auto phases = [this] {
    App.Frame();
    std::string text;
    for (const Engine::Touch& touch : Engine::Input::Touches()) {
      text += std::to_string(touch.Finger) + EnumName(touch.Phase) + " ";
    }
    return text;
  };
  Engine::Input::Press({10, 10});
  Engine::Input::Move({30, 10});
  Engine::Input::Release();
  Engine::Input::Press({70, 10});
  Engine::Input::Press({5, 5}, 1);
  EXPECT_TRUE(Engine::Input::Touches().empty());
  EXPECT_EQ(phases(), "0Began 1Began ");
  EXPECT_EQ(Engine::Input::Touches()[0].Position, (Engine::Vector2{10, 10}));
  EXPECT_EQ(phases(), "0Ended 1Stationary ");
  EXPECT_EQ(Engine::Input::Touches()[0].Delta, (Engine::Vector2{20, 0}));
  EXPECT_EQ(phases(), "1Stationary 0Began ");
  Engine::Input::PressKey("escape");
  EXPECT_FALSE(Engine::Input::KeyWentDown("escape"));
  App.Frame();
  EXPECT_TRUE(Engine::Input::KeyWentDown("escape"));
  App.Frame();
  EXPECT_FALSE(Engine::Input::KeyWentDown("escape"));
}

}  // namespace
