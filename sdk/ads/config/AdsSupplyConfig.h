#pragma once

#include "sdk/ads/config/AdsDynamicRemoteConfig.h"
#include "sdk/frequencycapping/Frequency.h"

namespace Kestrix::Ads {

// Determines whether, when and for which reward the game may show ads of one type at one placement.
struct SupplyConfig {
  bool Enabled = true;
  std::vector<FrequencyCapping::FrequencyOption> CappingRules;
  std::vector<int32_t> Opportunities;  // numbers of the allowed ones; empty: all of them
  std::optional<int32_t> OpportunitiesPerAd;
  std::vector<RewardOption> RewardOptions;
};

// The setting that was applied, for use in events.
struct ConfigSource {
  std::string Id, Description;
  int32_t Version = 1;
};

// The rules of one placement among all rules for an ad type.
struct PlacedSupplyConfig {
  std::string Placement, Experience;  // the placement's tag, and the publisher's description of these rules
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
