#include "sdk/ads/events/AdCompetition.h"

#include "engine/core/Error.h"

namespace Kestrix::Ads {

AdCompetition::AdCompetition(AdType, std::string) { Engine::NotBuilt("AdCompetition"); }
void AdCompetition::SetCompetitionFinished(AdMediator, RtbEngineStatus) {
  Engine::NotBuilt("AdCompetition::SetCompetitionFinished");
}
std::shared_ptr<const LoadFunnel> AdCompetition::Loser() const { Engine::NotBuilt("AdCompetition::Loser"); }
double AdCompetition::GetFloorPrice() const { Engine::NotBuilt("AdCompetition::GetFloorPrice"); }

}  // namespace Kestrix::Ads
