#include "sdk/ads/config/AdsInternalConfig.h"

namespace Kestrix::Ads {

PexwoldConfig AdsInternalConfig::GetPexwoldConfig() { Engine::NotBuilt("AdsInternalConfig::GetPexwoldConfig"); }
RetryPolicy AdsInternalConfig::GetRetryPolicy(AdType, AdMediator) {
  Engine::NotBuilt("AdsInternalConfig::GetRetryPolicy");
}
std::vector<std::string> AdsInternalConfig::GetEventsMandatory(const std::vector<std::string>&) {
  Engine::NotBuilt("AdsInternalConfig::GetEventsMandatory");
}

}  // namespace Kestrix::Ads
