// Tests how a layout is parsed, how its files are downloaded, and how it is drawn, tapped and closed.
#include <ranges>

#include "engine/assets/Scenes.h"
#include "engine/device/Device.h"
#include "engine/ui/Controls.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/assets/AssetsPackage.h"
#include "tests/support/StartedCanvas.h"

namespace Kestrix::Canvas {
namespace {

struct LayoutsTest : StartedCanvas {
  static Engine::Any Text(const std::string& message, const std::string& at = At(0.2f, 0.4f, 0.8f, 0.6f)) {
    return Element("text", R"("message": ")" + message + "\", " + at);
  }
  static Engine::Any Image(const std::string& file, const std::string& members = At(0.2f, 0.4f, 0.8f, 0.6f)) {
    return Element("image", R"("image": ")" + file + "\", " + members);
  }
  std::string AddPicture(const std::string& name, int32_t width = 20, int32_t height = 10) {
    return Server.AddAsset(name, Picture(width, height, [](float x, float y) { return Engine::Color{x, y, 0.5f}; }));
  }
  static bool IsEmpty() { return !Engine::Scenes::FindObject("BrisomiCanvas"); }
  static Engine::UiRect& Rect(const std::string& name) {
    return *Engine::Scenes::FindObject(name)->Find<Engine::UiRect>();
  }
  static Engine::Rect AreaOf(const std::string& name) {  // in screen coordinates
    const auto corners = Rect(name).WorldCorners();
    const Engine::Vector3 size = corners[2] - corners[0];
    auto whole = [](float number) { return std::round(number); };
    return {whole(corners[0].X), whole(corners[0].Y), whole(size.X), whole(size.Y)};
  }
  size_t Downloads() const { return Server.RequestsFor("/assets/").size(); }
};

// ---- Reading

TEST_F(LayoutsTest, TheNewestSupportedVersionIsDrawn) {
  Start();
  const std::pair<std::vector<const char*>, const char*> cases[] = {
      {{"2.0", "3.1", "4.0"}, "3.1"},
      {{"3.1.0", "3.1", "2.10.99.7"}, "3.1.0"},
      {{"2.9", "2.10"}, "2.10"},
      {{"3.1.0.0", "3.1.1", "4.0"}, "undrawable"},  // all too new
      {{}, "undrawable"},
      {{"3.1", "3"}, "unreadable"},
      {{"3.1", "3.x"}, "unreadable"},
      {{"3.1", "3-1"}, "unreadable"},
      {{"3.1", "3.1.0.0.0"}, "unreadable"},
      {{"3.99999999999"}, "unreadable"},
  };
  for (const auto& [versions, seen] : cases) {
    Engine::Any layout = Engine::Json::Parse("{}");
    Engine::ValueList entries;
    std::string id;
    for (const char* version : versions) {
      for (const char* text : {version, "the same again"}) {
        entries.push_back(Engine::Json::Parse(Layout({Text(text)}, {}, version))["canvas"][0]);
      }
      id += std::string(version) + " ";
    }
    layout.Set("canvas", entries);
    const std::string response = Show(Engine::Json::Write(layout), id);
    EXPECT_EQ(response == "drawn" ? Texts() : response, seen) << id;
    Canvas().CloseCanvas();
  }
}

TEST_F(LayoutsTest, ADamagedElementDoesNotAffectTheRest) {
  Start();
  const auto broken = Engine::ValueMap{{"type", "text"}, {"content", "{"}};
  EXPECT_EQ(Show(Layout({Element("slider", ""), 5, Engine::Any(), Engine::ValueMap{{"type", "image"}},
                         Element("vertical_layout",
                                 R"("child_size": [true, true], "spacing": {}, "padding": 7, "transform": {"pivot": 5,
                                    "anchors": [0, 0, 1, 1]})",
                                 {broken, Text("It's <color='red'>red</color>"), Element("x", "")}),
                         Element("text", R"("message": 12, "font": {"bold": {}, "color": "no colour", "size": ["x"]},
                                            "textAreaSize": null, )" +
                                             At(0, 0.8f, 1, 1))})),
            "drawn");
  EXPECT_EQ(Texts(), "It's red | 12");
}

// Each layout calls back once and leaves no objects; another text with a known id is ignored.
TEST_F(LayoutsTest, AFailedLayoutCallsBackOnceAndLeavesNoObjects) {
  Start();
  const std::string picture = AddPicture("a.png"), damaged = Server.AddAsset("damaged.png", "no picture");
  const Engine::ValueMap broken{{"type", "text"}, {"content", "{"}};
  const std::pair<std::string, const char*> cases[] = {
      {"", "undrawable"},
      {"{}", "undrawable"},
      {"null", "unreadable"},
      {"[]", "unreadable"},
      {R"({"canvas": [)", "unreadable"},
      {Layout({Text("half"), broken}), "unreadable"},
      {Layout({Text("half"), Element("text", R"("transform": {"anchors": ["0", "0", "1", "left"]})")}), "undrawable"},
      {Layout({Text("half"), Element("text", R"("transform": {"pivot": ["nan", "0"]})")}), "undrawable"},
      {Layout({Text("half"), Image("")}), "undrawable"},
      {Layout({Text("half")}, {{"", picture}}), "undrawable"},
      {Layout({Text("half")}, {{"a.png", "no address"}}), "undrawable"},
      {Layout({Text("half")}, {{"a.png", picture}, {"gone.png", "https://assets.publisher.test/gone.png"}}),
       "undrawable"},
      // The picture's resource key differs from the name in its address.
      {Layout({Text("half")}, {{"b.png", picture}}), "undrawable"},
      {Layout({Text("half")}, {{"../a.png", picture}}), "undrawable"},
      {Layout({Text("half")}, {{"unreadable.png", picture}}), "undrawable"},
      {Layout({Text("half")}, {{"damaged.png", damaged}}), "undrawable"},
  };
  // A folder with the file's name: it exists, but can't be read.
  std::filesystem::create_directories(Assets::AssetsPackage::AssetsApi->GetAssetPath("unreadable.png"));
  for (size_t i = 0; i < std::size(cases); ++i) {
    EXPECT_EQ(Show(cases[i].first, std::to_string(i)), cases[i].second) << cases[i].first;
    EXPECT_TRUE(IsEmpty());
  }
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(Show(Layout({Text("good")}), "good") + Show("{", "good"), "drawndrawn");
  Server.AddAsset("damaged.png", Picture(1, 1, [](float, float) { return Engine::Color(); }));
  EXPECT_EQ(Show(cases[std::size(cases) - 1].first, "mended"), "drawn");
  EXPECT_EQ(Show(Layout({Text("beside"), Image("")}), "beside"), "undrawable");
  EXPECT_EQ(Texts(), "half");  // the last valid layout is on top
}

// ---- Files

TEST_F(LayoutsTest, FilesAreDownloadedOnceForAllLayouts) {
  Start();
  const std::string a = AddPicture("a.png"), b = AddPicture("b.png"), font = Server.AddAsset("f.otf", "letters");
  const Engine::ValueMap files{{"a.png", a}, {"b.png", b}, {"f.otf", font}};
  const std::string layout = Layout({Image("a.png"), Image("b.png")}, files);
  SchemaRef first, second;
  CanvasPackage::SchemaParserApi->ParseSchema("first", layout, [&](const SchemaRef& read) { first = read; }, {});
  CanvasPackage::SchemaParserApi->ParseSchema("second", layout, [&](const SchemaRef& read) { second = read; }, {});
  Settle();
  std::string called;
  auto makeCallback = [&](const char* text) { return [&called, text] { called += text; }; };
  Canvas().PrefetchSchemaResources(first, makeCallback("1"), makeCallback("failed"));
  Canvas().PrefetchSchemaResources(first, makeCallback("2"), makeCallback("failed"));
  Canvas().PrefetchSchemaResources(first);
  App->FramesUntil([&] { return called.size() == 2; });
  EXPECT_EQ(called, "12");
  EXPECT_EQ(Downloads(), 3u);
  Canvas().Render(second, makeCallback("3"), makeCallback("failed"));
  EXPECT_EQ(called, "123");  // all its files have arrived in the meantime
  auto shown = Engine::Scenes::FindAll<Engine::Image>();
  const auto sprite = shown[0]->Sprite;
  EXPECT_TRUE(sprite);
  Canvas().CloseCanvas();
  EXPECT_FALSE(sprite);
  Canvas().Render(first, makeCallback("4"), makeCallback("failed"));
  EXPECT_TRUE(Engine::Scenes::FindAll<Engine::Image>()[0]->Sprite);
  EXPECT_EQ(called, "1234");
  EXPECT_EQ(Downloads(), 3u);
  Canvas().Render(nullptr, makeCallback("drawn"), makeCallback("none"));
  EXPECT_EQ(called, "1234none");
  const std::string lacking = Layout({}, {{"a.png", a}, {"gone", "https://assets.publisher.test/gone"}});
  CanvasPackage::SchemaParserApi->ParseSchema("lacking", lacking, [&](const SchemaRef& read) { first = read; }, {});
  Settle();
  Canvas().PrefetchSchemaResources(first, makeCallback("whole"), makeCallback("lacking"));
  Settle();
  EXPECT_EQ(called, "1234nonelacking");
}

TEST_F(LayoutsTest, ButtonsHaveTheirOwnOrTheDefaultSprites) {
  Start();
  const Engine::ValueMap files{{"red.png", AddPicture("red.png")}, {"pressed.png", AddPicture("pressed.png")}};
  auto button = [](const std::string& members) { return Element("button", members); };
  auto dressed = [&](const std::string& id, const std::string& members) {
    EXPECT_EQ(Show(Layout({button(members)}, files), id), "drawn");
    auto& shown = *Engine::Scenes::FindObject("Button");
    auto& control = *shown.Find<Engine::Button>();
    auto name = [](const Engine::Ref<Engine::Sprite>& sprite) { return sprite ? sprite->Name : "-"; };
    const std::string looks = name(shown.Find<Engine::Image>()->Sprite) + " " + name(control.Sprites["Pressed"]);
    Canvas().CloseCanvas();
    App->Frame();
    return looks;
  };
  const std::string red = R"("sprite_swap": {"id": "red", "default_resource_key": "red.png",
                                             "pressed_resource_key": "pressed.png"})";
  EXPECT_EQ(dressed("1", ""), "- -");
  EXPECT_EQ(dressed("2", red), "red.png pressed.png");
  EXPECT_EQ(dressed("3", R"("sprite_swap": {"id": "red"})"), "red.png pressed.png");
  EXPECT_EQ(dressed("4", R"("sprite_swap": {"id": "new", "default_resource_key": "gone.png"})"), "- -");
  Canvas().SetDefaultButton(ButtonType::Close, "red");
  EXPECT_EQ(dressed("5", R"("button_type": "close")"), "red.png pressed.png");
  EXPECT_EQ(dressed("6", R"("button_type": "other")"), "- -");
  Canvas().AddSpriteSwap("red", {});
  EXPECT_EQ(dressed("7", R"("button_type": "1")"), "red.png pressed.png");
  Canvas().DeleteSpriteSwap("red");
  EXPECT_EQ(dressed("8", R"("button_type": "Close")"), "- -");
}

TEST_F(LayoutsTest, TextsAndBackgroundsHaveTheirConfiguredLook) {
  Start();
  Canvas().ChangeSortOrder(7);
  Show(Layout({Element("background", R"("color": "#102030", )" + At(0, 0, 1, 1)),
               Element("text", R"("message": "<color='red'>It's</color> '", "font": {"size": ["7", "20"],
                                  "color": "#FF0000", "bold": true,
                                  "shadowEnabled": true, "shadowColor": "#00FF00", "shadowOffset": ["1", "-2"],
                                  "shadowDilate": "0.5", "shadowSoftness": "1"}, )" +
                                   At(0, 0, 1, 1))}));
  EXPECT_EQ(Engine::Scenes::FindAll<Engine::Image>()[0]->Color, Engine::ParseColor("#102030"));
  Engine::Label& text = *Engine::Scenes::FindAll<Engine::Label>()[0];
  EXPECT_EQ(text.Text, "<color=\"red\">It's</color> '");
  EXPECT_EQ(text.Color, Engine::ParseColor("#FF0000"));
  EXPECT_EQ(Engine::Format("{0} {1} {2}", text.MinFontSize, text.FontSize, text.Style), "7 20 Bold");
  const auto& shadow = *text.Owner().Find<Engine::ShadowEffect>();
  EXPECT_EQ(shadow.Color, Engine::ParseColor("#00FF00"));
  EXPECT_EQ(shadow.Distance, (Engine::Vector2{2, -4}));
  const auto drawn = text.Mesh().Quads;
  const auto right = [](const Engine::Vertex& vertex) { return vertex.Position.X; };
  const auto& letter =
      std::ranges::max(drawn | std::views::filter([](const auto& v) { return v.Color.R == 1; }), {}, right);
  const auto& edge =
      std::ranges::max(drawn | std::views::filter([](const auto& v) { return v.Color.G == 1; }), {}, right);
  EXPECT_FLOAT_EQ(edge.Position.X - letter.Position.X, 2 + 2);  // its offset and its additional width
  EXPECT_LT(edge.Color.A, 0.5f);
  EXPECT_EQ(Engine::Scenes::FindObject("BrisomiCanvas")->Find<Engine::Canvas>()->SortingOrder, 7);
}

// ---- Places

TEST_F(LayoutsTest, ElementsHaveTheirConfiguredPositions) {
  Start();
  Engine::Device().SafeArea = {100, 0, 1080, 720};
  AddPicture("wide.png", 200, 100);
  const Engine::ValueMap files{{"wide.png", "https://assets.publisher.test/wide.png"}};
  auto area = [&](const Engine::Any& element, const std::string& name) {
    Show(Layout({element}, files), name + Engine::Json::Write(element));
    const Engine::Rect found = AreaOf(name);
    Canvas().CloseCanvas();
    App->Frame();
    return found;
  };
  EXPECT_EQ(area(Element("background", At(0, 0, 1, 1)), "Background"), (Engine::Rect{0, 0, 1280, 720}));
  EXPECT_EQ(area(Text("x", At(0, 0, 1, 0.5f)), "Text"), (Engine::Rect{100, 0, 1080, 360}));
  // An element with a size is placed with its pivot on its anchors.
  const std::string size = R"("size": ["80", "40"], )";
  EXPECT_EQ(area(Element("button", size + At(0.5f, 0.5f, 0.5f, 0.5f)), "Button"), (Engine::Rect{600, 340, 80, 40}));
  EXPECT_EQ(area(Element("button", size + At(1, 1, 1, 1, {1, 1})), "Button"), (Engine::Rect{1100, 680, 80, 40}));
  EXPECT_EQ(area(Element("text", R"("textAreaSize": ["50", "x"], )" + At(0, 0, 0, 0, {0, 0})), "Text"),
            (Engine::Rect{100, 0, 50, 0}));
  // Pictures keep their aspect ratio within their anchors, unless that is disabled.
  EXPECT_EQ(area(Image("wide.png", At(0, 0, 0.5f, 1)), "Image"), (Engine::Rect{100, 225, 540, 270}));
  EXPECT_EQ(area(Image("wide.png", At(0, 0, 1, 0.25f)), "Image"), (Engine::Rect{460, 0, 360, 180}));
  EXPECT_EQ(area(Image("wide.png", R"("aspect": false, )" + At(0, 0, 1, 0.25f)), "Image"),
            (Engine::Rect{100, 0, 1080, 180}));
  // The elements of a row share its width and those of a column its height, with margins and spacing.
  auto group = [](const std::string& type) {
    return Element(type,
                   R"("child_size": [true, true], "child_expand": [true, true], "padding": [10, 30, 5, 15],
                      "spacing": "20", )" +
                       At(0, 0, 1, 1),
                   {Element("background", ""), Element("button", "")});
  };
  EXPECT_EQ(area(group("horizontal_layout"), "Background"), (Engine::Rect{110, 15, 510, 700}));
  EXPECT_EQ(area(group("horizontal_layout"), "Button"), (Engine::Rect{640, 15, 510, 700}));
  EXPECT_EQ(area(group("vertical_layout"), "Background"), (Engine::Rect{110, 375, 1040, 340}));
  EXPECT_EQ(area(group("vertical_layout"), "Button"), (Engine::Rect{110, 15, 1040, 340}));
}

// ---- Taps

TEST_F(LayoutsTest, ATapClosesTheCanvasAndIsReported) {
  Start();
  const auto card = Element("background", R"("color": "black", "close_on_tap": true, )" + At(0, 0, 1, 1));
  auto button = [](const std::string& text, const std::string& members) {
    return Element("button", R"("size": ["200", "60"], )" + members + At(0.5f, 0.5f, 0.5f, 0.5f),
                   {Text(text, At(0, 0, 1, 1))});
  };
  const std::string context = R"("schema_context": "OFFERS")";
  Show(Layout({card, button("Go", R"("button_id": "go", "action": "game://shop", )")}, {}, "3.1", context), "a");
  Show(Layout({button("Leave", R"("button_id": "x", "button_type": "close", )")}), "b");
  EXPECT_EQ(Take(), "open:a open:b ");
  Tap("Leave");
  EXPECT_EQ(Take(), "CloseButton:b a ");
  EXPECT_TRUE(IsEmpty());
  Canvas().CloseCanvas();
  Show("", "a");  // "a" is already known, so its text isn't needed
  Tap("Go");
  EXPECT_EQ(Take(), "open:a GenericButton:a game://shop ");
  Show("", "a");
  TapAt({5, 5});
  EXPECT_EQ(Take(), "open:a BackgroundCloseTap:a ");
  Show("", "b");
  Canvas().CloseCanvas();
  EXPECT_EQ(Take(), "open:b FromCode:b ");

  App->FramesUntil([&] {
    Analytics::AnalyticsPackage::AnalyticsApi->Flush();
    return Server.Events("sys.ui").size() >= 8;
  });
  std::string reported;
  for (auto& event : Server.Events("sys.ui")) {
    auto value = [&](const char* name) { return event.Parameters[name].ToText(); };
    reported += value("interaction_type") + " " + value("interaction_object") + " " + value("screen_id") + " " +
                value("screen_category") + " " + value("screen_subcategory") + "\n";
  }
  EXPECT_EQ(reported,
            "load a a CanvasPackage OFFERS\nload b b CanvasPackage \ntap b-CloseButton-x b CanvasPackage \n"
            "load a a CanvasPackage OFFERS\ntap a-GenericButton-go a CanvasPackage OFFERS\n"
            "load a a CanvasPackage OFFERS\ntap a-Background a CanvasPackage OFFERS\nload b b CanvasPackage \n");
}

}  // namespace
}  // namespace Kestrix::Canvas
