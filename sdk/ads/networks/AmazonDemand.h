#pragma once

#include "sdk/ads/config/DemandConfig.h"
#include "sdk/ads/services/AdsPrivacyFlagsService.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

// The settings for Amazon's ads, which are delivered by the library of another network, with a slot for each ad type.
// Children get no Amazon ads.
class AmazonDemand {
 public:
  // True if Amazon delivers ads of one of these types through this network. `existsAmazonMediator` is called last,
  // since it uses the library.
  static bool IsServing(const std::vector<AdType>& types, ProviderType through, bool (*existsAmazonMediator)());

  std::string ApiKey() const { return _config.General.ApiKey; }
  std::string SlotUuid(AdType type) const { return _config.ConfigOf(type).SlotUuid; }
  bool IsAgeRestricted() const { return _privacyFlags.IsAgeRestrictedSet() && _privacyFlags.IsAgeRestricted(); }

 private:
  const DemandConfig _config = DemandConfig::Get(ProviderType::AMAZON);
  const AdsPrivacyFlagsService& _privacyFlags = KestrixServiceFactory::GetService<AdsPrivacyFlagsService>();
};

}  // namespace Kestrix::Ads
