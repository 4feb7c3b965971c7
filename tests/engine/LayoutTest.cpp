#include "engine/ui/Layout.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/ui/Graphic.h"

namespace {

// Records which passes have run.
struct Column : Engine::LineGroup {
  Column() { IsVertical = ControlsWidth = ControlsHeight = true; }
  void MeasureWidth() override { Report("w"), LineGroup::MeasureWidth(); }
  void PlaceWidth() override { Report("W"), LineGroup::PlaceWidth(); }
  void MeasureHeight() override { Report("h"), LineGroup::MeasureHeight(); }
  void PlaceHeight() override { Report("H"), LineGroup::PlaceHeight(); }
  void Report(const char* pass) { Passes += Owner().Name + pass + " "; }
  static std::string TakePasses() { return std::exchange(Passes, ""); }
  static inline std::string Passes;
  DESCRIBED(Column)
};
DESCRIBE(Column, Engine::LineGroup);

struct LayoutTest : testing::Test {
  Engine::Application App;
  Engine::Canvas& Canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();

  LayoutTest() {
    App.Start();
    Column::TakePasses();
  }
  template <class T>
  T& Add(const char* name, Engine::Component& parent, Engine::Vector2 size = {100, 100}) {
    T& made = Engine::SceneObject::Create(name, parent.Owner()).Add<T>();
    made.GetRect().SizeDelta = size;
    return made;
  }
  Engine::Label& AddLabel(Engine::Component& parent, const char* text) {
    auto& label = Add<Engine::Label>(text, parent);
    label.FontSize = 10;
    label.Text = text;
    return label;
  }
  // "x,y wxh" from the upper left corner of the parent.
  static std::string Place(const Engine::UiComponent& component) {
    Engine::UiRect& rect = component.GetRect();
    Engine::UiRect& parent = *rect.Owner().Parent()->Find<Engine::UiRect>();
    Engine::Vector3 corner = rect.WorldCorners()[1] - parent.WorldCorners()[1];
    auto text = [](float value) { return std::to_string(int(std::lround(value))); };
    return text(corner.X) + "," + text(-corner.Y) + " " + text(rect.Size().X) + "x" + text(rect.Size().Y);
  }
};

TEST_F(LayoutTest, AFittedColumnGrowsWithItsText) {
  auto& column = Add<Column>("c", Canvas, {100, 50});
  column.Padding = {10, 10, 5, 5};
  column.Spacing = {0, 2};
  auto& fitter = column.Owner().Add<Engine::SizeFitter>();
  fitter.FitsHeight = true;
  auto& first = AddLabel(column, "first");
  auto& second = AddLabel(column, "second");
  App.Frame();
  EXPECT_EQ(column.GetRect().Size(), (Engine::Vector2{100, 36}));
  EXPECT_EQ(Place(first), "10,5 80x12");
  EXPECT_EQ(Place(second), "10,19 80x12");
  first.Text = "first and now too long for it";
  App.Frame();
  EXPECT_EQ(column.GetRect().Size().Y, 48);
  EXPECT_EQ(Place(second), "10,31 80x12");
  fitter.FitsWidth = true;
  App.Frame();
  const float width = first.PreferredSize().X;
  EXPECT_GT(width, 80);
  EXPECT_EQ(column.GetRect().Size(), (Engine::Vector2{10 + width + 10, 36}));
  EXPECT_EQ(first.GetRect().Size(), (Engine::Vector2{width, 12}));
}

TEST_F(LayoutTest, ElementsThatIgnoreTheLayoutStayInPlace) {
  auto& column = Add<Column>("c", Canvas, {100, 50});
  auto& badge = AddLabel(column, "badge");
  badge.GetRect().AnchoredPosition = {7, 9};
  badge.Owner().Add<Engine::LayoutElement>().IgnoresLayout = true;
  auto& first = AddLabel(column, "first");
  App.Frame();
  EXPECT_EQ(Place(first), "0,0 100x50");
  EXPECT_EQ(badge.GetRect().AnchoredPosition, (Engine::Vector2{7, 9}));
}

TEST_F(LayoutTest, ARowDividesItsWidthAmongItsElements) {
  auto& row = Add<Engine::LineGroup>("row", Canvas, {0, 40});
  row.ControlsWidth = true;
  row.ExpandsWidth = false;
  row.Alignment = "MiddleRight";
  auto& fixed = Add<Engine::LayoutElement>("fixed", row, {5, 20});
  fixed.Min.X = 20;
  fixed.Preferred.X = 40;
  auto& wide = Add<Engine::LayoutElement>("wide", row, {5, 40});
  wide.Min.X = 20;
  wide.Preferred.X = 100;
  struct {
    float Width, Flexible;
    const char *Fixed, *Wide;
  } cases[] = {
      {30, -1, "0,10 20x20", "20,0 20x40"},      // less than the minimum
      {90, -1, "0,10 30x20", "30,0 60x40"},      // between minimum and preferred size
      {200, -1, "60,10 40x20", "100,0 100x40"},  // more than needed: aligned to the right
      {200, 1, "0,10 40x20", "40,0 160x40"},     // the flexible item takes the rest
  };
  for (const auto& [width, flexible, fixedPlace, widePlace] : cases) {
    row.GetRect().SizeDelta.X = width;
    wide.Flexible.X = flexible;
    App.Frame();
    EXPECT_EQ(Place(fixed), fixedPlace);
    EXPECT_EQ(Place(wide), widePlace);
  }
}

TEST_F(LayoutTest, AGridArrangesItsCells) {
  auto& grid = Add<Engine::GridGroup>("grid", Canvas, {70, 100});
  grid.CellSize = {20, 10};
  grid.Spacing = {5, 5};
  std::vector<Engine::Image*> cells;
  for (int i = 0; i < 4; ++i) cells.push_back(&Add<Engine::Image>("cell", grid));
  App.Frame();
  EXPECT_EQ(Place(*cells[2]), "50,0 20x10");
  EXPECT_EQ(Place(*cells[3]), "0,15 20x10");
  EXPECT_EQ(grid.SizeAlong(1).Preferred, 25);
  grid.GetRect().SizeDelta.X = 69;  // one column fewer
  App.Frame();
  EXPECT_EQ(Place(*cells[2]), "0,15 20x10");
  grid.Constraint = 2;
  grid.ConstraintCount = 1;
  grid.StartCorner = "LowerRight";
  App.Frame();
  EXPECT_EQ(Place(*cells[0]), "75,0 20x10");
  EXPECT_EQ(Place(*cells[3]), "0,0 20x10");
}

TEST_F(LayoutTest, LayoutsMeasureUpwardsAndArrangeDownwards) {
  auto& outer = Add<Column>("a", Canvas);
  auto& inner = Add<Column>("b", outer);
  auto& label = AddLabel(inner, "text");
  App.Frame();
  EXPECT_EQ(Column::TakePasses(), "bw aw aW bW bh ah aH bH ");
  App.Frames(3);
  EXPECT_EQ(Column::TakePasses(), "");  // nothing changed
  auto& beside = Add<Column>("c", Canvas);
  AddLabel(beside, "more");
  App.Frame();
  EXPECT_EQ(Column::TakePasses(), "cw cW ch cH ");
  label.Text = "text\nline";
  App.Frame();
  EXPECT_EQ(Column::TakePasses(), "bh ah aH bH ");
}

TEST_F(LayoutTest, ChildrenThatCodeMovesStayUntilTheLayoutChanges) {
  auto& column = Add<Column>("c", Canvas);
  auto& label = AddLabel(column, "one");
  App.Frame();
  const std::string home = Place(label);
  auto move = [&] {
    label.GetRect().AnchoredPosition.X += 30;
    App.Frame();
    EXPECT_NE(Place(label), home);
  };
  struct {
    const char* Name;
    std::function<void()> Change;
  } changes[] = {
      {"marked", [&] { Engine::MarkLayout(column.GetRect()); }},
      {"a child was marked", [&] { Engine::MarkLayout(label.GetRect()); }},
      {"switched off and on", [&] { column.SetEnabled(false), column.SetEnabled(true); }},
      {"another size", [&] { column.GetRect().SizeDelta.X -= 0.1f; }},
      {"another padding", [&] { column.Padding.Right = 0.1f; }},
      {"another child", [&] { Add<Engine::LayoutElement>("new", column); }},
  };
  for (const auto& [name, change] : changes) {
    move();
    change();
    App.Frame();
    EXPECT_EQ(Place(label).substr(0, 4), home.substr(0, 4)) << name;
  }
}

TEST_F(LayoutTest, ALayoutFollowsChangesOfItsChildren) {
  auto& column = Add<Column>("c", Canvas);
  column.ExpandsHeight = false;
  auto& one = AddLabel(column, "one");
  auto& two = AddLabel(column, "two");
  auto& three = AddLabel(column, "three");
  Engine::SceneObject::Create("no rectangle", column.Owner());
  auto places = [&] {
    App.Frame();
    return Place(one).substr(0, 4) + " " + Place(two).substr(0, 4) + " " + Place(three).substr(0, 4);
  };
  EXPECT_EQ(places(), "0,0  0,12 0,24");
  three.Owner().SetSiblingIndex(0);
  EXPECT_EQ(places(), "0,12 0,24 0,0 ");
  one.Owner().SetActive(false);
  EXPECT_EQ(places().substr(5), "0,12 0,0 ");
  Engine::Destroy(three);  // destroys only the text: the remaining empty rectangle needs no height
  App.Frame();
  EXPECT_EQ(Place(two).substr(0, 4), "0,0 ");
  Engine::Destroy(two.Owner());
  App.Frame();
  EXPECT_EQ(column.SizeAlong(1).Preferred, 0);
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(LayoutTest, NestedFittersSettleInOneFrame) {
  auto& list = Add<Engine::LineGroup>("list", Canvas);  // doesn't control the size of its rows
  list.IsVertical = true;
  list.ExpandsHeight = false;
  list.Owner().Add<Engine::SizeFitter>().FitsHeight = true;
  std::vector<Engine::Label*> labels;
  for (int i = 0; i < 2; ++i) {
    auto& row = Add<Column>("row", list);
    row.Owner().Add<Engine::SizeFitter>().FitsHeight = true;
    auto& label = AddLabel(row, "a");
    labels.push_back(&label);
  }
  labels[0]->Text = "a\nb\nc";
  App.Frame();
  EXPECT_EQ(list.GetRect().Size().Y, 48);
  EXPECT_EQ(Place(*labels[1]), "0,0 100x12");
  EXPECT_EQ(labels[1]->Owner().Parent()->Find<Engine::UiRect>()->AnchoredPosition.Y, -42);
}

TEST_F(LayoutTest, ALayoutInsideAPlainRectFollowsTheOuterLayout) {
  auto& outer = Add<Column>("a", Canvas, {300, 100});
  auto& frame = Add<Engine::Image>("frame", outer);
  auto& inner = Add<Column>("b", frame, {-20, 0});
  inner.GetRect().AnchorMax.X = 1;
  inner.GetRect().AnchorMin.X = 0;
  auto& label = AddLabel(inner, "text");
  App.Frame();
  EXPECT_EQ(label.GetRect().Size().X, 280);
  outer.GetRect().SizeDelta.X = 200;
  App.Frame();
  EXPECT_EQ(label.GetRect().Size().X, 180);
}

TEST_F(LayoutTest, AFitterCanFitImmediately) {
  auto& column = Add<Column>("c", Canvas);
  auto& fitter = column.Owner().Add<Engine::SizeFitter>();
  AddLabel(column, "one");
  AddLabel(column, "two");
  fitter.Fit(1);
  EXPECT_EQ(column.GetRect().Size().Y, 24);
  auto& picture = Add<Engine::AspectFitter>("picture", Canvas, {100, 10});
  picture.Ratio = 2;
  auto& label = AddLabel(Canvas, "hugged");
  label.SizesOwnContainer = true;
  App.Frame();
  EXPECT_EQ(picture.GetRect().Size().Y, 50);
  picture.WidthLeads = false;
  picture.GetRect().SizeDelta.Y = 20;
  Engine::LayoutNow();
  EXPECT_EQ(picture.GetRect().Size().X, 40);
  App.Frame();
  EXPECT_EQ(label.GetRect().Size(), (Engine::Vector2{label.PreferredSize().X, 12}));
}

TEST_F(LayoutTest, CanvasesDrawAfterTheLayout) {
  auto& column = Add<Column>("c", Canvas);
  std::vector<float> heights;
  Engine::Canvas::WillDraw().Add([&] { heights.push_back(column.SizeAlong(1).Preferred); });
  AddLabel(column, "one");
  App.Frame();
  EXPECT_EQ(heights, (std::vector<float>{12}));
}

TEST_F(LayoutTest, TemplatesSetThePaddingOfLayouts) {
  auto panel = Engine::Resources::Read<Engine::SceneObject>(R"({ "type": "Template",
    "LineGroup": { "Padding": [1, 2, 3, 4], "Spacing": [5, 6], "IsVertical": true },
    "children": [{ "GridGroup": { "Padding": { "Top": 7 }, "CellSize": [8, 9] } }] })");
  EXPECT_EQ(panel->Find<Engine::LineGroup>()->Padding, (Engine::Padding{1, 2, 3, 4}));
  auto& copy = Engine::Copy(panel, Canvas.Owner());
  EXPECT_EQ(copy.FindBelow<Engine::GridGroup>()->Padding, (Engine::Padding{0, 0, 7, 0}));
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

}  // namespace
