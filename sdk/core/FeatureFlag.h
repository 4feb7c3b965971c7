#pragma once

#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

// Turns a feature on for a share of all devices. Each device draws once for a feature and keeps what it drew.
class FeatureFlag : public Engine::Object {
 public:
  explicit FeatureFlag(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>())
      : _prefs(prefs) {}
  bool ShouldEnableFeature(const std::string& featureName, int32_t percentage, bool forceRefresh = false);

 private:
  IBrisomiPlayerPrefs& _prefs;
};

}  // namespace Kestrix
