#include "sdk/ads/funnels/Funnel.h"

#include "engine/core/Error.h"
#include "engine/files/Crypto.h"

namespace Kestrix::Ads {

Funnel::Funnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement)
    : FunnelId(Engine::Uuid()),
      StartTime(Engine::Time::Utc()),
      AdType(adType),
      Placement(std::move(placement)),
      Mediator(mediator) {}

FailureInfo FailureInfo::Parse(const std::string&) { Engine::NotBuilt("FailureInfo::Parse"); }

}  // namespace Kestrix::Ads
