#pragma once

#include <map>

#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

ENUM(PaddingType, BETWEEN, BELOW, ABOVE);

// By how many percent a bid must beat a price in this range.
struct Padding {
  Ads::PaddingType PaddingType = Ads::PaddingType::BETWEEN;
  double PaddingValue = 0;
  std::optional<double> MinCpm, MaxCpm;
};

struct GeneralDemandConfig {
  Ads::ProviderType ProviderType = Ads::ProviderType::MAX;
  bool Enabled = false;
  std::string ApiKey;
  std::string PublisherKey;   // NIMBUS
  std::string AppIdentifier;  // ANZU
  bool IsValid() const;       // switched on, with all that its provider needs
};

// What a provider has for one type of ads. Each fills its own part.
struct AdTypeDemandConfig {
  struct MaxAdUnit {
    std::string AdUnitId, BundleId;
  };
  Ads::ProviderType ProviderType = Ads::ProviderType::MAX;
  bool Enabled = false;

  std::vector<MaxAdUnit> AdUnits;  // MAX
  std::optional<std::string> Tag;

  std::optional<int32_t> CompetitionsLimit;  // NIMBUS
  std::vector<Padding> Paddings;

  std::string PlacementId, ContentCardTag;  // TAPJOY

  std::string SlotUuid;  // AMAZON
  Ads::ProviderType ServingProvider = Ads::ProviderType::MAX;

  bool IsValid() const;
  std::string GetAdUnit() const;  // of this app, else the first; "": none
};

// Which ads one provider may bring, and with what keys.
struct DemandConfig {
  GeneralDemandConfig General;
  std::map<AdType, AdTypeDemandConfig> ConfigByAdType;  // none: the provider is not asked for ads by type

  bool IsProviderEnabled() const;
  bool IsProviderEnabled(const std::vector<AdType>& types) const;
  bool IsAdTypeEnabled(AdType type) const;
  // Whether Amazon's ads of the type come through this provider.
  bool IsAdTypeConfigServedByAmazonProvider(AdType type, ProviderType servingProvider) const;
  AdTypeDemandConfig ConfigOf(AdType type) const;  // an empty one when there is none

  static DemandConfig Get(ProviderType provider);  // as the publisher's configuration has it now
  static std::string GetTrackingInfo();            // which of its documents there are, as JSON
};

}  // namespace Kestrix::Ads
