#include "sdk/core/FeatureFlag.h"

#include "engine/core/Random.h"

namespace Kestrix {

bool FeatureFlag::ShouldEnableFeature(const std::string& featureName, int32_t percentage, bool forceRefresh) {
  std::string key = "Kestrix.FeatureFlag." + featureName;
  if (forceRefresh || !_prefs.HasKey(key)) {
    _prefs.SetInt(key, Engine::Random::Range(0, 99));
    _prefs.Save();
  }
  return _prefs.GetInt(key) < percentage;
}

}  // namespace Kestrix
