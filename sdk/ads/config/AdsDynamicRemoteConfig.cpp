/*
 * Looks up the publisher's settings in the remote configuration. A ConfigFilter becomes a list of
 * tags, by which GetProperty picks the best match and GetAllProperties collects all matches.
 * Without the remote configuration API both find nothing, so Get returns its default.
 */
#include "sdk/ads/config/AdsDynamicRemoteConfig.h"

#include "engine/core/Text.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"

namespace Kestrix::Ads {

RemoteConfig::ConfigType::Filter ConfigFilter::Tags() const {
  // The order matters: tags go from the least to the most decisive, in the order of the struct's
  // fields. Unset fields add no tag.
  RemoteConfig::ConfigType::Filter tags;
  if (Type != AdType::NONE) tags.push_back("type_" + Engine::ToLower(Engine::EnumName(Type)));
  // The mediator keeps its case, as in "med_NIMBUS", while types and networks are lowercase. The
  // tags of the settings must be written the same way.
  if (Mediator != AdMediator::NONE) tags.push_back("med_" + Engine::EnumName(Mediator));
  if (AdUnitId) tags.push_back("unit_" + *AdUnitId);
  if (Network) tags.push_back("net_" + Engine::ToLower(*Network));
  if (NetworkLineItemId) tags.push_back("line_" + *NetworkLineItemId);
  if (Other) tags.push_back(*Other);
  return tags;
}

std::vector<std::string> AdsDynamicRemoteConfig::GetConfigTypeNames() {
  std::string platform = NativeInfo::GetPlatform();
  return {"AdsSupplyConfig", "AdsConfig-" + platform, "AdsDemand-" + platform, "PlayerShieldConfig-" + platform};
}

std::optional<RemoteConfig::ConfigProperty> AdsDynamicRemoteConfig::GetProperty(const std::string& configType,
                                                                                const std::string& key,
                                                                                const ConfigFilter& filter) {
  auto api = RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi;
  if (!api) return {};
  const RemoteConfig::ConfigType properties = api->GetConfigType(configType);
  // The pointer may lead into `properties`, so the setting is returned as a copy.
  const RemoteConfig::ConfigProperty* property = properties.GetConfigProperty(key, filter.Tags());
  return property ? std::optional(*property) : std::nullopt;
}

RemoteConfig::ConfigProperties AdsDynamicRemoteConfig::GetAllProperties(const std::string& configType,
                                                                        const std::string& key,
                                                                        const ConfigFilter& filter) {
  auto api = RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi;
  return api ? api->GetConfigType(configType).GetAllConfigProperties(key, filter.Tags())
             : RemoteConfig::ConfigProperties();
}

}  // namespace Kestrix::Ads
