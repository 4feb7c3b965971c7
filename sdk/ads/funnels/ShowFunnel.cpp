#include "sdk/ads/funnels/ShowFunnel.h"

#include "sdk/ads/events/AdCompetition.h"
#include "sdk/ads/funnels/LoadFunnel.h"

namespace Kestrix::Ads {

ShowFunnel::ShowFunnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement)
    : Funnel(adType, mediator, std::move(placement)) {}

bool ShowFunnel::IsInShowingProcess() const { Engine::NotBuilt("ShowFunnel::IsInShowingProcess"); }
bool ShowFunnel::IsFinished() const { Engine::NotBuilt("ShowFunnel::IsFinished"); }
void ShowFunnel::SetIsOppSkipped(const std::string&, const std::string&, bool) {
  Engine::NotBuilt("ShowFunnel::SetIsOppSkipped");
}
void ShowFunnel::SetIsRequested(const std::string&) { Engine::NotBuilt("ShowFunnel::SetIsRequested"); }
void ShowFunnel::SetIsReady(std::shared_ptr<const Ads::LoadFunnel>, std::shared_ptr<const AdCompetition>) {
  Engine::NotBuilt("ShowFunnel::SetIsReady");
}
void ShowFunnel::SetImpressionData(const ImpressionData&) { Engine::NotBuilt("ShowFunnel::SetImpressionData"); }
void ShowFunnel::SetIsShowing(const std::optional<ImpressionData>&, const std::string&) {
  Engine::NotBuilt("ShowFunnel::SetIsShowing");
}
void ShowFunnel::SetIsRewarded(const std::optional<Reward>&) { Engine::NotBuilt("ShowFunnel::SetIsRewarded"); }
void ShowFunnel::SetIsDismissed(AdDismissedReason) { Engine::NotBuilt("ShowFunnel::SetIsDismissed"); }
void ShowFunnel::SetIsFailed(AdFailureReason, const std::string&) { Engine::NotBuilt("ShowFunnel::SetIsFailed"); }
void ShowFunnel::Tapped() { Engine::NotBuilt("ShowFunnel::Tapped"); }
void ShowFunnel::SendDisplayedEvent(const std::string&, bool) { Engine::NotBuilt("ShowFunnel::SendDisplayedEvent"); }
void ShowFunnel::StartDismissDelayedProcess(DismissCallback) {
  Engine::NotBuilt("ShowFunnel::StartDismissDelayedProcess");
}

}  // namespace Kestrix::Ads
