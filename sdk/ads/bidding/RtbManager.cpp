#include "sdk/ads/bidding/RtbManager.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

bool RtbManager::IsRtbEnabled(AdType) const { Engine::NotBuilt("RtbManager::IsRtbEnabled"); }
bool RtbManager::IsAdTypeEnabled(AdType) const { Engine::NotBuilt("RtbManager::IsAdTypeEnabled"); }
bool RtbManager::IsPexwoldEnabled() const { Engine::NotBuilt("RtbManager::IsPexwoldEnabled"); }
bool RtbManager::IsProviderInitialized() const { Engine::NotBuilt("RtbManager::IsProviderInitialized"); }
bool RtbManager::IsProviderEnabled() const { Engine::NotBuilt("RtbManager::IsProviderEnabled"); }
std::optional<int32_t> RtbManager::GetCompetitionsLimit(AdType) const {
  Engine::NotBuilt("RtbManager::GetCompetitionsLimit");
}
void RtbManager::FetchRtbAdUnitsInfo(const std::string&) { Engine::NotBuilt("RtbManager::FetchRtbAdUnitsInfo"); }
std::optional<double> RtbManager::CalculateFloorPrice(const LoadFunnel&) const {
  Engine::NotBuilt("RtbManager::CalculateFloorPrice");
}
bool RtbManager::ShouldDisplayRtbAd(const LoadFunnel&) const { Engine::NotBuilt("RtbManager::ShouldDisplayRtbAd"); }

}  // namespace Kestrix::Ads
