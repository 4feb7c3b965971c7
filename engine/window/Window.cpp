// The window, and pictures of any moment. Nobody includes or links this folder: an application that has a display, or
// whose pictures are wanted, opens it as a library, and its parts add themselves to the frame.
#include <SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/ui/Pointer.h"
#include "engine/window/Painter.h"

namespace Engine {

namespace {

struct EndSdl {
  void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
  void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
template <class T>
using Sdl = std::unique_ptr<T, EndSdl>;

// ---- What is drawn on: a window, or a surface in memory

struct Screen {
  Sdl<SDL_Window> Window;
  Sdl<SDL_Surface> Surface;
  Sdl<SDL_Renderer> Renderer;
  std::unique_ptr<Painter> Eyes;
  int32_t Width = 0, Height = 0;
  bool HasChanged = false;  // since it was last shown

  void Look() {
    if (Width != Device().ScreenWidth || Height != Device().ScreenHeight) Fit();
    HasChanged |= Eyes->Look({float(Width), float(Height)});
  }

  void Fit() {
    Width = Device().ScreenWidth;
    Height = Device().ScreenHeight;
    HasChanged |= Window != nullptr;  // an empty one, too
    if (!Window) {
      Eyes = nullptr;
      Renderer = nullptr;
      Surface.reset(SDL_CreateRGBSurfaceWithFormat(0, Width, Height, 32, SDL_PIXELFORMAT_ARGB8888));
      Renderer.reset(Surface ? SDL_CreateSoftwareRenderer(Surface.get()) : nullptr);
    }
    if (!Renderer) throw InvalidOperationError(std::string("Nothing can be drawn: ") + SDL_GetError());
    if (!Eyes) Eyes = std::make_unique<Painter>(Renderer.get());
  }

  void Save(const std::string& path, int32_t scale) const {
    Eyes->Draw();
    const Sdl<SDL_Surface> seen(SDL_CreateRGBSurfaceWithFormat(0, Width, Height, 24, SDL_PIXELFORMAT_RGB24));
    const Sdl<SDL_Surface> scaled(
        SDL_CreateRGBSurfaceWithFormat(0, Width * scale, Height * scale, 24, SDL_PIXELFORMAT_RGB24));
    const bool isSaved =
        seen && scaled &&
        SDL_RenderReadPixels(Renderer.get(), nullptr, SDL_PIXELFORMAT_RGB24, seen->pixels, seen->pitch) == 0 &&
        SDL_BlitScaled(seen.get(), nullptr, scaled.get(), nullptr) == 0 && IMG_SavePNG(scaled.get(), path.c_str()) == 0;
    if (!isSaved) throw InvalidOperationError("The screen can't be written to " + path + ": " + SDL_GetError());
  }
};
std::unique_ptr<Screen> _screen;

// ---- Pictures: one each time the interface has changed and then stood still

struct Album {
  std::string Folder, Name;
  int32_t Count = 0, Waited = 0, Still = 0;
  bool HasChanged = false;

  void Follow(const Screen& screen, bool isChange) {
    constexpr int32_t stillness = 5;  // frames
    constexpr int32_t patience = 50;
    Still = isChange ? 0 : Still + 1;
    HasChanged |= isChange;
    if (!HasChanged || (++Waited < patience && Still < stillness)) return;
    HasChanged = false;
    Waited = 0;
    screen.Save(Folder + "/" + Name + Format("-{0:D3}.png", ++Count), 1);
  }
};
Album _album;  // goes on from one application of the process to the next

// The program's, for a test with the test's.
std::string NameOfRun() {
  std::string name = std::filesystem::read_symlink("/proc/self/exe").filename();
  std::ifstream arguments("/proc/self/cmdline");
  constexpr std::string_view filter = "--gtest_filter=";
  for (std::string argument; std::getline(arguments, argument, '\0');) {
    if (argument.starts_with(filter)) name += "." + argument.substr(filter.size());
  }
  std::ranges::replace_if(name, [](char c) { return !std::isalnum(uint8_t(c)) && c != '.' && c != '_'; }, '_');
  return name;
}

// ---- Events

Owned<Keyboard> _keyboard;           // what is being typed into
std::vector<SDL_FingerID> _fingers;  // their places are our numbers

Vector2 PlaceOf(float x, float y) { return {x, float(Device().ScreenHeight) - y}; }

int32_t NumberOf(SDL_FingerID finger) {
  auto found = std::ranges::find(_fingers, finger);
  if (found == _fingers.end()) found = std::ranges::find(_fingers, -1);
  if (found == _fingers.end()) found = _fingers.insert(found, finger);
  *found = finger;
  return int32_t(found - _fingers.begin());
}

void TakeFinger(const SDL_TouchFingerEvent& touch) {
  const int32_t finger = NumberOf(touch.fingerId);
  const Vector2 at = PlaceOf(touch.x * float(Device().ScreenWidth), touch.y * float(Device().ScreenHeight));
  if (touch.type == SDL_FINGERDOWN) return Input::Press(at, finger);
  Input::Move(at, finger);
  if (touch.type == SDL_FINGERMOTION) return;
  Input::Release(finger);
  _fingers[size_t(finger)] = -1;
}

void TakeButton(const SDL_MouseButtonEvent& click) {
  const int32_t button = click.button == SDL_BUTTON_LEFT ? -1 : click.button == SDL_BUTTON_RIGHT ? -2 : -3;
  if (click.button > SDL_BUTTON_RIGHT) return;
  if (click.type == SDL_MOUSEBUTTONDOWN) {
    Input::Press(PlaceOf(float(click.x) + 0.5f, float(click.y) + 0.5f), button);
  } else {
    Input::Release(button);
  }
}

void TakeKey(SDL_Keycode key) {
  Input::PressKey(key == SDLK_AC_BACK ? "escape" : ToLower(SDL_GetKeyName(key)));
  if (!_keyboard) return;
  if (key == SDLK_RETURN) _keyboard->IsDone = true;
  if (key != SDLK_BACKSPACE) return;
  std::string& text = _keyboard->Text;
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the rest of one letter
  if (!text.empty()) text.pop_back();
}

void TakeSize(int32_t width, int32_t height) {
  Device().ScreenWidth = width;
  Device().ScreenHeight = height;
  Device().SafeArea = {0, 0, float(width), float(height)};
  Device().Orientation = width >= height ? "Landscape" : "Portrait";
}

void TakeWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return TakeSize(event.data1, event.data2);
    case SDL_WINDOWEVENT_EXPOSED:
      _screen->HasChanged = true;
      return;  // what it showed is lost
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return Application::SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return Application::SetFocus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      return Application::SetPause(true);
    case SDL_WINDOWEVENT_RESTORED:
      return Application::SetPause(false);
    default:
      return;
  }
}

void Take(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return Application::Quit();
    case SDL_WINDOWEVENT:
      return TakeWindow(event.window);
    case SDL_MOUSEMOTION:
      return Input::Move(PlaceOf(float(event.motion.x) + 0.5f, float(event.motion.y) + 0.5f), -1);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return TakeButton(event.button);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return TakeFinger(event.tfinger);
    case SDL_KEYDOWN:
      return TakeKey(event.key.keysym.sym);
    case SDL_TEXTINPUT:
      if (_keyboard) _keyboard->Text += event.text.text;
      return;
    default:
      return;
  }
}

void TakeEvents() {
  if (!_screen || !_screen->Window) return;
  for (SDL_Event event; SDL_PollEvent(&event) != 0;) Take(event);
}

// ---- The part of the engine

void OpenWindow(Screen& screen) {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // fingers would come a second time, as a mouse
  if (SDL_Init(SDL_INIT_VIDEO) != 0) throw InvalidOperationError(std::string("No display: ") + SDL_GetError());
  const std::string title = std::filesystem::read_symlink("/proc/self/exe").filename();
  constexpr int anywhere = SDL_WINDOWPOS_UNDEFINED;
  screen.Window.reset(SDL_CreateWindow(title.c_str(), anywhere, anywhere, Device().ScreenWidth, Device().ScreenHeight,
                                       SDL_WINDOW_RESIZABLE));
  if (!screen.Window) throw InvalidOperationError(std::string("No window: ") + SDL_GetError());
  screen.Renderer.reset(SDL_CreateRenderer(screen.Window.get(), -1, 0));
  Bridge::AnswerWith("App.OpenKeyboard", [](const BridgeCall& call) {
    _keyboard = MakeOwned<Keyboard>();
    _keyboard->Text = call.Arguments.at(0).ToText();
    return Any(Ref<Object>(*_keyboard));
  });
  Bridge::AnswerWith("App.OpenAddress", [](const BridgeCall& call) {
    return Any(SDL_OpenURL(call.Arguments.at(0).ToText().c_str()) == 0);
  });
  Bridge::AnswerWith("App.CopyToClipboard", [](const BridgeCall& call) {
    return Any(SDL_SetClipboardText(call.Arguments.at(0).ToText().c_str()) == 0);
  });
}

void Start(const ApplicationSettings& settings) {
  const char* pictures = std::getenv("PICTURES");
  if (settings.IsHeadless && !pictures) return;
  auto screen = std::make_unique<Screen>();
  if (!settings.IsHeadless && HasDisplay()) OpenWindow(*screen);
  _screen = std::move(screen);
  if (pictures) {
    std::filesystem::create_directories(pictures);
    _album = {pictures, NameOfRun(), _album.Count};
  }
  Bridge::AnswerWith("Screen.Save", [](const BridgeCall& call) {
    const int32_t scale = call.Arguments.size() > 1 ? FromAny<int32_t>(call.Arguments[1]) : 1;
    _screen->Look();
    _screen->Save(call.Arguments.at(0).ToText(), std::max(scale, 1));
    return Any(true);
  });
}

void Show() {
  if (!_screen) return;
  _screen->Look();
  const bool isChange = std::exchange(_screen->HasChanged, false);
  if (isChange && _screen->Window) {
    _screen->Eyes->Draw();
    SDL_RenderPresent(_screen->Renderer.get());
  }
  if (!_album.Folder.empty()) _album.Follow(*_screen, isChange);
}

void End() {
  const bool hasWindow = _screen && _screen->Window;
  _screen = nullptr;
  _keyboard = nullptr;
  _fingers.clear();
  if (hasWindow) SDL_Quit();
}

const ApplicationPart _part(ApplicationPart::Place::Game, Start, End);
const FrameStep _events(FrameStep::When::Input, TakeEvents, -10);
const FrameStep _drawing(FrameStep::When::Layout, Show, 20);

}  // namespace

}  // namespace Engine
