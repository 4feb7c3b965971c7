#include "engine/ui/Graphic.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/ui/Letters.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RichText.h"

namespace {

struct GraphicTest : testing::Test {
  Engine::Application App;
  Engine::Canvas& Canvas = Engine::SceneObject::Create("canvas").Add<Engine::Canvas>();

  GraphicTest() { App.Start(); }
  template <class T>
  T& Add(Engine::Vector2 size = {100, 100}) {
    T& made = Engine::SceneObject::Create("graphic", Canvas.Owner()).Add<T>();
    made.GetRect().SizeDelta = size;
    return made;
  }
};

static float Width(std::string_view letters, float size = 10) {
  float width = 0;
  for (char letter : letters) width += Engine::Letters::Advance(char32_t(letter)) * size;
  return width;
}

TEST_F(GraphicTest, TextsAreMeasuredWithoutTheirTags) {
  auto& label = Add<Engine::Label>();
  label.FontSize = 10;
  struct {
    const char* Text;
    const char* Plain;
    Engine::Vector2 Size;
  } cases[] = {
      {"", "", {0, 0}},
      {"abcd", "abcd", {Width("abcd"), 12}},
      {"abcd\nef", "abcd\nef", {Width("abcd"), 24}},
      {"<color=#31a11d>ab</color><b>c</b>", "abc", {Width("abc"), 12}},
      {"a<size=20>b</size>c", "abc", {Width("ac") + Width("b", 20), 24}},
      {"<size=+10>a<size=50%>b</size></size>c", "abc", {Width("a", 20) + Width("b", 5) + Width("c"), 24}},
      {"戦い", "戦い", {20, 12}},
      {"ab<sprite=3>", "ab", {Width("ab") + 10, 12}},
      {"a < b > c", "a < b > c", {Width("a < b > c"), 12}},
      {"<Player>", "<Player>", {Width("<Player>"), 12}},
      {"<noparse><b></noparse></b>", "<b>", {Width("<b>"), 12}},
      {"a<br>b", "a\nb", {Width("b"), 24}},
      {"<b<i>a</i>", "<ba", {Width("<ba"), 12}},
      {"a<size=inf>b<size=-90>c</size></size>d", "abcd", {Width("abd"), 12}},
  };
  for (const auto& [text, plain, size] : cases) {
    label.Text = text;
    EXPECT_EQ(label.PlainText(), plain);
    EXPECT_NEAR(label.PreferredSize().X, size.X, 1e-3f) << text;
    EXPECT_NEAR(label.PreferredSize().Y, size.Y, 1e-3f) << text;
  }
}

TEST_F(GraphicTest, EscapedTagsAreShownAsText) {
  auto& label = Add<Engine::Label>();
  label.FontSize = 10;
  for (const std::string words : {"<size=999>Hi", "<b>", "</b> <<link=x>", "<sprite=1></noparse>"}) {
    label.Text = "<b>" + Engine::EscapeTags(words) + "</b>!";
    EXPECT_EQ(label.PlainText(), words + "!");
    EXPECT_NEAR(label.PreferredSize().X, Width(words + "!"), 1e-3f);
  }
}

// Texts typed by players are shown to others, so none may block the game for minutes.
TEST_F(GraphicTest, ATextFullOfBrokenTagsIsParsedQuickly) {
  for (const std::string broken : {"<", "<b", "</noparse", "<b ", "<noparse><b "}) {
    std::string text;
    // Searching the rest of the text again for each broken tag would take an hour.
    while (text.size() < 3'000'000) text += broken;
    EXPECT_LE(Engine::RichText(text + ">").Letters.size(), text.size() + 1);
  }
}

TEST_F(GraphicTest, TagsStyleEachLetter) {
  auto& label = Add<Engine::Label>();
  label.Text = "a<color=red>b<#00FF0080>c</color><b>d</b></color></b><i>e</i>f<color=nonsense>g";
  label.Color = {0, 0, 1, 0.5f};
  constexpr uint8_t bold = Engine::RichText::Bold;
  constexpr uint8_t slanted = Engine::RichText::Slanted;
  const struct {
    char32_t Letter;
    Engine::Color Color;
    uint8_t Style;
  } expected[] = {
      {'a', label.Color, 0},        {'b', {1, 0, 0, 0.5f}, 0},   {'c', {0, 1, 0, 0.5f * 128 / 255}, 0},
      {'d', {1, 0, 0, 0.5f}, bold}, {'e', label.Color, slanted}, {'f', label.Color, 0},
      {'g', label.Color, 0},
  };
  Engine::VertexList mesh = label.Mesh();
  ASSERT_EQ(mesh.Quads.size(), 4 * std::size(expected));
  for (size_t i = 0; i < std::size(expected); ++i) {
    EXPECT_EQ(mesh.Quads[4 * i].Letter, expected[i].Letter);
    EXPECT_EQ(mesh.Quads[4 * i].Color, expected[i].Color) << i;
    EXPECT_EQ(mesh.Quads[4 * i].Style, expected[i].Style) << i;
  }
  label.Style = "Bold";
  EXPECT_EQ(label.Mesh().Quads[16].Style, bold | slanted);
}

TEST_F(GraphicTest, ATextShowsTheSpritesOfItsAtlas) {
  auto& label = Add<Engine::Label>();
  label.Text = R"(a<sprite name="coin"><sprite=gem><sprite=unknown>)";
  label.FontSize = 20;
  label.Sprites = Engine::CreateAsset<Engine::Atlas>();
  auto sheet = Engine::CreateAsset<Engine::Texture>();
  sheet->Width = sheet->Height = 64;
  for (const char* name : {"coin", "gem"}) label.Sprites->Sprites[name] = Engine::Sprite::Of(sheet);
  label.Sprites->Sprites["gem"]->Rect = {32, 0, 16, 16};

  Engine::VertexList mesh = label.Mesh();
  ASSERT_EQ(mesh.Quads.size(), 16u);
  EXPECT_FALSE(label.PictureOf(mesh.Quads[0].Letter));
  EXPECT_EQ(label.PictureOf(mesh.Quads[4].Letter), label.Sprites->Find("coin"));
  EXPECT_EQ(label.PictureOf(mesh.Quads[8].Letter), label.Sprites->Find("gem"));
  EXPECT_FALSE(label.PictureOf(mesh.Quads[12].Letter));
  EXPECT_EQ(mesh.Quads[8].Uv[0].X, 0.5f);
  const Engine::Vector3 across = mesh.Quads[9].Position - mesh.Quads[11].Position;
  EXPECT_NEAR(across.X, 20, 1e-3f);
  EXPECT_NEAR(across.Y, 20, 1e-3f);
}

TEST_F(GraphicTest, LinesBreakBetweenWords) {
  auto& label = Add<Engine::Label>({Width("andlonger") + 1, 100});
  label.FontSize = 10;
  label.Text = "one two three andlonger";  // "andlonger" fills a line, so "three" must be on the line before
  EXPECT_NEAR(label.SizeAlong(0).Preferred, Width(label.Text), 1e-3f);
  EXPECT_EQ(label.SizeAlong(1).Preferred, 36);
  label.GetRect().SetSize(0, Width(label.Text) + 1);
  EXPECT_EQ(label.SizeAlong(1).Preferred, 12);
  label.GetRect().SetSize(0, 20);
  label.Text = "戦い戦い";
  EXPECT_EQ(label.SizeAlong(1).Preferred, 24);

  label.GetRect().SetSize(0, Width("wwww") + 1);
  label.Text = "a wwwwwwwwww";
  EXPECT_EQ(label.SizeAlong(1).Preferred, 24);
  label.Overflow = "BreakWords";
  label.Text = "b wwwwwwwwww";
  EXPECT_EQ(label.SizeAlong(1).Preferred, 48);

  const auto lines = Engine::RichText("only 50 %").Lines(10, Width("only 50") + 1);
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[1].First, 5u);  // "%" stays with its number

  for (const auto& [text, second] : {std::pair("확전기 자도", 4u),  // Korean words aren't broken
                                     {"石力わえ。", 3u},            // no line begins with a full stop,
                                     {"石力わ「え」", 3u}}) {       // and none ends with an opening quote
    const auto broken = Engine::RichText(text).Lines(10, 45);
    ASSERT_EQ(broken.size(), 2u) << text;
    EXPECT_EQ(broken[1].First, second) << text;
  }
}

TEST_F(GraphicTest, ATappedLinkIsReported) {
  auto& label = Add<Engine::Label>({400, 24});
  label.FontSize = 20;
  label.Alignment = "UpperLeft";
  label.Text = R"(See <link="Terms">terms</link> or <link="PrivacyPolicy">privacy</link>)";
  Engine::Vector3 corner = label.GetRect().WorldCorners()[1];
  auto at = [&](int letter) { return Engine::Vector2{corner.X + float(letter) * 10 + 5, corner.Y - 10}; };
  EXPECT_EQ(label.LinkAt(at(3)), -1);
  EXPECT_EQ(label.LinkAt(at(4)), 0);
  EXPECT_EQ(label.LinkAt(at(8)), 0);
  EXPECT_EQ(label.LinkAt(at(9)), -1);
  EXPECT_EQ(label.LinkId(label.LinkAt(at(15))), "PrivacyPolicy");
  EXPECT_EQ(label.LinkId(2), "");

  App.Frame();
  std::string tapped;
  label.LinkClicked.Add([&tapped](const std::string& id) { tapped += id; });
  Engine::PointerEvent event;
  event.Position = at(5);
  auto handler = label.Owner().Find<Engine::IClickHandler>();
  ASSERT_TRUE(handler);
  handler->HandleClick(event);
  event.Position = at(1);
  handler->HandleClick(event);
  EXPECT_EQ(tapped, "Terms");

  label.Text = "Buy";  // now the button below receives the click
  App.Frame();
  EXPECT_FALSE(label.Owner().Find<Engine::IClickHandler>());
}

struct Marker : Engine::MeshEffect {
  void Modify(Engine::VertexList& mesh) override {
    Seen = mesh.Quads.size();
    for (Engine::Vertex& vertex : mesh.Quads) vertex.Uv[1].X = 1;
  }
  size_t Seen = 0;
  DESCRIBED(Marker)
};
DESCRIBE(Marker, Engine::MeshEffect);

TEST_F(GraphicTest, EffectsChangeTheMeshInOrder) {
  auto& label = Add<Engine::Label>();
  label.Text = "a b";
  auto& shadow = label.Owner().Add<Engine::ShadowEffect>();
  shadow.Distance = {3, -2};
  auto& marker = label.Owner().Add<Marker>();
  marker.SetEnabled(false);
  Engine::VertexList mesh = label.Mesh();
  ASSERT_EQ(mesh.Quads.size(), 16u);  // two letters and their shadows
  EXPECT_EQ(marker.Seen, 16u);
  EXPECT_EQ(mesh.Quads[15].Uv[1].X, 1);
  EXPECT_EQ(mesh.Quads[0].Position - mesh.Quads[8].Position, (Engine::Vector3{3, -2, 0}));
  EXPECT_EQ(mesh.Quads[0].Color.A, 0.5f);

  std::vector<Engine::Vertex> stream = mesh.Triangles();
  ASSERT_EQ(stream.size(), 24u);
  // The fifth vertex is the lower left corner of a character.
  for (const Engine::Vertex& vertex : std::span(stream).first(6)) {
    EXPECT_GE(vertex.Position.X, stream[4].Position.X);
    EXPECT_GE(vertex.Position.Y, stream[4].Position.Y);
  }
  Engine::VertexList back;
  back.SetTriangles(stream);
  ASSERT_EQ(back.Quads.size(), 16u);
  for (size_t i = 0; i < 16; ++i) EXPECT_EQ(back.Quads[i].Position, mesh.Quads[i].Position);
}

TEST_F(GraphicTest, ATextShrinksToFitItsBoxDownToItsMinimumSize) {
  const std::string text = "abcdefghij";
  auto& label = Add<Engine::Label>({Width(text, 20), 24});
  label.FontSize = 40;
  label.MinFontSize = 5;
  label.Text = text;
  Engine::VertexList mesh = label.Mesh();
  EXPECT_NEAR(mesh.Quads[0].Position.Y - mesh.Quads[3].Position.Y, 24, 0.01f);  // size 20
  EXPECT_NEAR(mesh.Quads[37].Position.X - mesh.Quads[0].Position.X, Width(text, 20), 0.01f);
  label.FontSize = 1e9f;  // so large that subtracting 1 changes nothing
  mesh = label.Mesh();
  EXPECT_NEAR(mesh.Quads[0].Position.Y - mesh.Quads[3].Position.Y, 24, 0.01f);

  label.Text = "a";  // only the gap below the line doesn't fit
  label.FontSize = label.MinFontSize = 22;
  mesh = label.Mesh();
  EXPECT_NEAR(mesh.Quads[0].Position.Y - mesh.Quads[3].Position.Y, 26.4f, 0.01f);

  label.Text = text;
  label.FontSize = 40;
  label.MinFontSize = 25;  // intended for shorter words: the text shrinks by another fifth,
  EXPECT_NEAR(label.Mesh().Quads[37].Position.X - label.Mesh().Quads[0].Position.X, Width(text, 20), 0.01f);
  label.MinFontSize = 30;  // and finally words are broken
  for (const Engine::Vertex& vertex : label.Mesh().Quads) {
    EXPECT_LE(std::abs(vertex.Position.X), Width(text, 20) / 2 + 0.1f);
  }
  label.Text = "5,000/20000000";  // but a price is never broken
  mesh = label.Mesh();
  EXPECT_EQ(mesh.Quads.back().Position.Y, mesh.Quads[3].Position.Y);
}

TEST_F(GraphicTest, ImagesKnowTheSizeOfTheirTexture) {
  auto texture = Engine::CreateAsset<Engine::Texture>();
  texture->Width = 200;
  texture->Height = 100;
  auto& image = Add<Engine::Image>({100, 100});
  EXPECT_EQ(image.MainTexture().Get(), &Engine::Texture::White());
  image.Sprite = Engine::Sprite::Of(texture);
  EXPECT_EQ(image.MainTexture(), texture);
  image.KeepsAspect = true;
  EXPECT_EQ(image.Mesh().Quads[1].Position, (Engine::Vector3{50, 25, 0}));
  image.Kind = "Filled";
  image.FillAmount = 0.25f;
  EXPECT_EQ(image.Mesh().Quads[1].Position, (Engine::Vector3{-25, 25, 0}));
  EXPECT_EQ(image.Mesh().Quads[1].Uv[0].X, 0.25f);
  image.UseNativeSize();
  EXPECT_EQ(image.GetRect().Size(), (Engine::Vector2{200, 100}));
  auto& raw = Add<Engine::RawImage>();
  raw.Texture = texture;
  raw.UseNativeSize();
  EXPECT_EQ(raw.GetRect().Size(), (Engine::Vector2{200, 100}));
}

TEST_F(GraphicTest, ASlicedPictureKeepsItsCorners) {
  auto texture = Engine::CreateAsset<Engine::Texture>();
  texture->Width = texture->Height = 100;
  auto& image = Add<Engine::Image>({200, 60});
  image.Sprite = Engine::Sprite::Of(texture);
  image.Kind = "Sliced";
  EXPECT_EQ(image.Mesh().Quads.size(), 4u);
  image.Sprite->Border = {10, 20, 30, 20};
  Engine::VertexList mesh = image.Mesh();
  ASSERT_EQ(mesh.Quads.size(), 9 * 4u);
  const Engine::Vertex& inner = mesh.Quads[1];  // upper right corner of the lower left slice
  EXPECT_EQ(inner.Position, (Engine::Vector3{-90, -10, 0}));
  EXPECT_NEAR(inner.Uv[0].X, 0.1f, 1e-6f);
  EXPECT_NEAR(inner.Uv[0].Y, 0.2f, 1e-6f);
  image.GetRect().SizeDelta = {20, 60};  // too narrow for both borders, so both shrink
  mesh = image.Mesh();
  EXPECT_EQ(mesh.Quads[1].Position, (Engine::Vector3{-5, -10, 0}));
  EXPECT_NEAR(mesh.Quads[1].Uv[0].X, 0.1f, 1e-6f);
  image.GetRect().SizeDelta = {-20, 60};
  EXPECT_TRUE(image.Mesh().Quads.empty());
}

TEST_F(GraphicTest, EachLabelHasAFontMaterialOfItsOwn) {
  auto font = Engine::Resources::Read<Engine::Font>(
      R"({ "type": "Font", "Material": { "type": "Material", "Values": { "_OutlineWidth": 0.5 } } })");
  auto& first = Add<Engine::Label>();
  auto& second = Add<Engine::Label>();
  first.Font = second.Font = font;
  first.OwnFontMaterial()->Set("_OutlineWidth", 1.0f);
  EXPECT_EQ(first.OwnFontMaterial()->Get<float>("_OutlineWidth"), 1);
  EXPECT_EQ(second.OwnFontMaterial()->Get<float>("_OutlineWidth"), 0.5f);
  EXPECT_EQ(font->Material->Get<float>("_OutlineWidth"), 0.5f);
  EXPECT_EQ(first.SharedFontMaterial, first.OwnFontMaterial());
}

}  // namespace
