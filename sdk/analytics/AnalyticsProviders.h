#pragma once

#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Analytics {

// Provides the id by which the collector recognises this installation. It is generated at the first start.
struct ClientIdProvider : Engine::Object {
  explicit ClientIdProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>());
  const std::string ClientId;
};

// Provides the store from which the app was installed. Main thread only.
struct StoreProvider : Engine::Object {
  std::string Store() const;
  void OverrideStore(const std::string& store);  // until the application ends; "": uses the device's value again

 private:
  std::string _overriddenStore;
};

struct DistributionChannelProvider : Engine::Object {
  const std::string& DistributionChannelValue() const { return _distributionChannel; }
  void OverrideDistributionChannel(const std::string& channel);

 private:
  std::string _distributionChannel = "google";
};

}  // namespace Kestrix::Analytics
