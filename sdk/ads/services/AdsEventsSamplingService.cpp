#include "sdk/ads/services/AdsEventsSamplingService.h"

#include "engine/core/Random.h"
#include "sdk/ads/config/AdsConfig.h"
#include "sdk/ads/config/AdsInternalConfig.h"

namespace Kestrix::Ads {

bool AdsEventsSamplingService::IsSamplingEnabled() {
  if (!_isSamplingEnabled) {
    const double share = AdsInternalConfig::GetEventsSamplingRatio(AdsConfig::GetConfig().AdsEventsSamplingRatio());
    _isSamplingEnabled = share > 0 && Engine::Random::Unit() <= share;
  }
  return *_isSamplingEnabled;
}

bool AdsEventsSamplingService::ShouldSendEvent(const std::string& eventName) {
  if (IsSamplingEnabled()) return true;
  const auto mandatory = AdsInternalConfig::GetEventsMandatory(AdsConfig::GetConfig().AdsEventsMandatory());
  return std::ranges::find(mandatory, eventName) != mandatory.end();
}

}  // namespace Kestrix::Ads
