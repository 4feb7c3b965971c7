// Checks that a tap hits the object that is visible at that position.
#include <gtest/gtest.h>

#include <map>
#include <random>

#include "engine/Application.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "tests/engine/window/Seen.h"

namespace {

// Random trees of rectangles, each with its own colour: rotated, tilted, mirrored or with a negative size, with masks
// and nested canvases, on overlays and in front of cameras.
struct RandomTrees {
  std::mt19937 Draw;
  std::vector<Engine::SceneObject*> Objects;  // the colour encodes the index

  explicit RandomTrees(uint32_t seed) : Draw(seed) {
    Engine::SceneObject::Create("events").Add<Engine::EventSystem>();
    AddCamera("Main", {}, 1);
    Engine::Camera& other = AddCamera("", {0, 180, 20}, 2);
    other.SetEnabled(Chance(0.9f));
    for (int32_t count = Int(1, 5); count > 0; --count) {
      auto& object = Engine::SceneObject::Create("canvas");
      auto& canvas = object.Add<Engine::Canvas>();
      canvas.SortingOrder = Int(0, 2);
      canvas.Mode = Engine::CanvasMode(Int(0, 2));
      if (Chance(0.5f)) canvas.Camera = other;
      if (Chance(0.3f)) canvas.ReferenceSize = {640, 480};
      if (canvas.Mode == Engine::CanvasMode::World) {
        canvas.GetRect().SizeDelta = {400, 300};
        const Engine::Vector3 ahead = (canvas.Camera ? *canvas.Camera : *Engine::Camera::Main()).Owner().Forward();
        object.SetPosition(ahead * 5);
        object.SetLocalScale({0.02f, 0.02f, 0.02f});
        object.SetAngles({Float(-50, 50), Float(0, 360), Float(0, 360)});
      }
      AddChildren(object, 0);
    }
  }

  int32_t Int(int32_t minimum, int32_t maximum) { return std::uniform_int_distribution(minimum, maximum)(Draw); }
  float Float(float minimum, float maximum) { return std::uniform_real_distribution(minimum, maximum)(Draw); }
  bool Chance(float share) { return Float(0, 1) < share; }

 private:
  Engine::Camera& AddCamera(const char* tag, Engine::Vector3 angles, float depth) {
    auto& object = Engine::SceneObject::Create("camera");
    object.Tag = tag;
    object.SetAngles(angles);
    auto& camera = object.Add<Engine::Camera>();
    camera.Depth = depth;
    camera.IsMirrored = Chance(0.3f);
    return camera;
  }

  void AddChildren(Engine::SceneObject& parent, int32_t depth) {
    for (int32_t count = Int(1, 4); depth < 4 && count > 0; --count) {
      auto& object = Engine::SceneObject::Create("object", parent);
      auto& rect = object.Add<Engine::UiRect>();
      rect.AnchorMin = {Float(0, 0.5f), Float(0, 0.5f)};
      rect.AnchorMax = Chance(0.5f) ? rect.AnchorMin : Engine::Vector2{Float(0.5f, 1), Float(0.5f, 1)};
      rect.Pivot = {Float(0, 1), Float(0, 1)};
      rect.AnchoredPosition = {Float(-150, 150), Float(-100, 100)};
      rect.SizeDelta = {Float(-60, 400), Float(-60, 300)};
      if (Chance(0.3f)) object.SetLocalAngles({0, 0, Float(0, 360)});
      if (Chance(0.2f)) object.SetLocalAngles({Float(-80, 80), Float(0, 360), Float(0, 360)});
      if (Chance(0.3f)) object.SetLocalScale({Float(-1.5f, 1.5f), Float(-1.5f, 1.5f), 1});
      if (Chance(0.8f)) Paint(object);
      if (Chance(0.3f)) object.Add<Engine::Mask>().SetEnabled(Chance(0.9f));
      if (Chance(0.2f)) {
        auto& canvas = object.Add<Engine::Canvas>();
        canvas.OverrideSorting = Chance(0.6f);
        canvas.SortingOrder = Int(-1, 3);
        canvas.SetEnabled(Chance(0.9f));
      }
      object.SetActive(Chance(0.95f));
      AddChildren(object, depth + 1);
    }
  }

  void Paint(Engine::SceneObject& object) {
    Objects.push_back(&object);
    const size_t number = Objects.size();
    object.Add<Engine::Image>().Color = {float(number % 256) / 255, float(number / 256) / 255, 1, 1};
  }
};

// Returns the topmost object at this point, or nothing near an edge, where the pixel may belong to either side.
static std::optional<Engine::SceneObject*> TopAround(Engine::Vector2 position) {
  std::optional<Engine::SceneObject*> top;
  for (int32_t i = 0; i < 9; ++i) {
    const auto hits = Engine::EventSystem::HitsAt(position + Engine::Vector2{float(i % 3 - 1), float(i / 3 - 1)});
    Engine::SceneObject* hit = hits.empty() ? nullptr : hits[0];
    if (top && *top != hit) return {};
    top = hit;
  }
  return top;
}

// Returns the colour of most pixels around this point, since a software renderer leaves a thin seam between the two
// triangles of a rotated rectangle. Empty near an edge, possibly of an object so thin that TopAround has missed it.
static std::optional<uint32_t> ColorAround(const Seen::Screen& screen, int32_t x, int32_t y) {
  std::map<uint32_t, int32_t> counts;
  for (int32_t i = 0; i < 9; ++i) {
    const uint32_t color = screen.At(x + i % 3 - 1, y + i / 3 - 1);
    if (++counts[color] >= 5) return color;
  }
  return {};
}

TEST(SightTest, ATapHitsWhatIsVisibleThere) {
  const int32_t rounds = std::getenv("LONG_RUNS") ? 2000 : 60;
  int32_t compared = 0;
  for (int32_t round = 0; round < rounds; ++round) {
    const Seen::Pictures pictures;
    Engine::Application app;
    Engine::Device().ScreenWidth = 320 + round % 3 * 160;
    Engine::Device().ScreenHeight = 320;
    RandomTrees trees{uint32_t(round)};
    app.Frame();
    const Seen::Screen screen = pictures.Look();
    for (int32_t i = 0; i < 200; ++i) {
      const int32_t x = trees.Int(2, screen.Width() - 3);
      const int32_t y = trees.Int(2, screen.Height() - 3);
      const auto top = TopAround({float(x) + 0.5f, float(y) + 0.5f});
      const auto color = ColorAround(screen, x, y);
      if (!top || !color) continue;
      const auto found = std::ranges::find(trees.Objects, *top);
      const auto number = *top ? uint32_t(found - trees.Objects.begin()) + 1 : 0;
      const uint32_t expected = *top ? (number % 256) << 16 | (number / 256) << 8 | 0xFF : Seen::Background;
      ++compared;
      EXPECT_EQ(*color, expected) << "round " << round << " at " << x << ", " << y;
    }
  }
  EXPECT_GT(compared, rounds * 100);
}

TEST(SightTest, ACanvasTooCloseToBeVisibleTakesNoTaps) {
  const Seen::Pictures pictures;
  Engine::Application app;
  Engine::SceneObject::Create("events").Add<Engine::EventSystem>();
  auto& camera = Engine::SceneObject::Create("camera");
  camera.Tag = "Main";
  camera.Add<Engine::Camera>();
  auto& object = Engine::SceneObject::Create("canvas");
  object.Add<Engine::Canvas>().Mode = Engine::CanvasMode::World;
  object.Add<Engine::Image>();
  const Engine::Vector2 position{float(Engine::Device().ScreenWidth / 4), float(Engine::Device().ScreenHeight / 4)};
  bool isSeen = false;
  for (const float distance : {-1.0f, 0.001f, 0.005f, 0.02f, 1.0f}) {
    object.SetPosition({0, 0, distance});
    isSeen = pictures.Look().At(int32_t(position.X), int32_t(position.Y)) != Seen::Background;
    EXPECT_EQ(Engine::EventSystem::IsOverUi(position), isSeen) << distance;
  }
  EXPECT_TRUE(isSeen);
}

}  // namespace
