#include <cstdlib>
#include <random>

#include "engine/core/Random.h"
#include "engine/ui/Pointer.h"
#include "tests/support/DamagedText.h"
#include "tests/support/StartedCanvas.h"

namespace Kestrix::Canvas {
namespace {

// Generates layouts with random values, valid and invalid, and taps at random positions.
struct RandomLayoutsTest : StartedCanvas {
  size_t Below(size_t count) { return size_t(Random() % count); }

  Engine::Any Value() {
    static const Engine::ValueList values = {Engine::Any(),
                                             true,
                                             0,
                                             -1,
                                             int64_t(INT64_MAX),
                                             1e300,
                                             0.5,
                                             "",
                                             "0.5",
                                             "1",
                                             "-3",
                                             "1e38",
                                             "nan",
                                             "inf",
                                             "100",
                                             "2147483647",
                                             "black",
                                             "#12345",
                                             "Close",
                                             "a.png",
                                             "gone.png",
                                             "f.ttf",
                                             "game://x",
                                             "\xFF",
                                             "<b>It's</b> <size=1e30>huge</size> <link='x'>",
                                             Engine::ValueList{true, false},
                                             Engine::ValueList{"0", "0", "1", "1"},
                                             Engine::ValueList{"0.5", "0.5"},
                                             Engine::ValueList{"1e38", "-1e38"},
                                             Engine::ValueList{1, 2, 3, 4},
                                             Engine::ValueList{INT32_MAX, INT32_MIN, 0, INT32_MAX}};
    return values[Below(values.size())];
  }
  Engine::Any Members(const std::vector<const char*>& names) {
    Engine::ValueMap members;
    for (const char* name : names) {
      if (Below(2) == 0) members[name] = Value();
    }
    return members;
  }
  Engine::Any RandomElement(size_t depth = 0) {
    static const std::vector<const char*> types = {"background",        "button",          "image", "text", "video",
                                                   "horizontal_layout", "vertical_layout", "slider"};
    Engine::Any content = Members({"color", "close_on_tap", "size", "action", "button_type", "button_id", "aspect",
                                   "message", "textAreaSize", "child_size", "child_expand", "padding", "spacing"});
    content.Set("image", Below(9) ? Engine::Any("a.png") : Value());
    content.Set("transform",
                Engine::ValueMap{{"anchors", Below(9) ? Engine::ValueList{"0.1", "0.1", "0.9", "0.9"} : Value()},
                                 {"pivot", Below(9) ? Engine::Any() : Value()}});
    content.Set("font", Members({"size", "color", "shadowEnabled", "shadowOffset", "bold", "fontName"}));
    content.Set("video", Members({"url", "autoPlay", "startSecond", "loop"}));
    content.Set("sprite_swap", Members({"id", "default_resource_key", "pressed_resource_key"}));
    Engine::ValueList below;
    for (size_t i = depth < 4 ? Below(4) : 0; i > 0; --i) below.push_back(RandomElement(depth + 1));
    content.Set("elements", below);
    return Engine::ValueMap{{"type", types[Below(types.size())]}, {"content", Engine::Json::Write(content)}};
  }
  std::string RandomLayout() {
    Engine::ValueList elements;
    for (size_t i = Below(5); i > 0; --i) elements.push_back(RandomElement());
    return Layout(elements, {{"a.png", "https://assets.publisher.test/a.png"}}, "3.1", R"("flow_name": "f")");
  }

  void Use() {
    for (size_t i = Below(6); i > 0; --i) {
      const Engine::Vector2 position{float(Below(1280)), float(Below(720))};
      Engine::Input::Press(position);
      App->Frame();
      if (Below(3) == 0) Engine::Input::Move({float(Below(1280)), float(Below(720))});
      App->Frames(int32_t(Below(20)));
      Engine::Input::Release();
      App->Frames(2, 0.5f);
    }
    if (Below(3) > 0) Canvas().CloseCanvas();
  }

  int32_t Shown = 0;
  std::mt19937 Random{Engine::Random::Seed()};
};

TEST_F(RandomLayoutsTest, EachRandomLayoutCallsBackOnceAndAValidOneIsDrawn) {
  Start();
  Server.AddAsset("a.png", Picture(8, 4, [](float x, float y) { return Engine::Color{x, y, 1}; }));
  const std::string good = Layout({Element("text", R"("message": "good", )" + At(0, 0, 1, 1))});
  const int32_t rounds = std::getenv("LONG_RUNS") ? 5'000 : 60;
  for (int32_t round = 0; round < rounds && !HasFailure(); ++round) {
    const std::string whole = RandomLayout();
    for (const std::string& layout : {whole, DamagedText(whole)}) {
      const std::string response = Show(layout, std::to_string(++Shown));
      EXPECT_TRUE(response == "drawn" || response == "undrawable" || response == "unreadable") << response << layout;
      Use();
    }
    Canvas().CloseCanvas();
    App->Frame();
    EXPECT_EQ(Show(good, "good"), "drawn");
    EXPECT_EQ(Texts(), "good") << whole;
    Canvas().CloseCanvas();
  }
}

}  // namespace
}  // namespace Kestrix::Canvas
