#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace Engine {

ENUM(Reachability, None, Carrier, LocalNetwork);
ENUM(Platform, Android, Ios, Windows, MacOs, Linux, Web, Console, Editor, Unknown);
struct DeviceFacts {  // set at the start from the real device; tests may change them; the defaults suit tests
  // Android even on host builds, since the SDK's adapters and listeners check for it.
  Engine::Platform Platform = Engine::Platform::Android;
  Engine::Reachability Reachability = Engine::Reachability::LocalNetwork;
  std::string Version = "1.0", Identifier, ProductName, EngineVersion = "1", Model, Name, Kind = "Handheld", UniqueId,
              OperatingSystem, Language = "English", Region;
  bool IsEditor = false, IsPlaying = true, IsMobile = true, IsDebugBuild = false;
  int32_t ScreenWidth = 1280, ScreenHeight = 720, RefreshRate = 60, ProcessorCount = 4, ProcessorFrequency = 2000,
          MemoryMb = 4096, GraphicsMemoryMb = 1024, ShaderLevel = 50;
  float ScreenDpi = 320, Battery = 1;
  Rect SafeArea{0, 0, 1280, 720};
  std::string Orientation = "Landscape", ScreenMode = "FullScreenWindow", Processor, GraphicsName, GraphicsVendor,
              GraphicsKind;
  int32_t GraphicsId = 0, GraphicsVendorId = 0;
  int64_t MemoryUsed = 0, MemoryHeap = 0;
  int32_t VerticalSync = 0, TargetFrameRate = 60, TextureMipLimit = 0, SkinWeights = 4, AnisotropicFiltering = 1,
          ParticleRayBudget = 256, LoadingPriority = 1;  // quality, written by the game
  std::string DataFolder, CacheFolder, ShippedFolder;    // writable, writable, read-only; none inside another
  std::vector<std::string> CommandLine;
  RECORD(DeviceFacts)
};
DeviceFacts& Device();

void OpenAddress(const std::string& url);  // http and https only; others are logged and ignored
void CopyToClipboard(const std::string& text);
// Returns true if this device has no share dialog and the text was copied to the clipboard instead; the caller then has
// to tell the player.
bool Share(const std::string& title, const std::string& subject, const std::string& text);
void MoveToBackground();  // ends the program if it can't run in the background
[[noreturn]] void CrashNow();

// Raised when the system opens a link of the game. A link that arrives before the first listener is kept for it.
Event<const std::string&>& LinkOpened();
void OpenLink(const std::string& url);  // for the device's platform code; here only tests call it

struct Keyboard : Object {
  std::string Text;
  bool IsDone = false;
  static Ref<Keyboard> Open(const std::string& text, bool isNumeric);  // empty if no keyboard is available
};

}  // namespace Engine
