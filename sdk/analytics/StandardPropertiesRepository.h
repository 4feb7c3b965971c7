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
  virtual Engine::ValueMap GetRegisterProperties() const = 0;
  virtual Engine::Routine WaitForDeviceIds() = 0;

 protected:
  Engine::ValueMap GetRegisterProperties(const std::string& platform, const std::string& store) const;

 private:
  const ClientIdProvider& _clientId;
};

struct AndroidStandardPropertiesRepository : StandardPropertiesRepository {
  using StandardPropertiesRepository::StandardPropertiesRepository;
  Engine::ValueMap GetRegisterProperties() const override;
  Engine::Routine WaitForDeviceIds() override;
};

// Any other device has no ids of its own.
struct DefaultStandardPropertiesRepository : StandardPropertiesRepository {
  using StandardPropertiesRepository::StandardPropertiesRepository;
  Engine::ValueMap GetRegisterProperties() const override;
  Engine::Routine WaitForDeviceIds() override { co_return; }
};

struct StandardPropertiesFactory {
  static StandardPropertiesRepository& Get(const ClientIdProvider& clientId);  // the application's, by its device
};

}  // namespace Kestrix::Analytics
