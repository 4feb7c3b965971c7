#pragma once

#include <string>
#include <vector>

namespace Kestrix::Ads {

// A rule that excludes players from ads.
struct PlayerShieldRule {
  std::string Id;
  int32_t Version = 0;
  std::string Predicate;
  std::string ToText() const;  // JSON, all its values as texts
};

// Callers store the result, so a new configuration takes effect at the next start.
struct PlayerShieldConfig {
  static std::vector<PlayerShieldRule> GetPlayerShieldRules(const std::string& ruleType);  // "static" or "dynamic"
};

}  // namespace Kestrix::Ads
