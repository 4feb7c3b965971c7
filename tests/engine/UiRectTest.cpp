#include "engine/ui/UiRect.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"

namespace {

struct UiRectTest : testing::Test {
  Engine::Application App;
  Engine::Canvas& Canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();

  UiRectTest() { App.Start(); }
  static Engine::UiRect& Child(Engine::Component& parent, Engine::Vector2 size = {100, 100}) {
    auto& rect = Engine::SceneObject::Create("child", parent.Owner()).Add<Engine::UiRect>();
    rect.SizeDelta = size;
    return rect;
  }
  Engine::Camera& Camera() {
    auto& camera = Engine::SceneObject::Create("camera").Add<Engine::Camera>();
    camera.Owner().Tag = "Main";
    return camera;
  }
};

void ExpectNear(Engine::Vector3 a, Engine::Vector3 b, float tolerance = 1e-2f) {
  EXPECT_NEAR(a.X, b.X, tolerance);
  EXPECT_NEAR(a.Y, b.Y, tolerance);
  EXPECT_NEAR(a.Z, b.Z, tolerance);
}

TEST_F(UiRectTest, AnchorsUpdateTheWorldCornersImmediately) {
  Engine::UiRect& panel = Child(Canvas);
  panel.AnchorMin = {0, 0};
  panel.AnchorMax = {0.5f, 1};
  panel.SizeDelta = {-20, -40};
  EXPECT_EQ(panel.Size(), (Engine::Vector2{620, 680}));
  ExpectNear(panel.WorldCorners()[0], {10, 20, 0});
  ExpectNear(panel.WorldCorners()[2], {630, 700, 0});

  Engine::UiRect& button = Child(panel, {100, 50});
  button.AnchorMin = button.AnchorMax = button.Pivot = {1, 0};
  ExpectNear(button.WorldCorners()[0], {530, 20, 0});
  panel.SizeDelta.X += 10;  // grows on both sides of its pivot, the centre
  ExpectNear(button.WorldCorners()[3], {635, 20, 0});
  Engine::Device().ScreenWidth = 1000;
  ExpectNear(button.WorldCorners()[3], {495, 20, 0});
}

TEST_F(UiRectTest, WorldCornersRespectNestedScalesAndRotations) {
  Engine::UiRect& panel = Child(Canvas, {200, 100});
  panel.Owner().SetLocalScale({2, 2, 1});
  panel.Owner().SetLocalAngles({0, 0, 90});
  Engine::UiRect& row = Child(panel, {20, 10});
  row.AnchoredPosition = {50, 0};  // the panel's right is up on the screen
  ExpectNear(row.WorldCorners()[0], {640 + 10, 360 + 80, 0});
  ExpectNear(row.WorldCorners()[2], {640 - 10, 360 + 120, 0});
  EXPECT_TRUE(row.Contains({631, 479}));
  EXPECT_FALSE(row.Contains({629, 479}));
  Engine::Vector2 point = row.FromScreen({640, 465}).value();
  ExpectNear({point.X, point.Y}, {2.5f, 0});
  panel.Owner().SetLocalScale({0, 1, 1});
  EXPECT_FALSE(row.Contains({640, 460}));  // scaled to zero
}

TEST_F(UiRectTest, ARectFollowsThePositionOfItsObject) {
  Engine::UiRect& panel = Child(Canvas, {400, 200});
  Engine::UiRect& other = Child(Canvas);
  other.Pivot = {0, 1};
  Engine::UiRect& moved = Child(panel);
  moved.Owner().SetPosition({700, 300, 5});
  EXPECT_EQ(moved.AnchoredPosition, (Engine::Vector2{60, -60}));
  EXPECT_EQ(moved.Depth, 5);
  moved.Owner().SetParent(other.Owner());
  ExpectNear(moved.Owner().Position(), {700, 300, 5});
  EXPECT_EQ(moved.AnchoredPosition, (Engine::Vector2{10, -10}));

  // An object keeps its position when its rectangle is destroyed, and when it gets a new one.
  Engine::DestroyNow(Engine::Ref<Engine::Object>(moved));
  App.Frame();
  ExpectNear(other.Owner().Children()[0]->Position(), {700, 300, 5});
  other.Owner().Children()[0]->Add<Engine::Image>();
  ExpectNear(other.Owner().Children()[0]->Position(), {700, 300, 5});
}

TEST_F(UiRectTest, OffsetsMoveOneCornerEach) {
  Engine::UiRect& panel = Child(Canvas);
  panel.AnchorMin = {0, 0};
  panel.AnchorMax = {1, 1};
  panel.Pivot = {0, 1};
  panel.SetOffsetMin({10, 20});
  panel.SetOffsetMax({-30, -40});
  ExpectNear(panel.WorldCorners()[0], {10, 20, 0});
  ExpectNear(panel.WorldCorners()[2], {1250, 680, 0});
  panel.SetSize(0, 100);
  EXPECT_EQ(panel.Size(), (Engine::Vector2{100, 660}));
  ExpectNear(panel.WorldCorners()[0], {10, 20, 0});
  EXPECT_EQ(panel.AnchorMax, (Engine::Vector2{1, 1}));
}

TEST_F(UiRectTest, ACanvasScalesWithTheScreen) {
  Canvas.ReferenceSize = {640, 720};
  Engine::UiRect& icon = Child(Canvas, {100, 100});
  struct {
    float Match;
    Engine::Vector2 Size;
    float IconWidth;
  } cases[] = {{0, {640, 360}, 200}, {1, {1280, 720}, 100}, {0.5f, {905.1f, 509.1f}, 141.42f}, {-1, {1280, 720}, 100}};
  for (const auto& [match, size, iconWidth] : cases) {
    Canvas.Match = match;
    ExpectNear({Canvas.GetRect().Size().X, Canvas.GetRect().Size().Y}, {size.X, size.Y}, 0.1f);
    EXPECT_NEAR(icon.WorldCorners()[3].X - icon.WorldCorners()[0].X, iconWidth, 0.1f);
    ExpectNear(Canvas.GetRect().WorldCorners()[2], {1280, 720, 0}, 0.1f);
  }
}

TEST_F(UiRectTest, ACameraCanvasFillsTheView) {
  Engine::Camera& camera = Camera();
  camera.Owner().SetPosition({5, 6, 7});
  camera.Owner().SetAngles({20, 130, 0});
  Engine::UiRect& corner = Child(Canvas, {100, 100});
  corner.AnchorMin = corner.AnchorMax = corner.Pivot = {1, 1};
  Canvas.Mode = Engine::CanvasMode::Camera;
  ExpectNear(corner.WorldCorners()[0], {1180, 620, 0});  // no camera yet
  Canvas.Camera = camera;
  Canvas.PlaneDistance = 20;
  Engine::Vector3 seen = camera.ToViewport(corner.WorldCorners()[2]);
  ExpectNear(seen, {1, 1, 20});
  Engine::Vector2 inside = camera.ToScreen(corner.WorldCorners()[0]);
  ExpectNear({inside.X, inside.Y}, {1180, 620});
  EXPECT_TRUE(corner.Contains({1181, 621}));
  EXPECT_FALSE(corner.Contains({1179, 621}));
}

TEST_F(UiRectTest, AWorldCanvasHasAPositionInTheScene) {
  Canvas.Mode = Engine::CanvasMode::World;
  EXPECT_FALSE(Canvas.IsSeen()) << "there is no camera";
  Engine::Camera& camera = Camera();
  EXPECT_TRUE(Canvas.IsSeen());
  Canvas.GetRect().SizeDelta = {4, 2};
  Canvas.Owner().SetPosition({0, 0, 10});
  Engine::Vector2 left = camera.ToScreen({-2, 0, 10});
  EXPECT_TRUE(Canvas.GetRect().Contains({left.X + 1, 360}));
  EXPECT_FALSE(Canvas.GetRect().Contains({left.X - 1, 360}));
  Canvas.Owner().SetPosition({0, 0, -10});
  EXPECT_FALSE(Canvas.GetRect().FromScreen({640, 360}));  // behind the viewer
}

TEST_F(UiRectTest, NestedCanvasesUseTheirOwnOrTheirParentsOrder) {
  Canvas.SortingOrder = 3;
  auto& nested = Child(Canvas).Owner().Add<Engine::Canvas>();
  nested.SortingOrder = 7;
  EXPECT_EQ(nested.DrawOrder(), Canvas.DrawOrder());
  EXPECT_EQ(&nested.Root(), &Canvas);
  EXPECT_EQ(nested.GetRect().Size(), (Engine::Vector2{100, 100}));  // it keeps its own rectangle
  nested.OverrideSorting = true;
  EXPECT_GT(nested.DrawOrder(), Canvas.DrawOrder());
  auto& behind = Engine::SceneObject::Create("behind").Add<Engine::Canvas>();
  behind.Mode = Engine::CanvasMode::Camera;
  behind.Camera = Camera();
  behind.SortingOrder = 100;
  EXPECT_LT(behind.DrawOrder(), Canvas.DrawOrder());
}

TEST_F(UiRectTest, CanvasGroupsFadeEverythingBelowThem) {
  auto& outer = Canvas.Owner().Add<Engine::CanvasGroup>();
  auto& inner = Child(Canvas).Owner().Add<Engine::CanvasGroup>();
  outer.Alpha = 0.5f;
  inner.Alpha = 0.5f;
  EXPECT_EQ(inner.EffectiveAlpha(), 0.25f);
  outer.SetEnabled(false);
  EXPECT_EQ(inner.EffectiveAlpha(), 0.5f);
}

TEST_F(UiRectTest, TheRectOfATemplateMayFollowOtherComponents) {
  auto row = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template", "name": "Row", "Image": {},
    "UiRect": { "AnchorMin": [0, 0], "AnchorMax": [1, 0], "SizeDelta": [0, 40], "OffsetMin": [10, 5] } })");
  ASSERT_TRUE(row);
  EXPECT_EQ(row->FindAll<Engine::UiRect>().size(), 1u);
  auto& copy = Engine::Copy(row, Canvas.Owner());
  EXPECT_EQ(copy.FindAll<Engine::UiRect>().size(), 1u);
  EXPECT_EQ(copy.Find<Engine::UiRect>()->OffsetMin(), (Engine::Vector2{10, 5}));
  ExpectNear(copy.Find<Engine::UiRect>()->WorldCorners()[2], {1280, 20, 0});
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

}  // namespace
