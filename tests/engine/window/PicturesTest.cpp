// Tests screenshots, with everything that can be drawn.
#include <gtest/gtest.h>

#include <set>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Letters.h"
#include "tests/engine/window/Seen.h"
#include "tests/support/UiScreen.h"

namespace {

constexpr uint32_t _magenta = 0xFF00FF;

struct PicturesTest : testing::Test, Seen::Pictures, UiScreen {
  Engine::Image& Area(Engine::Rect at, Engine::Color color) {
    auto& image = *Picture("area", Canvas, at).Find<Engine::Image>();
    image.Color = color;
    return image;
  }
  std::set<std::string> Series() const {
    std::set<std::string> series;
    for (const auto& file : std::filesystem::directory_iterator(Folder.Path)) {
      if (file.path().filename().string().starts_with("engine_window")) series.insert(file.path());
    }
    return series;
  }
  int32_t Count() const { return int32_t(Series().size()); }
};

// ---- Invalid data

// Creates the file of a 64 x 64 picture; a larger `step` makes it less compressible.
Engine::Bytes Encoded(const TestFolder& folder, bool isPng, uint32_t step = 1) {
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> image(
      SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 24, SDL_PIXELFORMAT_RGB24), SDL_FreeSurface);
  auto* pixels = static_cast<uint8_t*>(image->pixels);
  for (uint32_t i = 0; i < uint32_t(image->pitch) * 64; ++i) pixels[i] = uint8_t(i * i * step % 251 / 2);
  const std::string path = folder.Path + "/image";
  isPng ? IMG_SavePNG(image.get(), path.c_str()) : IMG_SaveJPG(image.get(), path.c_str(), 90);
  return Engine::Files::ReadBytes(path);
}

TEST_F(PicturesTest, DamagedImagesAreCheckeredAndTheRestIsDrawn) {
  Engine::Bytes huge = Encoded(Folder, true);
  huge[17] = huge[21] = 2;  // 131,136 by 131,136 pixels
  Engine::Bytes cutPng = Encoded(Folder, true);
  cutPng.resize(cutPng.size() / 2);
  Engine::Bytes cutJpeg = Encoded(Folder, false);
  cutJpeg.resize(cutJpeg.size() / 2);
  const struct {
    const char* Is;
    Engine::Bytes File;
    bool IsDamaged;
  } cases[] = {{"a PNG", Encoded(Folder, true), false},
               {"a JPEG", Encoded(Folder, false), false},
               {"a huge PNG", huge, true},
               {"half a PNG", cutPng, true},
               {"half a JPEG", cutJpeg, true}};
  Area({200, 0, 100, 100}, {0, 1, 0, 1});
  auto& image = Picture("picture", Canvas, {0, 0, 64, 64}).Add<Engine::RawImage>();
  for (const auto& one : cases) {
    SCOPED_TRACE(one.Is);
    auto texture = Engine::CreateAsset<Engine::Texture>();
    ASSERT_TRUE(texture->Decode(one.File));
    image.Texture = texture;
    App.Frames(3);
    EXPECT_EQ(Engine::Log::Lines().size(), one.IsDamaged ? 1u : 0u);
    const Seen::Screen screen = Look();
    int32_t found = 0;
    for (int32_t i = 0; i < 64 * 64; ++i) found += screen.At(i % 64, i / 64) == _magenta;
    EXPECT_EQ(found > 1000, one.IsDamaged);
    EXPECT_EQ(screen.At(250, 50), 0x00FF00u);
    Engine::Log::Clear();
  }
}

TEST_F(PicturesTest, AFigureIsDrawnInOrderWithTheInterface) {
  Area({0, 0, 1280, 720}, {0, 0, 1, 1});
  auto& figure = Engine::SceneObject::Create("figure", Canvas);
  figure.Add<Engine::Figure>();
  figure.SetLocalScale({100, 100, 100});  // one of its units is 100 pixels
  auto& hand = Engine::SceneObject::Create("hand", figure).Add<Engine::SpriteRenderer>();
  hand.Owner().SetLocalPosition({2, 0, 0});
  hand.Color = {1, 0, 0, 1};
  auto sprite = Engine::CreateAsset<Engine::Sprite>();
  sprite->Texture = Engine::Texture::White();
  sprite->Rect = {0, 0, 100, 100};
  hand.Sprite = sprite;
  Area({600, 0, 80, 720}, {0, 1, 0, 1});
  for (const bool looksLeft : {false, true}) {
    figure.SetLocalAngles({0, looksLeft ? -90.0f : 90.0f, 0});
    App.Frames(1);
    const Seen::Screen screen = Look();
    EXPECT_EQ(screen.At(840, 360), looksLeft ? 0x0000FFu : 0xFF0000u);
    EXPECT_EQ(screen.At(440, 360), looksLeft ? 0xFF0000u : 0x0000FFu);
  }
  hand.Owner().SetLocalPosition({0, 0, 0});
  App.Frames(1);
  EXPECT_EQ(Look().At(640, 360), 0x00FF00u);
}

TEST_F(PicturesTest, ASpriteShowsNothingFromOutsideItsTexture) {
  auto texture = Engine::CreateAsset<Engine::Texture>();
  ASSERT_TRUE(texture->Decode(Encoded(Folder, true, 0)));  // black
  const struct {
    Engine::Rect Part;
    uint32_t Left, Right;
  } cases[] = {{{0, 0, 64, 64}, 0, 0},
               {{32, 0, 64, 64}, 0, Seen::Background},
               {{64, 0, 64, 64}, Seen::Background, Seen::Background},
               {{0, 64, 64, 64}, Seen::Background, Seen::Background}};
  Engine::Image& image = Area({0, 0, 64, 64}, {});
  for (const auto& [part, left, right] : cases) {
    image.Sprite = Engine::Sprite::Of(texture);
    image.Sprite->Rect = part;
    const Seen::Screen screen = Look();
    EXPECT_EQ(screen.At(16, 32), left) << part.X;
    EXPECT_EQ(screen.At(48, 32), right) << part.X;
  }
}

TEST_F(PicturesTest, ATinyImageKeepsItsColorInAnyOrientation) {
  auto texture = Engine::CreateAsset<Engine::Texture>();
  ASSERT_TRUE(texture->Decode(Encoded(Folder, true, 0)));  // black
  Engine::Image& image = Area({200, 200, 64, 64}, {});
  image.Sprite = Engine::Sprite::Of(texture);
  image.GetRect().Pivot = {0.5f, 0.5f};
  for (int32_t i = 0; i < 16; ++i) {
    const float start = 10 + float(i / 4) / 4;
    image.Sprite->Rect = {start, start, 1.3f, 1.3f};
    image.Owner().SetLocalScale({i % 2 ? -1.0f : 1.0f, i % 4 < 2 ? -1.0f : 1.0f, 1});
    ASSERT_EQ(Look().At(200, 200), 0u) << "case " << i;
  }
}

struct BrokenEffect : Engine::MeshEffect {
  void Modify(Engine::VertexList&) override { throw Engine::Error("broken"); }
};
struct WildEffect : Engine::MeshEffect {
  void Modify(Engine::VertexList& mesh) override {
    mesh.Quads[0].Position = {NAN, INFINITY, 0};
    mesh.Quads[1].Position.X = INFINITY;
    mesh.Quads[2].Uv[0].X = NAN;
  }
};
struct FarEffect : Engine::MeshEffect {
  void Modify(Engine::VertexList& mesh) override {
    constexpr Engine::Vector3 side{0, 5e15f, 0};
    constexpr Engine::Vector3 other{-6e12f, -1e18f, 0};
    const Engine::Vector3 start = (side + other) / -2;
    const Engine::Vector3 corners[] = {start, start + side, start + side + other, start + other};
    for (size_t i = 0; i < 4; ++i) mesh.Quads[i].Position = corners[i];
  }
};

TEST_F(PicturesTest, AGraphicWhoseEffectFailsIsDrawnWithoutEffects) {
  Area({0, 0, 100, 100}, {1, 0, 0, 1}).Owner().Add<BrokenEffect>();
  auto& wild = Picture("wild", Canvas, {300, 0, 100, 100}).Add<Engine::RawImage>();
  wild.Texture = Engine::CreateAsset<Engine::Texture>();
  wild.Texture->Decode(Encoded(Folder, true));
  wild.Owner().Add<WildEffect>();
  auto& far = Picture("far", Canvas, {300, 0, 100, 100}).Add<Engine::RawImage>();
  far.Texture = wild.Texture;
  far.Owner().Add<FarEffect>();
  Area({500, 0, 100, 100}, {0, 1, 0, 1});
  App.Frames(10);
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);
  const Seen::Screen screen = Look();
  EXPECT_EQ(screen.At(50, 50), 0xFF0000u);
  EXPECT_EQ(screen.At(550, 50), 0x00FF00u);
}

// ---- Rendering at certain positions

// A software renderer shows random memory or crashes unless large pictures are passed to it in a suitable form.
TEST_F(PicturesTest, ALargeImageIsCompleteInAnyOrientation) {
  constexpr int32_t width = 1000;
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> image(
      SDL_CreateRGBSurfaceWithFormat(0, width, 600, 24, SDL_PIXELFORMAT_RGB24), SDL_FreeSurface);
  for (int32_t i = 0; i < width * 600; ++i) {
    auto* pixel = static_cast<uint8_t*>(image->pixels) + i / width * image->pitch + i % width * 3;
    pixel[0] = uint8_t(i % width / 4);
    pixel[1] = uint8_t(i / width / 3);
    pixel[2] = 100;
  }
  IMG_SavePNG(image.get(), (Folder.Path + "/image").c_str());
  auto texture = Engine::CreateAsset<Engine::Texture>();
  ASSERT_TRUE(texture->Decode(Engine::Files::ReadBytes(Folder.Path + "/image")));
  auto& picture = Picture("picture", Canvas, {});
  picture.Find<Engine::Image>()->Sprite = Engine::Sprite::Of(texture);
  Engine::UiRect& rect = *picture.Find<Engine::UiRect>();
  rect.Pivot = {0.5f, 0.5f};
  rect.AnchoredPosition = {640, 360};
  const std::pair<Engine::Vector2, float> cases[] = {{{1000, 600}, 0}, {{1500, 900}, 0}, {{1500, 900}, 30}};
  for (const auto& [size, tilt] : cases) {
    rect.SizeDelta = size;
    for (const float angle : {0, 5, 90, 180, 200}) {
      picture.SetLocalAngles({tilt, 0, angle});
      const Seen::Screen screen = Look();
      int32_t wrong = 0;
      for (int32_t i = 0; i < 1280 * 720; i += 7) {
        const auto at = rect.FromScreen({float(i % 1280) + 0.5f, float(i / 1280) + 0.5f});
        const Engine::Vector2 share{at->X / size.X + 0.5f, 0.5f - at->Y / size.Y};
        if (std::min({share.X, share.Y, 1 - share.X, 1 - share.Y}) < 0.01f) continue;
        const uint32_t seen = screen.At(i % 1280, i / 1280);
        wrong +=
            std::abs(float(seen >> 16) - share.X * 250) > 4 || std::abs(float(seen >> 8 & 0xFF) - share.Y * 200) > 4;
      }
      EXPECT_EQ(wrong, 0) << size.X << " tilted by " << tilt << ", turned by " << angle;
    }
  }
}

TEST_F(PicturesTest, ALargerScreenShowsTheSameInMoreDetail) {
  Area({100, 50, 33, 33}, {1, 0, 0, 1});
  auto& label = Engine::SceneObject::Create("text", Canvas).Add<Engine::Label>();
  label.Text = "O";
  label.FontSize = 40;
  const Seen::Screen small = Look();
  const Seen::Screen large = Look(3);
  EXPECT_EQ(large.Width(), 3840);
  EXPECT_EQ(large.Height(), 2160);
  int32_t smooth = 0;
  for (int32_t y = 0; y < 720; ++y) {
    for (int32_t x = 0; x < 1280; ++x) {
      const uint32_t middle = large.At(x * 3 + 1, y * 3 + 1);
      const bool isLetter = std::abs(x - 640) < 30 && std::abs(y - 360) < 30;
      if (!isLetter) ASSERT_EQ(small.At(x, y), middle) << x << ", " << y;
      smooth += isLetter && large.At(x * 3, y * 3) != middle;
    }
  }
  EXPECT_GT(smooth, 20);  // rendered at that size, not enlarged
}

TEST_F(PicturesTest, LettersAreDrawnInTheirColorsInsideTheirBoxes) {
  auto& label = Picture("text", Canvas, {100, 100, 400, 100}).Add<Engine::Label>();
  Engine::Destroy(label.Owner().Find<Engine::Image>());
  label.FontSize = 50;
  label.Alignment = "LowerLeft";
  label.Text = "g<color=#FF0000>g</color> <b>g</b>名";
  const Seen::Screen screen = Look();
  struct Box {
    int32_t Marked = 0;
    uint32_t Strongest = 0;
  };
  auto look = [&](int32_t x, int32_t width) {
    Box box;
    for (int32_t i = 0; i < width * 60; ++i) {
      const uint32_t seen = screen.At(x + i % width, 100 + i / width);
      box.Marked += seen != Seen::Background;
      box.Strongest = std::max(box.Strongest, seen);
    }
    return box;
  };
  const auto letter = int32_t(std::lround(Engine::Letters::Advance('g') * 50));
  const auto gap = int32_t(std::lround(Engine::Letters::Advance(' ') * 50));
  const Box plain = look(100, letter);
  EXPECT_EQ(plain.Strongest, 0xFFFFFFu);
  EXPECT_EQ(look(101 + letter, letter - 2).Strongest & 0xFFFF, 0u);
  EXPECT_EQ(look(101 + 2 * letter, gap - 2).Marked, 0);
  EXPECT_GT(look(100 + 2 * letter + gap, letter).Marked, plain.Marked);
  EXPECT_GT(look(100 + 3 * letter + gap, 50).Marked, 200);
  EXPECT_EQ(look(152 + 3 * letter + gap, 100).Marked, 0);
}

// Labels are also measured without a window: the drawn characters must have the measured width in every script.
TEST_F(PicturesTest, ALabelIsMeasuredAsWideAsItIsDrawn) {
  auto& label = Engine::SceneObject::Create("text", Canvas).Add<Engine::Label>();
  label.GetRect().SizeDelta = {1280, 100};
  label.FontSize = 40;
  for (const char* text : {"Willow, 1,111 mm", "Λόγος", "Щёголь", "漢字漢字", "ひらがな", "한국어"}) {
    label.Text = text;
    const Seen::Screen screen = Look();
    int32_t first = 1280;
    int32_t last = 0;
    for (int32_t i = 0; i < 1280 * 60; ++i) {
      if (screen.At(i % 1280, 330 + i / 1280) == Seen::Background) continue;
      first = std::min(first, i % 1280);
      last = std::max(last, i % 1280);
    }
    const float measured = label.PreferredSize().X;
    EXPECT_NEAR(float(last - first), measured, 8) << text;  // except for the margins at both ends
    EXPECT_NEAR(float(last + first) / 2, 640, 3) << text;
  }
}

TEST_F(PicturesTest, SceneObjectsAreBoxesAndTheNearerHideTheFarther) {
  auto& eye = Engine::SceneObject::Create("eye");
  eye.Tag = "Main";
  eye.Add<Engine::Camera>().FieldOfView = 90;  // 720 pixels are as wide as the distance twice
  auto add = [](Engine::Vector3 at, const Engine::Color& color) {
    auto& thing = Engine::SceneObject::Create("thing");
    thing.SetPosition(at);
    auto material = Engine::CreateAsset<Engine::Material>();
    material->Set("_Color", color);
    thing.Add<Engine::MeshRenderer>().SharedMaterials = {material};
  };
  add({0, 0, 3.5f}, {1, 0, 0, 1});  // its front is at distance 3, so it is 120 pixels wide
  add({1, 0, 6.5f}, {0, 1, 0, 1});
  add({0, 0, -3}, {0, 0, 1, 1});  // behind the camera
  Area({600, 300, 20, 20}, {1, 1, 1, 1});
  const Seen::Screen screen = Look();
  auto isOnly = [&](int32_t x, int32_t y, int32_t channel) {
    return screen.At(x, y) != 0 && (screen.At(x, y) & ~(0xFFu << channel)) == 0;
  };
  EXPECT_TRUE(isOnly(640, 360, 16));
  EXPECT_TRUE(isOnly(583, 360, 16));
  EXPECT_EQ(screen.At(577, 360), Seen::Background);
  EXPECT_TRUE(isOnly(690, 400, 16));  // the more distant one is there, too
  EXPECT_TRUE(isOnly(710, 360, 8));
  EXPECT_EQ(screen.At(610, 310), 0xFFFFFFu);  // the interface is on top
}

TEST_F(PicturesTest, AHeldButtonShrinksButItsBackgroundDoesNot) {
  constexpr uint32_t blue = 0x0000FF;
  Area({0, 0, 1280, 720}, {0, 0, 1, 1}).Owner().Add<Engine::Button>();
  auto& button = Area({100, 100, 200, 100}, {1, 1, 1, 1}).Owner().Add<Engine::Button>();
  const auto look = [&] {  // returns the colours at the button's edge, at its centre and beside it
    App.Frame();
    const Seen::Screen screen = Look();
    const uint32_t middle = screen.At(200, 150);
    return std::tuple(screen.At(102, 150),
                      middle == 0xFFFFFF ? "white"
                      : middle == blue   ? "blue"
                                         : "dark",
                      screen.At(2, 2));
  };
  EXPECT_EQ(look(), std::tuple(0xFFFFFFu, "white", blue));
  Engine::Input::Press({200, 150});
  EXPECT_EQ(look(), std::tuple(blue, "dark", blue));
  Engine::Input::Release();
  EXPECT_EQ(look(), std::tuple(0xFFFFFFu, "white", blue));
  Engine::Input::Press({500, 500});
  EXPECT_EQ(look(), std::tuple(0xFFFFFFu, "white", blue));
  Engine::Input::Release();
  button.Interactable = false;
  EXPECT_STREQ(std::get<1>(look()), "dark");
}

// ---- The series

TEST_F(PicturesTest, AnImageThatReplacesAnotherIsDrawn) {
  auto& image = Picture("picture", Canvas, {0, 0, 64, 64}).Add<Engine::RawImage>();
  for (int32_t i = 1; i <= 20; ++i) {
    if (image.Texture) Engine::Destroy(image.Texture);
    image.Texture = Engine::CreateAsset<Engine::Texture>();
    image.Texture->Decode(Encoded(Folder, true, uint32_t(i)));
    App.Frames(10);
    ASSERT_EQ(Count(), i);
  }
}

TEST_F(PicturesTest, AScreenshotIsTakenOnceAChangeHasSettled) {
  Engine::Image& area = Area({0, 0, 100, 100}, {});
  App.Frames(5);
  EXPECT_EQ(Count(), 0);
  App.Frame();
  EXPECT_EQ(Count(), 1);
  App.Frames(100);
  EXPECT_EQ(Count(), 1);
  for (int32_t i = 0; i < 49; ++i) {  // keeps changing
    area.GetRect().AnchoredPosition.X += 2;
    App.Frame();
  }
  EXPECT_EQ(Count(), 1);
  area.GetRect().AnchoredPosition.X += 2;
  App.Frame();
  EXPECT_EQ(Count(), 2);  // without a still moment, a picture is taken after fifty frames

  area.Color = {1, 0, 0, 1};
  App.Frame(0);  // a red area that appears in a frame without time and disappears in the next one
  area.Color = {};
  App.Frames(20);
  EXPECT_EQ(Count(), 2);
}

TEST(LastPictureTest, TheLastScreenIsSavedEvenIfItNeverSettled) {
  const Seen::Pictures pictures;
  {
    UiScreen screen;
    auto& image = *screen.Picture("area", screen.Canvas, {0, 0, 100, 100}).Find<Engine::Image>();
    for (int32_t i = 0; i < 10; ++i) {
      image.GetRect().AnchoredPosition.X += 10;
      screen.App.Frame();
    }
  }
  int32_t count = 0;
  for (const auto& file : std::filesystem::directory_iterator(pictures.Folder.Path)) {
    ++count;
    const Seen::Screen last(file.path());
    EXPECT_EQ(last.At(190, 50), 0xFFFFFFu);
    EXPECT_EQ(last.At(90, 50), Seen::Background);
  }
  EXPECT_EQ(count, 1);
}

TEST_F(PicturesTest, LettersStayCorrectAfterManyOthersWereDrawn) {
  auto& label = Engine::SceneObject::Create("text", Canvas).Add<Engine::Label>();
  label.FontSize = 200;
  label.GetRect().SizeDelta = {1280, 240};
  for (char16_t first = 0x4E00; first < 0x4F00; first += 6) {  // more characters than the renderer keeps
    std::u16string text;
    for (char16_t i = 0; i < 6; ++i) text += char16_t(first + i);
    label.Text = Engine::FromUtf16(text);
    App.Frames(7);
    if (first % 5 != 0) continue;
    Look();  // draws the screen with a new renderer, which has no characters yet
    EXPECT_EQ(Engine::Files::ReadBytes(*Series().rbegin()), Engine::Files::ReadBytes(Folder.Path + "/now.png"));
  }
}

}  // namespace
