#pragma once

#include "sdk/ads/AdsEnums.h"
#include "sdk/remoteconfig/ConfigType.h"

namespace Kestrix::Ads {

// Selects the setting for a certain ad. If several settings have the same key, the one with the best matching tags
// applies; a field further down outweighs all those above it.
struct ConfigFilter {
  AdType Type = AdType::NONE;                                       // "type_rewarded"
  AdMediator Mediator = AdMediator::NONE;                           // "med_NIMBUS"
  std::optional<std::string> AdUnitId, Network, NetworkLineItemId;  // "unit_…", "net_…", "line_…"
  std::optional<std::string> Other;                                 // any other tag, unchanged

  RemoteConfig::ConfigType::Filter Tags() const;
};

// The ad settings that the publisher can change while the game is running.
struct AdsDynamicRemoteConfig {
  static std::vector<std::string> GetConfigTypeNames();
  static std::optional<RemoteConfig::ConfigProperty> GetProperty(const std::string& configType, const std::string& key,
                                                                 const ConfigFilter& filter = {});
  // Returns all settings that have every tag of the filter. A setting without tags is never included.
  static RemoteConfig::ConfigProperties GetAllProperties(const std::string& configType, const std::string& key,
                                                         const ConfigFilter& filter = {});
  // T is bool, int32_t, double or std::string. An invalid value gives false or 0; only a missing setting gives
  // `otherwise`.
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
