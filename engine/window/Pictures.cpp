// Draws screenshots in memory and saves them: on request, or a series of all that a run shows.
#include <SDL_image.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/Application.h"
#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/device/Device.h"
#include "engine/window/Painter.h"

namespace Engine {

namespace {

// A screenshot at the screen's size or a multiple of it. It is drawn at twice that size and scaled down, which smooths
// the edges of rotated shapes.
class Picture {
 public:
  explicit Picture(int32_t scale) : _scale(2 * scale) {}

  bool Update() {  // false if nothing has changed
    const int32_t width = Device().ScreenWidth * _scale;
    const int32_t height = Device().ScreenHeight * _scale;
    if (!_surface || _surface->w != width || _surface->h != height) Begin(width, height);
    return _painter->Update({float(width), float(height)}, float(_scale));
  }

  std::string_view Draw() {  // returns its pixels
    _painter->Draw();
    SDL_RenderFlush(_renderer.get());
    return {static_cast<const char*>(_surface->pixels), size_t(_surface->pitch) * size_t(_surface->h)};
  }

  void Save(const std::string& path) const {
    Sdl<SDL_Surface> half(
        SDL_CreateRGBSurfaceWithFormat(0, _surface->w / 2, _surface->h / 2, 32, SDL_PIXELFORMAT_RGB888));
    SDL_SoftStretchLinear(_surface.get(), nullptr, half.get(), nullptr);
    if (IMG_SavePNG(half.get(), path.c_str()) == 0) return;
    throw InvalidOperationError("The screenshot can't be written to " + path + ": " + SDL_GetError());
  }

 private:
  void Begin(int32_t width, int32_t height) {
    _painter = nullptr;
    _renderer = nullptr;
    _surface.reset(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGB888));
    _renderer.reset(_surface ? SDL_CreateSoftwareRenderer(_surface.get()) : nullptr);
    if (!_renderer) throw InvalidOperationError(std::string("The screenshot can't be drawn: ") + SDL_GetError());
    _painter = std::make_unique<Painter>(_renderer.get());
  }

  int32_t _scale;
  Sdl<SDL_Surface> _surface;
  Sdl<SDL_Renderer> _renderer;
  std::unique_ptr<Painter> _painter;
};

// ---- A series of screenshots: one after each change, once the picture is still, or after a while

// Returns the name of the program, and of the test that it runs, if any.
std::string NameOfRun() {
  std::ifstream arguments("/proc/self/cmdline");
  std::string name;
  std::getline(arguments, name, '\0');
  name.erase(0, name.rfind('/') + 1);
  constexpr std::string_view filter = "--gtest_filter=";
  for (std::string argument; std::getline(arguments, argument, '\0');) {
    if (argument.starts_with(filter)) name += "." + argument.substr(filter.size());
  }
  std::ranges::replace_if(name, [](char c) { return !std::isalnum(uint8_t(c)) && c != '.' && c != '_'; }, '_');
  return name;
}

struct Album {
  std::string Name;  // includes the folder
  Picture Screen{1};
  int32_t Waited = 0, Still = 0;
  bool HasChanged = false;

  // Static: the numbering continues with the next Application of the process.
  static inline int32_t Count = 0;
  static inline size_t Last = 0;  // hash of the last saved picture, to skip repeated ones

  void Follow() {
    constexpr int32_t stillness = 5;  // frames
    constexpr int32_t patience = 50;
    const bool isChange = Screen.Update();
    Still = isChange ? 0 : Still + 1;
    HasChanged |= isChange;
    if (HasChanged && (++Waited >= patience || Still >= stillness)) Save();
  }
  void End() {  // the scenes no longer exist, but the result of the last update can still be drawn
    if (HasChanged) Save();
  }

 private:
  void Save() {
    HasChanged = false;
    Waited = 0;
    const size_t seen = std::hash<std::string_view>()(Screen.Draw());
    if (std::exchange(Last, seen) != seen) Screen.Save(Name + Format("-{0:D3}.png", ++Count));
  }
};
std::unique_ptr<Album> _album;

// ---- Connection to the engine

Any Save(const BridgeCall& call) {
  const int32_t scale = call.Arguments.size() > 1 ? FromAny<int32_t>(call.Arguments[1]) : 1;
  Picture screen(std::max(scale, 1));
  screen.Update();
  screen.Draw();
  screen.Save(call.Arguments.at(0).ToText());
  return true;
}

void Start(const ApplicationSettings& settings) {
  const char* named = std::getenv("PICTURES");
  const std::string folder = named ? named : "";
  if (folder.empty() && (settings.IsHeadless || !HasDisplay())) return;
  Bridge::SetResponder("Screen.Save", &Save);
  if (folder.empty()) return;
  std::filesystem::create_directories(folder);
  if (const char* screen = std::getenv("SCREEN")) {
    std::sscanf(screen, "%dx%d", &Device().ScreenWidth, &Device().ScreenHeight);
    Device().SafeArea = {0, 0, float(Device().ScreenWidth), float(Device().ScreenHeight)};
  }
  _album = std::make_unique<Album>(Album{folder + "/" + NameOfRun()});
}

void Follow() {
  // Skips frames in which no time passes: they only wait for background work, and their number differs between runs.
  if (_album && Time::UnscaledDelta() > 0) _album->Follow();
}

void End() {
  if (const auto album = std::exchange(_album, nullptr)) album->End();
}

const ApplicationPart _part(ApplicationPart::Phase::Game, Start, End);
const FrameStep _step(FrameStep::When::Layout, Follow, 20);

}  // namespace

}  // namespace Engine
