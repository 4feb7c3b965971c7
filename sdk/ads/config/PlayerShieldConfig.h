#pragma once

#include <string>
#include <vector>

namespace Kestrix::Ads {

// A rule for players who get no ads.
struct PlayerShieldRule {
  std::string Id;
  int32_t Version = 0;
  std::string Predicate;
  std::string ToText() const;  // JSON, all its values as texts
};

// Whoever asks keeps the answer: a later configuration holds from the next start on.
struct PlayerShieldConfig {
  static std::vector<PlayerShieldRule> GetPlayerShieldRules(const std::string& ruleType);  // "static" or "dynamic"
};

}  // namespace Kestrix::Ads
