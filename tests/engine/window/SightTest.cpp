// What is seen is what a tap hits.
#include <gtest/gtest.h>

#include <random>

#include "engine/Application.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"
#include "tests/engine/window/Seen.h"

namespace SightTestWorld {

// Trees of rectangles, each in a colour of its own: turned, tilted, mirrored, smaller than nothing, masks, nested
// canvases, on overlays and before cameras.
struct RandomTrees {
  std::mt19937 Draw;
  std::vector<Engine::SceneObject*> Objects;  // their colours are their places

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

  int32_t Int(int32_t least, int32_t most) { return std::uniform_int_distribution(least, most)(Draw); }
  float Float(float least, float most) { return std::uniform_real_distribution(least, most)(Draw); }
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

// What lies on top there and around it; nothing near an edge, where the pixel may be either's.
static std::optional<Engine::SceneObject*> TopAround(Engine::Vector2 place) {
  std::optional<Engine::SceneObject*> top;
  for (int32_t i = 0; i < 9; ++i) {
    const auto hits = Engine::EventSystem::HitsAt(place + Engine::Vector2{float(i % 3 - 1), float(i / 3 - 1)});
    Engine::SceneObject* hit = hits.empty() ? nullptr : hits[0];
    if (top && *top != hit) return {};
    top = hit;
  }
  return top;
}

// A software renderer leaves a thin seam where the two triangles of a turned rectangle meet: there the pixels around
// tell.
static bool Shows(const Seen::Screen& screen, int32_t x, int32_t y, uint32_t color) {
  int32_t around = 0;
  for (int32_t i = 0; i < 9; ++i) around += screen.At(x + i % 3 - 1, y + i / 3 - 1) == color;
  return screen.At(x, y) == color || around >= 5;
}

TEST(SightTest, TheColourAtAPlaceIsThatOfWhatATapHits) {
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
      if (!top) continue;
      const auto found = std::ranges::find(trees.Objects, *top);
      const auto number = *top ? uint32_t(found - trees.Objects.begin()) + 1 : 0;
      const uint32_t expected = *top ? (number % 256) << 16 | (number / 256) << 8 | 0xFF : Seen::Background;
      ++compared;
      EXPECT_TRUE(Shows(screen, x, y, expected)) << "round " << round << " at " << x << ", " << y;
    }
  }
  EXPECT_GT(compared, rounds * 100);
}

}  // namespace SightTestWorld
