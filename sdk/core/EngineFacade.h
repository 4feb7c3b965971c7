#pragma once

#include "engine/core/Error.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"

namespace Kestrix {

// The SDK's interface to the engine. Main thread only.
struct EngineFacade {
  static std::string AppVersion() { return Engine::Device().Version; }
  static Engine::Platform RuntimePlatform() {  // throws OutOfRangeError on an unsupported platform
    const Engine::Platform platform = Engine::Device().Platform;
    if (platform != Engine::Platform::Editor && platform != Engine::Platform::Unknown) return platform;
    throw Engine::OutOfRangeError("Unsupported runtime platform.", "runtimePlatform");
  }
  static Engine::Reachability InternetReachability() { return Engine::Device().Reachability; }
  // The routine continues across scene changes, as long as its object exists.
  static Engine::RoutineHandle StartRoutine(Engine::Routine routine) {
    return Engine::Routines::Start(std::move(routine));
  }
  static void StopRoutine(const Engine::RoutineHandle& handle) { Engine::Routines::Stop(handle); }
};

struct GameTime {
  static float Now() { return float(Engine::Time::Now()); }
};

}  // namespace Kestrix
