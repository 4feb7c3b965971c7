#include "sdk/ads/funnels/LoadFunnel.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

LoadFunnel::LoadFunnel(Ads::AdType adType, AdMediator mediator) : Funnel(adType, mediator, {"load"}) {}

void LoadFunnel::SetIsOppSkipped(const std::string&, const std::string&) {
  Engine::NotBuilt("LoadFunnel::SetIsOppSkipped");
}
void LoadFunnel::SetIsLoading(const std::string&, std::optional<double>) {
  Engine::NotBuilt("LoadFunnel::SetIsLoading");
}
void LoadFunnel::SetIsLoaded(const ImpressionData&) { Engine::NotBuilt("LoadFunnel::SetIsLoaded"); }
void LoadFunnel::SetIsFailed(AdFailureReason, const std::string&) { Engine::NotBuilt("LoadFunnel::SetIsFailed"); }
void LoadFunnel::SendLoadedEvent() { Engine::NotBuilt("LoadFunnel::SendLoadedEvent"); }
void LoadFunnel::SendLoadFailedEvent(AdFailureReason, const std::string&) {
  Engine::NotBuilt("LoadFunnel::SendLoadFailedEvent");
}

}  // namespace Kestrix::Ads
