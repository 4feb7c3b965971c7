#pragma once

#include "engine/core/Routine.h"
#include "sdk/analytics/AnalyticsProviders.h"

namespace Kestrix::Analytics {

// What every device tells the collector of itself. Main thread.
class StandardPropertiesRepository : public Engine::Object {
 public:
  explicit StandardPropertiesRepository(const ClientIdProvider& clientId) : _clientId(clientId) {}
  Engine::ValueMap GetStandardProperties() const;

  // What a device is registered by, as far as it is known. Some ids come from the device in its own time: to be awaited
  // first, ten seconds at most.
  Engine::ValueMap GetRegisterProperties() const;
  Engine::Routine WaitForDeviceIds();

 private:
  const ClientIdProvider& _clientId;
};

}  // namespace Kestrix::Analytics
