// Tests what the tutorial shows over a scene: the arrow, the balloon, and the marked objects that it lifts.
#include "engine/ui/Graphic.h"
#include "source/Features/Tutorial/Markers/DynamicTutorialMarker.h"
#include "source/Features/Tutorial/Markers/HighlightBehaviour.h"
#include "source/Features/Tutorial/Markers/StaticTutorialMarker.h"
#include "source/Features/Tutorial/Stage/TutorialArrowView.h"
#include "source/Features/Tutorial/Stage/TutorialBalloonView.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "tests/support/TestScene.h"

namespace Quib {
namespace {

using Side = ETutorialArrowBehaviour;

struct TutorialStageTest : testing::Test, TestScene {
  static Engine::Vector2 PlaceOf(const std::string& name) {
    const Engine::Vector3 position = Object(name).Position();
    return {std::round(position.X), std::round(position.Y)};
  }
  std::string Hit() const {  // the object that receives a tap on the button
    const auto hits = Engine::EventSystem::HitsAt(Engine::EventSystem::MiddleOf(Find<Engine::UiRect>("Button")));
    return hits.empty() ? "" : hits[0]->Name;
  }
};

TEST_F(TutorialStageTest, TheArrowIsPlacedBesideItsTargetAndFollowsIt) {
  Load(R"({ "name": "Canvas", "Canvas": {}, "children": [
    { "name": "Button", "UiRect": { "AnchoredPosition": [40, 60] }, "StaticTutorialMarker": { "_label": "button" } },
    { "name": "Arrow", "UiRect": { "AnchoredPosition": [-7, 0] }, "TutorialArrowView": {} } ] })");
  App->Frame();
  auto& arrow = Find<TutorialArrowView>("Arrow");
  const Engine::Ref<ITutorialMarker> button = &Find<StaticTutorialMarker>("Button");
  struct {
    Side On;
    Engine::Vector2 Offset, Place;
    float Angle;
  } static constexpr _rows[] = {
      {Side::Top, {0, 0}, {0, 150}, 270},        {Side::Bottom, {0, 0}, {0, -150}, 90},
      {Side::Left, {0, 0.5f}, {-150, 50}, 0},    {Side::Right, {0, 0}, {150, 0}, 180},
      {Side::TopRight, {0, 0}, {150, 150}, 225}, {Side::BottomLeft, {1, 0}, {-50, -150}, 45},
  };
  for (const auto& row : _rows) {
    SCOPED_TRACE(Engine::EnumName(row.On));
    arrow.HandleTargetSet(button, row.On, row.Offset, 1);
    App->Frame();
    EXPECT_EQ(PlaceOf("Arrow"), PlaceOf("Button") + row.Place);
    EXPECT_EQ(std::fmod(std::round(Object("Arrow").LocalAngles().Z) + 360, 360), row.Angle);
  }
  Find<Engine::UiRect>("Button").AnchoredPosition.X += 100;
  App->Frame();
  EXPECT_EQ(PlaceOf("Arrow").X, PlaceOf("Button").X - 50);
  arrow.HandleTargetSet({}, Side::NoArrow, {}, 1);
  App->Frame();
  EXPECT_EQ(Find<Engine::UiRect>("Arrow").AnchoredPosition.X, -7);
}

TEST_F(TutorialStageTest, OnNarrowScreensTheBalloonIsLarger) {
  const auto corner = [](const std::string& name, int x, int y) {
    const std::string at = "[" + std::to_string(x) + ", " + std::to_string(y) + "]";
    return R"({ "name": ")" + name + R"(", "UiRect": { "SizeDelta": [0, 0], "AnchorMin": )" + at +
           R"(, "AnchorMax": )" + at + "} },";
  };
  Load(R"({ "name": "Canvas", "Canvas": {}, "children": [{ "name": "Speech", "UiRect": {}, "TutorialBalloonView": {
      "_balloon": "#Balloon", "_text": "#Text", "_tails": [null, "#Below", "#Above"], "_topLeftAnchor": "#A", "_topRightAnchor": "#B",
      "_bottomLeftAnchor": "#C", "_bottomRightAnchor": "#D" }, "children": [
    { "name": "Balloon", "active": false, "UiRect": {}, "children": [)" +
       corner("A", 0, 1) + corner("B", 1, 1) + corner("C", 0, 0) + corner("D", 1, 0) + R"(
      { "name": "Below", "active": false, "UiRect": {} }, { "name": "Above", "active": false, "UiRect": {} },
      { "name": "Text", "Label": { "FontSize": 30 } } ] } ] }] })");
  App->Frame();
  auto& speech = Find<TutorialBalloonView>("Speech");
  const auto words = std::make_shared<BalloonDescriptor>();
  words->Width = 400;
  words->X = 100;
  words->Tail = Side::Top;
  words->Offset = 0;
  constexpr float ratio = 1.33f / 1.77f;
  speech.Show(words, ratio);
  const auto& balloon = Find<Engine::UiRect>("Balloon");
  EXPECT_EQ(std::round(balloon.Size().X), 532);
  EXPECT_EQ(std::round(balloon.AnchoredPosition.X), 75);
  EXPECT_EQ(Find<Engine::Label>("Text").FontSize, 39);
  EXPECT_EQ(PlaceOf("Above"), PlaceOf("B"));
  words->Tail = Side::Bottom;
  words->Offset = 2;  // no further than the corner
  words->Angle = 1;
  speech.Show(words, 1);
  EXPECT_EQ(PlaceOf("Below"), PlaceOf("D"));
  EXPECT_FALSE(Object("Below").LocalRotation() == Engine::Quaternion());  // it bends to the speaker
  EXPECT_FALSE(Object("Above").IsActive());
  speech.Show(nullptr, 1);
  EXPECT_FALSE(Object("Balloon").IsActive());
}

TEST_F(TutorialStageTest, RaisedObjectsCanBeTappedThroughTheOverlay) {
  Load(R"({ "name": "Events", "EventSystem": {} }, { "name": "Canvas", "Canvas": { "SortingOrder": 1 }, "children": [
      { "name": "Button", "Image": {}, "children": [{ "name": "Badge", "UiRect": { "SizeDelta": [10, 10] },
        "Image": {}, "Canvas": { "OverrideSorting": true, "SortingOrder": 2 } }] } ] },
    { "name": "Front", "Canvas": { "SortingOrder": 98 }, "children": [{ "name": "Overlay", "Image": {} }] })");
  App->Frame();
  EXPECT_EQ(Hit(), "Overlay");
  for (int32_t round = 0; round < 2; ++round) {
    auto& lifted = Object("Button").Add<HighlightBehaviour>();
    App->Frames(4);
    EXPECT_EQ(Hit(), "Badge");  // the badge has a canvas of its own and is lifted with the button
    lifted.Release();
    App->Frame();
    EXPECT_EQ(Hit(), "Overlay");
    EXPECT_EQ(Find<Engine::Canvas>("Badge").SortingOrder, 2);
    EXPECT_FALSE(Object("Button").Find<Engine::Canvas>());
  }
}

TEST_F(TutorialStageTest, OfTwoMarkersWithTheSameNameTheLaterOneCounts) {
  Load(
      R"({ "name": "Tutorial", "TutorialManagerV2": {} }, { "name": "First", "StaticTutorialMarker": { "_label": "door" } },
    { "name": "Second", "StaticTutorialMarker": { "_label": "door" } }, { "name": "Nameless", "StaticTutorialMarker": {} })");
  App->Frame();
  const auto tutorial = TutorialManagerV2::Instance();
  auto& first = Find<StaticTutorialMarker>("First");
  EXPECT_FALSE(tutorial->RegisterMarker(first, false));
  EXPECT_TRUE(tutorial->RegisterMarker(Find<StaticTutorialMarker>("Second"), false));
  Engine::DestroyNow(&Object("First"));
  EXPECT_TRUE(tutorial->RegisterMarker(Find<StaticTutorialMarker>("Second"), false));
  EXPECT_FALSE(tutorial->RegisterMarker(Find<StaticTutorialMarker>("Nameless"), true));
  EXPECT_EQ(Problems(), "");
}

TEST_F(TutorialStageTest, AMarkerIsNamedAfterItsObjectsValue) {
  Load(R"({ "name": "Card", "DynamicTutorialMarker": { "_markerFormat": "card_{0}" } })");
  App->Frame();
  auto& card = Find<DynamicTutorialMarker>("Card");
  for (const auto& [value, label] :
       {std::pair("south", "CARD_SOUTH"), std::pair("", ""), std::pair("sea", "CARD_SEA")}) {
    card.SetValue(std::string(value));
    EXPECT_EQ(card.GetMarker(), label);
  }
}

}  // namespace
}  // namespace Quib
