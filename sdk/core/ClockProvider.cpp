#include "sdk/core/ClockProvider.h"

#include "engine/core/Time.h"
#include "sdk/core/ProvidersApi.h"
#include "sdk/core/Utilities.h"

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

bool ThrottledAction::UpdateIfNeeded(bool forceUpdate) {
  Engine::DateTime now = _clock.Get()->GetDeviceTime();
  if (!forceUpdate && DateTimeExt::IsRecent(_lastRun, _cooldown.Seconds(), now)) return false;
  _lastRun = now;
  _action();
  return true;
}

}  // namespace Kestrix
