#include "sdk/ads/networks/AmazonDemand.h"

namespace Kestrix::Ads {

bool AmazonDemand::IsServing(const std::vector<AdType>& types, ProviderType through, bool (*existsAmazonMediator)()) {
  DemandConfig amazon = DemandConfig::Get(ProviderType::AMAZON);
  return amazon.IsProviderEnabled(types) && DemandConfig::Get(through).IsProviderEnabled(types) &&
         std::ranges::any_of(types,
                             [&](AdType type) { return amazon.IsAdTypeConfigServedByAmazonProvider(type, through); }) &&
         existsAmazonMediator();
}

}  // namespace Kestrix::Ads
