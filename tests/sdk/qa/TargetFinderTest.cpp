// Tests which objects of a screen are visible, and where a tap reaches them.
#include "sdk/qa/TargetFinder.h"

#include <gtest/gtest.h>

#include <optional>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/ui/Graphic.h"
#include "tests/support/TestFolder.h"

namespace Kestrix::Pandrel {

using Texts = std::vector<std::string>;

// Builds a small screen for each test from JSON and asks TargetFinder what a player could see and
// tap there. Load writes the scene, starts a new application and runs one frame, and it has to be
// called before anything is searched. Seen returns the visible texts without markup, and PlaceOf
// gives the point on the screen for a tap.
struct TargetFinderTest : testing::Test {
  TestFolder Folder;
  std::optional<Engine::Application> App;

  // The given objects follow the event system after a comma, so the text must contain at least one
  // object.
  void Load(const std::string& objects) {
    Folder.Write("screen.scene",
                 R"({ "type": "Scene", "objects": [ { "name": "Events", "EventSystem": {} }, )" + objects + "] }");
    App.emplace(Engine::ApplicationSettings{.Assets = Folder.Path, .FirstScene = "screen"});
    App->Start();
    App->Frame();
  }
  static Texts Seen() {
    Texts texts;
    for (const Engine::Label* label : TargetFinder::Labels()) texts.push_back(label->PlainText());
    return texts;
  }
};

TEST_F(TargetFinderTest, OnlyUncoveredTextsAreFound) {
  // The window covers heights from 40 to 160 above the middle and so hides B at 100. C lies
  // outside the screen, and G counts as hidden because its group is half transparent. E is found
  // although its group lets taps through, so being visible is what matters.
  Load(R"({ "name": "Screen", "Canvas": {}, "children": [
    { "name": "A", "UiRect": { "AnchoredPosition": [0, 200] }, "Label": { "Text": "<b>Free</b> gift" } },
    { "name": "B", "UiRect": { "AnchoredPosition": [0, 100] }, "Label": { "Text": "Under a window" } },
    { "name": "C", "UiRect": { "AnchoredPosition": [0, 5000] }, "Label": { "Text": "Outside" } },
    { "name": "D", "CanvasGroup": { "BlocksPointer": false }, "UiRect": { "AnchoredPosition": [0, -200] }, "children": [
      { "name": "E", "Label": { "Text": "Untouchable" } } ] },
    { "name": "F", "CanvasGroup": { "BlocksPointer": false, "Alpha": 0.5 }, "UiRect": { "AnchoredPosition": [300, 0] }, "children": [
      { "name": "G", "Label": { "Text": "Fading" } } ] },
    { "name": "Window", "UiRect": { "AnchoredPosition": [0, 100], "SizeDelta": [200, 120] }, "Image": {}, "children": [
      { "name": "Close", "UiRect": { "AnchoredPosition": [90, 50], "SizeDelta": [30, 30] }, "Image": {} } ] } ] })");
  EXPECT_EQ(Seen(), (Texts{"Free gift", "Untouchable"}));
  // Offsets count from the middle at (640, 360), so 200 gives y = 560. For "Close" the offsets of
  // the window and the button add up to (90, 150), which gives (730, 510).
  EXPECT_EQ(TargetFinder::PlaceOf("Free gift"), (Engine::Vector2{640, 560}));
  // Found by its name, since it has only a picture.
  EXPECT_EQ(TargetFinder::PlaceOf("Close"), (Engine::Vector2{730, 510}));
  // A covered text is an error and not a position, since a tap there would hit the window.
  EXPECT_THROW(TargetFinder::PlaceOf("Under a window"), Engine::MissingError);
}

TEST_F(TargetFinderTest, ATextInTheSceneIsFoundWhereTheCameraShowsIt) {
  // The sign stands 10 units ahead of the camera and 2 to the right, so it has to appear right of
  // the middle at x = 640.
  Load(R"({ "name": "Camera", "tag": "Main", "Camera": {} },
    { "name": "Sign", "at": [2, 0, 10], "scale": [0.01, 0.01, 0.01], "Canvas": { "Mode": "World" }, "children": [
      { "name": "Text", "Label": { "Text": "Harbour" } } ] })");
  Engine::SceneObject& camera = *Engine::Scenes::FindObject("Camera");
  const Engine::Vector2 position = TargetFinder::PlaceOf("Harbour");
  EXPECT_GT(position.X, 700);
  EXPECT_NEAR(position.Y, 360, 1);
  // Level with the sign, the camera shows it in the middle. The place must therefore be computed
  // anew from the current camera at each call.
  camera.SetPosition({2, 0, 0});
  EXPECT_NEAR(TargetFinder::PlaceOf("Harbour").X, 640, 1);
  // The sign is now behind the camera. Its projection could still fall within the screen, so the
  // direction has to be checked as well.
  camera.SetAngles({0, 180, 0});
  EXPECT_EQ(Seen(), Texts());
}

}  // namespace Kestrix::Pandrel
