// Tests the window with a virtual display: it shows the interface and passes input to the game.
#include <SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <malloc.h>

#include <map>

#include "app/samples/Shelf.cpp"
#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "tests/support/UiScreen.h"

namespace {

struct Display {
  Display() {
    setenv("DISPLAY", ":0", 1);
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
  }
  ~Display() { unsetenv("DISPLAY"); }
};

struct WindowTest : testing::Test, Display {
  Engine::Application App{{.FirstScene = "shelf", .IsHeadless = false}};
  SDL_Window* Window = SDL_GetWindowFromID(1);

  WindowTest() {
    App.Start();
    App.Frames(2);
  }
  ~WindowTest() override { EXPECT_TRUE(Engine::Log::Lines().empty()); }

  static Engine::SceneObject& Object(std::string_view name) { return *Engine::Scenes::FindObject(name); }
  static bool IsCardOpen() { return bool(Engine::Scenes::FindObject("Card")); }

  static void Send(SDL_Event event) { ASSERT_EQ(SDL_PushEvent(&event), 1); }
  static void SendWindow(uint8_t what) { Send({.window = {.type = SDL_WINDOWEVENT, .event = what}}); }
  // Positions are pixels from the upper left corner.
  static void MoveMouse(int32_t x, int32_t y) { Send({.motion = {.type = SDL_MOUSEMOTION, .x = x, .y = y}}); }
  static void SendButton(uint32_t type, uint8_t button, int32_t x, int32_t y) {
    Send({.button = {.type = type, .button = button, .x = x, .y = y}});
  }
  void Click(int32_t x, int32_t y, uint8_t button = SDL_BUTTON_LEFT) {
    MoveMouse(x, y);
    SendButton(SDL_MOUSEBUTTONDOWN, button, x, y);
    SendButton(SDL_MOUSEBUTTONUP, button, x, y);
    App.Frames(25);
  }
  static void SendFinger(uint32_t type, SDL_FingerID finger, float x, float y) {
    Send({.tfinger = {.type = type, .fingerId = finger, .x = x / 1280, .y = y / 720}});
  }
  static void SendKey(SDL_Keycode key, bool isRepeated = false) {
    Send({.key = {.type = SDL_KEYDOWN, .repeat = isRepeated, .keysym = {.sym = key}}});
  }
  static void Write(const char* text) {
    SDL_Event event{.text = {.type = SDL_TEXTINPUT}};
    SDL_strlcpy(event.text.text, text, sizeof event.text.text);
    Send(event);
  }
};

TEST_F(WindowTest, TheMousePressesMovesAndReleases) {
  Click(100, 250, SDL_BUTTON_RIGHT);
  EXPECT_FALSE(IsCardOpen());
  Click(100, 250);  // the third book
  ASSERT_TRUE(IsCardOpen());
  EXPECT_EQ(Object("Title").Find<Engine::Label>()->Text, "The Friend Who Left");
  Click(960, 630);
  EXPECT_FALSE(IsCardOpen());

  const auto& last = Object("The Last Book");
  const float before = last.Position().Y;
  SendButton(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 300, 500);
  for (int32_t y = 480; y >= 400; y -= 20) {
    MoveMouse(300, y);
    App.Frame();
  }
  EXPECT_NEAR(last.Position().Y - before, 100, 10);
  EXPECT_EQ(Engine::Input::Touches().size(), 1u);  // like a finger
}

TEST_F(WindowTest, FingersAreCountedFromZero) {
  constexpr SDL_FingerID first = 7'000'000'001;  // ever higher numbers
  SendFinger(SDL_FINGERDOWN, first, 100, 250);
  SendFinger(SDL_FINGERDOWN, first + 1, 1000, 90);
  App.Frame();
  const auto touches = Engine::Input::Touches();
  ASSERT_EQ(touches.size(), 2u);
  EXPECT_EQ(touches[0].Finger, 0);
  EXPECT_EQ(touches[1].Finger, 1);
  EXPECT_NEAR(touches[1].Position.X, 1000, 0.01f);
  EXPECT_NEAR(touches[1].Position.Y, 630, 0.01f);

  SendFinger(SDL_FINGERUP, first, 100, 250);
  App.Frames(25);
  EXPECT_TRUE(IsCardOpen());
  SendFinger(SDL_FINGERDOWN, first + 2, 300, 300);
  App.Frame();
  EXPECT_EQ(Engine::Input::Touches().back().Finger, 0);
}

TEST_F(WindowTest, KeysArePressedOnceAndTextIsTyped) {
  SendKey(SDLK_ESCAPE);
  App.Frame();
  EXPECT_TRUE(Engine::Input::KeyWentDown("escape"));
  SendKey(SDLK_ESCAPE, true);  // the key is still held, so only one screen closes
  App.Frame();
  EXPECT_FALSE(Engine::Input::KeyWentDown("escape"));

  auto& object = UiScreen::Picture("input", Object("Shelf"), {700, 300, 200, 60});
  auto& input = object.Add<Engine::TextInput>();
  std::string submitted;
  input.Submitted.Add([&](const std::string& text) { submitted = text; });
  input.SetText("A");
  Write("lost");  // no field has the focus yet
  Click(800, 390);
  Write("n");
  Write("né");
  SendKey(SDLK_BACKSPACE);
  SendKey(SDLK_BACKSPACE, true);
  Write("a Ж");
  SendKey(SDLK_LEFTBRACKET);
  App.Frame();
  EXPECT_EQ(input.Text(), "Ana Ж");
  EXPECT_EQ(submitted, "");
  EXPECT_FALSE(Engine::Input::KeyWentDown("[")) << "a letter is no command";
  SendKey(SDLK_RETURN);
  App.Frame();
  EXPECT_EQ(submitted, "Ana Ж");
  const auto isCommand = [this] {
    SendKey(SDLK_LEFTBRACKET);
    App.Frame();
    return Engine::Input::KeyWentDown("[");
  };
  EXPECT_TRUE(isCommand());
  Click(800, 390);
  EXPECT_FALSE(isCommand());
  Click(1200, 600);  // outside the field
  EXPECT_TRUE(isCommand());
}

struct Listener : Engine::Component {
  std::string Received;
  void HandleFocus(bool hasFocus) override { Received += hasFocus ? "F" : "f"; }
  void HandlePause(bool isPaused) override { Received += isPaused ? "P" : "p"; }
};

TEST_F(WindowTest, TheGameIsNotifiedOfSizeFocusPauseAndItsEnd) {
  auto& listener = Object("Shelf").Add<Listener>();
  SDL_SetWindowSize(Window, 600, 800);
  App.Frame();
  EXPECT_EQ(Engine::Device().ScreenWidth, 600);
  EXPECT_EQ(Engine::Device().ScreenHeight, 800);
  EXPECT_EQ(Engine::Device().SafeArea, (Engine::Rect{0, 0, 600, 800}));
  EXPECT_EQ(Engine::Device().Orientation, "Portrait");
  const auto corners = Object("Shelf").Find<Engine::UiRect>()->WorldCorners();
  EXPECT_NEAR(corners[2].X, 600, 0.01f);
  EXPECT_NEAR(corners[2].Y, 800, 0.01f);

  for (uint8_t event : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED,
                        SDL_WINDOWEVENT_FOCUS_GAINED}) {
    SendWindow(event);
  }
  App.Frame();
  EXPECT_EQ(listener.Received, "fPpF");
}

// The game is closed by the window's button, by a signal, or with its terminal. It must still be able to send its last
// requests.
struct EndedTest : WindowTest, testing::WithParamInterface<int> {};

TEST_P(EndedTest, AnEndingGameIsNotifiedAndItsWindowHidden) {
  auto& listener = Object("Shelf").Add<Listener>();
  if (GetParam() == 0) {
    Send({.type = SDL_QUIT});
  } else {
    raise(GetParam());
  }
  EXPECT_EQ(App.Run(), 0);
  SendWindow(SDL_WINDOWEVENT_RESTORED);  // SDL reports this when a maximised window is hidden
  App.Frame();
  EXPECT_EQ(listener.Received, "fP");
  EXPECT_TRUE(SDL_GetWindowFlags(Window) & SDL_WINDOW_HIDDEN);
}
INSTANTIATE_TEST_SUITE_P(WaysToClose, EndedTest, testing::Values(0, SIGTERM, SIGHUP));

struct LowerEdgeEffect : Engine::MeshEffect {
  void Modify(Engine::VertexList& mesh) override { mesh.Quads[2].Color.A = mesh.Quads[3].Color.A = 1; }
};

// Paints over the content of the window and checks whether that remains for some frames.
TEST_F(WindowTest, NothingIsDrawnWhileNothingChanges) {
  SDL_Renderer* renderer = SDL_GetRenderer(Window);
  auto isRedrawn = [&] {
    SDL_SetRenderDrawColor(renderer, 255, 0, 255, 255);
    SDL_RenderClear(renderer);
    App.Frames(5);
    uint32_t seen = 0;
    const SDL_Rect corner{0, 0, 1, 1};
    SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_ARGB8888, &seen, 4);
    return seen != 0xFFFF00FF;
  };
  EXPECT_FALSE(isRedrawn());
  Object("Count").Find<Engine::Label>()->Text = "All read";
  EXPECT_TRUE(isRedrawn());
  EXPECT_FALSE(isRedrawn());
  SendWindow(SDL_WINDOWEVENT_EXPOSED);  // another window was on top
  EXPECT_TRUE(isRedrawn());
  auto& invisible = UiScreen::Picture("invisible", Object("Shelf"), {0, 0, 1280, 720});
  invisible.Find<Engine::Image>()->Color.A = 0;
  EXPECT_FALSE(isRedrawn());
  invisible.Add<LowerEdgeEffect>();
  EXPECT_TRUE(isRedrawn());
  SendWindow(SDL_WINDOWEVENT_MINIMIZED);
  Object("Count").Find<Engine::Label>()->Text = "None read";
  EXPECT_FALSE(isRedrawn());
  SendWindow(SDL_WINDOWEVENT_RESTORED);
  EXPECT_TRUE(isRedrawn());
}

TEST_F(WindowTest, ARotatedImageHasSmoothEdgesAndNoSeams) {
  const std::string halves =
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300"><rect width="300" height="300" fill="#000"/>)"
      R"(<rect width="150" height="300" fill="#FFF"/></svg>)";
  const auto texture = Engine::CreateAsset<Engine::Texture>();
  texture->Decode(Engine::Bytes(halves.begin(), halves.end()));
  auto& upright = *UiScreen::Picture("upright", Object("Shelf"), {200, 100, 300, 300}).Find<Engine::Image>();
  upright.Sprite = Engine::Sprite::Of(texture);
  upright.Color = {1, 0, 0, 0.5f};  // the same picture in a colour of its own
  auto& ground = UiScreen::Picture("ground", Object("Shelf"), {600, 100, 500, 500});
  ground.Find<Engine::Image>()->Color = {0, 0, 0, 1};
  auto& picture = UiScreen::Picture("halves", ground, {100, 100, 300, 300});
  picture.Find<Engine::Image>()->Sprite = Engine::Sprite::Of(texture);
  picture.Find<Engine::Image>()->Color = {1, 1, 1, 0.5f};
  picture.SetLocalAngles({0, 0, 5});
  App.Frames(2);
  const auto* seen = SDL_GetWindowSurface(Window);
  std::map<uint32_t, int32_t> greys;  // number of pixels by shade
  const auto& rect = *picture.Find<Engine::UiRect>();
  for (int32_t i = 0; i < 1280 * 720; ++i) {
    const auto at = rect.FromScreen({float(i % 1280) + 0.5f, 720 - float(i / 1280) - 0.5f});
    const Engine::Rect local = rect.Local();
    const float x = at->X - local.X;
    const float y = at->Y - local.Y;
    if (std::min({x, y, 298 - x, 298 - y}) < 2) continue;
    const auto* row = static_cast<const uint8_t*>(seen->pixels) + i / 1280 * seen->pitch;
    const uint32_t grey = row[i % 1280 * 4];
    ++greys[grey];
    if (std::abs(x - 150) > 2) EXPECT_NEAR(grey, x < 150 ? 128 : 0, 2) << x << ", " << y;
  }
  EXPECT_GT(greys.size(), 20u);  // at the boundary between both halves
}

// A picture that is too large is logged each time it would be decoded.
TEST_F(WindowTest, VisibleTexturesStayInMemoryAndOfOthersTheLatestOnes) {
  Engine::Device().MemoryMb = 2048;  // enough to keep two large pictures
  const auto make = [](const std::string& size) {
    const std::string drawing = "<svg xmlns=\"http://www.w3.org/2000/svg\" " + size + "></svg>";
    const auto texture = Engine::CreateAsset<Engine::Texture>();
    texture->Decode(Engine::Bytes(drawing.begin(), drawing.end()));
    return Engine::Sprite::Of(texture);
  };
  const auto early = make(R"(width="9000" height="1")");
  const auto late = make(R"(width="9000" height="1")");
  const auto large = [&] { return make(R"(width="2048" height="8192")"); };  // 64 MB
  const std::vector<Engine::Ref<Engine::Sprite>> three{large(), large(), large()};
  const auto decodedWith = [this](const std::vector<Engine::Ref<Engine::Sprite>>& seen) {
    auto& shown = Engine::SceneObject::Create("shown", Object("Shelf"));
    shown.Add<Engine::UiRect>();
    for (const auto& sprite : seen) {
      UiScreen::Picture("one", shown, {0, 0, 2048, 8192}).Find<Engine::Image>()->Sprite = sprite;
    }
    App.Frames(70);
    Engine::DestroyNow(&shown);
    const size_t lines = Engine::Log::Lines().size();
    Engine::Log::Clear();
    return lines;
  };
  EXPECT_EQ(decodedWith({early, three[0], three[1], three[2]}), 1u);
  EXPECT_EQ(decodedWith(three), 0u);
  EXPECT_EQ(decodedWith({late}), 1u);
  EXPECT_EQ(decodedWith({early}), 1u);
  EXPECT_EQ(decodedWith({late}), 0u);
}

TEST_F(WindowTest, CopiedOrSharedTextIsInTheClipboard) {
  const auto clipboard = [] {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return std::string(text.get());
  };
  Engine::CopyToClipboard("a friend's code");
  EXPECT_EQ(clipboard(), "a friend's code");
  EXPECT_TRUE(Engine::Share("Come!", "Come!", "Play with me"));
  EXPECT_EQ(clipboard(), "Play with me");
}

TEST_F(WindowTest, MovingTheGameToTheBackgroundEndsIt) {
  Engine::MoveToBackground();
  EXPECT_EQ(App.Run(), 0);
}

TEST_F(WindowTest, TheFactsAboutTheDeviceAreKnown) {
  const Engine::DeviceFacts& device = Engine::Device();
  const Engine::Any facts = Engine::Json::Parse(Engine::Json::Write(device));
  for (const char* fact : {"UniqueId", "Identifier", "ProductName", "Version", "Name", "Model", "OperatingSystem",
                           "Language", "GraphicsName"}) {
    EXPECT_NE(facts[fact].ToText(), "") << fact;
  }
  EXPECT_EQ(device.MemoryMb / 1024, sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 30);
  EXPECT_GT(device.GraphicsMemoryMb, 0);
  EXPECT_EQ(device.MemoryUsed > 0, mallinfo2().uordblks > 0);  // with address checks, memory isn't counted
  EXPECT_GE(device.MemoryHeap, device.MemoryUsed);
}

TEST(DisplayTest, TheGameEndsIfItHasNoDisplay) {
  const Display display;
  setenv("SDL_VIDEODRIVER", "none", 1);
  Engine::Application app({.IsHeadless = false});
  EXPECT_EQ(Engine::Log::Lines().size(), 1u);
  EXPECT_EQ(app.Run(), 1);
}

// Xlib calls this function when the display is gone.
TEST_F(WindowTest, TheGameEndsImmediatelyIfItLosesItsDisplay) {
  using Handler = int (*)(void* display);
  const auto set = reinterpret_cast<Handler (*)(Handler)>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler"));
  const auto lose = [set] {
    static const struct Late {  // `exit` would destroy this
      ~Late() { std::fputs("too late", stderr); }
    } _late;
    set(nullptr)(nullptr);
  };
  EXPECT_EXIT(lose(), testing::ExitedWithCode(1), "^$");  // the message goes to the log
}

}  // namespace
