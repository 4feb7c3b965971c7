#pragma once

#include "sdk/ads/AdsEnums.h"
#include "sdk/remoteconfig/ConfigType.h"

namespace Kestrix::Ads {

// For whom a setting is asked. Of several settings with one key the one applies whose tags fit best; a field further
// below outweighs all those above it.
struct ConfigFilter {
  AdType Type = AdType::NONE;                                       // "type_rewarded"
  AdMediator Mediator = AdMediator::NONE;                           // "med_NIMBUS"
  std::optional<std::string> AdUnitId, Network, NetworkLineItemId;  // "unit_…", "net_…", "line_…"
  std::optional<std::string> Other;                                 // a tag as it stands

  RemoteConfig::ConfigType::Filter Tags() const;
};

// The settings of the ads that the publisher can change while the game runs.
struct AdsDynamicRemoteConfig {
  static std::vector<std::string> GetConfigTypeNames();
  static std::optional<RemoteConfig::ConfigProperty> GetProperty(const std::string& configType, const std::string& key,
                                                                 const ConfigFilter& filter = {});
  // All settings that have every tag of the filter. A setting without tags is never among them.
  static RemoteConfig::ConfigProperties GetAllProperties(const std::string& configType, const std::string& key,
                                                         const ConfigFilter& filter = {});
  // bool, int32_t, double or std::string. What can't be read is false or 0; only a missing setting is `otherwise`.
  template <class T>
  static T Get(const std::string& configType, const std::string& key, T otherwise, const ConfigFilter& filter = {}) {
    auto property = GetProperty(configType, key, filter);
    if (!property) return otherwise;
    if constexpr (std::same_as<T, bool>) {
      return property->GetValueAsBool();
    } else if constexpr (std::same_as<T, int32_t>) {
      return property->GetValueAsInt();
    } else if constexpr (std::same_as<T, double>) {
      return property->GetValueAsDouble();
    } else {
      return property->value;
    }
  }
};

}  // namespace Kestrix::Ads
