#include "engine/Application.h"

#include <dlfcn.h>
#include <stdlib.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Host.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scene/Scene.h"

namespace Engine {

namespace {
struct Step {
  StartPhase Phase;
  void (*Call)();
};
std::vector<Step>& StartSteps() {
  static std::vector<Step> steps;
  return steps;
}
std::vector<void (*)()>& EndSteps() {
  static std::vector<void (*)()> steps;
  return steps;
}
Application* _current = nullptr;
bool _isQuitting = false, _hasFocus = true, _isPaused = false;
int _status = 0;
}  // namespace

void Application::AtStart(StartPhase phase, void (*step)()) {
  auto above = std::ranges::upper_bound(StartSteps(), phase, {}, &Step::Phase);
  StartSteps().insert(above, {phase, step});
}
void Application::AtEnd(void (*step)()) { EndSteps().push_back(step); }

static bool IsSet(const char* variable) {
  const char* value = getenv(variable);
  return value && *value;
}

bool HasDisplay() { return IsSet("DISPLAY") || IsSet("WAYLAND_DISPLAY"); }

// Loads the window, a library whose parts register themselves as frame steps. Loading it takes longer than most tests
// run, so it happens only with a display or when pictures are requested.
static void LoadWindow(bool isHeadless) {
  if (!IsSet("PICTURES") && (isHeadless || !HasDisplay())) return;
  const auto library = std::filesystem::read_symlink("/proc/self/exe").replace_filename("libwindow.so");
  if (dlopen(library.c_str(), RTLD_NOW)) return;
  Log::Warning(std::string("There is no window: ") + dlerror());
  if (!isHeadless && HasDisplay()) Application::Quit(1);  // without a window, the player could not close the program
}

// ---- The folders for the player's files

static std::string MakeFolder(const std::string& path) {
  std::error_code problem;
  std::filesystem::create_directories(path, problem);
  if (!problem && access(path.c_str(), W_OK) != 0) problem = {errno, std::generic_category()};
  if (problem) throw FileError("Can't write to " + path + ": " + problem.message() + ".", path, problem);
  return path;
}

// Returns the id by which servers recognise this installation. If it can't be stored, it is valid until the program
// ends.
static std::string InstallationId(const std::string& folder) {
  const std::string path = folder + "/device";
  std::string id;
  std::ifstream(path) >> id;
  const auto isOrdinary = [](char c) { return std::isalnum(uint8_t(c)) || c == '-'; };
  if (!id.empty() && id.size() <= 64 && std::ranges::all_of(id, isOrdinary)) {
    chmod(path.c_str(), 0600);  // older versions created it readable for other users
    return id;
  }
  id = Uuid();
  FrameClock::Guard("Can't store the installation id", [&] { Files::Write(path, id, true); });
  return id;
}

// ---- Start and end

Application::Application(ApplicationSettings settings) : _settings(std::move(settings)) {
  if (_current) throw InvalidOperationError("An application is already running.");
  if (_settings.Data.empty()) _settings.Data = _temporaryData = MakeTemporaryFolder();
  const std::string dataFolder = MakeFolder(MakeFolder(_settings.Data) + "/data");
  const std::string cacheFolder = MakeFolder(_settings.Data + "/cache");
  _current = this;
  _isQuitting = _isPaused = false;
  _hasFocus = true;
  _status = 0;
  FrameClock::Start(_settings.IsHeadless);
  Log::Clear();
  Device() = {};
  DescribeHost(Device());
  Device().UniqueId = _temporaryData.empty() ? InstallationId(_settings.Data) : Uuid();
  Device().DataFolder = dataFolder;
  Device().CacheFolder = cacheFolder;
  Device().ShippedFolder = _settings.Assets + "/Shipped";
  Device().CommandLine = _settings.CommandLine;
  World::Start();
  LoadWindow(_settings.IsHeadless);
  ApplicationPart::StartAll(_settings);
}

Application& Application::Running() {
  if (!_current) throw InvalidOperationError("No application is running.");
  return *_current;
}

Application::~Application() {
  World::NotifyAll("HandleQuit", [](Component& component) { component.HandleQuit(); });
  Preferences::Save();  // saved before the rest, which may take a while: the player may kill the program
  Routines::StopAll();
  World::End();
  for (size_t i = EndSteps().size(); i-- > 0;) FrameClock::Guard("An end step failed", EndSteps()[i]);
  ApplicationPart::EndAll();
  Routines::StopAll();
  Routines::EndFrame();
  FrameClock::DropPosted();
  if (!_temporaryData.empty()) {
    std::error_code ignored;
    std::filesystem::remove_all(_temporaryData, ignored);
  }
  _current = nullptr;
}

void Application::Start() {
  if (std::exchange(_isStarted, true)) throw InvalidOperationError("The application has already been started.");
  for (const Step& step : StartSteps()) FrameClock::Guard("A start step failed", step.Call);
  if (!_settings.FirstScene.empty()) Scenes::Load(_settings.FirstScene);
}

void Application::Frame(float seconds) {
  FrameClock::Advance(seconds);
  FrameClock::RunPosted();
  FrameClock::ReportEnded();
  FrameStep::Run(FrameStep::When::Load);
  FrameStep::Run(FrameStep::When::Input);
  World::StartComponents();
  World::Frame();
  World::RunCalls();
  Routines::StepAll();
  FrameStep::Run(FrameStep::When::Animate);
  World::LateFrame();
  FrameStep::Run(FrameStep::When::Coast);
  FrameStep::Run(FrameStep::When::Layout);
  Routines::EndFrame();
  World::DestroyPending();
}

void Application::Frames(int32_t count, float seconds) {
  for (int32_t i = 0; i < count; ++i) Frame(seconds);
}

bool Application::FramesUntil(std::function<bool()> holds, int32_t maxFrames, float seconds) {
  auto lastChange = std::chrono::steady_clock::now();
  int pending = 0;
  for (int32_t frames = 0; frames < maxFrames;) {
    if (holds()) return true;
    if (const int now = PendingWork::Count(); now != pending)
      pending = now, lastChange = std::chrono::steady_clock::now();
    if (pending > 0) {  // the simulated clock waits for the real work
      if (std::chrono::steady_clock::now() - lastChange > std::chrono::seconds(10)) return false;
      AwaitReport(std::chrono::milliseconds(1));
      Frame(0);
    } else {
      ++frames;
      Frame(seconds);
    }
  }
  return holds();
}

int Application::Run(int32_t lastSeconds) {
  if (!_isStarted) Start();
  auto last = std::chrono::steady_clock::now();
  const auto playFrame = [&] {
    const int rate = std::max(Device().TargetFrameRate, 1);
    std::this_thread::sleep_until(last + std::chrono::microseconds(1000000 / rate));
    auto now = std::chrono::steady_clock::now();
    Frame(std::chrono::duration<float>(now - last).count());
    last = now;
  };
  while (!_isQuitting) playFrame();

  SetFocus(false);
  SetPause(true);
  const auto isOpen = [](const ShutdownStep::IsDone& isDone) { return !isDone(); };
  const auto steps = ShutdownStep::RunAll();
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(lastSeconds);
  while (std::ranges::any_of(steps, isOpen) && std::chrono::steady_clock::now() < end) playFrame();
  return _status;
}

void Application::Quit(int status) {
  _isQuitting = true;
  _status = status;
}

void Application::SetFocus(bool hasFocus) {
  if (std::exchange(_hasFocus, hasFocus) == hasFocus) return;
  World::NotifyAll("HandleFocus", [hasFocus](Component& component) { component.HandleFocus(hasFocus); });
}

void Application::SetPause(bool isPaused) {
  if (std::exchange(_isPaused, isPaused) == isPaused) return;
  World::NotifyAll("HandlePause", [isPaused](Component& component) { component.HandlePause(isPaused); });
  if (isPaused) Preferences::Save();  // the system may kill a paused program without notice
}

}  // namespace Engine
