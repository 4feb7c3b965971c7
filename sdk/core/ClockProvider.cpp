#include "sdk/core/ClockProvider.h"

#include "engine/core/Time.h"
#include "sdk/core/ProvidersApi.h"

namespace Kestrix {

AtomicReference<IClockProvider>& SharedClock() {
  return ProvidersApi::SetupProvider<IClockProvider>(KestrixServiceFactory::GetService<DefaultClock>());
}

Engine::DateTime DefaultClock::GetServerTime() const { return Engine::Time::Utc(); }
Engine::DateTime DefaultClock::GetDeviceTime() const { return Engine::Time::Utc(); }

ThrottledAction::ThrottledAction(Engine::Callback<void()> action, Engine::TimeSpan cooldown,
                                 AtomicReference<IClockProvider>& clock, bool startsNow)
    : _action(std::move(action)), _cooldown(cooldown), _clock(clock) {
  if (startsNow) _lastRun = _clock.Get()->GetDeviceTime();
}

// A run that is dated after now says nothing: the clock was ahead, and has been set right.
bool ThrottledAction::UpdateIfNeeded(bool forceUpdate) {
  Engine::DateTime now = _clock.Get()->GetDeviceTime();
  if (!forceUpdate && now >= _lastRun && now - _lastRun <= _cooldown) return false;
  _lastRun = now;
  _action();
  return true;
}

}  // namespace Kestrix
