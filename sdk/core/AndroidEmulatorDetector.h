#pragma once

#include <mutex>
#include <optional>

#include "engine/core/Callback.h"

namespace Kestrix {

// Whether the app runs on an emulator. The device is asked once, and takes its time. Any thread may ask; the answer
// comes on the main thread, to all callbacks that have not been removed, each time that somebody asks.
class AndroidEmulatorDetector : public Engine::Object {
 public:
  using Callback = Engine::Callback<void(bool)>;

  std::optional<bool> IsEmulator() const;  // none: the device has not answered
  void CheckAndroidEmulator(Callback callback = {});
  void RemoveEmulatorCheckCallback(const Callback& callback) { _answered.Remove(callback); }
  void NotifyAndroidEmulatorResult(bool isEmulator);

 private:
  mutable std::mutex _lock;  // over the two flags
  std::optional<bool> _isEmulator;
  bool _isRunning = false;
  Engine::Event<bool> _answered;
};

}  // namespace Kestrix
