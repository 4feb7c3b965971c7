// Tests the rendering of a scene by its cameras.
#include <gtest/gtest.h>

#include "engine/assets/Scenes.h"
#include "engine/render/Renderer.h"
#include "tests/engine/window/Seen.h"
#include "tests/support/UiScreen.h"

namespace {

struct SceneryTest : testing::Test, Seen::Pictures, UiScreen {
  Engine::Camera& First = AddCamera("Default");

  static Engine::Camera& AddCamera(std::string_view layer) {  // 360 pixels a unit at distance 1
    auto& camera = Engine::SceneObject::Create("camera").Add<Engine::Camera>();
    camera.FieldOfView = 90;
    camera.LayerMask = Engine::Scenes::LayerMask({layer});
    return camera;
  }
  static Engine::SpriteRenderer& AddSquare(Engine::Ref<Engine::SceneObject> parent, Engine::Vector3 at,
                                           const Engine::Color& color, std::string_view layer = "Default") {
    auto& square = Engine::SceneObject::Create("square", parent).Add<Engine::SpriteRenderer>();
    square.Owner().SetLocalPosition(at);
    square.Owner().Layer = Engine::Scenes::Layer(layer);
    square.Color = color;
    square.Sprite = Engine::Sprite::Of(Engine::Texture::White());
    square.Sprite->PixelsPerUnit = 1;
    return square;
  }
};

TEST_F(SceneryTest, CamerasDrawTheirLayersInOrderOfTheirDepth) {
  Engine::Camera& second = AddCamera("Tutorial Highlight");
  AddSquare({}, {0, 0, 5}, {1, 0, 0, 1});
  AddSquare({}, {0, 0, 8}, {0, 1, 0, 1}, "Tutorial Highlight");
  AddSquare({}, {0, 0, 2}, {0, 0, 1, 1}, "Home Screen");                     // no camera draws this layer
  auto& shade = Engine::SceneObject::Create("shade").Add<Engine::Canvas>();  // drawn between the two cameras
  shade.Mode = Engine::CanvasMode::Camera;
  shade.Camera = First;
  Picture("black", shade.Owner(), {0, 0, 1280, 720}).Find<Engine::Image>()->Color = {0, 0, 0, 1};
  const struct {
    float Depth;
    bool IsFirstOn, IsSecondOn, IsShaded;
    uint32_t Seen;
  } cases[] = {{1, true, true, false, 0x00FF00},         {1, true, true, true, 0x00FF00},
               {-1, true, true, false, 0xFF0000},        {-1, true, true, true, 0x000000},
               {0, true, true, false, 0xFF0000},  // same depth: the nearer object covers the other one
               {1, true, false, false, 0xFF0000},        {-1, false, true, true, 0x00FF00},
               {1, false, false, true, Seen::Background}};
  for (const auto& one : cases) {
    second.Depth = one.Depth;
    First.SetEnabled(one.IsFirstOn);
    second.Owner().SetActive(one.IsSecondOn);
    shade.SetEnabled(one.IsShaded);
    EXPECT_EQ(Look().At(640, 360), one.Seen) << "case " << &one - cases;
  }
}

// Example: the front of a house and a character that walks past it.
TEST_F(SceneryTest, NearerObjectsCoverACanvasInTheScene) {
  AddSquare({}, {0, 0, 8}, {1, 0, 0, 1});
  AddSquare({}, {0.5f, 0, 2}, {0, 1, 0, 1});  // covers the right half
  auto& front = Engine::SceneObject::Create("front").Add<Engine::Canvas>();
  front.Mode = Engine::CanvasMode::World;
  front.Camera = First;
  front.GetRect().SizeDelta = {1, 1};
  front.Owner().SetPosition({0, 0, 5});
  front.Owner().Add<Engine::Image>().Color = {0, 0, 1, 1};
  for (const auto& [order, right] : {std::pair(-1, 0x00FF00u), {0, 0x0000FFu}}) {
    front.SortingOrder = order;
    const Seen::Screen screen = Look();
    EXPECT_EQ(screen.At(620, 360), 0x0000FFu) << order;
    EXPECT_EQ(screen.At(660, 360), right) << order;
  }
}

TEST_F(SceneryTest, AMoodColorsTheSceneButNotTheInterface) {
  const auto table = Engine::CreateAsset<Engine::Texture>();
  const std::string red =
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="2" height="2"><rect width="2" height="2" fill="#FF0000"/></svg>)";
  table->Decode(Engine::Bytes(red.begin(), red.end()));
  AddSquare({}, {0, 0, 5}, {1, 1, 1, 1});
  Picture("white", Canvas, {0, 0, 100, 100});
  auto& shared = Engine::Properties::Global();
  shared.Set("_LUTB", table);
  for (const auto& [share, seen] : {std::pair(0.0f, 0xFFFFFFu), {0.6f, 0xFF6666u}, {1.0f, 0xFF0000u}}) {
    shared.Set("_LUTAtoB", share);
    EXPECT_EQ(Look().At(640, 360), seen) << share;
    EXPECT_EQ(Look().At(50, 50), 0xFFFFFFu);
  }
  Engine::DestroyNow(table);  // happens when the battle that has set the table ends
  EXPECT_EQ(Look().At(640, 360), 0xFFFFFFu);
}

// Both teams stand at the same place and look to the right.
TEST_F(SceneryTest, AMirroredCameraShowsItsTeamOnTheOtherSide) {
  First.Owner().SetPosition({1, 0, 0});
  First.Owner().SetAngles({0, -10, 0});
  Engine::Camera& mirrored = AddCamera("VadovDefender");
  mirrored.IsMirrored = true;
  mirrored.Owner().SetPosition({-1, 0, 0});
  mirrored.Owner().SetAngles({0, 10, 0});
  const auto add = [&](const char* layer, const Engine::Color& color) {
    auto& figure = Engine::SceneObject::Create("figure");
    figure.Add<Engine::Figure>();
    figure.SetPosition({-2, 0, 6});
    figure.SetAngles({0, 90, 0});
    AddSquare(figure, {0, 0, 0}, {1, 1, 1, 1}, layer);
    AddSquare(figure, {1, 0, 0}, color, layer);  // an object in the figure's hand
  };
  add("Default", {1, 0, 0, 1});
  add("VadovDefender", {0, 0, 1, 1});
  const Seen::Screen screen = Look();
  const auto colorAt = [&](Engine::Vector2 position) { return screen.At(int32_t(position.X), int32_t(position.Y)); };
  const Engine::Vector2 attacker = First.ToScreen({-2, 0, 6});
  const Engine::Vector2 defender = First.ToScreen({2, 0, 6});
  EXPECT_EQ(mirrored.ToScreen({-2, 0, 6}), defender);
  EXPECT_EQ(colorAt(attacker), 0xFFFFFFu);
  EXPECT_EQ(colorAt(attacker + Engine::Vector2{60, 0}), 0xFF0000u);
  EXPECT_EQ(colorAt(defender), 0xFFFFFFu);
  EXPECT_EQ(colorAt(defender - Engine::Vector2{60, 0}), 0x0000FFu);
}

static uint32_t Mixed(uint32_t over, uint32_t under) {
  uint32_t mixed = 0;
  for (int32_t shift : {0, 8, 16}) mixed |= (((over >> shift & 0xFF) + (under >> shift & 0xFF)) / 2) << shift;
  return mixed;
}

TEST_F(SceneryTest, MaterialsFlashTintAndFadeAFigureAlsoInTheInterface) {
  constexpr uint32_t plain = 0x336699;
  const struct {
    const char* Property;
    Engine::Any Value;
    uint32_t Seen;
  } cases[] = {{"_Unknown", 1.0f, plain},
               {"_Color", Engine::Color{0, 1, 1, 1}, 0x006699},
               {"_CutAmount", 0.5f, Mixed(plain, Seen::Background)},
               {"_CutAmount", 0.0f, Seen::Background},
               {"_FXColor", Engine::Color{0.5f, 0.5f, 0.5f, 1}, plain},
               {"_FXColor", Engine::Color{1, 1, 1, 1}, 0xFFFFFF},
               {"_FXColor", Engine::Color{0, 0, 0, 1}, 0x000000},
               {"_FXColor", Engine::Color{0, 0, 1, 0.5f}, Mixed(0x0000FF, plain)},
               {"_FXColor", Engine::Color{0.25f, 0.25f, 0.75f, 1}, Mixed(0x0000FF, plain)}};  // fading back to grey
  for (const bool isInterface : {false, true}) {
    auto& figure = isInterface ? Engine::SceneObject::Create("figure", Canvas) : Engine::SceneObject::Create("figure");
    figure.Add<Engine::Figure>();
    figure.SetLocalPosition({0, 0, isInterface ? 0.0f : 5.0f});
    figure.SetLocalScale({50, 50, 50});
    auto& square = AddSquare(figure, {}, {0.2f, 0.4f, 0.6f, 1});
    for (const auto& one : cases) {
      square.SharedMaterials = {Engine::CreateAsset<Engine::Material>()};
      square.SharedMaterials[0]->Set(one.Property, one.Value);
      const uint32_t color = Look().At(640, 360);
      for (int32_t shift : {0, 8, 16}) {
        EXPECT_NEAR(color >> shift & 0xFF, one.Seen >> shift & 0xFF, 2)
            << "case " << &one - cases << (isInterface ? " in the interface" : "");
      }
    }
    Engine::DestroyNow(figure);
  }
}

}  // namespace
