/*
 * Reads from the remote settings which ads the game may offer: whether a type is enabled, and the
 * limits, opportunities and rewards of a placement. ReadSupplyConfig turns the JSON of one setting
 * into a SupplyConfig, both for a single placement and for the list of all. The two source methods
 * repeat the lookups of their getters, so that they describe the setting that applies.
 */
#include "sdk/ads/config/AdsSupplyConfig.h"

#include "sdk/ads/config/ExactJson.h"

namespace Kestrix::Ads {

static const std::string _configType = "AdsSupplyConfig", _configPropertyName = "properties",
                         _adsEnabled = "ads_enabled";

static ConfigFilter FilterFor(AdType type, const std::optional<Placement>& placement) {
  ConfigFilter filter{.Type = type};
  // The default placement adds no tag and so gets the same setting as no placement at all.
  if (placement && placement->Primary != Placement().Primary) filter.Other = "placement_" + placement->Primary;
  return filter;
}
static ConfigSource SourceOf(const std::string& key, const ConfigFilter& filter, const std::string& description) {
  auto property = AdsDynamicRemoteConfig::GetProperty(_configType, key, filter);
  // An empty id marks the built-in default.
  return property ? ConfigSource{property->id, property->description, property->version}
                  : ConfigSource{"", description, 1};
}

// ---- Whether a type of ads is enabled

bool AdsSupplyConfig::GetAdsEnabled(AdType type) {
  return AdsDynamicRemoteConfig::Get(_configType, _adsEnabled, true, {.Type = type});
}
ConfigSource AdsSupplyConfig::GetAdsEnabledSource(AdType type) {
  return SourceOf(_adsEnabled, {.Type = type}, "Ads Enabled");
}

// ---- The rules of a placement

static void ReadCappingRules(const Engine::Any& json, SupplyConfig& config) {
  for (const Engine::Any& rule : FindList(json, "cappingRules")) {
    auto impressions = FindExact<int32_t>(rule, "impressions");
    auto period = FindExact<int32_t>(rule, "period");
    auto unit = FindExact<FrequencyCapping::FrequencyUnit>(rule, "unit");
    // An incomplete rule is skipped alone; the others still apply. Here the unit comes before the
    // period.
    if (impressions && period && unit) config.CappingRules.push_back({*impressions, *unit, *period});
  }
}
static void ReadRewardOptions(const Engine::Any& json, SupplyConfig& config) {
  for (const Engine::Any& option : FindList(json, "rewardOptions")) {
    auto probability = FindExact<double>(option, "probability");
    auto currency = FindExact<std::string>(option, "currency");
    auto quantity = FindExact<int32_t>(option, "quantity");
    auto signature = FindExact<std::string>(option, "signature");
    // A reward needs all four values, so a partial option is left out.
    if (!probability || !currency || !quantity || !signature) continue;
    config.RewardOptions.push_back({{*currency, *quantity, *signature}, *probability});
  }
}

static SupplyConfig ReadSupplyConfig(const RemoteConfig::ConfigProperty& property) {
  SupplyConfig config;
  const Engine::Any json = property.GetValueAsJson();
  // A placement is enabled unless the setting says otherwise.
  config.Enabled = FindExact<bool>(json, "enabled").value_or(true);
  ReadCappingRules(json, config);
  for (const Engine::Any& number : FindList(json, "opportunities")) {
    config.Opportunities.push_back(int32_t(number.ToInt()));
  }
  // Stays empty if missing, unlike `enabled`, so users can tell it from a number.
  config.OpportunitiesPerAd = FindExact<int32_t>(json, "opportunitiesPerAd");
  ReadRewardOptions(json, config);
  return config;
}

SupplyConfig AdsSupplyConfig::GetSupplyConfig(AdType type, const std::optional<Placement>& placement) {
  auto property = AdsDynamicRemoteConfig::GetProperty(_configType, _configPropertyName, FilterFor(type, placement));
  // Without a setting the defaults of SupplyConfig apply.
  return property ? ReadSupplyConfig(*property) : SupplyConfig();
}

std::vector<PlacedSupplyConfig> AdsSupplyConfig::GetAllSupplyConfig(AdType type) {
  std::vector<PlacedSupplyConfig> all;
  for (const auto& property :
       AdsDynamicRemoteConfig::GetAllProperties(_configType, _configPropertyName, {.Type = type})) {
    PlacedSupplyConfig& placed = all.emplace_back();
    for (const std::string& tag : property.tags) {
      // The whole tag is kept, as in "placement_totem", not just the name. If several tags match,
      // the last one wins.
      if (tag.find("placement") != std::string::npos) placed.Placement = tag;
    }
    placed.Experience = property.description;
    placed.Supply = ReadSupplyConfig(property);
  }
  return all;
}
ConfigSource AdsSupplyConfig::GetSupplyConfigSource(AdType type, const std::optional<Placement>& placement) {
  return SourceOf(_configPropertyName, FilterFor(type, placement), "Supply Config");
}

}  // namespace Kestrix::Ads
