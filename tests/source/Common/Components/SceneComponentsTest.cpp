// Small components that any scene may use.
#include <gtest/gtest.h>

#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Common/Components/CanvasParent.h"
#include "source/Common/Components/PositionReference.h"
#include "source/Common/Components/TextMeshProHyperlinkOpener.h"
#include "source/Common/Components/Unused/EventSystemComponents.h"
#include "source/Common/Components/Unused/ObjectDestructor.h"
#include "source/Common/Util/EventSystemUtils.h"
#include "tests/support/TestScene.h"

namespace {

using namespace Quib;

struct Lamp : Engine::Component {
  void Switch(bool isOn) { Seen += isOn ? '+' : '-'; }
  std::string Seen;
  DESCRIBED(Lamp)
};
DESCRIBE(Lamp, Engine::Component, Switch);

struct SceneComponentsTest : testing::Test, TestScene {
  void LoadNow(const std::string& objects) {
    Load(objects);
    App->Frame();
  }
};

TEST_F(SceneComponentsTest, NestedCanvasesKeepTheirRelativeOrder) {
  LoadNow(R"({ "name": "Page", "Canvas": { "SortingOrder": 10 }, "CanvasParent": {}, "children": [
    { "name": "Popup", "Canvas": { "SortingOrder": 3 }, "children": [ { "name": "Doll", "MeshRenderer": {} } ] },
    { "name": "Nested", "Canvas": { "SortingOrder": 1 }, "CanvasParent": {}, "children": [
      { "name": "Deep", "Canvas": { "SortingOrder": 7 } } ] } ] })");
  auto orders = [&](int32_t page) {
    Find<Engine::Canvas>("Page").SortingOrder = page;
    App->Frames(2);
    return std::vector<int32_t>{Find<Engine::Canvas>("Popup").SortingOrder,
                                Find<Engine::MeshRenderer>("Doll").SortingOrder,
                                Find<Engine::Canvas>("Nested").SortingOrder, Find<Engine::Canvas>("Deep").SortingOrder};
  };
  EXPECT_EQ(orders(15), (std::vector<int32_t>{8, 5, 6, 12}));
  Object("Popup").SetActive(false);
  EXPECT_EQ(orders(10), (std::vector<int32_t>{8, 5, 1, 7}));
  Object("Popup").SetActive(true);
  EXPECT_EQ(orders(12), (std::vector<int32_t>{5, 2, 3, 9}));
  EXPECT_EQ(orders(10), (std::vector<int32_t>{3, 0, 1, 7}));
}

TEST_F(SceneComponentsTest, PlacesHaveOneOwner) {
  LoadNow(R"({ "name": "Crate", "at": [1, 2, 3], "PositionReference": { "Key": "crate" } },
    { "name": "Second", "at": [4, 4, 4], "PositionReference": { "Key": "crate" } })");
  EXPECT_NE(Problems().find("There is a position \"crate\" already."), std::string::npos);
  const auto& places = PositionReferenceCache::Instance();
  Engine::DestroyNow(Object("Second"));
  EXPECT_EQ(places.Get("crate"), (Engine::Vector3{1, 2, 3}));
  Engine::DestroyNow(Object("Crate"));
  EXPECT_EQ(places.Get("crate"), (Engine::Vector3{5, 5, 5}));
}

TEST_F(SceneComponentsTest, OneEventSystemServesAllScenes) {
  AddScene("second", R"({ "name": "Later", "EventSystem": {}, "EventSystemSingleton": {} })");
  Engine::SceneObject* kept = nullptr;
  LoadNow(R"({ "name": "Events", "EventSystem": {}, "EventSystemSingleton": {} })");
  kept = &Object("Events");
  Engine::Scenes::Load("second");
  App->Frames(2);
  EXPECT_EQ(&Engine::EventSystem::Current()->Owner(), kept);
  EXPECT_THROW(Object("Later"), Engine::Error);
}

TEST_F(SceneComponentsTest, DragThresholdsFitAnyScreen) {
  Load(R"({ "name": "Events", "EventSystem": {}, "UIPhysicalSizeBasedDragThreshold": {} })");
  Engine::Device().ScreenDpi = 0;
  App->Frame();
  const int32_t& pixels = Find<Engine::EventSystem>("Events").DragThreshold;
  EXPECT_EQ(pixels, 6);  // this screen doesn't report its resolution
  Engine::Device().ScreenDpi = 500;
  Object("Events").Add<UIPhysicalSizeBasedDragThreshold>();
  App->Frame();
  EXPECT_EQ(pixels, 10);
}

TEST_F(SceneComponentsTest, LinksOnlyOpenWebMailOrStoreAddresses) {
  struct Case {
    const char* Link;
    bool IsOpened, DoesOpen = true;
  };
  const Case cases[] = {{"https://example.com/a", true},
                        {"HTTP://example.com", true},
                        {"mailto:help@example.com", true},
                        {"market://details?id=com.example", true},
                        {"file:///etc", false},
                        {"marketing://x", false},
                        {"javascript:alert(1)", false},
                        {"rules", false},
                        {"https://example.com/own", false, false}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.Link);
    LoadNow(std::string(R"({ "name": "UI", "EventSystem": {}, "Canvas": {}, "children": [ { "name": "Text", "Label": {
      "Text": "<link=)") +
            one.Link + R"(>xxxx</link>" }, "TextMeshProHyperlinkOpener": { "_openUrlOnClick": )" +
            (one.DoesOpen ? "true" : "false") + " } } ] }");
    App->Frame();
    std::string clicked;
    Find<TextMeshProHyperlinkOpener>("Text").OnTextLinkClick = [&](const std::string& id) { clicked += id; };
    Problems();
    Tap("Text");
    EXPECT_EQ(clicked, one.Link);
    const auto opened = Engine::Bridge::Calls("App.OpenAddress");
    ASSERT_EQ(opened.size(), size_t(one.IsOpened));
    if (one.IsOpened) EXPECT_EQ(opened[0].Arguments[0], Engine::Any(one.Link));
    EXPECT_EQ(Problems().empty(), one.IsOpened || !one.DoesOpen);
    App.reset();
  }
}

TEST_F(SceneComponentsTest, SomeComponentsAreActivatedLater) {
  LoadNow(R"({ "name": "Blocker", "SpamBlocker": {} },
    { "name": "Button", "Canvas": {}, "Image": {}, "SpamBlockerComponent": { "_componentToBlock": "#Button:Image" } },
    { "name": "Spark", "ObjectDestructor": { "destroyType": "DestroyOnTimer", "timeToDestroy": 0.5 } },
    { "name": "Lamp", "Lamp": {} },
    { "name": "Signal", "ObjectActivationListener": { "_setActive": [["#Lamp", "Switch"]] } })");
  auto& image = Find<Engine::Image>("Button");
  SpamBlocker::BlockSpam();
  EXPECT_FALSE(image.IsEnabled());
  App->Frames(20, 0.05f);
  EXPECT_TRUE(image.IsEnabled());
  Object("Button").SetActive(false);
  SpamBlocker::BlockSpam();
  EXPECT_TRUE(image.IsEnabled());
  EXPECT_THROW(Object("Spark"), Engine::Error);
  Object("Signal").SetActive(false);
  EXPECT_EQ(Find<Lamp>("Lamp").Seen, "+-");
}

TEST_F(SceneComponentsTest, PointsOverTheInterfaceAreDetected) {
  LoadNow(R"({ "name": "UI", "Canvas": {}, "children": [ { "name": "Button", "Image": {} } ] })");
  const Engine::Vector2 middle{640, 360};
  EXPECT_FALSE(EventSystemUtils::IsPointerOverUIObject(middle, false));
  Object("UI").Add<Engine::EventSystem>();
  EXPECT_TRUE(EventSystemUtils::IsPointerOverUIObject(middle, false));
  EXPECT_FALSE(EventSystemUtils::IsPointerOverUIObject(middle, true));
  EXPECT_FALSE(EventSystemUtils::IsPointerOverUIObject(Engine::Vector2{5, 5}, false));
}

}  // namespace
