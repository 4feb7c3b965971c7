#pragma once

#include "sdk/ads/config/AdsDynamicRemoteConfig.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Ads {

// Whether, when and for what reward the game may show ads of one type at one place.
struct SupplyConfig {
  bool Enabled = true;
  std::vector<FrequencyCapping::FrequencyOption> CappingRules;
  std::vector<int32_t> Opportunities;  // by their numbers; none: all of them
  std::optional<int32_t> OpportunitiesPerAd;
  std::vector<RewardOption> RewardOptions;
};

// Which setting has decided: events tell it.
struct ConfigSource {
  std::string Id, Description;
  int32_t Version = 1;
};

// The rules of one place among all that there are for a type.
struct PlacedSupplyConfig {
  std::string Placement, Experience;  // the place's tag, and what the publisher says of these rules
  SupplyConfig Supply;
};

struct AdsSupplyConfig {
  static bool GetAdsEnabled(AdType type);
  static ConfigSource GetAdsEnabledSource(AdType type);
  static SupplyConfig GetSupplyConfig(AdType type, const std::optional<Placement>& placement = {});
  static std::vector<PlacedSupplyConfig> GetAllSupplyConfig(AdType type);
  static ConfigSource GetSupplyConfigSource(AdType type, const std::optional<Placement>& placement = {});
};

}  // namespace Kestrix::Ads
