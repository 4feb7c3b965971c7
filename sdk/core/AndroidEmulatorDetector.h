#pragma once

#include <mutex>
#include <optional>

#include "engine/core/Callback.h"

namespace Kestrix {

// Detects whether the app runs on an emulator. The device checks this only once, since it takes some time. Thread-safe.
// Each request reports the result on the main thread to all callbacks that haven't been removed.
class AndroidEmulatorDetector : public Engine::Object {
 public:
  using Callback = Engine::Callback<void(bool)>;

  std::optional<bool> IsEmulator() const;  // empty until the device has answered
  void CheckAndroidEmulator(Callback callback = {});
  void RemoveEmulatorCheckCallback(const Callback& callback) { _onDetected.Remove(callback); }
  void NotifyAndroidEmulatorResult(bool isEmulator);

 private:
  mutable std::mutex _lock;  // protects the two flags
  std::optional<bool> _isEmulator;
  bool _isRunning = false;
  Engine::Event<bool> _onDetected;
};

}  // namespace Kestrix
