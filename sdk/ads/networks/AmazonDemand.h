#pragma once

#include "sdk/ads/config/DemandConfig.h"
#include "sdk/ads/services/AdsPrivacyFlagsService.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

// Amazon's ads come through the library of another network, each type by a slot of its own. Children get none.
class AmazonDemand {
 public:
  // Whether one of these types comes through this network. The library is asked last.
  static bool IsServing(const std::vector<AdType>& types, ProviderType through, bool (*existsAmazonMediator)());

  std::string ApiKey() const { return _config.General.ApiKey; }
  std::string SlotUuid(AdType type) const { return _config.ConfigOf(type).SlotUuid; }
  bool IsAgeRestricted() const { return _privacyFlags.IsAgeRestrictedSet() && _privacyFlags.IsAgeRestricted(); }

 private:
  const DemandConfig _config = DemandConfig::Get(ProviderType::AMAZON);
  const AdsPrivacyFlagsService& _privacyFlags = KestrixServiceFactory::GetService<AdsPrivacyFlagsService>();
};

}  // namespace Kestrix::Ads
