#pragma once

#include "engine/core/Routine.h"
#include "sdk/analytics/AnalyticsProviders.h"

namespace Kestrix::Analytics {

// The properties that every device reports to the collector. Main thread only.
class StandardPropertiesRepository : public Engine::Object {
 public:
  explicit StandardPropertiesRepository(const ClientIdProvider& clientId) : _clientId(clientId) {}
  Engine::ValueMap GetStandardProperties() const;

  // Returns the properties for the registration, as far as they are known. Some ids are determined asynchronously: call
  // WaitForDeviceIds first.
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

// For all other platforms, which have no ids of their own.
struct DefaultStandardPropertiesRepository : StandardPropertiesRepository {
  using StandardPropertiesRepository::StandardPropertiesRepository;
  Engine::ValueMap GetRegisterProperties() const override;
  Engine::Routine WaitForDeviceIds() override { co_return; }
};

struct StandardPropertiesFactory {
  static StandardPropertiesRepository& Get(const ClientIdProvider& clientId);  // for the current platform
};

}  // namespace Kestrix::Analytics
