#pragma once

#include <map>

#include "sdk/ads/AdsEnums.h"

namespace Kestrix::Ads {

ENUM(PaddingType, BETWEEN, BELOW, ABOVE);

// The percentage by which a bid must exceed a price in this range.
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
  bool IsValid() const;       // enabled, with all values that its provider needs
};

// A provider's settings for one type of ads. Each provider uses its own fields.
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
  std::string GetAdUnit() const;  // of this app, otherwise the first; "" if there is none
};

// The ads that one provider may deliver, and its keys.
struct DemandConfig {
  GeneralDemandConfig General;
  std::map<AdType, AdTypeDemandConfig> ConfigByAdType;  // empty: the provider has no settings for single ad types

  bool IsProviderEnabled() const;
  bool IsProviderEnabled(const std::vector<AdType>& types) const;
  bool IsAdTypeEnabled(AdType type) const;
  // True if these are Amazon's settings and `servingProvider` delivers Amazon's ads of this type.
  bool IsAdTypeConfigServedByAmazonProvider(AdType type, ProviderType servingProvider) const;
  AdTypeDemandConfig ConfigOf(AdType type) const;  // empty settings if there are none

  static DemandConfig Get(ProviderType provider);  // from the current configuration of the publisher
  static std::string GetTrackingInfo();            // lists the ids and versions of these settings, as JSON
};

}  // namespace Kestrix::Ads
