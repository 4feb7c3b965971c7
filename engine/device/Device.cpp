#include "engine/device/Device.h"

#include <csignal>
#include <cstdlib>

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Bridge.h"

namespace Engine {

DESCRIBE(DeviceFacts, void, Platform, Reachability, Version, Identifier, ProductName, EngineVersion, Model, Name, Kind,
         UniqueId, OperatingSystem, Language, Region, IsEditor, IsPlaying, IsMobile, IsDebugBuild, ScreenWidth,
         ScreenHeight, RefreshRate, ProcessorCount, ProcessorFrequency, MemoryMb, GraphicsMemoryMb, ShaderLevel,
         ScreenDpi, Battery, SafeArea, Orientation, ScreenMode, Processor, GraphicsName, GraphicsVendor, GraphicsKind,
         GraphicsId, GraphicsVendorId, MemoryUsed, MemoryHeap, VerticalSync, TargetFrameRate, TextureMipLimit,
         SkinWeights, AnisotropicFiltering, ParticleRayBudget, LoadingPriority, DataFolder, CacheFolder, ShippedFolder,
         CommandLine);

DeviceFacts& Device() {
  static DeviceFacts facts;
  return facts;
}

// ---- Functions of the operating system

void OpenAddress(const std::string& url) {
  std::string start = ToLower(url.substr(0, 8));
  if (start.starts_with("http://") || start.starts_with("https://")) {
    Bridge::Call("App.OpenAddress", {url});
  } else {
    Log::Warning("Only web addresses are opened, not '" + url.substr(0, url.find_first_of("?#")) + "'.");
  }
}
void CopyToClipboard(const std::string& text) { Bridge::Call("App.CopyToClipboard", {text}); }
bool Share(const std::string& title, const std::string& subject, const std::string& text) {
  return Bridge::Call("App.Share", {title, subject, text}).ToBool();
}
void MoveToBackground() { Bridge::Call("App.MoveToBackground"); }
void CrashNow() {
  std::raise(SIGSEGV);  // like an invalid memory access, which crash reporters look for
  std::abort();
}

Ref<Keyboard> Keyboard::Open(const std::string& text, bool isNumeric) {
  return Bridge::Call("App.OpenKeyboard", {text, isNumeric}).As<Keyboard>();
}

// ---- Links

Event<const std::string&>& LinkOpened() {
  static Event<const std::string&> opened;
  return opened;
}
static const ApplicationPart _part(ApplicationPart::Phase::Device, nullptr, [] { LinkOpened().Clear(); });

static void HandOver(const std::string& url) {
  if (LinkOpened().Count() > 0) {
    LinkOpened().Raise(url);
  } else {
    RunOnMainThread([url] { HandOver(url); }, true);  // tries again in the next frame
  }
}
void OpenLink(const std::string& url) {
  RunOnMainThread([url] { HandOver(url); });
}

}  // namespace Engine
