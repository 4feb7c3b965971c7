#pragma once

#include "engine/core/DateTime.h"
#include "sdk/core/Shared.h"

namespace Kestrix {

// The game may provide a clock with the server's time: ProvidersApi::SetupProvider<IClockProvider>(clock, true).
struct IClockProvider {
  virtual ~IClockProvider() = default;
  virtual Engine::DateTime GetServerTime() const = 0;
  virtual Engine::DateTime GetDeviceTime() const = 0;
};

// The clock used by all modules: the game's, or the device's if there is none.
AtomicReference<IClockProvider>& SharedClock();

struct DefaultClock : Engine::Object, IClockProvider {
  Engine::DateTime GetServerTime() const override;
  Engine::DateTime GetDeviceTime() const override;
};

// Runs an action at most once per cooldown period.
class ThrottledAction {
 public:
  // startsNow: the first run also has to wait for the cooldown.
  ThrottledAction(Engine::Callback<void()> action, Engine::TimeSpan cooldown, AtomicReference<IClockProvider>& clock,
                  bool startsNow);
  bool UpdateIfNeeded(bool forceUpdate = false);  // returns true if it ran
  void SetCooldown(Engine::TimeSpan cooldown) { _cooldown = cooldown; }

 private:
  Engine::Callback<void()> _action;
  Engine::TimeSpan _cooldown;
  AtomicReference<IClockProvider>& _clock;
  Engine::DateTime _lastRun;
};

}  // namespace Kestrix
