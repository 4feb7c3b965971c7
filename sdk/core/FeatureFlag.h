#pragma once

#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

// Enables a feature on a certain percentage of all devices. Each device draws a random number once per feature and
// keeps it.
class FeatureFlag : public Engine::Object {
 public:
  explicit FeatureFlag(IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>())
      : _prefs(prefs) {}
  bool ShouldEnableFeature(const std::string& featureName, int32_t percentage, bool forceRefresh = false);

 private:
  IBrisomiPlayerPrefs& _prefs;
};

}  // namespace Kestrix
