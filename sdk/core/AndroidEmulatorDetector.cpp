#include "sdk/core/AndroidEmulatorDetector.h"

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"

namespace Kestrix {

std::optional<bool> AndroidEmulatorDetector::IsEmulator() const {
  std::lock_guard lock(_lock);
  return _isEmulator;
}

void AndroidEmulatorDetector::CheckAndroidEmulator(Callback callback) {
  if (callback) {
    _onDetected.Remove(callback);
    _onDetected.Add(std::move(callback));
  }
  if (auto isEmulator = IsEmulator()) return NotifyAndroidEmulatorResult(*isEmulator);
  {
    std::lock_guard lock(_lock);
    if (std::exchange(_isRunning, true)) return;
  }
  try {
    Engine::JavaObject::Class("com.kestrix.engine.EmulatorDetectorRunner").Call<void>("checkEmulatorInBackground");
  } catch (const std::exception&) {
    std::lock_guard lock(_lock);
    _isRunning = false;  // the next call tries again
    throw;
  }
}

void AndroidEmulatorDetector::NotifyAndroidEmulatorResult(bool isEmulator) {
  Engine::RunOnMainThread(Engine::Bind(this, [this, isEmulator] {
    {
      std::lock_guard lock(_lock);
      _isEmulator = isEmulator;
      _isRunning = false;
    }
    _onDetected.Raise(isEmulator);
  }));
}

}  // namespace Kestrix
