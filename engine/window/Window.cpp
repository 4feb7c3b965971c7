// The window of a game that runs with a display: draws the interface and receives input. No program links this folder:
// Application loads it as a library, whose parts register themselves as frame steps.
#include <SDL_opengl.h>
#include <signal.h>
#include <unistd.h>

#include <algorithm>

#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/ui/Pointer.h"
#include "engine/window/Painter.h"
#include "engine/window/Speaker.h"

namespace Engine {

namespace {

struct View {
  Sdl<SDL_Window> Window;
  Sdl<SDL_Renderer> Renderer;
  std::unique_ptr<Engine::Painter> Painter;
  std::unique_ptr<Engine::SmoothRenderer> SmoothRenderer;  // set if SDL's software renderer is used
  bool IsLost = true;                                      // the window's content has to be drawn again
  bool IsMinimized = false;
  bool IsClosed = false;  // the player has quit
};
std::unique_ptr<View> _view;

// ---- Events

Owned<Keyboard> _keyboard;           // receives typed text
std::vector<SDL_FingerID> _fingers;  // the index is the number passed to Input

Vector2 PlaceOf(float x, float y) { return {x, float(Device().ScreenHeight) - y}; }

int32_t NumberOf(SDL_FingerID finger) {
  auto found = std::ranges::find(_fingers, finger);
  if (found == _fingers.end()) found = std::ranges::find(_fingers, -1);
  if (found == _fingers.end()) found = _fingers.insert(found, finger);
  *found = finger;
  return int32_t(found - _fingers.begin());
}

void HandleFinger(const SDL_TouchFingerEvent& touch) {
  const int32_t finger = NumberOf(touch.fingerId);
  const Vector2 at = PlaceOf(touch.x * float(Device().ScreenWidth), touch.y * float(Device().ScreenHeight));
  if (touch.type == SDL_FINGERDOWN) return Input::Press(at, finger);
  Input::Move(at, finger);
  if (touch.type == SDL_FINGERMOTION) return;
  Input::Release(finger);
  _fingers[size_t(finger)] = -1;
}

// The left mouse button is reported as a finger, since much of a mobile game reacts only to fingers.
bool _isLeftHeld = false;
void HandleMotion(const SDL_MouseMotionEvent& motion) {
  Input::Move(PlaceOf(float(motion.x) + 0.5f, float(motion.y) + 0.5f), _isLeftHeld ? 0 : -1);
}
void HandleButton(const SDL_MouseButtonEvent& click) {
  if (click.button == SDL_BUTTON_LEFT) _isLeftHeld = click.type == SDL_MOUSEBUTTONDOWN;
  const int32_t button = click.button == SDL_BUTTON_LEFT ? 0 : click.button == SDL_BUTTON_RIGHT ? -2 : -3;
  if (click.button > SDL_BUTTON_RIGHT) return;
  if (click.type == SDL_MOUSEBUTTONDOWN) {
    Input::Press(PlaceOf(float(click.x) + 0.5f, float(click.y) + 0.5f), button);
  } else {
    Input::Release(button);
  }
}

// While the player types, most keys aren't passed on as commands: "[" would open a debug menu.
void HandleKey(SDL_Keycode key, bool isRepeated) {
  const bool isTyping = _keyboard && !_keyboard->IsDone;
  const bool isCommand = !isTyping || key == SDLK_ESCAPE || key == SDLK_AC_BACK || key == SDLK_RETURN;
  if (isCommand && !isRepeated) Input::PressKey(key == SDLK_AC_BACK ? "escape" : ToLower(SDL_GetKeyName(key)));
  if (!isTyping) return;
  if (key == SDLK_RETURN) _keyboard->IsDone = true;
  if (key != SDLK_BACKSPACE) return;
  std::string& text = _keyboard->Text;
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();  // the following bytes of one UTF-8 character
  if (!text.empty()) text.pop_back();
}

void HandleSize(int32_t width, int32_t height) {
  Device().ScreenWidth = width;
  Device().ScreenHeight = height;
  Device().SafeArea = {0, 0, float(width), float(height)};
  Device().Orientation = width >= height ? "Landscape" : "Portrait";
}

void HandleWindow(const SDL_WindowEvent& event) {
  if (_view->IsClosed) return;  // SDL reports a maximised window as "restored" while hiding it
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      _view->IsLost = true;
      return HandleSize(event.data1, event.data2);
    case SDL_WINDOWEVENT_EXPOSED:
      _view->IsLost = true;
      return;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return Application::SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return Application::SetFocus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      _view->IsMinimized = true;
      Speaker::SetSilent(true);
      return Application::SetPause(true);
    case SDL_WINDOWEVENT_MAXIMIZED:  // on some desktops the only event when a maximised window reappears
    case SDL_WINDOWEVENT_RESTORED:
      _view->IsMinimized = false;
      _view->IsLost = true;
      Speaker::SetSilent(false);
      return Application::SetPause(false);
    default:
      return;
  }
}

void Handle(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return Application::Quit();
    case SDL_WINDOWEVENT:
      return HandleWindow(event.window);
    case SDL_MOUSEMOTION:
      return HandleMotion(event.motion);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return HandleButton(event.button);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return HandleFinger(event.tfinger);
    case SDL_KEYDOWN:
      return HandleKey(event.key.keysym.sym, event.key.repeat != 0);
    case SDL_TEXTINPUT:
      if (_keyboard) _keyboard->Text += event.text.text;
      return;
    default:
      return;
  }
}

void HandleEvents() {
  if (!_view) return;
  for (SDL_Event event; SDL_PollEvent(&event) != 0;) Handle(event);
}

// ---- Connection to the engine

void HandleAppCalls() {
  Bridge::SetResponder("App.OpenKeyboard", [](const BridgeCall& call) {
    _keyboard = MakeOwned<Keyboard>();
    _keyboard->Text = call.Arguments.at(0).ToText();
    return Any(Ref<Object>(*_keyboard));
  });
  Bridge::SetResponder("App.OpenAddress", [](const BridgeCall& call) {
    return Any(SDL_OpenURL(call.Arguments.at(0).ToText().c_str()) == 0);
  });
  // Copies the last argument, the text; for Share, the others are title and subject.
  const auto copy = [](const BridgeCall& call) {
    return Any(SDL_SetClipboardText(call.Arguments.back().ToText().c_str()) == 0);
  };
  Bridge::SetResponder("App.CopyToClipboard", copy);
  Bridge::SetResponder("App.Share", copy);
  Bridge::SetResponder("App.MoveToBackground", [](const BridgeCall&) {
    Application::Quit();
    return Any();
  });
}

// Reads the graphics card's name, from OpenGL if available.
void DescribeGraphics(SDL_Renderer* renderer) {
  SDL_RendererInfo info{};
  SDL_GetRendererInfo(renderer, &info);
  DeviceFacts& device = Device();
  device.GraphicsName = device.GraphicsKind = info.name ? info.name : "";
  device.GraphicsMemoryMb = device.MemoryMb;  // integrated graphics use the machine's memory
  if (!device.GraphicsKind.starts_with("opengl")) return;
  using GetString = const char* (*)(uint32_t);
  const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
  const auto read = [getString](uint32_t what, std::string& fact) {
    if (const char* text = getString ? getString(what) : nullptr) fact = text;
  };
  read(GL_RENDERER, device.GraphicsName);
  read(GL_VENDOR, device.GraphicsVendor);

  using Count = void (*)(uint32_t, int32_t*);
  constexpr uint32_t dedicatedKilobytes = 0x9047;  // GL_NVX_gpu_memory_info; ignored by other drivers
  int32_t kilobytes = 0;
  if (const auto count = reinterpret_cast<Count>(SDL_GL_GetProcAddress("glGetIntegerv"))) {
    count(dedicatedKilobytes, &kilobytes);
  }
  if (kilobytes > 0) device.GraphicsMemoryMb = kilobytes / 1024;
}

void DescribeScreen(SDL_Window* window) {
  SDL_DisplayMode mode{};
  if (SDL_GetWindowDisplayMode(window, &mode) == 0 && mode.refresh_rate > 0) Device().RefreshRate = mode.refresh_rate;
  float density = 0;
  if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &density, nullptr, nullptr) == 0 && density > 0) {
    Device().ScreenDpi = density;
  }
}

[[noreturn]] void Fail(const std::string& what) {
  Application::Quit(1);  // without a window, the player couldn't quit the game
  throw InvalidOperationError(what + ": " + SDL_GetError());
}

std::unique_ptr<View> Open(uint32_t kind = 0) {
  constexpr int anywhere = SDL_WINDOWPOS_UNDEFINED;
  auto view = std::make_unique<View>();
  view->Window.reset(SDL_CreateWindow(Device().ProductName.c_str(), anywhere, anywhere, Device().ScreenWidth,
                                      Device().ScreenHeight, SDL_WINDOW_RESIZABLE | SDL_WINDOW_HIDDEN));
  view->Renderer.reset(view->Window ? SDL_CreateRenderer(view->Window.get(), -1, kind) : nullptr);
  if (!view->Renderer) Fail("There is no window");
  return view;
}

// Maximises the window if the screen is too small for it and its title bar. The window has to be visible before: for
// one that starts maximised, SDL reports a wrong size to Wayland, which ends the program.
void FitIn(SDL_Window* window) {
  constexpr int title = 40;
  SDL_Rect room{};
  if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room) != 0) return;
  if (room.w < Device().ScreenWidth || room.h < Device().ScreenHeight + title) SDL_MaximizeWindow(window);
}

bool HasFlag(SDL_Renderer* renderer, SDL_RendererFlags flag) {
  SDL_RendererInfo info{};
  return SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & flag) != 0;
}

// False if the processor emulates OpenGL, which takes three times as long as SDL's own renderer.
bool HasGraphicsCard() {
  const std::string& name = Device().GraphicsName;
  return !name.starts_with("llvmpipe") && !name.starts_with("softpipe");
}

// If the display disappears, Xlib calls `exit` in the middle of a frame, which would destroy objects that the game
// still uses. This handler ends the process directly.
int EndAtOnce(void* /*display*/) {
  Log::Error("The display was disconnected, so the game ends. Saved data isn't lost.");
  _exit(1);
}
void EndWithDisplay() {
  using Handler = int (*)(void* display);
  void* library = SDL_LoadObject("libX11.so.6");
  const auto set = reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(library, "XSetIOErrorHandler"));
  if (set) set(&EndAtOnce);
}

// Closing the terminal ends the game in the usual way, unless it was started with `nohup`.
void EndWithTerminal() {
  struct sigaction now{};
  if (sigaction(SIGHUP, nullptr, &now) != 0 || now.sa_handler != SIG_DFL) return;
  signal(SIGHUP, [](int) { raise(SIGTERM); });  // SDL treats it as a request to quit
}

// Set before the sound starts, since its thread reads the hints, too, and SDL doesn't lock them.
void SetHints(const ApplicationSettings&) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");     // excludes SDL's drivers that show nothing
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");        // otherwise touches would also be reported as mouse events
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // otherwise SDL's software renderer would use OpenGL
}

void Start(const ApplicationSettings& settings) {
  if (settings.IsHeadless || !HasDisplay()) return;
  EndWithDisplay();
  if (SDL_Init(SDL_INIT_VIDEO) != 0) {
    Application::Quit(1);
    return Log::Error("Can't open a window: the display set in the environment doesn't respond.");
  }
  EndWithTerminal();
  auto view = Open();
  DescribeGraphics(view->Renderer.get());
  const bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");  // supports only OpenGL
  if (!HasGraphicsCard() && !isWayland) {
    view = nullptr;
    view = Open(SDL_RENDERER_SOFTWARE);
  }
  if (HasFlag(view->Renderer.get(), SDL_RENDERER_SOFTWARE)) {
    view->SmoothRenderer = std::make_unique<SmoothRenderer>(view->Renderer.get());
  }
  SDL_ShowWindow(view->Window.get());
  FitIn(view->Window.get());
  view->Painter = std::make_unique<Painter>(view->Renderer.get());
  DescribeScreen(view->Window.get());
  _view = std::move(view);
  HandleAppCalls();
}

void Show() {
  if (!_view || _view->IsMinimized) return;
  const bool isChange = _view->Painter->Update({float(Device().ScreenWidth), float(Device().ScreenHeight)});
  if (!std::exchange(_view->IsLost, false) && !isChange) return;
  _view->Painter->Draw(_view->SmoothRenderer.get());
  SDL_RenderPresent(_view->Renderer.get());
}

// Hides the window and silences the game as soon as the player quits, while the last requests are still being sent.
ShutdownStep::IsDone Hide() {
  if (!_view) return {};
  _view->IsMinimized = _view->IsClosed = true;
  SDL_HideWindow(_view->Window.get());
  Speaker::SetSilent(true);
  return {};
}

void End() {
  if (!std::exchange(_view, nullptr)) return;
  _keyboard = nullptr;
  _fingers.clear();
  SDL_Quit();
}

const ApplicationPart _hints(ApplicationPart::Phase::Device, SetHints, nullptr);
const ApplicationPart _part(ApplicationPart::Phase::Game, Start, End);
const FrameStep _events(FrameStep::When::Input, HandleEvents, -10);
const FrameStep _drawing(FrameStep::When::Layout, Show, 20);
const ShutdownStep _hiding(Hide);

}  // namespace

}  // namespace Engine
