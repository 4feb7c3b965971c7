#include "sdk/ads/services/AdsEventsSamplingService.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

bool AdsEventsSamplingService::ShouldSendEvent(const std::string&) {
  Engine::NotBuilt("AdsEventsSamplingService::ShouldSendEvent");
}
bool AdsEventsSamplingService::IsSamplingEnabled() { Engine::NotBuilt("AdsEventsSamplingService::IsSamplingEnabled"); }

}  // namespace Kestrix::Ads
