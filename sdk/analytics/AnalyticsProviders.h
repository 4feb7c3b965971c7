#pragma once

#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Analytics {

// What the collector knows this installation by. Drawn at the first start.
struct ClientIdProvider : Engine::Object {
  explicit ClientIdProvider(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>());
  const std::string ClientId;
};

// Where the app was installed from. Main thread.
struct StoreProvider : Engine::Object {
  std::string Store() const;
  void OverrideStore(const std::string& store);  // until the application ends; "": the device's own word holds again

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
