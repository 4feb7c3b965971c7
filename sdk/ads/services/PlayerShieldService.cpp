#include "sdk/ads/services/PlayerShieldService.h"

#include <algorithm>

#include "sdk/ruleengine/RuleEnginePackage.h"

namespace Kestrix::Ads {

// Returns the first rule that currently applies to the player.
static std::optional<PlayerShieldRule> FindTriggered(const std::vector<PlayerShieldRule>& rules) {
  auto found = std::ranges::find_if(rules, [](const PlayerShieldRule& rule) {
    return RuleEngine::RuleEnginePackage::PredicateApi->Eval(rule.Predicate);
  });
  return found == rules.end() ? std::nullopt : std::optional(*found);
}

bool PlayerShieldService::IsStaticShieldEnabled() {
  if (!std::exchange(_isStaticShieldDecided, true)) {
    _staticRuleTriggered = FindTriggered(PlayerShieldConfig::GetPlayerShieldRules("static"));
  }
  return _staticRuleTriggered.has_value();
}
bool PlayerShieldService::IsDynamicShieldEnabled() {
  if (!_dynamicRules) _dynamicRules = PlayerShieldConfig::GetPlayerShieldRules("dynamic");
  _dynamicRuleTriggered = FindTriggered(*_dynamicRules);
  return _dynamicRuleTriggered.has_value();
}

}  // namespace Kestrix::Ads
