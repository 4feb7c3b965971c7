/*
 * Collects the player shield rules of one kind from the platform's remote configuration and can
 * write a rule as JSON.
 */
#include "sdk/ads/config/PlayerShieldConfig.h"

#include "engine/core/Json.h"
#include "sdk/ads/config/ExactJson.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/remoteconfig/ConfigType.h"
#include "sdk/remoteconfig/RemoteConfigPackage.h"

namespace Kestrix::Ads {

std::string PlayerShieldRule::ToText() const {
  return Engine::Json::Write(
      Engine::ValueMap{{"id", Id}, {"version", std::to_string(Version)}, {"predicate", Predicate}});
}

std::vector<PlayerShieldRule> PlayerShieldConfig::GetPlayerShieldRules(const std::string& ruleType) {
  std::vector<PlayerShieldRule> rules;
  auto api = RemoteConfig::RemoteConfigPackage::DynamicRemoteConfigApi;
  // Without the remote configuration the list is empty, which callers can't tell apart from a
  // configuration without rules.
  if (!api) return rules;
  const auto type = api->GetConfigType("PlayerShieldConfig-" + NativeInfo::GetPlatform());
  for (const auto& property : type.GetAllConfigProperties({}, {"rule_" + ruleType})) {
    auto predicate = FindExact<std::string>(property.GetValueAsJson(), "predicate");
    // A property whose predicate is missing or not a text is left out, not added with an empty
    // predicate.
    if (predicate) rules.push_back({property.id, property.version, *predicate});
  }
  return rules;
}

}  // namespace Kestrix::Ads
